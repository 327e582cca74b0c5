// Calls that a saved file may make: a function of an item with the arguments that were written down.
// Values of the wrong type end the call before it begins; missing ones have their default.
#pragma once

#include <functional>
#include <tuple>
#include <type_traits>
#include <utility>

#include "engine/events.hpp"

using replay_function = std::function<bool(const engine::json& param)>;

// How a call is written down.
struct remembering {
    bool force = false;                    // also while the room is being built or decorated
    bool restore_last = false;             // it needs the heroes, or other things, in their places
};

namespace replay {

template <class R, class... A, std::size_t... I>
replay_function wrapped(std::function<R(A...)> function, std::index_sequence<I...>) {
    return [function = std::move(function)](const engine::json& param) {
        const engine::json list = param.is_null()    ? engine::json::array()
                                  : param.is_array() ? param
                                                     : engine::json::array({param});
        std::tuple<std::decay_t<A>...> values{
            (I < list.size() ? list[I].template get<std::decay_t<A>>() : std::decay_t<A>())...};
        if constexpr (std::is_same_v<R, bool>) return function(std::get<I>(values)...);
        else return function(std::get<I>(values)...), false;
    };
}

// A function of numbers, texts and flags; a list is spread over its arguments.
template <class F>
replay_function from(F function) {
    return []<class R, class... A>(std::function<R(A...)> f) {
        return wrapped(std::move(f), std::index_sequence_for<A...>());
    }(std::function(std::move(function)));
}

}  // namespace replay
