#include "game/minigames/coloring/pencils.hpp"

#include <cmath>

#include "engine/held_touch.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/purchase.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/color_page.hpp"
#include "game/minigames/common/price_tag.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/payment.hpp"

namespace easings = engine::easings;

namespace coloring {

namespace {

constexpr float apart = 30, pulled_out = 15;
constexpr int first_color = 3;

void add_picture(engine::group& pencil, const swatch& swatch) {
    const auto add = [&](const std::string& name) -> engine::image& {
        return pencil.add<engine::image>(dirs_def::mg_painting + name + ".png");
    };
    if (swatch.eraser) return void(add("pencil_eraser"));
    if (swatch.pattern) return void(add("pattern_color" + std::to_string(swatch.pattern)));
    if (swatch.glitter) return void(add("glitter_color" + std::to_string(swatch.glitter)));
    const engine::colour colour = colour_of_swatch(swatch.id);
    add("pencil_back");
    add("pencil_tint").tint = colour;
    auto &shade = add("pencil_multiply"), &light = add("pencil_add");
    shade.blend = engine::blend_mode::multiply, shade.tint = {0.9f * colour.r, 0.9f * colour.g, 0.9f * colour.b};
    light.blend = engine::blend_mode::add, light.tint = colour, light.alpha = swatch.light;
}

}  // namespace

pencils::pencils() : carousel({.apart = apart, .sound_down = "coloring_pencil_down"}) {
    for (const swatch& swatch : swatches()) add_pencil(swatch);
    add_bow();
    tapped = [this](std::size_t pencil) {
        sounds::play_sound("coloring_pencil_select");
        if (pencil != chosen_ && !(is_locked_ && swatches()[pencil].locked)) choose(pencil);
    };
    roll_in();
}

void pencils::add_pencil(const swatch& swatch) {
    auto& pencil = add_entry();
    const std::size_t place = entries().size() - 1;
    add_picture(pencil, swatch);
    if (swatch.id == first_color) chosen_ = place;
    if (!swatch.locked) return;
    pencil.x = -pulled_out;
    if (!first_locked_) first_locked_ = place;
    last_locked_ = place;
}

void pencils::choose(std::size_t pencil) {
    chosen_ = pencil;
    choice_.choose(*entries()[pencil]);
    bow_->to_front();
}

// The locked ones come to lie at the top of the screen, above the first colours.
void pencils::roll_in() {
    constexpr float first_pencil = 40, way = 550;
    roll(first_pencil - way);
    create_transition("roll_in", *this, {
        .numbers = {{&rolled_in_, way}}, .time = 1000, .shape = easings::out_sine,
        .on_step = [this, before = 0.0f]() mutable { roll(rolled_in_ - std::exchange(before, rolled_in_)); },
        .on_complete = [this] {
            is_busy_ = false;
            choose(chosen_);
        }});
}

void pencils::let_go(float speed) {
    constexpr float slow = 0.1f;
    if (std::abs(speed) > slow) glide(std::copysign(apart * std::ceil(5 * std::pow(std::abs(speed), 1.3f)), speed));
}

// ---- the ribbon ----------------------------------------------------------------------------------------------------

void pencils::add_bow() {
    bow_ = add_group("bow");
    add_item<engine::image>("ribbon", *bow_, dirs_def::mg_painting + "colors_bow.png").touchable = false;
    auto& price = add_item<price_tag>("price", *bow_, def_constants.colors_price);
    price.y = 35;
    price.touch = [this](const engine::touch_event& e) { return touch_price(e); };
}

void pencils::laid_out() {
    if (!bow_) return;
    const float first = entries()[first_locked_]->y, last = entries()[last_locked_]->y;
    bow_->visible = std::abs(last - first) < 180;  // else the row begins anew between them, out of sight
    bow_->y = (first + last) / 2;
    bow_->x = std::min(0.0f, edge_place{.right = 33}.point().x - x);  // its button stays on narrow screens
}

// A finger that goes on rolls the pencils.
bool pencils::touch_price(const engine::touch_event& e) {
    if (is_busy_ || !is_locked_ || !is_held(e)) return true;
    const bool rolls = e.phase == engine::touch_phase::began ? is_gliding() : std::abs(e.y - e.y_start) > engine::tap_rolls;
    if (rolls) engine::touch::hand_on(e, *entries()[first_locked_]);
    else pay_after_bounce(e, *e.target, *this, [this] { offer(); });
    return true;
}

void pencils::offer() {
    sell(*this, {
        .popup = "colors", .video = "button_watch_video", .price = def_constants.colors_price,
        .data = {{"icon", {{"image", dirs_def::popups + "glitter_popup3.png"}, {"width", 62}, {"height", 77},
                           {"outline", true}, {"ignore_holes", true}}}},
        .item = "Colorbook colors", .bought = [this] { unlock_colors(); }});
}

void pencils::unlock_colors() {
    is_locked_ = false;
    for (std::size_t i = first_locked_; i <= last_locked_; ++i)
        engine::start_transition(*entries()[i], {.x = 0, .time = 150 + 15 * double(i), .shape = easings::out_sine});
    create_transition("bow", *bow_, {.alpha = 0, .time = 100});
}

}  // namespace coloring
