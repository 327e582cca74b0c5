// What gives way under the finger and comes back: pillows, mats.
#pragma once

class game_object;
namespace engine {
class display_object;
}

// Answers false while the last one still runs.
bool squeeze(game_object& owner, engine::display_object& part);
