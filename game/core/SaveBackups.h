#pragma once

#include "game/core/SaveUserInfo.h"

// Up to ten backups of saves that were replaced by another save. A player who chose the wrong save can get the old one back:
// `./play --save earlier` lists the backups and restores one. A backup is deleted once a save with at least the same progress is restored
// or backed up.
class SaveBackups
{
public:
    static std::vector<std::string> List();    // returns the backups as JSON, newest first

    // Backs up a save that `another` is about to replace, unless `another` has all of its progress. `record` is the old save as JSON.
    // Use one `Preferences::Transaction` for the backup and the replacement, so that a crash can't lose the save.
    static void Add(const std::string& record, const SaveUserInfo& another);

    static void Forget(const SaveUserInfo& save);            // deletes the backups of this save and of its earlier states
    static void ForgetAccount(const std::string& userId);    // deletes the backups of all saves of this account
};
