/*
 * Puts a small snapshot of the chosen colouring page on the book and pays the colouring reward
 * from its next-frame hook.
 */
#include "engine/display/canvas.hpp"
#include "game/frame/session.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/items/common/color_page.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/rooms/room_item.hpp"

namespace artroom {

// Nothing changes on it here, so its dozens of regions are drawn once.
void add_colorbook_functions(room_item& book) {
    constexpr float size = 76;
    const auto colors = load_colored_regions();
    // Without a choice picture 1 is shown; with ten pictures a choice of 12 ends at 10.
    const int picture = std::clamp(session.choosen_colorbook.value_or(1), 1, int(colors.size()));
    auto& print = book.add_item<engine::snapshot>("print", book, size, size);
    book.add_item<color_page>("page", print.content(), picture, colors[picture - 1]).set_scale(size / color_page::size);
    book.post_create_next_frame = [] { game_rewards::coloring.pay(); };
}

}  // namespace artroom
