#include "game/core/Singletons.h"

#include <cxxabi.h>

std::string NameOfSingleton(const std::type_info& type)
{
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    return name.get();
}
