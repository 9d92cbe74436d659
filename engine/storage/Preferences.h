#pragma once

#include "engine/Std.h"

// Small typed values that are kept between runs of the game. They are stored in one file in the player's profile, in three groups:
//
//     Preferences::Sealed()     encrypted and protected against tampering
//     Preferences::Plain()      neither encrypted nor protected
//     Preferences::Lasting()    like Sealed, but DeleteAll keeps them
//
// A changed value can be read back immediately, but isn't in the file until Flush is called or the game quits. Flush writes all changes in
// one transaction: even if it is interrupted, the file contains either the old state or the new one.
class Preferences
{
public:
    using Value = std::variant<int, bool, int64_t, float, double, std::string>;

    static Preferences& Sealed();
    static Preferences& Plain();
    static Preferences& Lasting();

    static bool Flush();                           // returns false if the changes can't be saved, for example on a full disk
    static inline void (*onFailed)() = nullptr;    // called when a flush fails, but not again until a later flush has succeeded
    static bool HasFile();                         // false if this run can't save anything, because the profile isn't writable
    static void DeleteAll();                       // deletes all sealed and plain values and the backup copy, then flushes

    // For changes that must be saved together: while a Transaction exists, Flush does nothing and returns true. The destructor then saves
    // all changes at once.
    //
    //     const Preferences::Transaction transaction;
    //     Preferences::DeleteAll();
    //     SaveGuestInfo(guest);    // calls Flush, too
    class Transaction
    {
    public:
        Transaction();
        ~Transaction();
        Transaction(const Transaction&) = delete;
    };

    // Makes a backup copy of the file, replacing the previous copy. If the file turns out to be damaged when the game starts, the copy
    // replaces it.
    static void KeepCopy();
    static bool Restore();        // replaces the file with the copy, discarding all changes since; returns false if there is no copy
    static bool WasDamaged();     // true if the file or a value couldn't be read in this run
    static bool WasRestored();    // true if the copy has replaced the file in this run

    bool Has(std::string_view key) const;
    void Delete(std::string_view key);
    void Set(std::string_view key, Value value);
    std::map<std::string, Value> All(std::string_view prefix = {});    // all values whose key begins with `prefix`

    // Returns the default value if the key has no value, or if its value has another type.
    template <class T>
    T Get(std::string_view key, T defaultValue = {})
    {
        const Value* value = Find(key);
        const T* found = value ? std::get_if<T>(value) : nullptr;
        return found ? *found : std::move(defaultValue);
    }

private:
    friend class PreferencesFile;

    struct Entry
    {
        std::optional<Value> value;    // empty until the value is first read or set
        std::string stored;            // the value's bytes from the file; empty once `value` has been decoded from them
    };

    explicit Preferences(int store) : _store(store) {}

    const Value* Find(std::string_view key);    // `nullptr` if the key has no value

    int _store;    // which group this is: a value of PreferencesFile::Store
    std::map<std::string, Entry, std::less<>> _entries;
    std::set<std::string> _changed;    // keys that have been set or deleted since the last flush
};
