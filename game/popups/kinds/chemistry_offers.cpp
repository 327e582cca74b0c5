/*
 * Prepares the lab's popups before they are drawn. Each function may strike the buy button from
 * the popup's definition and leaves a function that draws the picture later, when the popup lays
 * out its content. Those functions work down the popup's running line: they place a picture, then
 * skip room for what follows. The doubled offers add a "×2" badge to the same picture.
 */
#include "game/popups/kinds/chemistry_offers.hpp"

#include "engine/display/canvas.hpp"
#include "engine/display/text.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"

namespace {

// Where the row stands; the middle one of a doubled row stands higher, to make room for the badge.
struct spacing {
    float scale, apart, middle_up;
};

struct ingredient_icon {
    std::string name;
    float width, height;
    RECORD_FIELDS(name, width, height);
};

void add_row(popup& made, const spacing& space) {
    const auto& icons = made.params.data.at("icons");
    auto& row = made.add_group("icon", "content");
    // Index of the middle icon: 1 for three icons, but 1.5 for four. An even row thus has no icon
    // at the middle, and none is raised.
    const float middle = float(icons.size() - 1) / 2;
    for (std::size_t i = 0; i < icons.size(); ++i) {
        const auto& [name, width, height] = icons[i].get<ingredient_icon>();
        auto& image = row.add<engine::image>(name, width, height);
        image.set_scale(space.scale);
        // Three icons at a scale of 0.5 and 84 apart stand at -42, 0 and 42.
        image.x = (float(i) - middle) * space.apart * space.scale;
        image.y = float(i) == middle ? -space.middle_up : 0;
    }
    // Measured once, before the loop, since each icon that is shifted changes the bounds.
    const float centre = row.bounds().centre().y;  // the outline is drawn round the group's origin
    for (auto& image : row.children()) image->y -= centre;
    made.place(row);
    made.add_shadow_shader("icon", "groups", {.outline_size = 3, .shadow_size = 4});
    made.skip(8);
}

void add_badge(popup& made, float x, float y) {
    auto& badge = made.add_group("x2_text", "content");
    auto add = [&badge](const char* text, float size, float x) {
        badge.add<engine::text>(text, engine::text_style{.size = size}).x = x;
    };
    add("×", 25, -8);
    add("2", 30, 8);
    badge.x = x, badge.y = y;
    made.add_shadow_shader("x2_text", "groups", {.outline_size = 0, .shadow_size = 4});
}

// Who has too few coins isn't asked for them.
void leave_out_unpayable(popup& made, int usual_price) {
    // A price of 0 in the params means the usual one.
    const int price = made.params.price ? made.params.price : usual_price;
    // Exactly enough coins keep the button.
    if (price > lib_database::coins()) std::erase(made.def.buttons, "buy");
}

}  // namespace

bool chemistry_offers::ingredients(popup& made) {
    if (!made.params.pay_callback) std::erase(made.def.buttons, "buy");  // the potions shop gives them for a video only
    if (made.params.data.contains("icons")) made.add_picture = [&made] { add_row(made, {.scale = 0.7f, .apart = 88}); };
    return true;
}

bool chemistry_offers::double_ingredients(popup& made) {
    leave_out_unpayable(made, def_constants.double_ingredients_price);
    if (made.params.data.contains("icons")) made.add_picture = [&made] {
        add_row(made, {.scale = 0.5f, .apart = 84, .middle_up = 15});
        // The line already stands below the row here, so the badge is placed from the row's lower
        // end, and the skip after it makes room for it.
        add_badge(made, 0, made.line() - 6);
        made.skip(12);
    };
    return true;
}

bool chemistry_offers::double_potion(popup& made) {
    leave_out_unpayable(made, def_constants.double_potion_price);
    if (!made.def.icon.is_null()) made.add_picture = [&made] {
        // Read before the potion is added, as adding it moves the line. Halfway between the two is
        // the height of the picture's middle: 80 for a top of 40 and a line at 120.
        const float top = made.line();
        auto& potion = made.add_icon(made.def.icon);
        // If the icon has a shadow snapshot, that is moved aside in place of the potion itself, to
        // leave room for the badge on the right.
        auto snapshot = made.shadow_snapshots.find("icon");
        (snapshot != made.shadow_snapshots.end() && snapshot->second ? *snapshot->second : potion).x = -15;
        add_badge(made, 25, (top + made.line()) / 2);
    };
    return true;
}
