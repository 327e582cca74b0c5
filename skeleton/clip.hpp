// One animation: lines of keys, each for one thing that it moves. Values are kept as the pose takes them, setup
// included, so that playing a line is finding two keys and mixing them.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "skeleton/plane.hpp"

namespace skeletal {

struct outline;

struct event_data {
    std::string name;
    int intValue = 0;
    float floatValue = 0;
    std::string stringValue;
    std::string audio;
    float volume = 1, balance = 0;
};

// An event of a clip, with the values of its key.
struct event : event_data {
    float time = 0;
};

class clip {
public:
    // How the way from a key to the next one is covered: a curve of `curves`, or one of these.
    static constexpr int linear = -1, stepped = -2;
    struct curve {
        vec2 start, end;  // the handles; time and value run from 0 to 1
        float operator()(float time) const;
    };

    // Keys stand together in `times` and `ways`; `first` is the line's first key, `last` its last.
    struct line {
        int first = 0, last = 0;
    };
    struct value_line : line {
        int place = 0, width = 0;  // of the numbers of the pose that it moves
        int values = 0;            // `width` numbers a key, from here in `values`
        bool angle = false;        // blends with other clips the shorter way round
    };
    struct attachment_line : line {
        int slot = 0;
        std::vector<std::string> names;  // empty: nothing
    };
    struct deform_line : line {
        int slot = 0;
        std::shared_ptr<const skeletal::outline> outline;
        std::vector<vec2> offsets;  // a whole outline's for each key
    };
    struct order_line : line {
        std::vector<std::vector<std::uint16_t>> orders;  // slots from back to front
    };

    std::string name;
    float duration = 0;  // seconds, to the latest key of all

    std::vector<float> times, values;
    std::vector<int> ways;
    std::vector<curve> curves;

    std::vector<value_line> value_lines;
    std::vector<attachment_line> attachment_lines;
    std::vector<deform_line> deform_lines;
    std::vector<order_line> order_lines;  // none or one
    std::vector<event> events;            // by time

    // A moment on a line: the key before it and the share of the way to the next one. No key: before the first.
    struct moment {
        int key = -1;  // counted from the line's first
        float share = 0;
    };
    moment find(const line& on, float time) const;
};

}  // namespace skeletal
