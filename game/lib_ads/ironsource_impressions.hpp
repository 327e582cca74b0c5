// What each ad of the network ironSource has earned, passed on to the attribution service and the analytics where the build
// asks for it.
#pragma once

namespace ironsource_impressions {
void load();
}
