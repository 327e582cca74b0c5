// The colouring book of the art room: eight pictures whose regions are filled by a tap. Every change is kept at once.
#pragma once

#include "game/minigames/coloring/page.hpp"
#include "game/minigames/coloring/pencils.hpp"
#include "game/minigames/common/art_game.hpp"

class coloring_game : public art_game {
public:
    coloring_game();

    std::string play_time_key() const override { return "art_mg_coloring"; }
    const char* kind() const override { return "coloring_game"; }

private:
    void add_color_pallete();
    void add_motive_pallete();
    void load_colorbook(int picture);        // from 1

    bool touch_page(const engine::touch_event& e);
    void fill(int region);
    void play_fill(const colored_region& before, const colored_region& now, int region);
    void reward_change();

    void save() override;
    void undo() override;
    void clear() override;

    colored_page& colors() { return book_[std::size_t(picture_ - 1)]; }
    void show(int region, const colored_region& state);
    void changed();

    struct region_state {
        int region;
        colored_region state;
    };
    std::vector<colored_page> book_ = load_colored_regions();
    int picture_ = 0;
    std::vector<std::vector<region_state>> steps_;  // each with what taking it back restores
    engine::ref<coloring::page> page_;
    std::vector<engine::ref<coloring::page>> motives_;
    engine::ref<coloring::pencils> pencils_;
    bool may_fill_ = false;                  // this touch

    double reward_ = 0, last_change_ = 0;    // of the visit; on the game clock
    int last_sound_ = 0;
};
