#pragma once

// What most files of the rules, the tables and the server include, precompiled once for them. Nothing of the world belongs here.

#include "engine/Std.h"
#include "engine/base/Format.h"
#include "engine/base/Json.h"
#include "engine/base/MyDebug.h"
#include "game/tables/Table.h"
