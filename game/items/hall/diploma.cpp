/*
 * One frame after its creation the diploma reads the saved score table and hangs a medal with the
 * score. If the table also flags a new highscore, the medal stays hidden until the loading screen
 * is gone and then drops in front of a golden shine. The flag is erased and saved as soon as it is
 * read, so that the next visit shows the medal at once. A finished tap only hints at the front
 * door and plays a sound.
 */
#include "game/frame/sounds.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/items/common/hint.hpp"
#include "game/items/common/medal.hpp"
#include "game/items/common/won_shine.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_loading_screen.hpp"

namespace hall {

namespace {

constexpr auto stats_file = "crossy_stats";
constexpr engine::point medal_place{-19, 33}, shine_place{-20.5f, 31};

void celebrate(room_item& diploma, hung_medal& medal) {
    auto& shine = shine_for_a_while(diploma, diploma, shine_place);
    shine.be_golden();                     // the wall is pale
    // The shine was added later than the medal, so the medal has to be raised above it again.
    medal.to_front();
    shine.set_scale(0.1f);
    shine.alpha = 0;
    shine.create_transition("unlock_shine", shine,
                            {.alpha = 1, .x_scale = 0.8f, .y_scale = 0.8f, .time = 250, .delay = 200});
    sounds::play_sound("get_goal");
    medal.drop(100);
}

void show_medal(room_item& diploma) {
    engine::json stats = utils::loadTable(stats_file);
    // Without a numeric score no medal is hung, but the caller still pays the reward.
    if (!stats.is_object() || !stats.contains("score") || !stats["score"].is_number()) return;
    auto& medal = diploma.add_item<hung_medal>("medal", diploma, stats["score"].get<int>());
    medal.x = medal_place.x, medal.y = medal_place.y;
    // A missing or false flag leaves the medal hanging in plain view.
    if (!stats.contains("new_highscore") || stats["new_highscore"] == false) return;
    medal.visible = false;
    lib_loading_screen::when_gone(diploma, [&diploma, &medal] { celebrate(diploma, medal); });
    stats.erase("new_highscore");
    utils::saveTable(stats, stats_file);
}

// The way to the road crossing leads through the front door.
void hint_at_front_door(room_object& room) {
    room_item* wing = room.find("door_front_opened_left");
    room_item* door = wing && wing->visible ? wing : room.find("door_front");
    if (door) hint_at_button(*door);
}

}  // namespace

void add_diploma_functions(room_item& diploma) {
    diploma.on_touch = [&diploma](const item_event& event) {
        if (!event.ended()) return;
        hint_at_front_door(*diploma.room_ref);
        sounds::play_sound("diploma_touch");
    };
    diploma.post_create_next_frame = [&diploma] {
        show_medal(diploma);
        game_rewards::crossy.pay();
    };
}

}  // namespace hall
