/*
 * Asks a full-screen question with two panels and hands the answer to a callback as one bool. The
 * constructor builds everything, then enlarges the front layer, and taps count only once that has
 * ended and ready_ is set. A tap runs through choose to answer; for a new game an alert stands in
 * between. ready_ is down from the tap on, and goes up again only when the alert isn't confirmed.
 * After the callback the object destroys itself.
 */
#include "game/ui/restored_game.hpp"

#include <cmath>
#include <numbers>

#include "engine/display/shapes.hpp"
#include "engine/files.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/alerts.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/frame/utils/texts.hpp"
#include "game/ui/framed_box.hpp"
#include "game/ui/meant_taps.hpp"

using engine::json, engine::text_style;

namespace {

constexpr dirs_def::folder portraits{"images/album/characters/"}, shop{"images/shop/"};
constexpr float label_width = 130;

// The player hasn't chosen a language yet: the device's speaks.
std::string text(const char* key, const char* otherwise) {
    // The fallback serves both a language without a table and a table without the key; value()
    // would throw on anything but an object.
    const json& table = utils::language_table(utils::get_device_language());
    return table.is_object() ? table.value(key, otherwise) : otherwise;
}

}  // namespace

restored_game::restored_game(const json& save, std::function<void(bool)> answer) : answer_(std::move(answer)) {
    const auto screen = engine::screen::visible_area();
    x = screen.centre().x, y = screen.centre().y;
    const float width = screen.width() * 1.25f, height = screen.height() * 1.25f, tile = 128;
    add_image({.fill = pattern_fill{shop + "shop_pattern.png", width / tile, height / tile},
               .width = width,
               .height = height},
              *this);

    auto& front = add_layer("front");
    front.add<framed_box>(450.f, 300.f);
    auto& title = add_item<engine::text>("title", front, text("gs_load_game_want", ""),
                                         text_style{.size = 20, .tint = utils::rgb2lua(123, 35, 0)});
    title.y = -128;
    title.fit(400);

    const json& fresh = engine::files::data("data/new_game.json");
    // A missing path counts as 0 coins or no heroes, but the save itself must be an object, or
    // value() throws. The empty object makes each hero that costs coins grey on this side.
    add_panel(false, fresh.value("/stats/coins"_json_pointer, 0), json::object());
    add_panel(true, save.value("/stats/coins"_json_pointer, 0),
              save.value("/owned_items/characters/coins"_json_pointer, json::object()));
    // Needs both panels built, since add_button fills labels_. If fitting left scales of 1 and
    // 0.8, both become 0.8.
    const float scale = std::min(labels_[0]->x_scale, labels_[1]->x_scale);  // alike on both sides
    for (auto& label : labels_) label->set_scale(scale);

    front.set_scale(0.25f);
    create_transition("open", front, {.x_scale = 1, .y_scale = 1, .time = 150, .shape = engine::easings::out_sine,
                                      .on_complete = [this] { ready_ = true; }});
}

void restored_game::add_panel(bool keep, int coins, const json& owned) {
    auto& panel = add_item<game_object>(keep ? "keep" : "new", *layers["front"]);
    panel.x = keep ? 102 : -102, panel.y = 16;
    panel.add<engine::rounded_rectangle>(190.f, 230.f, 18.f).fill = utils::rgb2lua(196, 125, 72);
    add_heroes(panel, owned);
    add_coins(panel, coins);
    add_button(panel, keep);
}

// The first one stands in the middle of the others. Those that would have to be bought are grey.
void restored_game::add_heroes(game_object& panel, const json& owned) {
    const json& heroes = engine::files::data("data/restored_game.json").at("heroes");
    for (std::size_t i = 0; i < heroes.size(); ++i) {
        const json& hero = heroes[i];
        // Index 0 isn't on the ring, so the others share the circle: with 7 heroes they stand 60
        // degrees apart, and the last, at 360, is at the top. A lone hero divides by zero here,
        // but index 0 doesn't use the angle.
        const float angle = 2 * std::numbers::pi_v<float> * float(i) / float(heroes.size() - 1);
        const std::string name = hero.at("name"), key = "character_" + std::to_string(hero.at("id").get<int>());
        auto& portrait = panel.add_item<engine::image>(name, panel, portraits + ("page_" + name + ".png"), 63.f, 55.f);
        portrait.set_scale(0.7f);
        portrait.x = i ? 66 * std::sin(angle) : 0, portrait.y = -42 - (i ? 48 * std::cos(angle) : 0);
        // contains() must come first, as [] on a const object may not be asked for a missing key.
        const bool bought = owned.contains(key) && owned[key].is_object() && owned[key].value("owned", false);
        if (hero.value("coins", false) && !bought) portrait.tint = utils::rgb2lua(128, 128, 128);
    }
}

void restored_game::add_coins(game_object& panel, int coins) {
    // Half of 25 + 70 + 28 = 123, so the row is centred; the pieces get their middles at -49, -1.5
    // and 47.5.
    float x = -61.5f;
    for (auto [piece, width] : {std::pair{"left", 25.f}, {"middle", 70.f}, {"right", 28.f}}) {
        auto& made = panel.add<engine::image>(
            dirs_def::buttons + std::string("coin_counter_").append(piece).append(".png"), width, 35.f);
        made.x = x + width / 2, made.y = 45;
        x += width;
    }
    auto& count = panel.add_item<engine::text>("coins", panel, std::to_string(coins),
                                               text_style{.size = 22, .tint = utils::rgb2lua(193, 111, 41)});
    count.anchor_x = 1;
    count.x = 32, count.y = 41;
    count.fit(75);
}

void restored_game::add_button(game_object& panel, bool keep) {
    auto& button = panel.add_item<engine::group>("button", panel);
    button.y = 89;
    // The caps reach from 65 to 81 on either side and so meet the 130 wide middle; the right one
    // is the left one mirrored.
    for (auto [file, x, width] : {std::tuple{"price1_active.png", -73.f, 16.f},
                                  {"price2_active.png", 0.f, label_width},
                                  {"price1_active.png", 73.f, 16.f}}) {
        auto& piece = button.add<engine::image>(shop + file, width, 43.f);
        piece.x = x;
        if (x > 0) piece.x_scale = -1;
    }
    labels_[keep] = button.add<engine::text>(keep ? text("gs_keep_game", "LOAD GAME") : text("gs_new_game", "NEW GAME"),
                                             text_style{.size = 14});
    labels_[keep]->y = -3;
    labels_[keep]->fit(label_width);

    button.touch = [this, &button, keep](const engine::touch_event& e) {
        // Touches are taken even when they are ignored, so nothing behind the button gets them.
        if (!ready_ || !is_held(e)) return true;
        if (!is_tap(e)) return button.set_scale(is_pressing(e) ? 0.9f : 1), true;
        create_transition("bounce", button,
                          {.x_scale = 1, .y_scale = 1, .time = 500, .shape = engine::easings::out_elastic});
        if (was_there(e)) choose(keep);
        return true;
    };
}

void restored_game::choose(bool keep) {
    ready_ = false;
    if (keep) return answer(true);
    // The alert may answer after this object is gone, hence the ref that is checked first. Only
    // button 1 starts the new game; any other result lets the player choose again.
    const auto sure = [this, alive = engine::ref<restored_game>(*this)](int button) {
        if (!alive) return;
        if (button == 1) answer(false);
        else ready_ = true;
    };
    alerts::ask("new_game", {"yes", "no"}, sure);
}

void restored_game::answer(bool keep) {
    create_timer("answer", 250, [this, keep] {
        // The callback lives in this object, so it must run before destroy.
        answer_(keep);
        destroy();
    });
}
