// What is seen of a thing, and hides others: neither its shadow and lights nor what it doesn't show now.
#pragma once

#include <functional>
#include <vector>

#include "engine/display/display_object.hpp"

using part_places = std::function<engine::transform(const engine::display_object&)>;

// In content coordinates, if its parts were `at` other places also there; never none. Whoever sits in it may be left out.
std::vector<engine::box> solid_parts(const engine::display_object& thing,
                                     const part_places& at = &engine::display_object::content_transform,
                                     bool with_heroes = true);
engine::box seen_bounds(const engine::display_object& thing,
                        const part_places& at = &engine::display_object::content_transform, bool with_heroes = true);

// From where the parts of a group are to where they are when it has turned to that angle.
engine::transform turned_to(const engine::group& turning, float angle);
