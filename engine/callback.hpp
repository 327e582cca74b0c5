// A replaceable callback: like std::function, but it may be replaced or cleared while it runs.
// An empty one does nothing and answers the default value; copies share the state of the closure.
#pragma once

#include <functional>
#include <memory>

namespace engine {

template <class>
class callback;

template <class R, class... A>
class callback<R(A...)> {
public:
    callback() = default;
    callback(std::nullptr_t) {}
    template <class F>
        requires(!std::same_as<std::remove_cvref_t<F>, callback> && std::is_invocable_r_v<R, F&, A...>)
    callback(F&& action) {
        std::function<R(A...)> function(std::forward<F>(action));
        if (function) function_ = std::make_shared<const std::function<R(A...)>>(std::move(function));
    }

    explicit operator bool() const { return function_ != nullptr; }

    R operator()(A... arguments) const {
        if (auto running = function_) return (*running)(std::forward<A>(arguments)...);
        return R();
    }

private:
    std::shared_ptr<const std::function<R(A...)>> function_;
};

}  // namespace engine
