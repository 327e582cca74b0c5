/*
 * Fills the regions of a picture with the chosen pencil and keeps page, thumbnail and stored
 * colours alike. A touch reaches touch_page(), which finds the region; fill() works out its new
 * state, plays burst and sound, and notes a step for undo. Filling, undoing and clearing all write
 * through show() and end in changed(), which saves the book and refreshes the buttons. Pictures
 * and regions are numbered from 1, so an index is one less.
 */
#include "game/minigames/coloring/coloring_game.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/minigames/coloring/burst.hpp"
#include "game/minigames/common/carousel.hpp"
#include "game/minigames/common/hint_hand.hpp"

using coloring::burst_kind, coloring::page, coloring::swatch;

namespace {

constexpr engine::point middle{240, 160};

const engine::json& table() { return engine::files::data("data/minigames/artroom/coloring.json"); }

}  // namespace

// ---- the table -----------------------------------------------------------------------------------------------------

coloring_game::coloring_game() : art_game({"background", "colorbook", "over_colorbook", "front", "particles"}) {
    // With the origin of page and particles in the same place, the cells of a region can be used
    // for particles without conversion.
    for (const char* name : {"colorbook", "over_colorbook", "particles"})
        layer(name)->x = middle.x, layer(name)->y = middle.y;
    layer("over_colorbook")->add<engine::image>(dirs_def::mg_painting + "bg_colloring_painting_front.png");
    for (const char* name : {"over_colorbook", "particles"}) layer(name)->touchable = false;
    // The buttons must exist before the pictures are added, since that opens a page and changed()
    // then sets their look.
    add_tools({.undo = "coloring_undo_button", .clear = "coloring_delete_button"});
    add_color_pallete();
    add_motive_pallete();
    add_item<hint_hand>("hand", *layer("front")).keep_showing({middle, middle}, 200, 5000);
}

void coloring_game::add_color_pallete() {
    pencils_ = add_item<coloring::pencils>("colors", *layer("front"));
    pencils_->x = middle.x + 147.5f + 118, pencils_->y = middle.y;
}

void coloring_game::add_motive_pallete() {
    constexpr float above = 91;              // the buttons
    const float height = engine::screen::play_area().height();
    auto& wheel = add_item<carousel>("motives", *layer("front"), carousel_look{
        .apart = 55, .shrink = 0.8f / 220, .least = 0.15f, .gather = 0.6f,
        .sound_up = "coloring_pictures_up", .sound_down = "coloring_pictures_down"});
    wheel.x = margin().x, wheel.y = margin().y + above + (height - above) / 2;
    for (int picture = 1; const auto& entry : table().at("pictures")) {
        const auto& place = entry.at("thumbnail");
        auto& motive = wheel.add_entry();
        auto& detail = motive.add<page>(picture, book_[std::size_t(picture - 1)],
                                        coloring::detail{60, 0.3f, {place.at("x"), place.at("y")}});
        utils::set_thumb_mask(detail, dirs_def::mg_painting + "motiv_detail_mask");
        motive.add<engine::image>(dirs_def::mg_painting + "motiv_detail_front.png");
        motives_.emplace_back(detail);
        ++picture;
    }
    // A stored choice may lie outside the pictures there are now, so it is brought into range;
    // without one the first picture opens.
    const int open = std::clamp(session.choosen_colorbook.value_or(1), 1, int(motives_.size()));
    wheel.centre(std::size_t(open - 1));
    load_colorbook(open);
    wheel.tapped = [this, &wheel](std::size_t motive) {
        sounds::play_sound("coloring_pictures_select");
        wheel.centre(motive);
        load_colorbook(int(motive) + 1);
    };
}

void coloring_game::load_colorbook(int picture) {
    // Tapping the open picture again must not throw away its undo steps.
    if (picture == picture_) return;
    picture_ = picture;
    session.choosen_colorbook = picture;
    utils::saveSession();
    save();
    layer("particles")->remove_children();
    page_ = add_item<page>("colorbook", *layer("colorbook"), picture, colors());
    page_->touch = [this](const engine::touch_event& e) { return touch_page(e); };
    // Steps hold region numbers without their picture, so on another page they would colour the
    // wrong regions.
    steps_.clear();
    last_change_ = 0;
    changed();
}

// ---- filling -------------------------------------------------------------------------------------------------------

bool coloring_game::touch_page(const engine::touch_event& e) {
    if (!is_held(e)) return true;
    // Decided when the finger comes down: a touch that began while the pencils were busy fills
    // nothing, even if they come to rest during it.
    if (e.phase == engine::touch_phase::began) may_fill_ = !pencils_->is_busy();
    if (!may_fill_ || !leaves_mark(e)) return true;
    // One touch fills at most once, however long it is held.
    may_fill_ = false;
    // The place where the touch began counts, not where the finger has slid to. Region 0 means
    // that none was hit.
    if (const int region = page_->content().region_at(page_->to_local({e.x_start, e.y_start}))) fill(region);
    return true;
}

void coloring_game::fill(int region) {
    item<hint_hand>("hand")->hide();
    const swatch& with = pencils_->chosen();
    // `before` has to be a copy, as show() overwrites the stored state while the old one is still
    // needed for the burst and for undo.
    const colored_region before = colors()[std::size_t(region - 1)], now = with.lay_on(before);
    if (with.is_texture()) show(region, with.lift_from(before));  // laid once more it lies otherwise
    show(region, now);
    play_fill(before, now, region);
    // What a colour has covered doesn't come back with the colour before it.
    const colored_region back = with.is_texture() ? before : colored_region{.color = before.color};
    // A fill that ends in the very state undo would restore adds no step and earns nothing.
    if (now != back) {
        steps_.push_back({{region, back}});
        reward_change();
    }
    changed();
}

void coloring_game::play_fill(const colored_region& before, const colored_region& now, int region) {
    const swatch& with = pencils_->chosen();
    // The grid is fetched once and kept by the lambda, as glitter needs it for two bursts.
    const auto burst = [&, grid = page_->content().grid_of(region)](burst_kind kind, const colored_region& state) {
        coloring::burst(kind, state, grid, *layer("particles"));
    };
    if (with.glitter) {
        burst(burst_kind::glitter, now), burst(burst_kind::light, now);
        sounds::play_sound("coloring_glitters_add_" + std::to_string(engine::random_int(1, 2)));
        return;
    }
    if (with.eraser) {
        // Colour comes first: a region with both colour and glitter gives smoke only, and a white
        // one without glitter just the sound.
        if (before.color != colored_region::white) burst(burst_kind::rubbed_out, before);
        else if (before.glitter) burst(burst_kind::glitter, before);
        sounds::play_sound("coloring_pencil_eraser_" + std::to_string(engine::random_int(1, 2)));
        return;
    }
    burst(with.pattern ? burst_kind::pattern : burst_kind::smoke, now);
    last_sound_ = utils::different_random(3, last_sound_);
    sounds::play_sound("coloring_pencil_coloring_" + std::to_string(last_sound_));
}

void coloring_game::reward_change() {
    const double now = engine::clock::game_ms();
    // The time since the last change sets the pay: 300 ms bring 0.003, anything under 100 ms
    // 0.001, and from 500 ms on it stays at 0.005. Quick tapping thus earns less per fill. After a
    // page is opened the last change counts as 0, so the first fill usually earns the full amount.
    reward_ += std::clamp((now - last_change_) / 100'000, 0.001, 0.005);
    last_change_ = now;
    save();
}

// ---- what becomes of it --------------------------------------------------------------------------------------------

void coloring_game::show(int region, const colored_region& state) {
    // All three places change together; a state written to just one would make the page, its
    // thumbnail and the saved book disagree.
    colors()[std::size_t(region - 1)] = state;
    page_->show(region, state);
    motives_[std::size_t(picture_ - 1)]->show(region, state);
}

void coloring_game::changed() {
    save_colored_regions(book_);
    grayscale_group("undo_button", !steps_.empty());
    grayscale_group("clear_button", std::ranges::any_of(colors(), &colored_region::is_colored));
}

void coloring_game::undo() {
    // Needs at least one step. The step is removed only after the loop, which still reads from it,
    // and the coins earned by it are kept.
    for (const auto& [region, state] : steps_.back()) show(region, state);
    steps_.pop_back();
    changed();
}

void coloring_game::clear() {
    auto& step = steps_.emplace_back();
    // All regions go into one step, so a single undo restores the whole page. They are collected
    // before the second loop, because show() overwrites the states read here.
    for (int region = 1; const colored_region& state : colors()) step.push_back({region++, state});
    for (const auto& [region, state] : step) show(region, {});
    changed();
}

// Hands over the whole sum so far, not the latest increase.
void coloring_game::save() { hand_over_reward(game_rewards::coloring, reward_, 0.9); }
