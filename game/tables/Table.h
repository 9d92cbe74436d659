#pragma once

#include "engine/base/Fields.h"
#include "game/core/LazySingleton.h"
#include "game/tables/ITableBase.h"
#include "game/tables/Slots.h"

struct TableCell;

// A field whose column has a different name. A record lists such fields in a static array called ColumnNames.
struct ColumnName
{
    std::string_view field;
    std::string_view column;    // the column's name; for Slots, its prefix, such as "Clear" for ClearRewardType1 and ClearRewardType2
};

// A definition table. Each row is a record whose fields are named after the columns. TableColumns.h explains how cells are read. A
// reference to a row survives one reload of the table, because the previous rows are kept. The second reload invalidates it.
template <class Self, Record Row>
class Table : public ITableBase, public LazySingleton<Self>
{
public:
    bool ApplyContents(const std::string& csv) override;

    // Returns all rows in the order of the file. Most tables also have a function of their own for this, such as AnimalTableList().
    const std::vector<Row>& Rows() const { return _rows; }

    // Returns copies of the rows that meet the condition.
    template <class Condition>
    std::vector<Row> Where(Condition&& condition) const
    {
        std::vector<Row> rows;
        for (const Row& row : _rows)
            if (condition(row))
                rows.push_back(row);
        return rows;
    }

protected:
    // Whether several rows may have the same key. A row's key is the first field in FIELDS.
    enum class Keys
    {
        Unique,     // no; the table isn't loaded if two rows have the same key
        Repeated    // yes; Find returns the first of these rows
    };

    explicit Table(std::string filename, Keys keys = Keys::Unique) : ITableBase(std::move(filename)), _keys(keys) {}

    // Returns the row with this key, or an empty row (all fields at their defaults) if there is none.
    template <class Key>
    const Row& Find(const Key& key) const
    {
        const auto found = _indexByKey.find(key);
        return found == _indexByKey.end() ? Empty() : _rows[found->second];
    }

    // Returns the first row that meets the condition, or an empty row if there is none.
    template <class Condition>
    const Row& FindIf(Condition&& condition) const
    {
        for (const Row& row : _rows)
            if (condition(row))
                return row;
        return Empty();
    }

    template <class Key>
    bool Has(const Key& key) const
    {
        return _indexByKey.contains(key);
    }

    static const Row& Empty()
    {
        static const Row empty{};
        return empty;
    }

    // Called after each successful load. Tables override it to rebuild any data that they derive from the rows.
    virtual void OnLoaded() {}

    std::vector<Row> _rows;

private:
    using Key = std::remove_cvref_t<decltype(std::declval<const Row&>().WithFields(FirstField()))>;

    std::vector<Row> _previousRows;                    // keeps references to rows valid after one reload
    std::map<Key, size_t, std::less<>> _indexByKey;    // if several rows have the same key, the index of the first one
    Keys _keys;
};

// The rows of a table, grouped by one of their fields: for example, the upgrades of each area. The groups contain copies of the rows, so
// the table has to call Make() after each load.
template <class Key, class Row>
class Groups
{
public:
    void Make(const std::vector<Row>& rows, Key Row::* key)
    {
        _groups.clear();
        for (const Row& row : rows)
            _groups[row.*key].push_back(row);
    }

    void SortBy(int Row::* number)
    {
        for (auto& [key, rows] : _groups)
            std::ranges::stable_sort(rows, {}, number);
    }

    // Returns the rows with this key, or an empty list if there are none.
    template <class Wanted>
    const std::vector<Row>& operator[](const Wanted& key) const
    {
        static const std::vector<Row> none;
        const auto found = _groups.find(key);
        return found == _groups.end() ? none : found->second;
    }

private:
    std::map<Key, std::vector<Row>, std::less<>> _groups;
};
