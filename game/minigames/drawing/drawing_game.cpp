/*
 * Lays out a sheet with brushes, paints and stickers, and turns touches into strokes and stuck
 * pictures. A touch on the covering area goes through touch_sheet to draw_line, which lets brush_
 * stamp into the sheet; a sticker pulled from the strip is carried by its own touch handler until
 * it sticks or drops. Strokes, stuck stickers, undo and clear all end in changed, which sets
 * is_changed_ and a timer. store and save take the flag back, keep the picture and hand over the
 * reward gathered in reward_total_.
 */
#include "game/minigames/drawing/drawing_game.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/display/screen_cover.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/effects.hpp"
#include "game/minigames/common/carousel.hpp"
#include "game/minigames/common/hint_hand.hpp"
#include "game/minigames/drawing/palette_wheel.hpp"
#include "game/minigames/drawing/sheet.hpp"
#include "game/minigames/drawing/size_slider.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/ui_effects.hpp"

using drawing::sheet, engine::point, engine::touch_phase;

namespace {

constexpr point middle{240.5f, 160};

const engine::json& table() { return engine::files::data("data/minigames/artroom/drawing.json"); }

point right_margin() {
    const auto screen = engine::screen::play_area();
    return {(screen.x_max + middle.x + sheet::size / 2) / 2, screen.y_min};
}

}  // namespace

// ---- the table -----------------------------------------------------------------------------------------------------

drawing_game::drawing_game() : art_game({"background", "snapshots", "over_snapshot", "front"}) {
    add_sheet();
    add_tools({.undo = "drawing_undo_button", .clear = "drawing_trash_button"});
    add_color_pallete();
    add_brushes();
    add_stickers_pallete();
    // Needs the sheet and the undo button made above.
    show_stored();
    remind();
    engine::events::listen(*this, "system", [this](const engine::event& event) {
        const auto type = event.fields.value("type", "");
        // At once, as the timer of changed may not fire any more.
        if (type == "applicationSuspend" || type == "applicationExit") store();
    });
}

void drawing_game::add_sheet() {
    sheet_ = add_item<sheet>("sheet", *layer("snapshots"));
    sheet_->x = middle.x, sheet_->y = middle.y;
    auto& frame = *layer("over_snapshot");
    frame.x = middle.x, frame.y = middle.y;
    frame.add<engine::image>(dirs_def::mg_painting + "bg_painting_front.png");
    constexpr float edge = 138;
    const auto add_tape = [&](int number, float x, float y) {
        auto& tape = frame.add<engine::image>(dirs_def::mg_painting + "tape" + std::to_string(number) + ".png");
        tape.x = x, tape.y = y, tape.rotation = x == 0 ? 90 : 0;
    };
    add_tape(1, 0, -edge), add_tape(2, 0, edge), add_tape(3, -edge, 0), add_tape(4, edge, 0);

    auto& area = add_item<screen_cover>("area", *this);
    area.visible = false, area.hit_testable = true;
    area.touch = [this](const engine::touch_event& e) { return touch_sheet(e); };
    // The area was added after the layers and would lie over the tools and take their touches.
    layer("front")->to_front();
}

void drawing_game::add_brushes() {
    const float x = right_margin().x, top = right_margin().y;
    auto& front = *layer("front");
    const auto mark = [this] {
        item<round_button>("brush_single")->set_active(!brush_.is_double);
        item<round_button>("brush_double")->set_active(brush_.is_double);
    };
    const auto add = [&](const std::string& name, float side, const char* sound, bool is_double) {
        const auto choose = [this, mark, is_double](round_button& button) {
            brush_.is_double = is_double;
            mark();
            ui_effects::bounce(button, {.times = {80, 100, 80}, .scales = {0.9f, 1.05f, 1}});
        };
        items[name] = lib_ui::new_button({.icon = name, .scale = 0.9f, .x = x + side, .y = top + 30, .group = front,
                                          .callback = choose, .lose_focus_callback = mark, .no_bounce = true,
                                          .press_sound = sound});
    };
    add("brush_single", -24, "drawing_single_brush", false);
    add("brush_double", 24, "drawing_double_brush", true);
    mark();
}

void drawing_game::add_color_pallete() {
    const auto screen = engine::screen::play_area();
    auto& front = *layer("front");
    auto& pallete = add_item<drawing::palette_wheel>("pallete", front);
    pallete.x = 515, pallete.y = screen.y_min + 229 + (screen.width() - 480) / 10;
    auto& slider = add_item<drawing::size_slider>("slider", front, brush_);
    slider.x = right_margin().x, slider.y = right_margin().y + 109;
    const auto choose = [this, &slider](const drawing::paint& paint) {
        brush_.paint = paint;
        slider.update_color();
    };
    pallete.chosen = choose;
    // Called once by hand, so the brush has a paint before the first choice.
    choose(pallete.first());
}

void drawing_game::add_stickers_pallete() {
    constexpr float above = 91;              // the buttons
    // A height of 320 gives (320 - 91) / 4.9, about 46.7 points from entry to entry. shrink is
    // divided by it, so the distance of one entry counts the same 0.19 on every screen.
    const float height = engine::screen::play_area().height(), apart = (height - above) / 4.9f;
    auto& strip = add_item<carousel>("stickers", *layer("front"), carousel_look{
        .apart = apart, .shrink = 0.19f / apart, .least = 0.3f, .gather = 0.38f, .glide = 0.95f,
        .sound_up = "drawing_stickers_up", .sound_down = "drawing_stickers_down"});
    strip.x = margin().x, strip.y = margin().y + above + (height - above) / 2;
    std::vector<std::string> pictures;
    for (const int number : table().at("stickers")) {
        pictures.push_back("images/minigames/artroom/stickers/sticker" + std::to_string(number) + ".png");
        strip.add_entry().add<engine::image>(pictures.back());
    }
    strip.centre(15);
    strip.tapped = [&strip](std::size_t entry) {
        sounds::buttonSound();
        strip.centre(entry);
    };
    // Entries and pictures are filled in the same loop, so the index fits both. The list is
    // copied, since the local one ends with this function.
    strip.pulled = [this, pictures](std::size_t entry, const engine::touch_event& e) {
        take_sticker(pictures[entry], e);
    };
}

void drawing_game::show_stored() {
    if (auto* stored = stored_.show(*this, sheet::size)) sheet_->show(*stored);
    grayscale_group("undo_button", false);
}

// Until something is painted one is shown where.
void drawing_game::remind() {
    std::vector<point> wave;
    for (const float step : {-3, -2, -1, 0, 1, 2, 3})
        wave.push_back({middle.x + 25 * step, middle.y + 25 * std::sin(step * 1.5f)});
    add_item<hint_hand>("hand", *layer("front")).keep_showing(std::move(wave), 1500, 4000);
}

// ---- strokes -------------------------------------------------------------------------------------------------------

bool drawing_game::touch_sheet(const engine::touch_event& e) {
    if (!is_held(e)) return true;
    const point at = sheet_->to_local({e.x, e.y});
    // paints is read before anything is drawn, so it tells whether a stroke was running when the
    // touch came. One that is running may leave the 150 points round the middle; a new one starts
    // only inside.
    const bool is_near = std::max(std::abs(at.x), std::abs(at.y)) <= 150, paints = sheet_->is_painting();
    if (e.phase == touch_phase::began) {
        finger_ = at;
        brush_.put_down(at);
        progress_given_ = 0;
    }
    if (!paints && !leaves_mark(e)) return true;
    if (e.phase == touch_phase::began) {
        if (is_near) draw_line(at);
    } else if (is_lifted(e)) {
        if (!paints) return true;
        // The stamps still owed are painted before finish_stroke closes the stroke; changed comes
        // last, so that can_undo is asked with the stroke complete.
        sheet_->paint([&](engine::group& on) { brush_.lift(on, at); });
        sheet_->finish_stroke();
        changed();
    } else if (std::abs(at.x - finger_.x) + std::abs(at.y - finger_.y) >= 5) {
        // finger_ stays put on skipped moves, so small ones add up: 2 + 2 is skipped, 3 + 2
        // counts.
        finger_ = at;
        // Coming from outside, the brush is put down afresh each time, so the line starts where
        // the finger enters and not where it first touched.
        if (paints || is_near) draw_line(at);
        else brush_.put_down(at);
    }
    return true;
}

void drawing_game::draw_line(point to) {
    if (sheet_->is_painting()) {
        // The number is remembered only if its sound started, so the next choice differs from the
        // one last played.
        const int next = utils::different_random(3, scribble_);
        if (sounds::play_full_sound(scribble_sound_, "drawing_write_onpaper_" + std::to_string(next))) scribble_ = next;
    }
    sheet_->paint([&](engine::group& on) { brush_.stamp_segment(on, to); });
    if (std::max(std::abs(to.x), std::abs(to.y)) < sheet::size / 2) item<hint_hand>("hand")->hide();

    // 20 ms since the last line earn 0.0001, 200 ms or more the full 0.001. At 0.02 in a stroke,
    // about twenty lines at the best rate, earning stops; the reward counts double, so a stroke
    // gives about 0.04 at most.
    if (progress_given_ >= 0.02) return;
    const double now = engine::clock::game_ms(), earned = std::clamp((now - last_line_) / 200'000, 0.00001, 0.001);
    progress_given_ += earned, reward_total_ += 2 * earned;
    last_line_ = now;
}

// ---- stickers ------------------------------------------------------------------------------------------------------

void drawing_game::take_sticker(const std::string& picture, const engine::touch_event& e) {
    auto& sticker = layer("front")->add<engine::image>(picture);
    sticker.x = e.x, sticker.y = e.y;
    sticker.touch = [this, &sticker](const engine::touch_event& next) { return carry(sticker, next); };
    // The finger that pulled at the strip goes on with the new sticker, so carry gets the rest of
    // the touch.
    engine::touch::hand_on(e, sticker);
}

bool drawing_game::carry(engine::image& sticker, const engine::touch_event& e) {
    if (!is_held(e)) return true;
    sticker.x = e.x, sticker.y = e.y;
    if (e.phase == touch_phase::began) {
        sounds::play_sound("drawing_stickers_pickup");
        engine::start_transition(sticker, {.x_scale = 1.1f, .y_scale = 1.1f, .time = 250});
    } else if (is_lifted(e)) {
        // The growing may still run and would work against the scale that stick or drop sets.
        engine::cancel_transitions(sticker);
        sticker.touch = {};
        const point at = sheet_->to_local({e.x, e.y});
        // Any overlap counts: with a sheet of 300 and a sticker 50 wide, its middle may be just
        // under 175 from the sheet's.
        const bool is_on_sheet = std::abs(at.x) < (sheet::size + sticker.w) / 2 &&
                                 std::abs(at.y) < (sheet::size + sticker.h) / 2;
        if (is_on_sheet) stick(sticker);
        else drop(sticker);
    }
    return true;
}

void drawing_game::stick(engine::image& sticker) {
    sounds::play_sound("drawing_stickers_stick");
    play_effect("small_stars", {sticker.x, sticker.y});
    sticker.set_scale(1);
    sheet_->stick(sticker);
    changed();
    const double now = engine::clock::game_ms();
    // 600 ms after the last sticker give 350 / 200000 = 0.00175. Up to 450 ms it is 0.001, from
    // 1250 ms on 0.005.
    reward_total_ += std::clamp((now - last_sticker_ - 250) / 200'000, 0.001, 0.005);
    last_sticker_ = now;
}

void drawing_game::drop(engine::image& sticker) {
    sounds::play_sound("drawing_stickers_drop");
    engine::start_transition(sticker, {.alpha = 0, .x_scale = 0.5f, .y_scale = 0.5f, .time = 200,
                                       .on_complete = [&sticker] { sticker.remove(); }});
}

// ---- what becomes of it --------------------------------------------------------------------------------------------

// Storing takes a while; it waits until the child pauses.
void drawing_game::changed() {
    is_changed_ = true;
    // A stroke still running when the second is over starts the wait again, so no half line is
    // stored.
    create_timer("store", 1000, [this] { sheet_->is_painting() ? changed() : store(); });
    grayscale_group("undo_button", sheet_->can_undo());
    grayscale_group("clear_button", true);
}

void drawing_game::undo() {
    sheet_->undo();
    changed();
}

void drawing_game::clear() {
    sheet_->clear();
    changed();
    // After changed, which has just lit this button.
    grayscale_group("clear_button", false);
}

void drawing_game::store() {
    // Each change is stored once; without one neither picture nor reward is handed on.
    if (!std::exchange(is_changed_, false)) return;
    stored_.keep(*sheet_);
    hand_over_reward(game_rewards::drawing, reward_total_, 0.9);
}

void drawing_game::save() {
    // store may have taken the flag back already, so a picture it kept but did not finish is asked
    // for separately.
    if (std::exchange(is_changed_, false) || stored_.is_unfinished()) stored_.finish(*sheet_);
    hand_over_reward(game_rewards::drawing, reward_total_, 0.9);
}

// What the graphics card had may be lost meanwhile.
void drawing_game::on_application_event(std::string_view kind) {
    // show_stored also greys the undo button again.
    if (kind == "resume" && tavrin_settings.targetPlatform != "itunes") show_stored();
}
