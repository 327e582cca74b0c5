// Ads, for whoever asks for them through `services::lib_ads`. Without networks there are none, and nobody waits.
#pragma once

class lib_ads_v2;

namespace lib_ads {
void load();
lib_ads_v2* mediator();  // for the developers' panel; null before start-up
}
