// One slider of the clothes rack: the pieces of a kind side by side. A finger that stays in their row scrolls them; the
// piece that it began on comes along when it leaves the row, at whatever angle, or reaches somebody there.
#pragma once

#include <deque>

#include "engine/display/scroll_view.hpp"
#include "game/items/wardrobe/rack_list.hpp"
#include "game/items/wardrobe/rack_tag.hpp"
#include "game/rooms/wardrobe_item.hpp"

namespace wardrobe {

class rack_slider : public game_object {
public:
    using taken = std::function<void(int piece, const engine::touch_event& touch, engine::display_object& picture)>;
    rack_slider(room_item& rack, const clothes& kind, rack_list& list, taken taken);

    void renew_tags();                     // a rent has ended
    void reorder();                        // another piece is on offer, or none
    void show(int piece);                  // slides there, if it hangs here
    void lock(bool on);
    std::function<void()> on_paid;         // for one of its pieces
    const char* kind() const override { return "rack_slider"; }

    struct look;                           // where it stands, and how its pieces hang

private:
    struct slot {
        int piece;
        std::vector<engine::group*> groups;    // one for each row
        engine::display_object* picture = nullptr;  // in the front one
        engine::ref<rack_tag> tag;
    };
    void add_shade(float length);
    void add_slot(int piece);
    engine::display_object& add_piece(engine::group& holder, int piece);
    void add_tag(slot& slot);
    float& along(engine::display_object& object) const;
    bool on_touch(slot& slot, const engine::touch_event& event);
    void pull_out(slot& slot, const engine::touch_event& event);
    void browse();

    room_item& rack_;
    const clothes& kind_;
    const look& look_;
    rack_list& list_;
    taken taken_;
    engine::scroll_view* view_;
    std::vector<engine::group*> rows_;     // from back to front
    std::deque<slot> slots_;
    float last_click_ = 0;                 // where the view was at its last sound
};

}  // namespace wardrobe
