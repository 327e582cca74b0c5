// What the device offers besides the screen: its locale, an alert, addresses and mail, the choice of a full screen.
// Tests and the driver record what would have been opened.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/events.hpp"
#include "engine/life.hpp"

namespace engine::device {

std::string locale();                     // "de-AT", or "" when unknown
bool simulator();                         // a debug build on a desktop
void set_locale(std::string locale);

// Drawn by the engine above everything; answers the number of the pressed button, from 1, or 0 when it was closed.
void alert(std::string title, std::string message, std::vector<std::string> buttons, std::function<void(int)> answer);
bool answer_alert(int button);
bool alert_shown();

bool open_address(const std::string& address);
void compose_mail(const json& mail);      // {to, subject, body, attachments}: written as a bundle on a desktop
void set_activity_indicator(bool on);
void request_exit();                      // closes the game after this step

}  // namespace engine::device
