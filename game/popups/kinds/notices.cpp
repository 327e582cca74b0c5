/*
 * Prepares notices by changing the popup's definition before it is built and leaving an
 * add_picture hook that draws later. The hook goes through add_thing, which lays the shine and
 * lets a callback draw the icon, the lock or the gift in a group over it. Since the hooks run
 * after these functions have returned, they hold the popup by reference and copy the rest.
 */
#include "game/popups/kinds/notices.hpp"

#include "game/popups/coin_packs.hpp"

namespace {

constexpr float shine_size = 143.2f;

// The thing's picture stands on the middle of the shine.
void add_thing(popup& made, const std::function<void(engine::group&)>& draw) {
    made.place(made.add_shine());
    auto& thing = made.add_group("thing", "content");
    // Half the shine, 71.6, is taken back from the line after the shine was placed, so the placing
    // has to come first.
    thing.y = made.line() - shine_size / 2;
    draw(thing);
    made.skip(5);
}

void add_icon(popup& made, engine::group& thing) {
    made.items["icon"] = add_image(made.def.icon.get<image_def>(), thing);
    made.outline_icon(made.def.icon);
}

void add_lock(popup& made, engine::group& thing) {
    auto& lock = made.add_item<engine::image>("lock", thing, "images/album/lock.png", 31.f, 40.f);
    lock.x = made.params.data.value("lock_x", 0.f), lock.y = made.params.data.value("lock_y", 0.f);
    lock.rotation = 15;
}

bool show(popup& made, bool with_lock) {
    // Without an icon the popup still opens, but with no buttons and no picture hook.
    if (made.def.icon.is_null()) return made.def.buttons.clear(), true;
    if (!made.params.pay_callback) std::erase(made.def.buttons, "buy");
    made.add_picture = [&made, with_lock] {
        add_thing(made, [&](engine::group& thing) {
            add_icon(made, thing);
            if (with_lock) add_lock(made, thing);
        });
    };
    return true;
}

}  // namespace

bool notices::shining(popup& made) { return show(made, false); }
bool notices::missing(popup& made) { return show(made, false); }
bool notices::locked(popup& made) { return show(made, true); }

bool notices::out_of_coins(popup& made) {
    if (coin_packs::on_sale().empty()) made.def.text.clear(), std::erase(made.def.buttons, "shop");
    return true;
}

// A gift is painted in layers, so that its lid can be lifted elsewhere.
bool notices::gift(popup& made) {
    // The description is taken out of the definition, as it names a gift's layers and not one
    // image; the hook keeps its own copy.
    const auto box = std::exchange(made.def.icon, {});
    if (!box.is_object()) return true;
    made.add_picture = [&made, box] {
        add_thing(made, [&](engine::group& thing) {
            const bool round = box.value("gift_type", "") == "round";
            const std::string dir = box.value("dir", "images/objects/gift/"), name = dir + box.value("name", "gift01");
            const std::string outline = dir + (round ? "gift1" : "gift");
            // The order is the painting order: outlines at the bottom, the lid on top. By default
            // the back layer is images/objects/gift/gift01_back.png.
            for (const auto& file : {outline + "_bot_outline", outline + "_top_outline",
                                     name + "_back", name + "_front", name + "_top"})
                thing.add<engine::image>(file + ".png", round ? 129.f : 121.f, round ? 163.f : 148.f);
            thing.set_scale(0.6f);
        });
    };
    return true;
}
