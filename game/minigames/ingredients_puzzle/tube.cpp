/*
 * Fills one tube and turns its liquid into an ingredient button. Landing particles raise a target
 * that the drawn surface follows frame by frame. Past the full mark the tube reports itself, then
 * timers run the fountain, which drains the liquid, and its burst, after which the button pops in.
 * Only when that is done can the ingredient be touched or sent off, though it was paid for much
 * earlier.
 */
#include "game/minigames/ingredients_puzzle/tube.hpp"

#include "game/frame/def_constants.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/effects.hpp"

namespace ingredients_puzzle {

namespace {

// The y axis points down, so the liquid rises by 111 points from 65 to -46.
constexpr float start_y = 65, end_y = -46;     // of the liquid's upper edge
constexpr float full = 80;

constexpr int fountain_drops = 30;                   // particles
constexpr double fountain_delay = 500, fountain_step = 40;

}  // namespace

tube::tube(int ingredient, engine::group& above, engine::group& idle)
    : ingredient(ingredient), colours(liquid::of(ingredient)), above_(above), idle_(idle), target_y_(start_y) {
    for (const char* name : {"back", "middle", "front"}) add_layer(name);
    load_def(pictures("tube_pictures"));
    utils::set_thumb_mask(*layers["middle"], table("folder").get<std::string>() + "tube_mask");
    item<engine::image>("tube_fill")->tint = colours.fill;
    item<engine::image>("tube_top")->tint = colours.top;
    fill_ = item("tube_fill"), top_ = item("tube_top");
    add_button("button_ingredient");
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { enter_frame(); });
    // The effects are ended by ingredient id, which is captured by value and so does not depend on
    // the tube's members.
    on_destroy = [ingredient] {
        for (const char* effect : {"ingredient_animation_particles", "potion_dust_particles"})
            end_effect(effect, ingredient);
    };
}

ingredient_button& tube::add_button(std::string_view name) {
    auto& made = add_item<ingredient_button>(name, *layers["back"], ingredient);
    made.x = ingredient_place.x, made.y = ingredient_place.y;
    return made;
}

// ---- filling -------------------------------------------------------------------------------------------------------

void tube::enter_frame() {
    // Covers a fifth of the remaining way each frame: with a target of 45, 65 becomes 61, then
    // 57.8.
    fill_->y += (target_y_ - fill_->y) * 0.2f;
    top_->y = fill_->y;
}

float tube::surface() const {
    constexpr float bottom = 58;
    // Limited to 58, so that particles falling into an empty tube land a little above the liquid's
    // starting level of 65.
    return std::min(fill_->y, bottom);
}

void tube::emitt_particles(engine::point from) {
    constexpr int for_each_bubble = 3;
    for (int i = 0; i < for_each_bubble; ++i) {
        auto& made = particle::take(idle_);
        // A full tube takes no more liquid, so its bubbles merely fade where they popped.
        if (is_finished_) made.puff(*this, above_.to_local(from));
        else made.fly(*this, above_.to_local(from));
    }
}

void tube::update_fill() {
    // Particles still under way when the tube fills land later. They must not finish it twice or
    // reset the level that the fountain is lowering.
    if (is_finished_) return;
    progress_ += 2 * def_constants.mg_ingredients_fill_amount;
    // A progress of 40 is half of 80 and puts the target at 9.5. The share is capped at 1 so the
    // liquid does not overshoot, and finishing takes more than 80.
    target_y_ = lerp(start_y, end_y, std::min(1.0f, progress_ / full));
    if (progress_ > full) finish_tube();
}

// ---- the ingredient ------------------------------------------------------------------------------------------------

void tube::finish_tube() {
    // Set before filled is called, because the rack checks this flag on its tubes from within that
    // call.
    is_finished_ = true;
    filled(*this);
    create_timer("fountain_delay", fountain_delay, [this] { start_emitting_tube_particles(); });
    create_timer("woosh", 800, [] { sounds::play_sound("ingredient_woosh"); });
}

void tube::start_emitting_tube_particles() {
    constexpr double circling = 923;           // of the last particle
    create_timer("fountain", fountain_step, [this] {
        auto& drop = particle::take(idle_);
        drop.rise(*this);
        active_particles_.push_back(&drop);
        // Each of the 30 drops lowers the target by 3.7 points, which brings the full tube back to
        // 65 at the end.
        target_y_ += (start_y - end_y) / fountain_drops;
    }, fountain_drops);
    // 30 times 40 ms plus 923 gives 2123 ms, so the last drop has time to join the circle before
    // the burst.
    create_timer("animate_delay", fountain_drops * fountain_step + circling, [this] { animate_ingredient(); });
}

void tube::animate_ingredient() {
    // The list is emptied as the particles burst, since they then go back to the idle group and
    // may be used by another tube.
    for (particle* each : std::exchange(active_particles_, {})) each->burst();
    services::lib_particles.preset("ingredient_animation_particles", services::preset_options{
        .play = true, .x = ingredient_place.x, .y = ingredient_place.y, .group = layers["back"], .id = ingredient,
        .data = {{"num_particle_types", 1}}});
    // Until the button has popped in, won returns nothing, and touches and departure pass this
    // tube over.
    item<ingredient_button>("button_ingredient")->pop_in([this] { can_end_ = true; });
}

// Above each other, around the place of the one.
void tube::call_double() {
    constexpr float apart = 18;
    auto& first = *item<ingredient_button>("button_ingredient");
    auto& second = add_button("button_ingredient_2");
    first.hover(false);
    second.show_won();
    services::lib_particles.preset("potion_dust_particles", services::preset_options{
        .play = true, .x = -10, .y = -105, .group = layers["front"], .emission_rate = 40});
    // The buttons part from -110 to -128 and -92, the first one moving up.
    for (auto [button, way] : {std::pair(&first, -apart), std::pair(&second, apart)})
        button->create_transition("double", *button, {.y = ingredient_place.y + way, .time = 600,
                                                      .shape = engine::easings::out_sine});
}

std::vector<ingredient_button*> tube::won() {
    std::vector<ingredient_button*> buttons;
    if (can_end_)
        for (const char* name : {"button_ingredient", "button_ingredient_2"})
            if (auto* button = item<ingredient_button>(name)) buttons.push_back(button);
    return buttons;
}

ingredient_button* tube::under(engine::point finger) {
    for (auto* button : won())
        if (button->is_under(finger)) return button;
    return nullptr;
}

double tube::end_button_ingredient(engine::point to) {
    // Stays 0 if nothing is ready, which leaves the rack's maximum unaffected.
    double longest = 0;
    for (auto* button : won()) longest = std::max(longest, button->end_button_ingredient(to));
    return longest;
}

}  // namespace ingredients_puzzle
