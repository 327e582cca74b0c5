// What pets play with.
#pragma once

struct item_event;

namespace nursery {

bool offer_toy(const item_event& event);   // with every touch of the toy; true: a pet has taken it

}  // namespace nursery
