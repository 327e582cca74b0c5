/*
 * Draws a name as separate letters, so that each can unfold by itself while the whole word moves,
 * shrinks and fades. The constructor sets the letters side by side around the middle and fixes the
 * scale at which the word rests. spell(), show() and fade() then animate the same letters, and
 * `visible` tells them whether a spelling is still going on.
 */
#include "game/minigames/alphabet/name_label.hpp"

#include "engine/display/text.hpp"
#include "game/minigames/alphabet/definitions.hpp"
#include "game/ui/ui_effects.hpp"

namespace alphabet {

namespace easings = engine::easings;

name_label::name_label(const std::string& name) : length_(int(name.size())) {
    constexpr float widest = 85;
    visible = false;
    for (int place = 0; place < length_; ++place)
        if (name[std::size_t(place)] != ' ') add_letter(name, place);
    const float half = width() / 2;
    for (const letter& each : letters_) each.drawn->x -= half;
    // Half size unless that is wider than 85 points: a name 200 wide rests at 0.425, one 100 wide
    // at 0.5.
    rest_scale_ = std::min(rest_scale_, widest / width());
}

// Where it stands in the written name.
void name_label::add_letter(const std::string& name, int place) {
    constexpr float size = 30;
    auto& drawn = add<engine::group>();
    auto& letter = drawn.add<engine::text>(name.substr(0, std::size_t(place) + 1), engine::text_style{
        .font = "riffic-bold", .size = size, .rim = 0.12f, .rim_tint = definitions::get().label_contour});
    // Measuring the text up to and including this letter keeps the spacing of the written word. If
    // "CA" is 40 wide and "A" alone 18, the middle of the "A" lies at 31.
    const float right = letter.width();
    letter.set(name.substr(std::size_t(place), 1));
    drawn.x = right - letter.width() / 2;
    letters_.push_back({place, drawn});
}

// The first letter stands alone for a moment; the others unfold one after another while the word finds its place.
double name_label::spell(float foot) {
    if (visible) return 0;
    constexpr double alone = 500, seen = 2000, fading = 75, after = 50;
    // Six letters give a step of 45 ms, and the last one starts to unfold at 500 + 4 * 45 = 680.
    // The fade begins at 2680 and ends at 2755, and 2805 is returned. Blanks use up a step too, as
    // places count them.
    const double step = 5 + 200.0 / (length_ - 1), last = alone + (length_ - 2) * step;
    auto& first = *letters_.front().drawn;
    visible = true, alpha = 1;
    set_scale(1);
    // Moves the word so that its first letter stands in the middle; "settle" brings x back to 0 as
    // the others appear.
    x = -first.x, y = 0;
    for (const auto& [place, drawn] : letters_) {
        if (place == 0) continue;
        drawn->x_scale = 0.001f;
        create_transition("unfold_" + std::to_string(place), *drawn, {.x_scale = 1, .time = step,
                                                                      .delay = alone + (place - 1) * step});
    }
    ui_effects::bounce(first, {.times = {0, 150, 80, 65, 55}, .scales = {0.5f, 1.1f, 0.9f, 1.05f, 1}});
    create_transition("settle", *this, {.x = 0, .y = foot, .x_scale = rest_scale_, .y_scale = rest_scale_,
                                        .time = (length_ - 1) * step, .delay = alone});
    create_transition("fade", *this, {.alpha = 0, .time = fading, .delay = last + seen,
                                      .on_complete = [this] { visible = false; }});
    return last + seen + fading + after;
}

void name_label::show() {
    // A fade left over from spell() would set `visible` to false when it completes, and letters
    // caught half unfolded would stay narrow.
    cancel_all();
    for (const letter& each : letters_) each.drawn->set_scale(1);
    x = y = 0, alpha = 1;
    std::vector<float> scales = {0.001f, 1.1f, 0.9f, 1.05f, 1};
    for (float& each : scales) each *= rest_scale_;
    ui_effects::bounce(*this, {.times = {0, 200, 80, 65, 55}, .scales = std::move(scales)});
}

void name_label::fade() {
    if (!visible) return;
    const float small = rest_scale_ / 2;
    create_transition("settle", *this, {.x_scale = small, .y_scale = small, .time = 200, .delay = 200});
    // `visible` stays true for these 400 ms, so spell() answers 0 until they are over.
    create_transition("fade", *this, {.alpha = 0, .time = 200, .delay = 200,
                                      .on_complete = [this] { visible = false; }});
}

}  // namespace alphabet
