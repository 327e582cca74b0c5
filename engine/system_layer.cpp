/*
 * Keeps one group on top of the stage, made on demand and moved or removed by its own frame
 * callback.
 */
#include "engine/system_layer.hpp"

#include "engine/display/picture.hpp"
#include "engine/events.hpp"
#include "engine/stage.hpp"

namespace engine {

namespace {
ref<group> layer;
}

group& system_layer() {
    if (!layer) {
        layer = create<group>();
        layer->name = "system";
        // An empty layer goes at the late update, so whoever asks for it must put something on it
        // before then.
        events::each_frame(*layer, events::moment::late_update, [] {
            if (layer->children().empty()) layer->remove();
            else layer->to_front();
        });
    }
    return *layer;
}

group* shown_system_layer() { return layer && !layer->children().empty() ? layer.get() : nullptr; }

display_object& add_veil(group& behind, float alpha) {
    const box screen = screen::visible_area();
    rectangle& veil = behind.add<rectangle>(screen.width(), screen.height());
    // The visible area may begin left of 0: from -40 to 520 the veil is 560 wide and stands at
    // 240.
    veil.x = screen.centre().x, veil.y = screen.centre().y;
    veil.tint = {0.18f, 0.13f, 0.26f, 1};
    veil.alpha = alpha;
    veil.hit_testable = true;
    veil.touch = [](const touch_event&) { return true; };
    return veil;
}

}  // namespace engine
