// The random id by which the house's own ads are counted, in "adid.json". It is made on the device, by the phone's plug-in,
// and says nothing about who plays.
#pragma once

#include <string>

namespace advertising_id {
void prepare();                              // at every start of the mediator
std::string load_adid();                     // empty: there is none
}  // namespace advertising_id
