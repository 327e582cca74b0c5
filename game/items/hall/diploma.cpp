#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"
#include "engine/scenes.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/unlock_shine.hpp"
#include "game/ui/lib_easings.hpp"
#include "game/ui/round_button.hpp"

namespace {

constexpr auto stats_file = "crossy_stats", reward = "new_hall_crossy";
constexpr engine::point medal_place{-19, 33}, shine_place{-20.5f, 31};

// A medal with the best score on its plate.
class small_medal : public game_object {
public:
    explicit small_medal(int score) {
        auto& plate = put("medal_score.png", 56.4f, 23.2f, 16.4f, -2);
        plate.corners.x1 = plate.corners.x2 = 4;
        put("medal.png", 35.2f, 40.8f, 0, 0);
        put("medal_star.png", 12, 12, -1.6f, -6);
        auto& points = add<engine::text>(
            std::to_string(score), engine::text_style{.font = "riffic-bold", .size = score >= 1000 ? 9.2f : 12.0f});
        points.x = 27.6f, points.y = -4;
    }

    void drop() {
        visible = false;
        timer = engine::start_timer(*this, 100, [this] {
            visible = true;
            set_scale(3);
            create_transition("drop", *this, {.x_scale = 1, .y_scale = 1, .time = 400,
                                              .shape = lib_easings::myOutBounceSandwich,
                                              .on_complete = [] { sounds::play_sound("geometry_finish_badge"); }});
        });
    }

private:
    engine::image& put(const char* file, float width, float height, float left, float top) {
        auto& picture = add<engine::image>("images/ui/medal/" + std::string(file), width, height);
        picture.x = left, picture.y = top;
        return picture;
    }
};

void celebrate(room_item& diploma, small_medal& medal) {
    auto& shine = diploma.add_item<unlock_shine>("unlock_shine", diploma, shine_place.x, shine_place.y);
    shine.start(true);
    medal.to_front();
    shine.set_scale(0.1f);
    shine.alpha = 0;
    shine.create_transition("unlock_shine", shine,
                            {.alpha = 1, .x_scale = 0.8f, .y_scale = 0.8f, .time = 250, .delay = 200});
    shine.fade_out([&diploma] { diploma.destroy_item("unlock_shine"); }, 4500);
    sounds::play_sound("get_goal");
    medal.drop();
}

void show_medal(room_item& diploma) {
    engine::json stats = utils::loadTable(stats_file);
    if (!stats.is_object() || !stats.contains("score") || !stats["score"].is_number()) return;
    auto& medal = diploma.add_item<small_medal>("medal", diploma, stats["score"].get<int>());
    medal.x = medal_place.x, medal.y = medal_place.y;
    if (!stats.contains("new_highscore") || stats["new_highscore"] == false) return;
    celebrate(diploma, medal);
    stats.erase("new_highscore");
    utils::saveTable(stats, stats_file);
}

// The way to the road crossing leads through the front door.
void hint_at_front_door(room_object& room) {
    room_item* wing = room.find("door_front_opened_left");
    room_item* door = wing && wing->visible ? wing : room.find("door_front");
    auto* way = door ? door->item<round_button>("button") : nullptr;
    if (way && engine::scenes::defined(way->params.scene)) way->bounce_hint();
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
        pay_game_reward(reward);
    };
}
