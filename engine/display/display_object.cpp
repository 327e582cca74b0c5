/*
 * Manages the tree of display objects: who owns whom, where each is seen, and how one leaves.
 * Owning pointers live in a group's children_, while holder_ also links parts that are no
 * children, such as a snapshot's content; transforms and stage tests climb by holder_. Moves go
 * through insert_at(), which releases the object from its old group and gives it to the new one.
 * remove() cancels transitions, releases the object, ends the life of its whole subtree and then
 * buries it.
 */
#include "engine/display/display_object.hpp"

#include <cmath>
#include <numbers>

#include "engine/guard.hpp"
#include "engine/stage.hpp"
#include "engine/transitions.hpp"

namespace engine {

namespace {
void include_corners(box& total, const box& own, const transform& to) {
    const box seen = to(own);
    total.include({seen.x_min, seen.y_min});
    total.include({seen.x_max, seen.y_max});
}

// A box still inside out means that nothing was included.
box measured(const box& total) { return total.x_min > total.x_max ? box{} : total; }

// Only collects refs: cancelling during the walk could change the children it is passing over.
void list_moving(display_object& object, std::vector<ref<display_object>>& found) {
    if (object.belongings()) found.push_back(object);
    object.each_part([&](display_object& part) { list_moving(part, found); });
}
}  // namespace

display_object::~display_object() = default;

// Starts with the object itself, so everything is inside itself.
bool display_object::is_inside(const display_object& other) const {
    const display_object* next = this;
    while (next && next != &other) next = next->holder_;
    return next != nullptr;
}

bool display_object::on_stage() const { return alive() && is_inside(stage()); }

bool display_object::shown() const {
    for (const display_object* next = this; next; next = next->holder_) {
        if (!next->visible || next->alpha <= 0) return false;
    }
    return on_stage();
}

// Inserting into the same group again moves it to the end of the children, which is drawn last.
void display_object::to_front() {
    if (parent_) parent_->insert(*this);
}

void display_object::to_back() {
    if (parent_) parent_->insert_at(*this, 0);
}

void display_object::remove() {
    // Transitions are cancelled first, while all that their callbacks may use is whole.
    std::vector<ref<display_object>> moving;
    if (alive()) list_moving(*this, moving);
    for (auto& object : moving) {
        // A callback may have removed a later object of the list, hence the test of each ref.
        if (object) cancel_transitions(*object);
    }
    // The callbacks may also have removed this object, so both are asked again. An object without
    // a parent only loses its transitions here.
    if (!alive() || !parent_) return;
    auto removed = parent_->release(*this);
    leave_game();
    bury(std::move(removed));
}

void display_object::leave_game() {
    end_life();
    each_part([](display_object& part) { part.leave_game(); });
}

// The outermost transform stands leftmost: a point passes through the object's own transform first
// and the stage's last.
transform display_object::content_transform() const {
    const transform own = local_transform();
    return holder_ ? holder_->content_transform() * own : own;
}

point display_object::to_content(point own) const { return content_transform()(own); }
point display_object::to_local(point content) const { return content_transform().inverse()(content); }

void display_object::add_bounds(box& total, const transform& to) const { include_corners(total, bounds(), to); }

box display_object::content_bounds() const {
    box total = nowhere;
    add_bounds(total, content_transform());
    // With nothing to measure, the answer is a box without size at the object's origin.
    if (total.x_min <= total.x_max) return total;
    const point origin = to_content(point{});
    return {origin.x, origin.y, origin.x, origin.y};
}

// The child must be in this group, as its place isn't checked. The pointer is moved out before
// erasing, which would otherwise destroy the object.
std::unique_ptr<display_object> group::release(display_object& child) {
    const auto place = children_.begin() + static_cast<std::ptrdiff_t>(index_of(child));
    auto released = std::move(*place);
    children_.erase(place);
    child.parent_ = nullptr, child.holder_ = nullptr;
    return released;
}

void group::insert(display_object& object, const display_object* before) {
    std::size_t place = children_.size();
    if (before && before != &object) place = index_of(*before);
    // It leaves its old place first, which moves what was above it here one down.
    if (object.parent() == this && index_of(object) < place) --place;
    insert_at(object, place);
}

// Both refusals come before the release, so a refused object keeps its place. A new object has no
// parent yet and comes in by adopt().
void group::insert_at(display_object& object, std::size_t index) {
    if (!alive() || !object.alive() || !object.parent_) return report_error("inserting what has left the display");
    if (is_inside(object)) return report_error("a group can't be inserted into itself");
    auto moved = object.parent_->release(object);
    object.parent_ = this, object.holder_ = this;
    // The index counts the children after the release; one that is too high means on top.
    const auto place = static_cast<std::ptrdiff_t>(std::min(index, children_.size()));
    children_.insert(children_.begin() + place, std::move(moved));
}

void group::insert_in_place(display_object& object) {
    if (!object.parent_) return insert(object);
    // Must be taken before the insertion, which changes the object's parent. It leads from the old
    // parent's coordinates to this group's.
    const transform between = content_transform().inverse() * object.parent_->content_transform();
    const transform seen = between * placed(0, 0, object.rotation, object.x_scale, object.y_scale);
    const point place = between(point{object.x, object.y});
    insert(object);
    // A refused insertion leaves the fields as they are, and a scale of 0 has no angle to recover.
    // The insertion itself still holds in that case.
    if (object.parent_ != this || seen.determinant() == 0) return;

    // The vertical scale keeps its sign: crossing a mirrored group flips a figure and doesn't stand it on its head.
    const float height = std::copysign(std::hypot(seen.c, seen.d), object.y_scale);
    const float turned = std::atan2(-seen.c / height, seen.d / height) * 180 / std::numbers::pi_v<float>;
    // Takes the nearest equal angle, so full turns survive: at 370 degrees, a computed 10 changes
    // nothing.
    object.rotation += std::remainder(turned - object.rotation, 360.0f);
    // The determinant is the product of both scales: 6 with a height of 3 gives 2. In a mirrored
    // group it changes its sign, and the mirroring ends up in x_scale. Any slant is lost, as the
    // fields can't express it.
    object.x_scale = seen.determinant() / height;
    object.y_scale = height;
    object.x = place.x, object.y = place.y;
}

void group::adopt(std::unique_ptr<display_object> object) {
    object->parent_ = this, object->holder_ = this;
    children_.push_back(std::move(object));
}

void group::remove_children() {
    std::vector<ref<display_object>> present;  // what their callbacks add meanwhile stays
    for (auto& child : children_) present.push_back(*child);
    for (auto& child : present) {
        // A callback may already have removed a sibling, whose ref then reads empty.
        if (child) child->remove();
    }
}

std::size_t group::index_of(const display_object& child) const {
    const auto found = std::ranges::find(children_, &child, &std::unique_ptr<display_object>::get);
    return static_cast<std::size_t>(found - children_.begin());
}

void group::each_part(const std::function<void(display_object&)>& visit) const {
    for (auto& child : children_) visit(*child);
}

// Shifts the children so that the chosen point of their bounds lies at x and y. Bounds from 0 to
// 100 with an anchor of 0.5 shift by -50. bounds() must not use this transform, or the two would
// call each other without end.
transform group::local_transform() const {
    const transform place = display_object::local_transform();
    if (!anchor_children) return place;
    const box all = bounds();
    return place * transform{1, 0, 0, 1, -(all.x_min + anchor_children->x * all.width()),
                             -(all.y_min + anchor_children->y * all.height())};
}

box group::bounds() const {
    box total = nowhere;
    add_bounds(total, {});
    return measured(total);
}

void group::add_bounds(box& total, const transform& to) const {
    // The clip box counts in full, however little the children fill of it.
    if (clip_size) {
        const float right = clip_size->x / 2, bottom = clip_size->y / 2;
        return include_corners(total, {-right, -bottom, right, bottom}, to);
    }
    // Each child is measured through the complete transform, invisible ones too.
    for (auto& child : children_) child->add_bounds(total, to * child->local_transform());
}

}  // namespace engine
