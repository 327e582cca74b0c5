/*
 * Shows what the small game has saved for this shape: its paper, its medal and, for a new best, a
 * celebration. The result is read while the shape is being built, but the medal drops only when
 * the loading screen has gone, so that the player sees it.
 */
#include "engine/display/picture.hpp"
#include "engine/files.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/items/common/hint.hpp"
#include "game/items/common/medal.hpp"
#include "game/items/common/won_shine.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_loading_screen.hpp"
#include "game/ui/lib_transitions.hpp"

namespace classroom {

using engine::json;

namespace {

constexpr auto results_file = "classroom_shapes_data";

const json& papers() { return engine::files::data("data/minigames/classroom/geometry.json").at("papers"); }

// A missing key or a value that isn't a number counts as 0, which as a colour means that nothing
// is shown.
int whole(const json& result, const char* key) {
    auto found = result.find(key);
    return found != result.end() && found->is_number() ? found->get<int>() : 0;
}

// Colours count from 1: colour 3 is the paper at index 2. The caller has checked the range.
void paint(room_item& shape, int colour) {
    const json& sheet = papers()[std::size_t(colour - 1)].at("paper");
    for (auto part : {"tint", "multiply"}) shape.part<engine::picture>(part).tint = utils::rgb2lua(sheet);
    shape.part("wire").visible = false;
    shape.part("full").visible = true;
}

void celebrate(room_item& shape, hung_medal& medal) {
    // First the whole shape comes before its neighbours, then the shine goes behind the shape's
    // own parts.
    shape.to_front();
    shine_for_a_while(shape, shape, {0, -shape.part("main").height() / 2}).to_back();
    sounds::play_sound("get_goal");
    medal.drop(1250);
}

// As the small game has left it: cut from coloured paper, with the best score. Answers the medal of a new best, which is
// still to be celebrated, once.
hung_medal* show_result(room_item& shape) {
    json results = utils::loadTable(results_file);
    const int number = shape.properties.value("id", 0);
    // Ids count from 1 too, and the file may be shorter than the set of shapes: with two results,
    // id 3 shows nothing.
    if (number < 1 || !results.is_array() || int(results.size()) < number) return nullptr;
    json& result = results[number - 1];
    if (!result.is_object()) return nullptr;
    const int colour = whole(result, "color");
    if (colour < 1 || colour > int(papers().size())) return nullptr;

    paint(shape, colour);
    auto& medal = shape.add_item<hung_medal>("medal", shape, whole(result, "score"), 0.24f);
    // The type is looked at first, since only a boolean can be tested with the ! after it.
    if (!result.value("new", json()).is_boolean() || !result["new"]) return nullptr;
    // The mark is taken off and saved before the celebration, so the same best isn't celebrated
    // again on the next visit.
    result.erase("new");
    utils::saveTable(results, results_file);
    medal.visible = false;
    return &medal;
}

}  // namespace

void add_geometry_functions(room_item& shape) {
    hung_medal* fresh = show_result(shape);
    shape.on_touch = [&shape](const item_event& event) {
        if (!event.ended()) return;
        lib_transitions::elastic_bounce(shape, shape.layer("main"));
        sounds::play_sound(shape.properties.value("touch_sound", ""));
        if (const auto* shelf = shape.parent_obj.get()) hint_at_button(*shelf);
    };
    shape.post_create_next_frame = [&shape, fresh] {
        game_rewards::geometry.pay();
        if (fresh) lib_loading_screen::when_gone(shape, [&shape, fresh] { celebrate(shape, *fresh); });
    };
}

}  // namespace classroom
