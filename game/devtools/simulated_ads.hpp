// Rewarded videos of debug builds, without any ad network: each is ready two seconds after the last one, runs for three
// seconds and pays, or is closed early and doesn't.
#pragma once

namespace simulated_ads {

// Takes the place of the ads mediator's videos, or gives it back. `force`: also outside the simulator. False: refused.
bool load_simulated_ads(bool force, bool on = true);
bool loaded();

}  // namespace simulated_ads
