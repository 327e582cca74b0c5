// Short floating messages: a text or picture that pops in, rises and fades away. Those that start at the same x make
// room for each other, the older ones above.
#pragma once

#include <string>

#include "engine/display/text.hpp"

namespace osd {

// White with a dark contour, as every message over the screen: it can be read on any ground.
engine::text_style look(float size, engine::colour tint = {});

struct message {
    std::string text = "x";
    float size = 16;
    engine::colour color = {};
    float x = 0, y = 0;                  // its centre at the start
    float distance = 50;                 // points that it rises
    bool fixed = false;                  // it stays where it is
    double delay = 0, scalein_time = 250, fadeout_delay = 100, fadeout_time = 250;  // ms
    float max_width = 0;                 // a wider text is scaled down; 0: as wide as the screen lets it be
    std::string image = {};              // instead of a text
    float width = 100, height = 100;     // of the image
    engine::ref<engine::group> group = {};  // absent: above everything
    int cnt = 1;                         // copies …
    double cnt_delay = 0;                // … one after the other
};

void show(const message& params);
void destroy();                          // every message, shown or still to come

}  // namespace osd
