/*
 * Flips a card in stages: a sheet swings up, falls back, and during the fall the new picture
 * unfolds on it while the rings seem to turn. Each stage starts the next, from set_new() to the
 * flipped_ callback. Two sheets take turns, because a second flip may start before the first has
 * ended. Two counters tell how many flips run and how many already unfold, and they decide whether
 * another may begin.
 */
#include "game/items/gym/exercise_card.hpp"

#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/corners.hpp"

namespace gym {

namespace {

constexpr int blank = 5;                   // frame
// A flip takes 150 + 250 ms. The picture waits 125 and unfolds for 125, so it ends with the fall.
// A second flip can start during that unfolding and reuses the "picture" and "rings" transitions
// after its swing, so swing must stay longer than fold.
constexpr double swing = 150, fall = 250, fold = 125;  // ms
constexpr engine::corners lying;

}  // namespace

exercise_card::exercise_card(std::function<int()> wanted, std::function<void()> flipped)
    : wanted_(std::move(wanted)), flipped_(std::move(flipped)) {
    for (auto name : {"back_paper", "back_spiral", "front_paper", "front_spiral"}) add_layer(name);
    engine::group &back = *layer("back_paper"), &front = *layer("front_paper");
    back.add<engine::image>(dirs_def::board + "board_paper_shadow.png").y = 2.5f;
    back.add<engine::image>(dirs_def::board + "board_paper.png");
    animation_ = add_picture("back_paper");
    for (auto& sheet : front_papers_) {
        sheet = front.add<engine::image>(dirs_def::board + "board_paper.png");
        sheet->visible = false;
    }
    front_animation_ = add_picture("front_paper");
    add_rings();
}

engine::sprite& exercise_card::add_picture(std::string_view in) {
    auto& made = add_image({.sprite_data = "images/rooms/gym/board/animation_animation.json",
                            .image = dirs_def::board + "animation_animation.png", .frame = blank, .no_autoplay = true},
                           *layer(in));
    return dynamic_cast<engine::sprite&>(made);
}

// Their front halves are cut off below the edge of the sheets, and seem to roll when the cut moves.
void exercise_card::add_rings() {
    constexpr float top = -27;
    engine::group& front = *layer("front_spiral");
    front.y = top;
    utils::set_thumb_mask(front, dirs_def::fridge + "fridge_mask", {.scale_x = 20, .scale_y = 0.5f});
    for (const float x : {-15.0f, 16.0f}) {
        for (auto picture : {"bord_spiral_shadow.png", "board_spiral.png"}) {
            auto& ring = layer("back_spiral")->add<engine::image>(dirs_def::board + picture);
            ring.x = x, ring.y = top;
        }
        // No y here: the group itself is already moved to top, so these rings cover the ones
        // behind.
        front.add<engine::image>(dirs_def::board + "board_spiral.png").x = x;
    }
}

void exercise_card::set_new() {
    // A flip reads wanted_ only when its picture starts to unfold. Before that a running flip will
    // pick up the change by itself; after that a second one is needed.
    if (animation_running_ == 0 || (animation_running_ == 1 && icon_running_ == 1)) animate();
}

// ---- a flip ----

void exercise_card::animate() {
    // An empty card that should stay empty does not flip.
    if (animation_->frame() == blank && !wanted_()) return;
    ++animation_running_;
    const int sheet = std::exchange(curr_paper_, 1 - curr_paper_);
    engine::picture& paper = *front_papers_[sheet];
    paper.corners = {.y1 = -6, .x2 = 3, .y2 = -53, .x3 = -3, .y3 = -53, .y4 = -6};
    paper.visible = true;
    layer("front_spiral")->mask.y = 0;
    // No sound while the card lies wholly beyond the right edge of the play area.
    if (content_bounds().x_min < engine::screen::play_area().x_max) {
        last_sound_id_ = utils::different_random(4, last_sound_id_);
        sounds::play_sound("card_show_move_" + std::to_string(last_sound_id_));
    }
    create_transition("sheet_" + std::to_string(sheet), paper,
                      {.numbers = corners_to(paper.corners, {.y1 = -6, .y2 = -100, .y3 = -100, .y4 = -6}),
                       .time = swing, .on_complete = [this, sheet] { fall_back(sheet); }});
}

void exercise_card::fall_back(int sheet) {
    engine::picture& paper = *front_papers_[sheet];
    auto numbers = corners_to(paper.corners, lying);
    // Entries 2 and 4 are x2 and x3 in the list from corners_to; they get a sideways movement of
    // their own in place of the plain way to zero.
    numbers[2] = {&paper.corners.x2, -3, engine::easings::continuous_loop};
    numbers[4] = {&paper.corners.x3, 3, engine::easings::continuous_loop};
    create_transition("sheet_" + std::to_string(sheet), paper, {.numbers = std::move(numbers), .time = fall});
    unfold(paper);
    roll_rings();
}

void exercise_card::unfold(engine::picture& sheet) {
    engine::sprite& next = *front_animation_;
    auto begin = [this, &next] {
        const int exercise = wanted_();
        next.set_frame(exercise ? exercise : blank);
        ++icon_running_;
    };
    auto end = [this, &next, &sheet] {
        // The lasting picture takes over the frame before the unfolding one is blanked. The
        // counters drop before flipped_ runs, so a set_new() called from there sees this flip as
        // finished.
        animation_->set_frame(next.frame());
        next.set_frame(blank);
        sheet.visible = false;
        --animation_running_, --icon_running_;
        flipped_();
    };
    next.corners = {.y1 = -3, .x2 = 3, .y2 = -50, .x3 = -3, .y3 = -50, .y4 = -3};
    create_transition("picture", next, {.numbers = corners_to(next.corners, lying), .time = fold, .delay = fold,
                                        .on_start = begin, .on_complete = end});
}

void exercise_card::roll_rings() {
    constexpr float ring = 13;
    engine::group& rings = *layer("front_spiral");
    auto come_round = [this, &rings] {
        // The cut has moved from 0 to 13; it jumps to -13 and runs back to 0, which looks like one
        // continuous turn.
        rings.mask.y = -ring;
        create_transition("rings", rings, {.numbers = {{&rings.mask.y, 0}}, .time = fold});
    };
    create_transition("rings", rings, {.numbers = {{&rings.mask.y, ring}}, .time = fold, .on_complete = come_round});
}

}  // namespace gym
