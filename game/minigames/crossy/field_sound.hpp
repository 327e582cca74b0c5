// A sound that belongs to a place of the field: the farther the hero, the quieter. It fades away with its owner.
#pragma once

#include <string>
#include <string_view>

#include "engine/sound.hpp"

namespace crossy {

class field_sound {
public:
    struct hearing {
        float loudest, less_a_row;           // parts of the sound's own volume
        int rows;                            // from there on it isn't heard
        float at(int distance) const { return distance < rows ? loudest - less_a_row * float(distance) : 0; }
    };

    explicit field_sound(hearing range) : range_(range) {}
    field_sound(const field_sound&) = delete;
    field_sound& operator=(const field_sound&) = delete;
    ~field_sound();

    void start(std::string_view name, int distance, int loops = 0);
    void hear_from(int distance);            // rows
    double fade_in = 0, fade_out = 500;      // ms

private:
    hearing range_;
    std::string name_;
    int loops_ = 0;
    double since_ = 0;                       // game time, ms
    engine::play_id playing_;
};

}  // namespace crossy
