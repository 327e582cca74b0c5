/*
 * Draws a black label with a red edge that calls utils::send_data when a touch on it ends.
 */
#include "game/ui/send_button.hpp"

#include "engine/display/shapes.hpp"
#include "engine/display/text.hpp"
#include "game/frame/utils/developer_mail.hpp"

send_button::send_button() {
    auto& back = add<engine::rounded_rectangle>(110.f, 20.f, 10.f);
    back.fill = {0, 0, 0}, back.stroke = {1, 0, 0}, back.stroke_width = 2;
    add<engine::text>("Send data to email", engine::text_style{.size = 10, .tint = {0.9f, 0.1f, 0.1f}});
    touch = [](const engine::touch_event& e) {
        // The other phases are swallowed without effect.
        if (e.phase == engine::touch_phase::ended) utils::send_data();
        return true;
    };
}
