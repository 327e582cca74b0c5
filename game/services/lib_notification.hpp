// Reminders that the phone shows while the game is closed: a ladder of them, from an hour to some weeks after the last
// visit, each with another text. Nothing is scheduled before the player and the phone allow it, and all of it is taken
// back when the player switches them off.
#pragma once

#include <optional>

#include "game/services/phone_notifications.hpp"

namespace lib_notification {

using phone_notifications::notification;

struct init_params {
    bool dont_register = false;               // the caller does that itself
    std::optional<double> register_delay = {};  // ms
    bool user_initiated = false;              // the player asked for them, so the phone may ask back at once
};

inline bool notifications_init_blocked = false;  // `init` does nothing the next time

void load();                                  // at start-up: nothing is initialised yet
bool initialized();
bool notifications_enabled(bool and_initialized = false);

// Answers whether they are initialised. Where the phone must be asked first that comes later, with the global event
// "lib_notification_event" {action: "permission_request", has_permission, raw_event}.
bool init(const init_params& params = {});

bool register_notifications();                // a new ladder in place of the last one
void cancel_notifications();
void set_schedule_delay(double ms);           // between the steps, where a phone can't take them all at once

engine::json set_notification(const notification& what);  // false: they are off
void clear_notifications(const engine::json& which);      // {tag} or {group}

}  // namespace lib_notification
