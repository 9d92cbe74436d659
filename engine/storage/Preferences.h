#pragma once

#include "engine/Std.h"

// Small typed values that outlive the game. They lie in one file of the player's profile: the sealed ones, which are encrypted and can't be
// changed by others, and the plain ones. Both go when everything is deleted; what is sealed as lasting stays.
//
// A value is there at once; it reaches the disk with the next flush. A flush is one transaction: whatever cuts it off, the old state or the
// new one is found.
class Preferences
{
public:
    using Value = std::variant<int, bool, int64_t, float, double, std::string>;

    static Preferences& Sealed();
    static Preferences& Plain();
    static Preferences& Lasting();

    static bool Flush();                           // false while something can't be kept, on a full disk for example
    static inline void (*onFailed)() = nullptr;    // the first flush that can't write, until one can again
    static bool HasFile();                         // else nothing is kept in this run
    static void DeleteAll();                       // but what lasts, with a flush

    // While one of these stands, flushes wait for its end: what must not be found half done reaches the disk as one.
    //
    //     const Preferences::Transaction transaction;
    //     PPManager::DeleteAll();
    //     PPManager::SaveGuestInfo(guest);
    class Transaction
    {
    public:
        Transaction();
        ~Transaction();
        Transaction(const Transaction&) = delete;
    };

    // Keeps a copy of the file as it is now. Should the file ever be found broken, the copy takes its place.
    static void KeepCopy();
    static bool Restore();        // puts the copy in the file's place now; false without one
    static bool WasDamaged();     // something could not be read in this run
    static bool WasRestored();    // and the copy took its place

    bool Has(std::string_view key) const;
    void Delete(std::string_view key);
    void Set(std::string_view key, Value value);
    std::map<std::string, Value> All(std::string_view start = {});    // whose key begins so

    template <class T>
    T Get(std::string_view key, T otherwise = {})
    {
        const Value* value = Find(key);
        const T* found = value ? std::get_if<T>(value) : nullptr;
        return found ? *found : std::move(otherwise);
    }

private:
    friend class PreferencesFile;

    struct Entry
    {
        std::optional<Value> value;    // none until it is first read
        std::string stored;
    };

    explicit Preferences(int store) : _store(store) {}

    const Value* Find(std::string_view key);

    int _store;
    std::map<std::string, Entry, std::less<>> _entries;
    std::set<std::string> _changed;    // since the last flush, deleted ones too
};
