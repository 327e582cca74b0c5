// What waits to be watered or fed notices the drops that fall on it. The place where it does so is the same for
// everything that pours, so that a drop counts whoever poured before.
#pragma once

#include <functional>
#include <set>
#include <string>

#include "engine/geometry.hpp"
#include "engine/life.hpp"

class room_item;
struct particle;

// Its table says where the drops are noticed, from its origin: "pour_field": {"x": 0, "y": -43, "width": 42,
// "height": 15}; else it is so wide and high in the middle of the thing. They fade as they reach the lower edge.
class poured_on : public engine::mortal {
public:
    // For each drop, where it ends in the room's layer "front"; and a moment after the last one.
    using drop_listener = std::function<void(engine::point ground)>;
    poured_on(room_item& thing, std::string by, drop_listener drop, std::function<void()> over = {});
    ~poured_on() override;

    const std::string by;                      // what it waits for: "water", "food"
    const drop_listener drop;
    const std::function<void()> over;
    std::function<bool()> wants = [] { return true; };  // what needs none leaves them to others below it

    void expect(const std::string& drops);     // of a stream that begins; it may stand elsewhere since the last one
    engine::box place() const;                 // where it notices them now, on the screen

private:
    void notice(particle& one);
    bool is_for_another(const particle& one) const;

    room_item& thing_;
    const std::string field_;
    std::set<std::string> drops_;              // how the names of their particles begin
};
