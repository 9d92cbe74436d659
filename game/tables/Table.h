#pragma once

#include "engine/base/Fields.h"
#include "game/core/LazySingleton.h"
#include "game/tables/ITableBase.h"
#include "game/tables/Slots.h"

struct TableCell;

// A field whose column bears another name.
struct ColumnName
{
    std::string_view field;
    std::string_view column;
};

// A definition table: its rows are records whose fields name the columns (see TableColumns.h for how cells are read).
// What is handed out stays as it is until the tables have been loaded twice anew.
template <class Self, Record Row>
class Table : public ITableBase, public LazySingleton<Self>
{
public:
    bool ApplyContents(const std::string& csv) override;

    const std::vector<Row>& Rows() const { return _rows; }    // in the order of the file; tables offer it under the name of their list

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
    // The first field is the key.
    enum class Keys
    {
        Unique,
        Repeated    // the first row of a key is found by it
    };

    explicit Table(std::string filename, Keys keys = Keys::Unique) : ITableBase(std::move(filename)), _keys(keys) {}

    // The row of a key; the empty one if there is none.
    template <class Key>
    const Row& Find(const Key& key) const
    {
        const auto found = _places.find(key);
        return found == _places.end() ? Empty() : _rows[found->second];
    }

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
        return _places.contains(key);
    }

    static const Row& Empty()
    {
        static const Row empty{};
        return empty;
    }

    // For what a table derives from its rows, once they are new.
    virtual void OnLoaded() {}

    std::vector<Row> _rows;

private:
    using Key = std::remove_cvref_t<decltype(std::declval<const Row&>().WithFields(FirstField()))>;

    std::vector<Row> _previousRows;
    std::map<Key, size_t, std::less<>> _places;
    Keys _keys;
};

// The rows that share something, by it: the steps of each area, the looks of each thing.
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

    // Empty for a key without rows.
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
