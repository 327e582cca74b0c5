// The root of a screen with tabs, such as the album: the tab bar and below it the page of each tab, of which one is seen.
// The home button leads back to where the player came from.
#pragma once

#include "game/popups/tabs/tab_bar.hpp"
#include "game/ui/heads_up_display.hpp"

// A derived one builds itself around its origin, which lies in the middle of the screen.
class tab_page : public game_object {
public:
    tab_page() { add_layer("background"); }
    void set_background(const std::string& pattern, const std::string& shade);  // over the whole screen

    virtual void on_show() {}
    virtual void on_hide() {}
    virtual bool is_busy() const { return false; }  // with something that the back key mustn't cut off
    const char* kind() const override { return "tab_page"; }
};

class tabbed_game : public game_object {
public:
    tabbed_game(std::string room, const std::vector<tab_bar::tab>& tabs);  // `room`: for the heads-up display

    void choose(const std::string& tab);
    virtual void shown();                  // the loading picture makes way
    virtual void on_back_key();

    const char* kind() const override { return "tabbed_game"; }

protected:
    template <class Page, class... A>
    Page& add_page(const std::string& tab, A&&... arguments) {
        auto& page = add_item<Page>("tab_" + tab, *layer("pages"), std::forward<A>(arguments)...);
        page.visible = false;
        return page;
    }

private:
    void take_interface();
    void make_room(const heads_up_display& hud);

    std::string room_, home_;              // for the heads-up display; the scene that the player came from
    std::string chosen_;
    bool leaving_ = true;                  // or not there yet
};
