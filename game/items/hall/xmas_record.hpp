// What the Christmas tree remembers from visit to visit: what hangs on it, whether its lights are on, and its gifts.
// Each change goes into the room's state at once.
#pragma once

#include <cstdint>
#include <string_view>

class room_item;

namespace hall {

class xmas_record {
public:
    explicit xmas_record(room_item& tree);

    int hung_on(int spot) const;          // the number of the decoration there; 0: none
    void hang(int spot, int decoration);  // 0 takes it off
    bool lights() const;
    void set_lights(bool on);

    bool has_gift() const;                // one has lain there since an earlier visit
    int gift();                           // the one that lies under the tree now, from 1; 0: the next is still to come
    void gift_opened();                   // the next one comes in a few minutes

private:
    std::int64_t number(std::string_view key) const;

    room_item& tree_;
};

}  // namespace hall
