#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Enum.h"

// Whether the server answered a request. InProgress means that a save wasn't sent, because the server hadn't answered the previous one yet.
ENUM(NetErrorCode, Success, Failed, InternetNotAvailable, InProgress)

// What the server decided. PenaltyUser: the server's copy replaces the player's save. BlockUserInfo: the player is banned. EmptyUserInfo:
// the server has no save for the account.
ENUM(ResultStatus, Success, Failed, PenaltyUser = 1000, EmptyUserInfo, BlockUserInfo, InvalidCoupon = 2001, ExpiredCoupon, UsedCoupon,
     InvalidPackage = 9000)

// The result of a request to the server. The request's callback receives it exactly once.
template <class T>
struct NetResult
{
    NetErrorCode ErrorCode{};
    T Result{};              // the server's answer; has its default values unless ErrorCode is Success
    std::string Message;     // why the request failed
    Ticks ServerTime = 0;    // when the server answered, in local time
};

template <class T>
using NetCallback = std::function<void(const NetResult<T>&)>;
