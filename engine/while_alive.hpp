// A closure belongs to one object and ends with it; what else it uses may be gone when it runs. This keeps it from
// running then, and answers the default value:
//     ball.create_transition("drop", ball, {.y = 0, .on_complete = while_alive(box, ball, [&box, &ball] { … })});
#pragma once

#include <type_traits>
#include <utility>

#include "engine/life.hpp"

namespace engine {

template <class F>
auto while_alive(mortal& one, mortal& other, F action) {
    return [one = ref(one), other = ref(other), action = std::move(action)]<class... A>(
               A&&... arguments) mutable -> std::invoke_result_t<F&, A...> {
        if (one && other) return action(std::forward<A>(arguments)...);
        return std::invoke_result_t<F&, A...>();
    };
}

}  // namespace engine
