// The base of everything on screen: a place in the tree, a transform, and a touch handler.
// A parent owns its children; everybody else holds them by `ref<T>`.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/geometry.hpp"
#include "engine/life.hpp"
#include "engine/touch.hpp"

namespace engine {

class group;
class painter;

enum class blend_mode { normal, add, multiply, screen, erase };

// White shows, black hides; what a mask hides takes no touch either. Several nest.
struct mask {
    std::string picture;  // "images/…/name.png"; empty: no mask
    float x = 0, y = 0, x_scale = 1, y_scale = 1, rotation = 0;
};

class display_object : public mortal {
public:
    float x = 0, y = 0, rotation = 0, x_scale = 1, y_scale = 1, alpha = 1;
    bool visible = true;
    bool touchable = true;      // false: neither it nor its children take touches
    bool hit_testable = false;  // takes touches also while invisible or fully transparent
    engine::mask mask;
    touch_handler touch;        // empty: touches pass to the parent, then to the objects below
    std::string name;

    ~display_object() override;

    group* parent() const { return parent_; }
    bool is_inside(const display_object& other) const;  // or is it
    bool on_stage() const;
    bool shown() const;  // on the stage, and it and all above it visible with an alpha above 0

    void to_front();
    void to_back();
    void remove();  // out of the tree with all children: refs read empty, timers and transitions end

    void set_scale(float s) { x_scale = y_scale = s; }

    // Own coordinates, children included; an own size apart from bounds on screen.
    virtual box bounds() const = 0;
    float width() const { return bounds().width(); }
    float height() const { return bounds().height(); }

    box content_bounds() const;
    point to_content(point own) const;
    point to_local(point content) const;
    virtual transform local_transform() const { return placed(x, y, rotation, x_scale, y_scale); }
    transform content_transform() const;

    // Widens `total` by what it draws, seen through `to`. Tighter than a box of a box once something is turned.
    virtual void add_bounds(box& total, const transform& to) const;

    virtual bool hit(point own) const { return bounds().contains(own); }
    virtual void draw(painter& to) = 0;  // in own coordinates, effects of the ancestors applied
    virtual const char* kind() const = 0;

    // What it draws besides itself and takes along when it leaves: a group's children, the content of a snapshot.
    virtual void each_part(const std::function<void(display_object&)>&) const {}

protected:
    void hold(display_object& part) { part.holder_ = this; }  // so that a part that is no child knows its place

private:
    friend class group;
    void leave_game();
    group* parent_ = nullptr;
    display_object* holder_ = nullptr;  // the parent, or what the object is a part of
};

class group : public display_object {
public:
    // A group with a size clips its children to a box of that size, centred on its origin.
    std::optional<point> clip_size;
    // Places the group by a point of its drawn bounds (0 to 1) instead of its origin.
    std::optional<point> anchor_children;
    // Asked when a finger comes down on a part of it, or strokes over a button in it: what glides or scrolls may catch it.
    callback<bool(const touch_event&, const display_object& part)> catches;

    // Makes a child on top of the others.
    template <class T, class... A>
    T& add(A&&... arguments) {
        auto made = std::make_unique<T>(std::forward<A>(arguments)...);
        T& object = *made;
        adopt(std::move(made));
        return object;
    }

    // Moves an object here from wherever it is: on top, or below `before`. Inserting it again brings it to the front.
    // An object is never inserted into itself or its own descendant: that is reported and changes nothing.
    void insert(display_object& object, const display_object* before = nullptr);
    void insert_at(display_object& object, std::size_t index);
    void insert_in_place(display_object& object);  // keeps its place, size and angle on screen

    void adopt(std::unique_ptr<display_object> object);
    void remove_children();

    const std::vector<std::unique_ptr<display_object>>& children() const { return children_; }
    std::size_t index_of(const display_object& child) const;  // their number when it isn't one

    transform local_transform() const override;
    box bounds() const override;
    void add_bounds(box& total, const transform& to) const override;
    bool hit(point) const override { return false; }  // its children are hit, not the space between them
    void draw(painter& to) override;
    const char* kind() const override { return "group"; }

    void each_part(const std::function<void(display_object&)>& visit) const override;

private:
    friend class display_object;
    std::unique_ptr<display_object> release(display_object& child);
    std::vector<std::unique_ptr<display_object>> children_;
};

}  // namespace engine
