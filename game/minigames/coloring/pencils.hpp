// The pencils of the colouring book, in an endless row that reaches beyond the screen. Patterns and glitter are tied up
// with a ribbon until the player has paid for them, in each visit anew.
#pragma once

#include "game/minigames/common/carousel.hpp"
#include "game/minigames/common/choice.hpp"
#include "game/minigames/coloring/swatch.hpp"

namespace coloring {

class pencils : public carousel {
public:
    pencils();

    const swatch& chosen() const { return swatches()[chosen_]; }
    bool is_busy() const { return is_busy_; }  // rolling in

    const char* kind() const override { return "pencils"; }

private:
    void add_pencil(const swatch& swatch);
    void choose(std::size_t pencil);
    void roll_in();
    void let_go(float speed) override;
    void laid_out() override;

    void add_bow();
    bool touch_price(const engine::touch_event& e);
    void offer();
    void unlock_colors();

    std::size_t chosen_ = 0, first_locked_ = 0, last_locked_ = 0;  // places in the row
    choice choice_;
    bool is_busy_ = true, is_locked_ = true;
    float rolled_in_ = 0;
    engine::ref<engine::group> bow_;
};

}  // namespace coloring
