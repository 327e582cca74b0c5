// What a child lets go of must be found again.
#include <gtest/gtest.h>

#include <cmath>
#include <map>
#include <set>

#include "engine/display/picture.hpp"
#include "engine/render/painter.hpp"
#include "engine/render/surface.hpp"
#include "game/frame/seasons.hpp"
#include "game/frame/session.hpp"
#include "game/rooms/drop_search.hpp"
#include "game/rooms/room_scene.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/playing.hpp"

namespace {

constexpr int toy_size = 24;               // points
// Of the 576 pixels counted at least 191 must stay free, as 190 / 576 is just below 0.33.
constexpr float enough = 0.33f;            // of it is seen

struct screen_size {
    int width, height;
};

// Runs once for each screen size. A search asks calc_drop_point() where a thing lands, collects
// what is drawn in front of it there, draws that into a small texture and counts the pixels left
// free.
class sight : public playing, public testing::WithParamInterface<screen_size> {
protected:
    sight() : playing(GetParam().width, GetParam().height) {}

    // in_front_of() knows the toy by its id. anchor_y = 1 puts the rectangle's lower edge at the
    // item's origin, so that its position is its foot, as toy_at() assumes.
    static room_item& put_toy(room_object& room) {
        item_placement placement;
        placement.name = placement.id = "toy";
        placement.layer = "floor";
        room_item& toy = *room.add_item(placement);
        toy.add_item<engine::rectangle>("shape", toy, toy_size, toy_size).anchor_y = 1;
        return toy;
    }

    // The foot is the middle of the lower edge: 100, 200 gives x from 88 to 112 and y from 176 to
    // 200.
    static engine::box toy_at(engine::point foot) {
        return {foot.x - toy_size / 2, foot.y - toy_size, foot.x + toy_size / 2, foot.y};
    }

    // What of the room, apart from other toys, is drawn after a toy that stands there.
    static std::vector<engine::display_object*> in_front_of(const room_object& room, engine::point foot) {
        const engine::box toy = toy_at(foot);
        std::vector<engine::display_object*> found;
        for (const char* layer : {"floor", "front2", "front1"}) {
            // Items are ordered by y within their layer, so the foot must be converted from
            // content coordinates before it is compared.
            const float depth = room.layer(layer)->to_local(foot).y;
            for (const auto& child : room.layer(layer)->children()) {
                const auto* item = dynamic_cast<const room_item*>(child.get());
                if (!item || item->id == "toy" || !item->content_bounds().touches(toy)) continue;
                // What can be moved away doesn't hide a toy for good, unless it is an obstacle.
                if (item->is_moveable && !item->is_obstacle) continue;
                // On the floor a greater y is drawn later: with the foot at 100, an item at 120
                // covers the toy and one at 80 doesn't. In front2 and front1 depth doesn't matter.
                // std::string makes this compare text, not pointers.
                if (layer != std::string("floor") || item->reorder_y.value_or(item->y) > depth)
                    found.push_back(child.get());
            }
        }
        return found;
    }

    // How much of the toy they leave to be seen.
    float left_by(const std::vector<engine::display_object*>& covers, const engine::box& toy) {
        if (covers.empty()) return 1;
        before_it_.clear();
        const float across = toy_size / toy.width(), down = toy_size / toy.height();
        // Maps the box onto the texture, its upper left corner to 0, 0. A sheet 48 wide is halved,
        // so the share counted below still refers to all of it.
        const engine::transform to_pixels{across, 0, 0, down, -across * toy.x_min, -down * toy.y_min};
        // The parent's transform has to act first and to_pixels after it, so the order of the
        // factors matters.
        for (engine::display_object* cover : covers)
            engine::painter(before_it_.as_surface(), to_pixels * cover->parent()->content_transform()).draw(*cover);
        int seen = 0;
        // The top byte is the opacity: a pixel at 100 counts as seen, one at 200 as covered.
        for (std::uint32_t pixel : before_it_.read_back(0, 0, toy_size, toy_size)) seen += pixel >> 24 < 128;
        return float(seen) / (toy_size * toy_size);
    }

    // A sheet may end behind all that stands, however deep in the room.
    static std::vector<engine::display_object*> over(const room_item& sheet, const engine::box& lies) {
        std::vector<engine::display_object*> found;
        const engine::group& floor = *sheet.room_ref->layer("floor");
        for (const auto& child : floor.children()) {
            const auto* item = dynamic_cast<const room_item*>(child.get());
            if (!item || item->is_moveable || !item->content_bounds().touches(lies)) continue;
            if (sheet.parent() != &floor || item->y > sheet.y) found.push_back(child.get());
        }
        return found;
    }

    void search_for(room_item& sheet) {
        room_object& room = *sheet.room_ref;
        for (float x = 2; x < room.layout.room_max_x; x += 24) {
            for (float y = -60; y < 165; y += 15) {
                // An earlier drop may have left the sheet under another parent, on which over()
                // depends, so each try begins on the floor layer.
                room.layer("floor")->insert(sheet);
                sheet.x = x, sheet.y = y;
                landing place = calc_drop_point(room, sheet, {.check_only = true, .no_debug_draw = true});
                if (place.on_floor) sheet.on_drop(place, item_event{});
                if (!place.on_floor) continue;
                // y comes before x here. The sheet is really dropped, because its bounds as it
                // lies are measured next.
                room.drop_item(sheet, place.y, place.x, true);
                const engine::box lies = sheet.turned_bounds(90);
                EXPECT_GE(left_by(over(sheet, lies), lies), enough) << room.room_name << ": let go at " << x << ", " << y;
            }
        }
    }

    // Whether a finger reaches it somewhere on the screen, as far as the room can be scrolled.
    static bool is_beside_buttons(const room_object& room, engine::point foot) {
        const room_wrapper& wrapper = room.wrapper_ref;
        const engine::box screen = engine::screen::play_area();
        // Tries scroll positions from 0 down to right_end(), half a toy at a time; with
        // right_end() at 0 there is one try.
        for (float position = 0; position >= wrapper.right_end(); position -= toy_size / 2) {
            // Replaces the present scroll by the tried one: foot.x 500, back().x -50 and position
            // -120 give 430.
            const engine::point middle{foot.x - wrapper.back().x + position, foot.y - toy_size / 2};
            const auto covers = [&](const char* name) {
                const round_button& button = lib_interface::interface->button(name);
                return button.visible && button.content_bounds().contains(middle);
            };
            if (screen.contains(middle) && !covers("home_button") && !covers("char_button")) return true;
        }
        return false;
    }

    // Lets go of a toy all over the room.
    void search(const std::string& name) {
        enter("scene_" + name);
        room_object& room = *rooms::current()->wrapper()->room();
        room_item& toy = put_toy(room);
        // Landing places in steps of 3, so that starts ending at nearly the same spot are judged
        // once: 98, 99 and 100 all round to 33.
        std::set<std::pair<int, int>> tried;
        std::map<std::string, std::string> lost;  // by what hides it, one place each
        for (float x = 2; x < room.layout.room_max_x; x += 4) {
            for (float y = -150; y < 165; y += 15) {
                toy.x = x, toy.y = y;
                const engine::point from = toy.to_content({});
                const landing place = calc_drop_point(room, toy, {.check_only = true, .no_debug_draw = true});
                const engine::point foot{place.x.value_or(from.x), place.y};
                if (!place.on_floor || !tried.emplace(std::lround(foot.x / 3), std::lround(foot.y / 3)).second) continue;
                const auto covers = in_front_of(room, foot);
                const bool can_be_taken = is_beside_buttons(room, foot);
                if (can_be_taken && left_by(covers, toy_at(foot)) >= enough) continue;
                std::string behind = can_be_taken ? "" : " a button,";
                for (const auto* cover : covers) behind += " " + cover->name;
                const engine::point rests = room.to_local(foot);
                // One cover can hide a toy let go at many places; try_emplace() keeps the first,
                // so each cause is reported once.
                lost.try_emplace(behind, "let go at " + std::to_string(int(x)) + ", " + std::to_string(int(y)) +
                                             " it lands at " + std::to_string(int(rests.x)) + ", " +
                                             std::to_string(int(rests.y)));
            }
        }
        for (const auto& [behind, where] : lost) ADD_FAILURE() << name << ": a toy is lost behind" << behind << ": " << where;
    }

private:
    engine::drawn_texture before_it_{toy_size, toy_size};
};

TEST_P(sight, of_a_toy_is_never_lost) {
    for (const std::string& name : room_layout::rooms()) search(name);
}

TEST_P(sight, of_a_sheet_is_never_lost) {
    // The second pair takes its type from the first. find() is dereferenced at once, so each name
    // must exist in its room.
    for (const auto& [room, sheet] : {std::pair("musicroom", "notes_1"), {"hall", "paper_2"}}) {
        enter("scene_" + std::string(room));
        search_for(*rooms::current()->wrapper()->room()->find(sheet));
    }
}

TEST_P(sight, of_a_toy_is_never_lost_behind_the_christmas_tree) {
    // Another room comes first, so that search() enters the hall after seasons::apply(). The last
    // check makes sure that the tree was really there.
    enter("scene_wardrobe");
    session.christmas_enabled = true;
    seasons::apply();
    search("hall");
    EXPECT_TRUE(rooms::current()->wrapper()->room()->find("xmas_tree"));
}

// googletest wants unique names of letters, digits and underscores, so two screens of equal width
// would clash.
INSTANTIATE_TEST_SUITE_P(on, sight, testing::Values(screen_size{1024, 768}, screen_size{1136, 640}, screen_size{2400, 1080}),
                         [](const auto& size) { return "a_screen_" + std::to_string(size.param.width) + "_wide"; });

}  // namespace
