// A hook is a slot that somebody else fills: a later folder of the game from its `load()`, or the installers of an item.
// Until then it gives the answer that is expected while that part is absent: nothing, or what it was made with.
//
// The function in it may leave out trailing arguments that it doesn't need, and an answer where the default one will do;
// callers may leave out trailing arguments that have their default value. It may be replaced while it runs.
#pragma once

#include <tuple>
#include <utility>

#include "engine/callback.hpp"

// Who fills hooks just now, by a number of his own, and how often one has taken the place of another's function.
inline int hook_filler = 0, hooks_replaced = 0;

template <class Signature>
class hook;

template <class Answer, class... Arguments>
class hook<Answer(Arguments...)> {
    template <std::size_t I>
    using argument = std::tuple_element_t<I, std::tuple<Arguments...>>;

    // How many of the arguments the function takes; -1: it is no function for this hook.
    template <class F, int Count = sizeof...(Arguments)>
    static constexpr int taken() {
        constexpr bool fits = []<std::size_t... I>(std::index_sequence<I...>) {
            return std::is_invocable_v<F&, argument<I>...>;
        }(std::make_index_sequence<Count>());
        if constexpr (fits || Count == 0) return fits ? Count : -1;
        else return taken<F, Count - 1>();
    }

public:
    hook() = default;
    template <class Absent>
        requires(taken<Absent>() >= 0)
    hook(Absent absent) : call_(adapted(std::move(absent))) {}

    template <class Service>
        requires(taken<Service>() >= 0)
    hook& operator=(Service service) {
        hooks_replaced += present_ && filled_by_ != hook_filler;
        filled_by_ = hook_filler;
        call_ = adapted(std::move(service));
        present_ = true;
        return *this;
    }

    bool present() const { return present_; }
    void clear() { *this = hook(); }

    template <class... Given>
    Answer operator()(Given&&... given) const {
        return call(std::make_index_sequence<sizeof...(Arguments) - sizeof...(Given)>(), std::forward<Given>(given)...);
    }

private:
    using function = engine::callback<Answer(Arguments...)>;

    template <class F>
    static function adapted(F f) {
        return adapted(std::move(f), std::make_index_sequence<taken<F>()>());
    }
    template <class F, std::size_t... I>
    static function adapted(F f, std::index_sequence<I...>) {
        constexpr bool answers = !std::is_void_v<std::invoke_result_t<F&, argument<I>...>>;
        return [f = std::move(f)](Arguments... all) mutable {
            std::tuple<Arguments&&...> arguments(std::forward<Arguments>(all)...);
            if constexpr (answers) {
                return Answer(f(std::forward<argument<I>>(std::get<I>(arguments))...));
            } else {
                f(std::forward<argument<I>>(std::get<I>(arguments))...);
                return Answer();
            }
        };
    }

    template <std::size_t... Rest, class... Given>
    Answer call(std::index_sequence<Rest...>, Given&&... given) const {
        return call_(std::forward<Given>(given)..., argument<sizeof...(Given) + Rest>()...);
    }

    function call_;
    bool present_ = false;
    int filled_by_ = 0;
};
