/*
 * Turns taps into steam: a tap raises `progress_`, and update() derives from it how far the
 * ingredient has faded and asks the bubble to grow. The constructor sets up layers, bubble and
 * particles; touches count from start() on. When the bubble has finished growing, the device stops
 * listening and lets it come loose, and its `taken` callback removes it and puts the device away.
 */
#include "game/minigames/potion_making/steamer.hpp"

#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/particles/lib_particles.hpp"

namespace potion_making {

steamer::steamer(lab_table& table)
    : device(table, 3, [&] {
          const float scale = ingredient_look(table.recipe.ingredients[2]).steamer_scale;
          return opening{.y_over = -90, .scale_over = scale + 0.1f, .layer = "middle", .y_inside = -70,
                         .scale_inside = scale};
      }()) {
    for (const char* name : {"back", "middle", "bubble", "front"}) add_layer(name);
    furnish(*this, "steamer", look_.letter);
    bubble_ = add_item<gas_bubble>("bubble", *layers["bubble"], table, look_, *layers["front"]);
    bubble_->taken = [this] {
        items.erase("bubble");
        table_.put_away(*this, "device_3");
    };
    table.hint.show_by("bubble", *bubble_);
    lib_particles::preset("cloud_particles", {.y = -60, .group = layers["middle"], .data = {{"colors", look_.puff}}});
    on_destroy = [] { end_effect("cloud_particles"); };
}

void steamer::start() {
    table_.hint.open("device_3");
    touch = [this](const engine::touch_event& e) { return tap(e); };
}

bool steamer::tap(const engine::touch_event& e) {
    if (!table_.hint.is_held(e) || !is_lifted(e)) return true;
    lib_particles::preset("cloud_particles", {.play = true});
    sounds::play_sound("steamer_use");
    ++progress_;
    update();
    table_.hint.next();
    return true;
}

void steamer::update() {
    constexpr int steamed_away = 12;
    // After 3 of the 12 taps `left` is 0.75: the ingredient has three quarters of its alpha and
    // scale and has moved from -70 to -63.75.
    if (progress_ < steamed_away) {
        const float left = 1 - float(progress_) / steamed_away;
        ingredient_->alpha = left;
        ingredient_->set_scale(left * look_.steamer_scale);
        ingredient_->y = -70 + 25 * (1 - left);
    }
    // While grow() returns true there is more to come. Afterwards the touch handler goes first, so
    // that no further tap raises the count.
    if (bubble_->grow(progress_)) return;
    touch = nullptr;
    table_.hint.close("device_3");
    bubble_->come_loose();
}

}  // namespace potion_making
