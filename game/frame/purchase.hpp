// What the player can have for coins or for a video: the popup that offers it, what he gains, and what analytics
// hear.
#pragma once

#include <functional>
#include <string>

#include "engine/events.hpp"
#include "game/frame/hook.hpp"

struct purchase {
    std::string popup, video;              // its kind; the video's placement
    int price = 0;                         // coins; 0: only a video pays for it
    std::int64_t rented_until = 0;         // seconds since 1970: the popup only tells how long that still is
    engine::json data = engine::json::object();  // of the popup
    std::string item, event = {};          // "Biologyroom potion", "mini_buy_potion"; not all have an event of their own
    engine::json details = engine::json::object();  // of that event, besides the currency
    std::string account = "coins";         // in which analytics book the coins
    std::string video_kind = {};           // when the event "rewarded_video" calls it otherwise …
    engine::json video_details = engine::json::object();  // … and what that one has besides
    std::string video_item = {};           // when it is booked by another name than for coins
    std::function<void()> gain = [] {};    // in one write, with the coins
    std::function<void()> rent = {};       // what a video gives in its place
    hook<void(std::string_view currency)> bought = {};  // afterwards; "coins" or "video"

    std::function<void()> declined = {};   // the popup was closed, or its time ran out
    std::function<void()> failed = {};     // the video ended before its end
    std::function<void()> refused = {};    // there is no video, or there are too few coins; the player knows
};

void offer(engine::mortal& owner, const purchase& what);  // who forgets it when he is gone
void take_coins(const purchase& what);                    // without asking

// What has a price tag: without videos there is nothing to choose, and the coins are taken at once.
void sell(engine::mortal& owner, const purchase& what);
