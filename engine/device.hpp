// What the device offers besides the screen: its locale, an alert, addresses and mail, the choice of a full screen.
// Tests and the driver record what would have been opened.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/events.hpp"
#include "engine/life.hpp"

namespace engine::device {

void start(std::string locale, bool simulator, bool recording);  // at launch; recording: nothing leaves the game

std::string locale();                     // "de-AT", or "" when unknown
bool simulator();                         // a debug build on a desktop
std::string description();                // its system, model and name

// Drawn by the engine above everything; answers the number of the pressed button, from 1, or 0 when it was closed.
void alert(std::string title, std::string message, std::vector<std::string> buttons, std::function<void(int)> answer);
bool answer_alert(int button);
bool alert_shown();

// In the browser, or where else the system opens such addresses; `failed` is told when that is nowhere.
void open_address(const std::string& address, std::function<void()> failed = {});
// {to, subject, body, attachments: names in the temporary folder}: a folder of its own in the documents on a desktop, which is
// answered.
std::string compose_mail(const json& mail);
void request_exit();                      // closes the game after this step
bool exit_requested();

}  // namespace engine::device
