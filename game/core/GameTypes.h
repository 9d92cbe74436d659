#pragma once

#include "engine/base/Fields.h"
#include "game/core/Protected.h"

// The kinds that the player's record bears. Saves and the server carry their numbers, tables their names: neither may change.
// The record only knows that they are; their words stand in headers named after them, so a new word is soon built.

enum class RewardType;
enum class BuffType;
enum class BuffTarget;
enum class BaseBuffType;
enum class NoticeType;
enum class AchieveType;

struct RewardInfo
{
    ::RewardType RewardType{};
    ProtectedString RewardValue;    // an id or a number, as the kind says
    ProtectedInt RewardCount;

    FIELDS(RewardType, RewardValue, RewardCount)
};

struct BuffInfo
{
    ::BuffType BuffType{};
    ::BuffTarget BuffTarget{};
    ProtectedDouble BuffValue;

    FIELDS(BuffType, BuffTarget, BuffValue)
};
