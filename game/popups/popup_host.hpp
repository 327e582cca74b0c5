// The game's modal layer: the open popup, and the darkness that keeps touches from everything below it.
// It takes no touch and no key while a popup opens or a button's action runs; whoever closes one can go on playing at
// once.
#pragma once

#include "game/popups/popup.hpp"

class popup_host : public game_object {
public:
    explicit popup_host(engine::point centre);

    void show_popup(std::string_view kind, services::popup_params params);  // in place of the open one
    void close_at_once();
    void close_popup();                          // as by its close button, with all that this button does
    popup* open_popup() const { return popup_.get(); }

    void enable(bool flag);
    bool is_enabled() const { return is_enabled_; }
    bool on_back_button_pressed();               // true: consumed
    void accept(const button_press& press);      // whose button bounces first
    void perform(const button_press& press);     // the action of a button

    const char* kind() const override { return "popup_host"; }

private:
    popup* make(std::string_view kind, services::popup_params params);
    void open(popup& shown);
    void drop_popup();
    void show_darkness();
    void hide_darkness();
    bool touch_darkness(const engine::touch_event& event);

    engine::ref<popup> popup_;
    std::function<void()> on_popup_create_callback_;  // of a popup that had nothing to show
    bool is_enabled_ = true, is_close_active_ = false;
    std::optional<button_press> leaving_;        // what closes the popup when its button has bounced
    std::optional<engine::point> left_at_;       // by a tap outside
};
