// Something that the player may have for coins or for watching a video: the popup that offers it, how it is paid, and
// what analytics hear of it.
#pragma once

#include <functional>
#include <string>

#include "engine/events.hpp"

struct paid_offer {
    std::string popup, video;                  // their kind and placement
    std::string article;                       // what analytics call it …
    std::string watched_article = {};          // … when it is paid with a video; empty: the same
    engine::json watched_details = engine::json::object();  // what they hear of it beside that
    int price = 0;                             // coins
    engine::json data = engine::json::object();  // for the popup
    std::function<void(const char* with)> gain;  // "coins" or "video"
    // Each of these may be left out.
    std::function<void()> declined = {};       // the popup was closed, or its time ran out
    std::function<void()> failed = {};         // the video ended before its end
    std::function<void()> refused = {};        // there is no video, or there are too few coins; the player knows
};

void make_offer(engine::mortal& owner, const paid_offer& offer);  // it ends with its owner
// What has a price tag: without videos there is nothing to choose, and the coins are taken at once.
void sell(engine::mortal& owner, const paid_offer& offer);
