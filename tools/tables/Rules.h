#pragma once

#include "engine/Std.h"

// The rules that the loaded tables break: "AnimalTable, row 7 (Duck), UnLockValue: there is no such constellation".
std::vector<std::string> BrokenRules();
