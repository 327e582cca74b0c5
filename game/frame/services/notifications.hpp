// What earlier folders call in game/services for the reminders of a phone.
#pragma once

#include "game/frame/hook.hpp"

namespace services {

struct notification_service {
    hook<void()> load, register_notifications, cancel_notifications;
    hook<void(bool user_initiated)> init;            // who switches them on may be asked for the permission at once
    hook<bool()> initialized;
};
inline notification_service lib_notification;

}  // namespace services
