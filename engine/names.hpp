// Names in the form in which the engine compares and shows them: in lower case, and those of types as the source has them.
#pragma once

#include <string>
#include <typeinfo>

namespace engine {

std::string lower_case(std::string name);  // of Latin letters without accents; for texts see `upper_case`
std::string type_name(const std::type_info& type);

}  // namespace engine
