// An object that others may hold while it can vanish derives from `mortal`; they hold it by `ref<T>`.
// A ref reads empty from the moment its object leaves the game, though its memory lasts to the end of the step.
#pragma once

#include <cassert>
#include <concepts>
#include <memory>

namespace engine {

class mortal {
public:
    mortal() : life_(std::make_shared<bool>(true)) {}
    virtual ~mortal() { *life_ = false; }
    mortal(const mortal&) = delete;
    mortal& operator=(const mortal&) = delete;

    bool alive() const { return *life_; }

protected:
    void end_life() { *life_ = false; }

private:
    template <class T>
    friend class ref;
    std::shared_ptr<bool> life_;
};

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
    T* operator->() const { assert(get()); return object_; }
    T& operator*() const { assert(get()); return *object_; }
    bool operator==(const ref& other) const { return get() == other.get(); }
    bool operator==(const T* other) const { return get() == other; }

private:
    T* object_ = nullptr;
    std::shared_ptr<bool> life_;
};

}  // namespace engine
