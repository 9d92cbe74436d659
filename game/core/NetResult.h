#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Enum.h"

// How a call to the server went.
ENUM(NetErrorCode, Success, Failed, InternetNotAvailable, InProgress)

// What the server thinks of it.
ENUM(ResultStatus, Success, Failed, PenaltyUser = 1000, EmptyUserInfo, BlockUserInfo, InvalidCoupon = 2001, ExpiredCoupon, UsedCoupon,
     InvalidPackage = 9000)

// What every call to the server hands to its callback, once.
template <class T>
struct NetResult
{
    NetErrorCode ErrorCode{};
    T Result{};    // empty unless the code is Success
    std::string Message;
    Ticks ServerTime = 0;    // local time
};

template <class T>
using NetCallback = std::function<void(const NetResult<T>&)>;
