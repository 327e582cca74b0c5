// Nobody pays for what he has: each look of a thing that can be decorated is another picture.
#include <gtest/gtest.h>

#include <map>

#include "engine/render/painter.hpp"
#include "engine/render/surface.hpp"
#include "game/rooms/def_shop_item_links.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/rebuilt_item.hpp"
#include "tests/game/visiting.hpp"

namespace {

constexpr int picture_size = 96;           // pixels

class looks : public visiting {
protected:
    std::string picture_of(room_item& thing) {
        const engine::box drawn = thing.content_bounds();
        const float across = picture_size / drawn.width(), down = picture_size / drawn.height();
        const engine::transform to_pixels{across, 0, 0, down, -across * drawn.x_min, -down * drawn.y_min};
        picture_.clear();
        engine::painter(picture_.as_surface(), to_pixels * thing.parent()->content_transform()).draw(thing);
        return picture_.pixels();
    }

    // A tint is the player's own choice, and the projector shows its films only while it is on.
    void compare(const std::string& name, const def_shop_item_links::shop_item_link& link) {
        if (link.slider || !link.linked_to.empty() || !room().find(name) || name == "projector_screen") return;
        std::map<std::string, int> known;
        const int count = int(def_shop_items::list(link.def, link.item_id).size());
        for (int look = 1; look <= count; ++look) {
            const auto [same, is_new] = known.emplace(picture_of(rebuild_item(thing(name), look)), look);
            EXPECT_TRUE(is_new) << room().room_name << ": " << name << " has one picture for its looks " << same->second
                                << " and " << look;
        }
    }

private:
    engine::drawn_texture picture_{picture_size, picture_size};
};

TEST_F(looks, of_a_thing_are_different_pictures) {
    for (const std::string& name : room_layout::rooms()) {
        enter("scene_" + name);
        for (const auto& [item, link] : def_shop_item_links::room(name)) compare(item, link);
    }
}

}  // namespace
