// The hero shelf: the strip under a room with all heroes who aren't in it. It is a row that scrolls; heroes close the
// gap when one is taken, make room for one who comes back, and those who cost coins stand at its end.
#pragma once

#include <vector>

#include "engine/display/scroll_view.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_wrapper.hpp"

class inventory : public hero_shelf {
public:
    inventory(room_object& room, room_wrapper& wrapper, int dont_show_char_id);

    void insert_item(hero_item& hero) override;
    void remove_item(hero_item& hero) override;
    void close_up() override;
    void show(bool open) override;
    void is_shown(bool open) override;
    bool scroll_busy() const override { return busy_; }
    bool lets_out(const engine::touch_event& running) override;
    void destroy() override;
    const char* kind() const override { return "inventory"; }

private:
    void take_in_lost();
    void add_heroes(int without = 0);
    void add_hero(int id);
    void put_on_row(hero_item& hero);
    float place(std::size_t position) const;
    std::size_t free_position(float x) const;              // never between heroes who cost coins
    bool scrolls() const;
    void animate_together();                               // everybody to his place
    void reorder_locked();
    void rise(hero_item& hero, double delay, bool last);

    room_object& room_;
    engine::ref<engine::scroll_view> scroll_;
    std::vector<engine::ref<hero_item>> row_;              // from left to right
    bool busy_ = false;
};
