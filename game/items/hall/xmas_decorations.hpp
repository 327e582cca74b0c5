// What the player hangs on the Christmas tree. While its box is open, every decoration that floats there gives copies
// of itself, which stick to the nearest place of the tree; the chain of lights covers all of it.
#pragma once

#include <array>

#include "engine/display/picture.hpp"
#include "engine/sound.hpp"
#include "game/items/hall/xmas_box.hpp"
#include "game/items/hall/xmas_lights.hpp"
#include "game/items/hall/xmas_record.hpp"
#include "game/items/hall/xmas_spots.hpp"

namespace hall {

class xmas_decorations {
public:
    xmas_decorations(room_item& tree, xmas_record& record, const xmas_box& box);

private:
    struct copy : engine::image {
        using image::image;
        int number = 0, spot = 0;                 // spot 0: it hangs nowhere
        bool gliding = false;
        engine::point grab;                       // finger minus place
    };

    copy& copy_of(int number, engine::point at);
    void restore();
    bool can_decorate() const;
    bool take_lights_off(const engine::touch_event& event);
    bool touched(copy& one, const engine::touch_event& event);
    void pick_up(copy& one, const engine::touch_event& event);
    void release(copy& one);
    void stick(copy& one, int spot);
    void flash(copy& one);
    void vanish(copy& one);
    bool is_lights(int number) const;

    room_item& tree_;
    xmas_record& record_;
    const xmas_box& box_;
    xmas_lights lights_;
    engine::group& hung_;                         // its coordinates are the tree's
    std::array<engine::ref<copy>, xmas_spots.size()> on_spot_;
    engine::play_id sound_;
};

}  // namespace hall
