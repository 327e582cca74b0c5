// Hands notifications to the phone: the plug-ins that the stores have for it are spoken to alike here. A desktop shows
// none; there they are recorded, and the driver's log tells them.
#pragma once

#include <string>

#include "engine/events.hpp"

namespace phone_notifications {

struct notification {
    std::string text;
    double delay = 0;          // seconds
    std::string group, tag;    // by which it can be taken back
    engine::json options = engine::json::object();  // what a phone shows and plays besides
};

void record();                 // from now on, where there is no phone

void begin();                  // before the first: no phone need wake up to the second for them
engine::json schedule(const notification& what);  // the plug-in's number for it; null: it has none
void clear(const engine::json& which);            // {tag} or {group}
void cancel_all();
void clear_badge();            // the number on the game's icon

}  // namespace phone_notifications
