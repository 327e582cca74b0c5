// The game's own filter effects. Loading them once lets any picture take one by its name, "filter.custom.grayscale",
// and set its parameters by theirs.
#pragma once

namespace preload_shaders {

void load();

}  // namespace preload_shaders
