// The stickers that were won with sums, kept in a file of their own: the small game adds one at a time, the classroom's
// board shows them until all are there. The save notes whose coins it holds, so that a game which is killed in the middle
// neither loses nor doubles any.
#pragma once

#include <vector>

#include "engine/events.hpp"

namespace classroom {

class won_stickers {
public:
    static constexpr std::size_t count = 8;    // places count from 0, as on the board

    won_stickers();                            // as they were last saved

    bool has(std::size_t place) const;
    std::vector<std::size_t> missing() const;
    void win(std::size_t place);
    bool see(std::size_t place);               // answers whether it was new
    bool trade(std::size_t place);             // for coins, which the caller adds now; false: they are there already
    void save() const;

    static void begin_anew();

private:
    engine::json records_;
};

}  // namespace classroom
