// What bears fruit: those that still hang are there again at the next visit, and a few new ones grow. In decoration
// mode each look keeps its own; one that isn't the player's yet shows all that it can bear.
#pragma once

#include <string>
#include <vector>

#include "engine/events.hpp"
#include "engine/life.hpp"
#include "game/frame/record.hpp"

class room_item;
struct item_placement;

namespace gym {

class bearing {
public:
    // The yard holds at most `most` fruit of its kind, and so many more for each of its looks that the player has.
    bearing(room_item& item, int flowers, int most);
    virtual ~bearing() = default;

protected:
    using numbers = std::vector<int>;      // of flowers, from 1

    struct crop {
        numbers fruits, buds;

        RECORD_FIELDS(fruits, buds);
    };

    // How many of the free flowers a new visit finds grown, at most `room_for`; and what they become.
    virtual int new_ones(const crop& kept, int free, int room_for) = 0;
    virtual numbers& young(crop& of) = 0;

    virtual void show_fruit(int flower) = 0;
    virtual void show_bud(int) {}
    virtual bool has_bud(int) const { return false; }

    room_item& hang(int flower, item_placement fruit);
    room_item* fruit_at(int flower) const { return fruits_[flower - 1].get(); }
    crop now() const;
    void save() const;
    int flowers() const { return int(fruits_.size()); }
    static int count_parts(const room_item& item, const std::string& prefix);  // PREFIX1, PREFIX2 …

    room_item& item_;

private:
    void begin_visit();
    void try_on(bool owned);
    void put_aside();
    crop add_new(crop kept, bool all);
    void show(const crop& borne);
    int cap() const;

    const int most_;
    std::vector<engine::ref<room_item>> fruits_;  // by flower, as long as they hang there
};

}  // namespace gym
