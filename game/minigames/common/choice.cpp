#include "game/minigames/common/choice.hpp"

#include "game/ui/ui_effects.hpp"

void choice::choose(engine::display_object& now) {
    if (chosen_) ui_effects::bounce(*chosen_, {.times = {250}, .scales = {1}});
    chosen_ = now;
    now.to_front();
    ui_effects::bounce(now, {.times = {100, 100, 100, 100, 100}, .scales = {1.21f, 1.127f, 1.171f, 1.158f, 1.16f},
                             .easings = std::vector<std::string>(5, "out_sine")});
}
