// A cell of the dish: a face on a soft round body. It drifts about by itself, goes where a finger drags it, and shrinks
// into what it merges with.
#pragma once

#include <optional>

#include "engine/physics.hpp"
#include "game/display/game_object.hpp"
#include "game/minigames/merging/definitions.hpp"

namespace merging {

class cell : public game_object {
public:
    using sheet = std::shared_ptr<const engine::image_sheet>;
    cell(const definitions::level& level, engine::point at, engine::physics_world& in, const sheet& drawn);

    const definitions::level& level;
    bool is_king() const { return &level == &definitions::get().king(); }
    engine::point place() const { return {x, y}; }

    void step();                               // goes where its body is
    void push(engine::point force);

    void protect();                            // new here: for a moment it merges only with one that is dragged
    bool can_merge_with(const cell& other) const;
    void merge_into(engine::point place);      // its body is gone, and soon so is the cell
    bool is_merging() const { return !body_; }

    void let_drift(bool on);
    void grab();
    void drag_to(engine::point place);
    void release();                            // rests where it is, for a while
    bool is_dragged() const { return is_dragged_; }

    void destroy() override;
    const char* kind() const override { return "cell"; }

private:
    void add_face(const sheet& drawn);
    void drift();
    bool is_free() const { return drifts_ && !is_dragged_; }

    std::optional<engine::physics_body> body_;
    bool is_protected_ = false, is_dragged_ = false, drifts_ = true;
};

}  // namespace merging
