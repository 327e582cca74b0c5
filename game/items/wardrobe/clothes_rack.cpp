#include "game/items/wardrobe/clothes_rack.hpp"

#include "engine/events.hpp"
#include "game/frame/services.hpp"
#include "game/frame/session.hpp"
#include "game/items/wardrobe/rack_slider.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

namespace {

// What a hero wears without paying.
struct try_on {
    engine::ref<hero_character> hero;
    const clothes* kind = nullptr;
    int piece = 0, before = 0;
};

class clothes_rack : public engine::mortal {
public:
    explicit clothes_rack(room_item& item);

private:
    void build_sliders();
    void take(const clothes& kind, int piece, const engine::touch_event& touch, engine::display_object& picture);
    void remove_last(bool forced);

    room_item& item_;
    rack_list list_;
    std::vector<engine::ref<rack_slider>> sliders_;
    try_on try_;
    bool ads_enabled_ = false;
};

clothes_rack::clothes_rack(room_item& item) : item_(item) {
    build_sliders();
    auto listen = [this](const char* event, auto action) { engine::events::listen(*this, event, action); };
    listen("gotoScene", [this](const engine::event&) { remove_last(true); });
    listen("rented_item_event", [this](const engine::event&) {
        for (auto& slider : sliders_) slider->renew_tags();
    });
    listen("system", [this](const engine::event& event) {
        if (event.fields.value("type", "") == "applicationExit") remove_last(true);
    });
    listen("scene_shop_event", [this](const engine::event& event) {
        if (event.fields.value("phase", "") == "will_close" && ads_enabled_ && !session.video_ads) build_sliders();
    });
    item.on_edit = [this](bool on) { for (auto& slider : sliders_) slider->lock(on); };
    item.on_hero_left = [this](hero_item& hero) { if (try_.hero == &hero.character) remove_last(false); };
    item.on_destroy = [this] { remove_last(true); };
}

void clothes_rack::build_sliders() {
    for (auto& slider : sliders_) slider->destroy();
    sliders_.clear();
    for (const clothes& kind : clothes::all) {
        auto taken = [this, &kind](int piece, const engine::touch_event& touch, engine::display_object& picture) {
            take(kind, piece, touch, picture);
        };
        sliders_.push_back(item_.game_object::add_item<rack_slider>("slider_" + std::string(kind.list), item_, item_,
                                                                    kind, list_, taken));
    }
    ads_enabled_ = session.video_ads;
}

void clothes_rack::take(const clothes& kind, int piece, const engine::touch_event& touch,
                        engine::display_object& picture) {
    room_object& room = *item_.room_ref;
    engine::group& front = *room.layer("front");
    const engine::point at = front.to_local(picture.content_bounds().centre());
    auto& held = front.add<wardrobe_item>(room, kind, piece, at.x, at.y);
    held.set_scale(picture.x_scale);
    held.create_transition("grow", held, {.x_scale = 1, .y_scale = 1, .time = 150});
    held.take_from(touch);
    remove_last(false);
    if (price_tag::is_paid(kind, piece)) return;
    held.put_on_callback = [this, &kind, piece](hero_character& hero, int before) {
        try_ = {hero, &kind, piece, before};
    };
}

void clothes_rack::remove_last(bool forced) {
    const try_on last = std::exchange(try_, {});
    if (!last.hero || price_tag::is_paid(*last.kind, last.piece)) return;
    const bool dress = last.kind->kind == "dress";  // nobody goes without one
    ((*last.hero).*last.kind->set)(dress ? last.before : 0, {.with_anim = !forced});
    if (forced || !last.hero->parent_obj) return;
    last.hero->update(0);
    const float height = last.hero->parent_obj->content_bounds().height();
    const engine::point cloud = dress                      ? engine::point{-3, -0.23f}
                                : last.kind->kind == "hat" ? engine::point{0, -0.9f}
                                                           : engine::point{-5, -0.6f};
    services::lib_particles.preset(
        "dust_particles",
        services::preset_options{.play = true, .x = cloud.x, .y = cloud.y * height, .group = *last.hero->parent_obj});
}

}  // namespace

void add_clothes_functions(room_item& rack) { rack.own<clothes_rack>(rack); }
