#pragma once

#include "engine/Std.h"

// One definition table. Features ask it by its own lookups; only the start of the game loads it.
class ITableBase
{
public:
    virtual ~ITableBase() = default;

    // Puts the rows of a plain text in place of the present ones. If the text is at fault, they stay and Errors tells where it is.
    virtual bool ApplyContents(const std::string& csv) = 0;

    void Initialize();    // with the table's own file

    bool IsReady() const { return _isReady; }

    const std::string& Filename() const { return _filename; }

    const std::vector<std::string>& Errors() const { return _errors; }    // "AnimalTable, row 7 (Duck), SpawnCount: ..."

protected:
    explicit ITableBase(std::string filename) : _filename(std::move(filename)) {}

    // Keeps and logs what is wrong with a text; true if nothing is.
    bool IsFaultless(std::vector<std::string> errors);

private:
    std::vector<std::string> _errors;    // of the last text
    std::string _filename;
    bool _isReady = false;
};
