// What a pet leaves of its egg: the upper half flies off in pieces, the lower one tips over and stays in the basket.
#pragma once

class game_object;
struct mini_def;
namespace engine {
class group;
}

namespace nursery {

void break_egg(game_object& nest, engine::group& in, const mini_def& mini);
engine::group& add_shell(game_object& nest, engine::group& in, const mini_def& mini);  // as it lies there afterwards

}  // namespace nursery
