// Free drawing at the art room's easel, with brush and stickers. Whatever is finished on the sheet is kept at once; the
// easel shows it when the player comes back.
#pragma once

#include "game/items/common/stored_drawing.hpp"
#include "game/minigames/common/art_game.hpp"
#include "game/minigames/drawing/brush.hpp"

namespace drawing {
class sheet;
}

class drawing_game : public art_game {
public:
    drawing_game();

    void on_application_event(std::string_view kind) override;
    std::string play_time_key() const override { return "art_mg_drawing"; }
    const char* kind() const override { return "drawing_game"; }

private:
    void add_sheet();
    void add_brushes();
    void add_color_pallete();
    void add_stickers_pallete();
    void show_stored();
    void remind();

    bool touch_sheet(const engine::touch_event& e);
    void draw_line(engine::point to);
    void take_sticker(const std::string& picture, const engine::touch_event& e);
    bool carry(engine::image& sticker, const engine::touch_event& e);
    void stick(engine::image& sticker);
    void drop(engine::image& sticker);

    void changed();                          // a step is finished, or taken back
    void store();                            // what has changed
    void save() override;
    void undo() override;
    void clear() override;

    stored_drawing stored_;
    bool is_changed_ = false;                // since it was stored
    drawing::brush brush_;
    engine::ref<drawing::sheet> sheet_;
    engine::point finger_;                   // on the sheet, where the stroke has got to
    int scribble_ = 0;                       // the last one's sound
    engine::play_id scribble_sound_;

    double reward_total_ = 0, progress_given_ = 0;  // of the visit, of the stroke
    double last_line_ = 0, last_sticker_ = 0;       // when, on the game clock
};
