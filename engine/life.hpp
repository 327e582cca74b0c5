// An object that others may hold while it can vanish derives from `mortal`; they hold it by `ref<T>`.
// A ref reads empty from the moment its object leaves the game, though its memory lasts to the end of the step.
#pragma once

#include <concepts>
#include <memory>

namespace engine {

class mortal;

// What ends with its owner: a timer, a transition, a listener.
class belonging {
public:
    belonging(const belonging&) = delete;
    belonging& operator=(const belonging&) = delete;

    mortal* owner() const { return owner_; }       // null once it has ended
    belonging* next() const { return next_; }      // of the same owner

protected:
    explicit belonging(mortal& owner);
    virtual ~belonging() { leave_owner(); }
    void leave_owner();
    virtual void owner_left() = 0;                 // no callback of it may run any more

private:
    friend class mortal;
    mortal* owner_;
    belonging *previous_ = nullptr, *next_ = nullptr;
};

class mortal {
public:
    mortal() : life_(std::make_shared<bool>(true)) {}
    virtual ~mortal() { end_life(); }
    mortal(const mortal&) = delete;
    mortal& operator=(const mortal&) = delete;

    bool alive() const { return *life_; }
    belonging* belongings() const { return belongings_; }

protected:
    void end_life();

private:
    template <class T>
    friend class ref;
    friend class belonging;
    friend void bury(std::unique_ptr<mortal>);
    std::shared_ptr<bool> life_;
    belonging* belongings_ = nullptr;
};

// Takes an object out of the game at once; its memory goes at the end of the step, so its own callback may be running.
void bury(std::unique_ptr<mortal> object);
void empty_graveyard();

[[noreturn]] void report_use_after_life();  // throws; the guard of the running callback reports it

template <class T>
class ref {
public:
    ref() = default;
    ref(std::nullptr_t) {}
    ref(T& object) : object_(&object), life_(object.life_) {}
    ref(T* object) : object_(object), life_(object ? object->life_ : nullptr) {}
    template <std::derived_from<T> U>
        requires(!std::same_as<T, U>)
    ref(const ref<U>& other) : ref(other.get()) {}

    T* get() const { return life_ && *life_ ? object_ : nullptr; }
    explicit operator bool() const { return get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* object = get()) return *object;
        report_use_after_life();
    }
    bool operator==(const ref& other) const { return get() == other.get(); }
    bool operator==(const T* other) const { return get() == other; }

private:
    T* object_ = nullptr;
    std::shared_ptr<bool> life_;
};

}  // namespace engine
