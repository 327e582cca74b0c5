/*
 * Looks things up by name, going through the lists from the front, so the first of several with
 * one name is found. Bones and slots give their index, by which the other data refer to them;
 * skins and clips give a shared pointer that keeps them alive after they leave the list.
 */
#include "skeleton/skeleton_data.hpp"

#include <algorithm>

namespace skeletal {

namespace {

template <class List>
int place_of(const List& list, std::string_view name) {
    auto found = std::find_if(list.begin(), list.end(), [&](const auto& each) { return each.name == name; });
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

template <class T>
std::shared_ptr<const T> named(const std::vector<std::shared_ptr<const T>>& list, std::string_view name) {
    auto found = std::find_if(list.begin(), list.end(), [&](const auto& each) { return each->name == name; });
    return found == list.end() ? nullptr : *found;
}

}  // namespace

int skeleton_data::findBone(std::string_view name) const { return place_of(bones, name); }
int skeleton_data::findSlot(std::string_view name) const { return place_of(slots, name); }
std::shared_ptr<const skin> skeleton_data::findSkin(std::string_view name) const { return named(skins, name); }
std::shared_ptr<const clip> skeleton_data::findAnimation(std::string_view name) const {
    return named(animations, name);
}

}  // namespace skeletal
