/*
 * Lowers names byte by byte and turns the compiler's type names into readable ones.
 */
#include "engine/names.hpp"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <memory>

namespace engine {

std::string lower_case(std::string name) {
    // tolower is undefined for negative values, hence `unsigned char`.
    std::ranges::transform(name, name.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    return name;
}

std::string type_name(const std::type_info& type) {
    // The buffer comes from malloc; on failure it is null and the raw name serves.
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                           std::free);
    return name ? name.get() : type.name();
}

}  // namespace engine
