// Silence while an ad plays its own sound. Only Apple's devices need it: elsewhere the system itself silences the game.
#pragma once

namespace ad_sound {
void off();
void on();    // a second later, when the ad has really gone
}
