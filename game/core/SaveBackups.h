#pragma once

#include "game/core/SaveUserInfo.h"

// A shelf for the gardens that had to make room for another one: whoever presses the wrong button finds them there. ./play --save earlier
// tells which, and puts one back. A garden that lies here again, or has grown on, leaves it.
class SaveBackups
{
public:
    static std::vector<std::string> List();                                     // their records, the last one first
    static void Add(const std::string& record, const SaveUserInfo& another);    // before it is written over, in the same write
    static void Forget(const SaveUserInfo& garden);                             // with all that it has grown out of
    static void ForgetAccount(const std::string& userId);
};
