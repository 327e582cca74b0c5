#include "game/rooms/screen_number.hpp"

#include "engine/stage.hpp"
#include "game/frame/utils/helpers.hpp"

float screen_number(const engine::json& record, const char* key) {
    auto found = record.find(key);
    if (found == record.end()) return 0;
    if (!found->is_object()) return found->get<float>();
    const engine::box screen = engine::screen::play_area();
    return found->value("add", 0.0f) + found->value("width", 0.0f) * screen.width() +
           found->value("height", 0.0f) * screen.height() +
           found->value("safe_offset", 0.0f) * utils::get_safe_offset();
}
