// Ads, for whoever asks for them through `services::lib_ads`. Without networks there are none, and nobody waits.
#pragma once

namespace lib_ads {
void load();
void test();  // opens the developers' panel, or closes it
}
