#pragma once

#include "engine/base/Random.h"

// Helper functions for lists.
class GenericExtension
{
public:
    // Removes a random element from the list and returns it. The list must not be empty.
    template <class T>
    static T GetRandomItem(std::vector<T>& list)
    {
        const T item = list.at(Random::Range(0, static_cast<int>(list.size())));
        list.erase(std::ranges::find(list, item));
        return item;
    }

    // Removes the first occurrence of each element of `paramList` from `list`.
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
