#include <algorithm>

#include "engine/scenes.hpp"
#include "game/frame/services/particles.hpp"
#include "game/items/common/hint.hpp"
#include "game/items/wardrobe/rack_slider.hpp"
#include "game/items/wardrobe/wardrobe.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

namespace wardrobe {

namespace {

// What a hero wears without paying. It can go from one to the other, so whoever wears it is the one.
struct try_on {
    const clothes* kind = nullptr;
    int piece = 0, before = 0;

    bool is_worn_by(const hero_character& hero) const { return kind && hero.*kind->worn == piece; }
};

// The rack with all the clothes: dresses on hangers, hats in boxes, glasses on poles, each in a slider of its own.
// A piece is pulled out and let go over a hero; one that isn't paid for is a try, and goes back with the next piece.
class clothes_rack : public engine::mortal {
public:
    explicit clothes_rack(room_item& item);

private:
    void build_sliders();
    void show_gift();
    void take(const clothes& kind, int piece, const engine::touch_event& touch, engine::display_object& picture);
    void keep_paid();
    void remove_last(bool forced);
    void take_off(const try_on& last, hero_item& hero, bool forced);

    room_item& item_;
    rack_list list_;
    std::vector<engine::ref<rack_slider>> sliders_;
    try_on try_;
};

clothes_rack::clothes_rack(room_item& item) : item_(item) {
    build_sliders();
    item.create_timer("show_gift", 700, [this] { show_gift(); });
    auto listen = [this](const char* event, auto action) { engine::events::listen(*this, event, action); };
    listen("gotoScene", [this](const engine::event&) { remove_last(true); });
    listen("rented_item_event", [this](const engine::event&) {
        for (auto& slider : sliders_) slider->renew_tags();
    });
    listen("system", [this](const engine::event& event) {
        if (event.fields.value("type", "") == "applicationExit") remove_last(true);
    });
    listen("settings_event", [this](const engine::event& event) {
        if (event.fields.value("action", "") != "video_ads_state_change") return;
        for (auto& slider : sliders_) slider->reorder();
    });
    item.on_edit = [this](bool on) { for (auto& slider : sliders_) slider->lock(on); };
    listen("hero_back_on_shelf", [this](const engine::event& event) {
        room_item* hero = item_.room_ref->find(event.fields.value("hero", ""));
        if (hero && try_.is_worn_by(hero->as_hero()->character)) remove_last(false);
    });
    item.on_destroy = [this] { remove_last(true); };
}

void clothes_rack::build_sliders() {
    for (const clothes& kind : clothes::all) {
        auto taken = [this, &kind](int piece, const engine::touch_event& touch, engine::display_object& picture) {
            take(kind, piece, touch, picture);
        };
        sliders_.push_back(item_.game_object::add_item<rack_slider>("slider_" + std::string(kind.list), item_, item_,
                                                                    kind, list_, taken));
        sliders_.back()->on_paid = [this] { keep_paid(); };
    }
}

// Whoever comes with clothes that he was given finds them at once.
void clothes_rack::show_gift() {
    const engine::json gift = engine::scenes::variable("gift_clothes");
    engine::scenes::set_variable("gift_clothes", nullptr);
    if (!gift.is_object()) return;
    for (std::size_t i = 0; i < sliders_.size(); ++i) sliders_[i]->show(gift.value(clothes::all[i].list, 0));
}

void clothes_rack::take(const clothes& kind, int piece, const engine::touch_event& touch,
                        engine::display_object& picture) {
    room_object& room = *item_.room_ref;
    engine::group& front = *room.layer("front");
    const engine::box drawn = picture.content_bounds();  // at its end the row follows the finger only half of the way
    const float reach = drawn.width() / 2;
    const engine::point at = front.to_local({std::clamp(drawn.centre().x, touch.x - reach, touch.x + reach),
                                             std::clamp(drawn.centre().y, touch.y - reach, touch.y + reach)});
    auto& held = front.add<wardrobe_item>(room, kind, piece, at.x, at.y);
    held.set_scale(picture.x_scale);
    held.create_transition("grow", held, {.x_scale = 1, .y_scale = 1, .time = 150});
    held.take_from(touch);
    hint_at_heroes(room);
    remove_last(false);
    if (kind.is_owned_or_rented(piece)) return;
    held.put_on_callback = [this, &kind, piece](hero_character&, int before) { try_ = {&kind, piece, before}; };
}

// What he tries on becomes his when it is paid for.
void clothes_rack::keep_paid() {
    if (!try_.kind || !try_.kind->is_owned_or_rented(try_.piece)) return;
    const try_on paid = std::exchange(try_, {});
    for (hero_item* hero : item_.room_ref->heroes.character_objects.all())
        if (paid.is_worn_by(hero->character)) (hero->character.*paid.kind->set)(paid.piece, {});
}

void clothes_rack::remove_last(bool forced) {
    const try_on last = std::exchange(try_, {});
    if (!last.kind || last.kind->is_owned_or_rented(last.piece) || !item_.room_ref) return;
    for (hero_item* hero : item_.room_ref->heroes.character_objects.all())
        if (last.is_worn_by(hero->character)) take_off(last, *hero, forced);
}

void clothes_rack::take_off(const try_on& last, hero_item& item, bool forced) {
    hero_character& hero = item.character;
    const bool dress = last.kind->kind == "dress";  // nobody goes without one
    (hero.*last.kind->set)(dress ? last.before : 0, {.with_anim = !forced});
    if (forced) return;
    hero.update(0);
    const float height = item.content_bounds().height();
    const engine::point cloud = dress                      ? engine::point{-3, -0.23f}
                                : last.kind->kind == "hat" ? engine::point{0, -0.9f}
                                                           : engine::point{-5, -0.6f};
    services::lib_particles.preset(
        "dust_particles",
        services::preset_options{.play = true, .x = cloud.x, .y = cloud.y * height, .group = item});
}

}  // namespace

void add_clothes_functions(room_item& rack) { rack.own<clothes_rack>(rack); }

}  // namespace wardrobe
