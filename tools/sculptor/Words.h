#pragma once

#include "engine/Std.h"

// A line of a .clay file, split into words.
struct Line
{
    std::string file;
    int number = 0;    // counted from 1
    std::vector<std::string> words;

    // Throws an error with the file and line.
    [[noreturn]] void Fail(const std::string& message) const
    {
        throw std::runtime_error(file + ":" + std::to_string(number) + ": " + message);
    }
};

// Reads the words of a line one after the other. If the next word isn't what a function expects, it throws an error with the file and line.
class Words
{
public:
    explicit Words(const Line& line) : _line(&line) {}

    bool IsAtEnd() const { return _next == _line->words.size(); }

    // Returns the next word, or the one `ahead` words after it, but doesn't consume it. At the end of the line, returns an empty string.
    const std::string& Peek(size_t ahead = 0) const
    {
        static const std::string none;
        return _next + ahead < _line->words.size() ? _line->words[_next + ahead] : none;
    }

    std::string Word()
    {
        if (IsAtEnd())
            _line->Fail("expected another word at the end of the line");
        return _line->words[_next++];
    }

    // If the next word is `word`, skips it and returns true. Otherwise returns false.
    bool Take(std::string_view word)
    {
        if (Peek() != word)
            return false;
        ++_next;
        return true;
    }

    bool IsNumber(size_t ahead = 0) const
    {
        const std::string& word = Peek(ahead);
        return word.find_first_of("0123456789") != std::string::npos && word.find_first_not_of("0123456789.-") == std::string::npos;
    }

    float Number()
    {
        if (!IsNumber())
            _line->Fail("expected a number, found " + (IsAtEnd() ? "the end of the line" : Peek()));
        const std::string word = Word();
        char* end = nullptr;
        const float number = std::strtof(word.c_str(), &end);
        if (*end != '\0')
            _line->Fail("expected a number, found " + word);
        return number;
    }

    Vector3 Point()
    {
        const float x = Number(), y = Number(), z = Number();
        return {x, y, z};
    }

    // Reads numbers up to the next word that isn't a number.
    std::vector<float> Numbers()
    {
        std::vector<float> numbers;
        while (IsNumber())
            numbers.push_back(Number());
        return numbers;
    }

    [[noreturn]] void Fail(const std::string& message) const { _line->Fail(message); }

private:
    const Line* _line;
    size_t _next = 0;
};
