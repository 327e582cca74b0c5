// A hook is a call from an earlier folder of the game into a later one, which fills it in from its `load()`.
// Until then it gives the answer that the game expects while that part is absent: nothing, or what it was made with.
#pragma once

#include <functional>
#include <utility>

template <class Signature>
class hook;

template <class Answer, class... Arguments>
class hook<Answer(Arguments...)> {
public:
    hook() = default;
    template <class Absent>
        requires std::invocable<Absent, Arguments...>
    hook(Absent absent) : call_(std::move(absent)) {}

    template <class Service>
        requires std::invocable<Service, Arguments...>
    hook& operator=(Service service) {
        call_ = std::move(service);
        present_ = true;
        return *this;
    }

    bool present() const { return present_; }

    Answer operator()(Arguments... arguments) const {
        if (call_) return call_(std::forward<Arguments>(arguments)...);
        return Answer();
    }

private:
    std::function<Answer(Arguments...)> call_;
    bool present_ = false;
};
