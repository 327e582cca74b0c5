// Where the player stocks the hall's tank: he takes fish from the row below and hangs them into a model of it. Fish
// that aren't his yet are grey and locked.
#pragma once

#include "game/collections/album/album_tab.hpp"

class album_shelf;
struct draggable_fish;

class fish_tab : public album_tab {
public:
    explicit fish_tab(album_game& game);
    void on_show() override;
    void on_hide() override;
    void set_fish_scroll_pos(int fish);  // it comes to the middle of the row

private:
    void add_tank();
    void add_list();
    void load_fish();
    void save_fish();

    void refresh_list();                 // locks, and the shine of new fish
    void note_seen_fish();
    void offer(int fish);
    void show_way(int fish);             // into the tank
    void take_out(int fish, const engine::touch_event& e);
    draggable_fish& add_fish(int fish, engine::group& in);
    void pick_up(draggable_fish& fish);
    void drop(draggable_fish& fish);
    void put_back(draggable_fish& fish);
    int place_near(const draggable_fish& fish) const;  // 0: none of its kind
    void park(draggable_fish& fish, int place, double ms);
    void return_to_list(draggable_fish& fish);
    void show_in_list(int fish, bool flag);

    engine::ref<album_shelf> shelf_;
    std::vector<engine::ref<draggable_fish>> parked_;  // by place, from 1
    std::vector<int> seen_;                            // new ones
};
