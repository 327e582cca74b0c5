// What pours while it is held: it tilts, its drops run from the spout, and whatever below waits for them gets wet. What
// pours knows nothing about plants or animals, and they don't know from what they are watered or fed.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/geometry.hpp"
#include "engine/life.hpp"
#include "game/frame/services/particles.hpp"

class poured_on;
class room_item;
struct item_event;

struct pouring_manner {
    struct spout {
        engine::point at;                  // of the tilted thing, from its origin
        int id = 0;                        // which kind of the preset's drops
    };

    std::string effect;                    // a preset of drops or grains; the item's "particle_def" are other pictures
    spout left;                            // to this side it pours …
    std::optional<spout> right;            // … and to the other right of its property "pours_right_from"
    float tilt = -120;                     // degrees
    double tilt_time = 100, back_time = 100;  // ms
    std::vector<std::string> turning;      // the parts that tilt; none: the whole thing
    std::string resting, tilted;           // pictures that take each other's place, if it has two
    std::vector<std::string> sounds;       // one of them, over and over …
    double sound_after = 0, sound_rise = 0, sound_fade = 250;  // … from so many ms on; how long it swells and fades
    bool mixes_sounds = false;             // one after the other, as they come
    std::string gives, drops;              // "water" for who waits for it, and how the names of its particles begin
};

class pouring : public engine::mortal {
public:
    pouring(room_item& item, pouring_manner how);
    ~pouring() override;

    void touched(const item_event& event);     // it pours from the touch until it is let go

private:
    void begin();
    void tilt();
    void back();
    void flow();
    void end_flow(services::preset_options how) const;
    void sound_on();
    void show_tilted(bool on, double time);
    void turn(float angle, double time, std::function<void()> then = {});
    void tell_who_waits();
    float way_to_who_waits() const;

    room_item& item_;
    const pouring_manner how_;
    const std::string name_;               // of its stream, which others of its kind don't share
    bool to_right_ = false;
    std::vector<engine::ref<poured_on>> waiting_;
};

void add_pouring(room_item& item, pouring_manner how);
