// What a pet wishes for, one thing after the other: a cloud over its basket shows it until it comes true, then
// another cloud fills by a quarter. After four of them the pet is grown up. Pets that hatched together take turns.
#pragma once

#include <string>
#include <string_view>

#include "engine/display/display_object.hpp"

namespace nursery {

class incubator;

class mini_wishes {
public:
    explicit mini_wishes(incubator& place) : place_(place) {}

    void begin();                          // the pet is there; what it wished when the room was left it wishes again
    void step();
    // "food", "toy", "beauty", "medical"; of an egg "ready_to_hatch", in the end "ready_to_go_in_world".
    void show(std::string_view kind);
    void cure_with(const std::string& medicine);  // of a fever: "thermometer", then "cold_pad"
    void come_true();                      // counts at once
    void finish();                         // all of them, as the potion does
    void forget();                         // the cloud goes, nothing is counted

    void obey_developers();                // whose menu forces a need, until it asks for any, or takes it away

    int counted() const;
    bool all_came_true() const;
    bool is_filling() const { return filling_; }  // the last quarter: taps wait for it

private:
    bool is_due(double wait) const;
    bool is_kept_quiet() const;
    void ask();
    void need(std::string_view kind);
    void hang(engine::display_object& cloud);  // it floats, and a tap on it is one on the nest
    void float_up(engine::display_object& cloud);
    void fill_cloud(int before, int after);
    void everybody_waits();                // as long again, from now
    void wait(double more = 0);

    incubator& place_;
    engine::ref<engine::display_object> cloud_;
    double waits_since_ = 0, last_wish_ = 0;       // ms
    bool filling_ = false;
    std::string_view forced_need_, forced_illness_;
    bool is_counted_ = true;
};

}  // namespace nursery
