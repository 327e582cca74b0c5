// What the player can have for coins or for a video: the popup that offers it, what he gains, and what analytics
// hear.
#pragma once

#include <functional>
#include <string>

#include "engine/events.hpp"

struct purchase {
    std::string popup, video;              // its kind; the video's placement
    int price = 0;                         // coins
    engine::json data = engine::json::object();  // of the popup
    std::string item, event = {};          // "Biologyroom potion", "mini_buy_potion"; not all have an event of their own
    engine::json details = engine::json::object();  // of that event, besides the currency
    std::string video_kind = {};           // when it isn't called like the item
    engine::json video_details = engine::json::object();  // of the event "rewarded_video", besides the kind
    std::function<void()> gain = {};       // in one write, with the coins
    std::function<void()> bought = {};     // afterwards
};

void offer(engine::mortal& owner, const purchase& what);  // who forgets it when he is gone
