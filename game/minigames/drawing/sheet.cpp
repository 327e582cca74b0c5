/*
 * Holds a picture with up to five steps above it that can be undone. paint() gathers stamps in one
 * canvas and finish_stroke() makes that a single step; stickers and white sheets are steps too.
 * add_step() pushes the oldest ones down into the picture.
 */
#include "game/minigames/drawing/sheet.hpp"

namespace drawing {

sheet::sheet() : game_object({.is_container = true, .width = size, .height = size}) {
    add_item<engine::rectangle>("snapshot_bg", *this, size, size);
    picture_ = add_item<engine::canvas>("final_snapshot", *this, size, size);
    steps_ = add_item<engine::snapshot>("drawing_snapshot", *this, size, size);
}

void sheet::show(engine::display_object& picture) {
    steps_->content().remove_children();
    steps_->invalidate();
    picture_->clear();
    picture_->paint(picture);
    is_cleared_ = false;
}

void sheet::paint(const std::function<void(engine::group& on)>& stamp) {
    if (!stroke_) stroke_ = add<engine::canvas>(size, size);
    auto& stamps = add<engine::group>();
    stamp(stamps);
    stroke_->paint(stamps);
}

void sheet::finish_stroke() {
    if (stroke_) add_step(*stroke_);
    stroke_ = nullptr;
}

void sheet::stick(engine::display_object& sticker) {
    insert_in_place(sticker);
    add_step(sticker);
}

void sheet::clear() {
    add_step(add<engine::rectangle>(size, size));
    // Set after add_step(), which resets it. The next step finds it set and first makes everything
    // part of the picture, the white sheet included.
    is_cleared_ = true;
}

void sheet::undo() {
    if (can_undo()) steps_->content().children().back()->remove();
    steps_->invalidate();
    is_cleared_ = false;
}

// What was there before the sheet was cleared can't come back once something new is on it.
void sheet::add_step(engine::display_object& step) {
    constexpr std::size_t most = 5;
    if (std::exchange(is_cleared_, false)) keep(0);
    steps_->content().insert(step);
    keep(most);
    steps_->invalidate();
}

void sheet::keep(std::size_t steps) {
    // A reference, so its size follows the group; the loop relies on paint() taking the front
    // child out. With six steps and a limit of five it runs once.
    const auto& all = steps_->content().children();
    while (all.size() > steps) picture_->paint(*all.front());
}

}  // namespace drawing
