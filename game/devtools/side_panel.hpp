// A panel of the developers' tools. It waits behind the right edge of the screen, above every scene; a tap on its handle
// there, or a pull, brings it in and sends it back. All panels go when the interface is hidden for clean pictures.
#pragma once

#include "engine/display/text.hpp"
#include "engine/stage.hpp"
#include "game/devtools/button_list.hpp"
#include "game/display/game_object.hpp"

struct side_panel_params {
    engine::colour tint;                 // the panel is drawn in shades of it
    float width = 360;
    float handle_y = 0;                  // from the middle of the screen, so that several have room
    bool handle_rises = true;            // to the top of the open panel; else it stays
    float pace = 4;                      // ms for each point that it slides
};

class side_panel : public game_object {
public:
    explicit side_panel(const side_panel_params& params);

    void show(bool open);
    void show_handle(bool on);           // out of sight it can still be touched
    bool handle_shown() const { return handle_.visible; }
    template <class Panel, class... Of>
    void replace_by(Of&... of) {         // another panel in its place, made at the first call
        static engine::ref<Panel> panel;
        if (!panel) panel = engine::create<Panel>(of...);
        show(false);
        panel->show(true);
    }
    void come_forward();                 // above the other panels, below the letterbox bars

    const char* kind() const override { return "side_panel"; }

protected:
    engine::scroll_view& list() { return list_; }
    button_look look() const;
    engine::group& handle() { return handle_; }
    engine::text& logo() { return logo_; }

private:
    void add_frame();
    void add_handle();
    bool pull(const engine::touch_event& e);
    float place(bool open) const;        // its x

    const side_panel_params params_;
    engine::group &content_, &handle_;
    engine::scroll_view& list_;
    engine::text& logo_;
    bool shown_ = false;
    float grip_ = 0;                     // from the finger to x, while it is pulled
};
