// A press of a popup's button: the name of its action and what that action needs. Buttons carry one and hand it over
// after their bounce; other folders make one up when something of theirs acts like a popup's button.
#pragma once

#include <functional>
#include <string>

struct button_press {
    std::string name = {};                   // "button_watch_video"; popup_actions.cpp lists them all
    std::function<void()> callback = {};     // what its owner does in answer
    std::string scene = {};                  // button_home: where it leads …
    bool show_interstitial = false;          // … and whether an ad may come on the way
    bool state = false;                      // of a switch, after the touch
    int language_index = 1;
    bool dont_close = false;                 // button_watch_video: the popup stays open
    std::function<void()> shop_closed = {};
};
