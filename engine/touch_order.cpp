#include "engine/touch_order.hpp"

#include "engine/render/textures.hpp"

namespace engine {

namespace {

// `at` is a point in the parent's coordinates.
// Answers whether anything was hit: a group is hit where one of its children is.
bool list_hit(display_object& object, point at, std::vector<ref<display_object>>& found) {
    if (!takes_touches(object)) return false;
    const transform place = object.local_transform();
    if (place.determinant() == 0) return false;
    const point own = place.inverse()(at);
    if (!object.mask.picture.empty() && !shows(object.mask, own)) return false;

    bool hit = object.hit(own);
    if (auto* parent = dynamic_cast<group*>(&object)) {
        if (parent->clip_size && !parent->bounds().contains(own)) return false;
        auto& children = parent->children();
        for (auto child = children.rbegin(); child != children.rend(); ++child) hit |= list_hit(**child, own, found);
    }
    if (hit && object.touch) found.push_back(object);
    return hit;
}

}  // namespace

std::vector<ref<display_object>> touch_order(point at, group& in) {
    std::vector<ref<display_object>> found;
    list_hit(in, in.parent() ? in.parent()->to_local(at) : at, found);
    return found;
}

bool takes_touches(const display_object& object) {
    return object.touchable && (object.hit_testable || (object.visible && object.alpha > 0));
}

}  // namespace engine
