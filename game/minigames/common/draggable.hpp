// Something that a finger picks up, carries and lets go. It remembers from where it was first picked up: its home.
#pragma once

#include <optional>

#include "game/display/game_object.hpp"

class draggable : public game_object {
public:
    draggable();

    engine::callback<void()> taken, dropped;

protected:
    virtual bool can_be_taken() const = 0;
    virtual void picked_up() {}
    virtual void carried(const engine::touch_event&) {}
    virtual void let_go(const engine::touch_event&) { dropped(); }

    struct place {
        float x = 0, y = 0, rotation = 0;
    };
    const place& home() const { return *home_; }

private:
    bool on_touch(const engine::touch_event& e);

    std::optional<place> home_;
    engine::point grip_;                       // from the finger to its middle
};
