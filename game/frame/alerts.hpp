// What the game itself asks or tells, in the player's language; before his choice is known, in that of the device.
// The words are in data/texts/alerts.json: `ask("exit", …)` shows "exit_title" and "exit_text".
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace alerts {

// `answers` are keys as well; `answered` gets the number of the one that was chosen, from 1, or 0 for none. `detail` stands
// below the text.
void ask(std::string_view what, const std::vector<std::string_view>& answers, std::function<void(int)> answered,
         const std::string& detail = "");
void tell(std::string_view what, std::function<void()> read = {});

void open_page(const std::string& address);  // in the browser; where there is none, the address is told

}  // namespace alerts
