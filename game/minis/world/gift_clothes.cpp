/*
 * Plays or skips the way of clothes out of a gift. The whole group and each piece have a motion of
 * three poses: start is set at once, then transitions lead to middle and end. Pieces and motions
 * are matched by index, so both lists keep the order of the set.
 */
#include "game/minis/world/gift_clothes.hpp"

#include "engine/display/canvas.hpp"
#include "game/rooms/clothes.hpp"

namespace {

// A pose may leave out values, and those keep what the object has now.
void take(engine::display_object& object, const gift_pose& pose) {
    object.x = pose.x.value_or(object.x), object.y = pose.y.value_or(object.y);
    object.rotation = pose.rotation.value_or(object.rotation), object.alpha = pose.alpha.value_or(object.alpha);
    if (pose.scale) object.set_scale(*pose.scale);
}

void move(engine::display_object& object, const gift_pose& to, std::function<void()> then) {
    engine::start_transition(object, {.x = to.x, .y = to.y, .rotation = to.rotation, .alpha = to.alpha,
                                      .x_scale = to.scale, .y_scale = to.scale, .time = to.time, .delay = to.delay,
                                      .shape = engine::easings::in_out_sine, .on_complete = std::move(then)});
}

// The callback holds object and motion by reference, so both must outlive the first transition.
// The motions come from the static pages of world_data.
void start(engine::display_object& object, const gift_motion& motion, std::function<void()> then) {
    take(object, motion.start);
    move(object, motion.middle, [&object, &motion, then = std::move(then)] { move(object, motion.end, then); });
}

// All three poses are applied in order, since a later one may leave out what an earlier one set:
// an x given just in the middle still counts at the end.
void end(engine::display_object& object, const gift_motion& motion) {
    for (const gift_pose* pose : {&motion.start, &motion.middle, &motion.end}) take(object, *pose);
}

}  // namespace

gift_clothes::gift_clothes(const gift_set& set) : set_(set) {
    visible = false;
    for (const gift_piece& piece : set_.pieces) {
        auto& made = add_item<game_object>(piece.type + "_" + std::to_string(piece.id), *this);
        made.add_item<engine::image>("piece", made, clothes::of(piece.type).picture(piece.id)).y = 20;
        pieces_.push_back(made);
    }
}

void gift_clothes::come_out(std::function<void()> all_out) {
    visible = true;
    start(*this, set_.contents, {});
    // The last piece to arrive calls all_out. The count is not reset, so this runs once per
    // object.
    for (std::size_t i = 0; i < pieces_.size(); ++i)
        start(*pieces_[i], set_.pieces[i].motion, [this, all_out] {
            if (++arrived_ == pieces_.size()) all_out();
        });
}

void gift_clothes::be_out() {
    visible = true;
    end(*this, set_.contents);
    for (std::size_t i = 0; i < pieces_.size(); ++i) end(*pieces_[i], set_.pieces[i].motion);
}

void gift_clothes::outline(double time) {
    for (std::size_t i = 0; i < pieces_.size(); ++i) {
        // Outline and shadow begin at size 0 and grow to 3 and 2.
        auto* seen = pieces_[i]->add_shadow_shader("piece", "items", {
            .outline_size = 0, .shadow_size = 0, .ignore_holes = set_.pieces[i].ignore_holes ? 1.0f : 0.0f,
            .width_offset = 30, .height_offset = 110});
        pieces_[i]->create_transition("outline", *seen, {
            .numbers = {{seen->effect.value("outline"), 3}, {seen->effect.value("shadow"), 2}}, .time = time});
    }
}
