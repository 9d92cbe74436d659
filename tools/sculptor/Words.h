#pragma once

#include "engine/Std.h"

// A line of a list, read word by word. What is wrong is thrown with file and line.
struct Line
{
    std::string file;
    int number = 0;
    std::vector<std::string> words;

    [[noreturn]] void Fail(const std::string& message) const
    {
        throw std::runtime_error(file + ":" + std::to_string(number) + ": " + message);
    }
};

class Words
{
public:
    explicit Words(const Line& line) : _line(&line) {}

    bool IsAtEnd() const { return _next == _line->words.size(); }

    const std::string& Peek(size_t ahead = 0) const
    {
        static const std::string none;
        return _next + ahead < _line->words.size() ? _line->words[_next + ahead] : none;
    }

    std::string Word()
    {
        if (IsAtEnd())
            _line->Fail("something is missing at the end");
        return _line->words[_next++];
    }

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
            _line->Fail(IsAtEnd() ? "a number is missing at the end" : "a number is missing before " + Peek());
        const std::string word = Word();
        char* end = nullptr;
        const float number = std::strtof(word.c_str(), &end);
        if (*end != '\0')
            _line->Fail("this is no number: " + word);
        return number;
    }

    Vector3 Point()
    {
        const float x = Number(), y = Number(), z = Number();
        return {x, y, z};
    }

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
