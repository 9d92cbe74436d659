#pragma once

#include "engine/base/Random.h"

// Small routines on lists.

class GenericExtension
{
public:
    // Takes one element out of the list at random; the list must have one.
    template <class T>
    static T GetRandomItem(std::vector<T>& list)
    {
        const T item = list.at(Random::Range(0, static_cast<int>(list.size())));
        list.erase(std::ranges::find(list, item));
        return item;
    }

    // For each element of the second list, its first occurrence goes from the first one.
    template <class T>
    static void RemoveRange(std::vector<T>& list, const std::vector<T>& paramList)
    {
        for (const T& item : paramList)
            if (const auto found = std::ranges::find(list, item); found != list.end())
                list.erase(found);
    }
};

class ListHelper
{
public:
    template <class List>
    static void Shuffle(List& list)
    {
        std::ranges::shuffle(list, Random::Engine());
    }
};
