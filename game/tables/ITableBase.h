#pragma once

#include "engine/Std.h"

// Base class for the definition tables. It loads a table from its file and collects any errors in the file; see Errors(). Each table adds
// functions for finding rows.
class ITableBase
{
public:
    virtual ~ITableBase() = default;

    // Replaces all rows with those in `csv`. If `csv` has errors, keeps the old rows, fills Errors() and returns false.
    virtual bool ApplyContents(const std::string& csv) = 0;

    void Initialize();    // loads the table from its file; see Filename()

    bool IsReady() const { return _isReady; }    // true once Initialize() has succeeded

    // Returns the name of the table's file, such as "res_data_1002.txt". The build creates this file from the sheet with the same number,
    // Animal_1002.csv.
    const std::string& Filename() const { return _filename; }

    // Returns the errors from the last load, such as `AnimalTable, row 7 (Duck), SpawnCount "x": expected a whole number`.
    const std::vector<std::string>& Errors() const { return _errors; }

protected:
    explicit ITableBase(std::string filename) : _filename(std::move(filename)) {}

    // Logs the errors from loading and stores them for Errors(). Returns true if there are none.
    bool IsFaultless(std::vector<std::string> errors);

private:
    std::vector<std::string> _errors;
    std::string _filename;
    bool _isReady = false;
};
