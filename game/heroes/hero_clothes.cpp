#include "game/heroes/hero_clothes.hpp"

#include <algorithm>
#include <array>
#include <cmath>

#include "game/frame/def_constants.hpp"
#include "game/frame/game_scene.hpp"
#include "game/heroes/hero.hpp"
#include "game/heroes/lib_inventory.hpp"
#include "game/heroes/touch_shape.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/hero_item.hpp"

using engine::point;
using std::to_string;

namespace {

constexpr int yellow_suit = 22, chemistry_glasses = 14;
constexpr std::array ears_and_hair{"ear_left", "ear_right", "head_hair", "ear_left_over", "ear_right_over"};

bool is_hazmat(int dress) { return dress >= yellow_suit && dress <= 24; }

const def_shop_items::shop_item& dress_row(int id) {
    static const def_shop_items::shop_item plain;
    const auto* row = id ? def_shop_items::find("clothes", "dresses", id) : nullptr;
    return row ? *row : plain;
}

}  // namespace

// ---- skins ----

bool hero_clothes::has(const std::string& skin) const {
    auto& data = *hero_.skeleton->data;
    if (!data.findSkin(skin)) data.load_skin(skin);
    return data.findSkin(skin) != nullptr;
}

void hero_clothes::add(const std::string& skin) { hero_.skeleton->set_skin(skin, true); }
void hero_clothes::remove(const std::string& skin) { hero_.skeleton->remove_skin(skin); }

void hero_clothes::remove_hand_object_skins() {
    auto& skeleton = *hero_.skeleton;
    if (!skeleton.combined_skin) return;
    for (std::string_view name : {"object_l", "object_r"})
        skeleton.combined_skin->remove(skeleton.data->findSlot(name), name);
    skeleton.set_skin(skeleton.combined_skin);
}

void hero_clothes::put_on_body(int dress) {
    const std::string whole = "animal_" + to_string(fake_id ? fake_id : hero_.current_animal), head = whole + "_head";
    if (!body_.empty()) remove(body_);
    add(body_ = dress_row(dress).head_only && has(head) ? head : whole);
}

void hero_clothes::show_ears_and_hair(bool show) {
    if (hero_.potions.invisible) show = false;
    if (ears_shown_ == show) return;
    ears_shown_ = show;
    auto& skeleton = *hero_.skeleton;
    for (const std::string& name : {body_, "animal_" + to_string(hero_.current_animal) + "_over"}) {
        const auto skin = skeleton.data->findSkin(name);
        if (!skin) continue;
        for (const auto& entry : skin->entries()) {
            if (std::ranges::find(ears_and_hair, entry.name) == ears_and_hair.end()) continue;
            if (show) skeleton.combined_skin->set(entry.slot, entry.name, entry.attachment);
            else skeleton.combined_skin->remove(entry.slot, entry.name);
        }
    }
    skeleton.set_skin(skeleton.combined_skin);
}

// ---- pieces ----

void hero_clothes::dress_from_roster() {
    hero_.current_animal = hero_.number;
    hero_.name = hero_.def.start.name;
    int dress = def_constants.winning_dress, hat = def_constants.winning_hat.value_or(0),
        glasses = def_constants.winning_glasses.value_or(0);
    if (hero_record* record = hero_.record()) {
        if (!game_scenes::traits(engine::scenes::current()).keeps_suits) restore_before_hazmat(*record);
        hero_.current_animal = record->current_animal, hero_.name = record->name;
        dress = record->current_dress, hat = record->current_hat, glasses = record->current_glasses;
    }
    set_hat(hat, {.dont_save = true});
    set_dress(dress, {.dont_save = true});
    set_glasses(glasses, {.dont_save = true});
    add_touch_shapes();
}

void hero_clothes::restore_before_hazmat(hero_record& record) {
    if (record.before_hazmat) record.current_dress = *record.before_hazmat;
    if (record.before_hazmat_hat) record.current_hat = *record.before_hazmat_hat;
    if (record.before_hazmat_glasses) record.current_glasses = *record.before_hazmat_glasses;
    record.before_hazmat = record.before_hazmat_hat = record.before_hazmat_glasses = {};
}

// Without an id only the skin goes: he remembers his dress.
void hero_clothes::set_dress(int id, clothes_options options) {
    if (!dress_.empty()) remove(dress_);
    dress_.clear();
    if (hero_.current_dress) remove("dress_" + to_string(hero_.current_dress));
    ears_shown_.reset();
    put_on_body(id);
    hero_.potions.renew_over_body();
    if (id) {
        const auto& row = dress_row(id);
        hero_.temporary_undressed = false;
        hero_.current_dress = id;
        show_ears_and_hair(!row.hide_ears);
        set_glasses(hero_.current_glasses, {.dont_save = true});
        add("dress_" + to_string(id));
        if (row.add_char_id) add(dress_ = "dress_" + to_string(id) + "_" + to_string(fake_id ? fake_id : hero_.number));
        hero_record* record = hero_.record();
        if (row.cant_have_hat) set_hat(0, {.dont_save = options.dont_save});
        else if (!hero_.current_hat && record)
            set_hat(record->current_hat, {.dont_save = true});  // a dress tried on took it off
        hero_.potions.renew_glow();
        if (record && !options.dont_save) {
            if (is_hazmat(id) && !is_hazmat(record->current_dress) && !options.keep_before_hazmat)
                record->before_hazmat = record->current_dress;
            record->current_dress = id;
            lib_inventory::save_soon();
        }
        if (options.with_anim) hero_.set_dress_anim();
    } else {
        show_ears_and_hair(true);
    }
    hero_.has_hazard_dress = is_hazmat(hero_.current_dress);
    hero_.update(0);
}

void hero_clothes::set_hat(int id, clothes_options options) {
    if (hero_.current_hat) remove("hat_" + to_string(hero_.current_hat));
    hero_.current_hat = id;
    if (id) add("hat_" + to_string(id));
    hero_.check_propeller(id != 0);
    hero_.update(0);
    if (id && options.with_anim) hero_.set_hat_anim();
    hero_record* record = options.dont_save ? nullptr : hero_.record();
    if (!record) return;
    if (!record->before_hazmat_hat && is_hazmat(hero_.current_dress) && !options.keep_before_hazmat)
        record->before_hazmat_hat = record->current_hat;
    record->current_hat = id;
    lib_inventory::save_soon();
}

void hero_clothes::set_glasses(int id, clothes_options options) {
    if (!glasses_.empty()) remove(glasses_);
    glasses_.clear();
    hero_.current_glasses = id;
    if (id) {
        const std::string whole = "glasses_" + to_string(id), cut = whole + "_cut";
        add(glasses_ = dress_row(hero_.current_dress).cuts_glasses && has(cut) ? cut : whole);
    }
    hero_.update(0);
    if (id && options.with_anim) hero_.set_glasses_anim();
    hero_record* record = options.dont_save ? nullptr : hero_.record();
    if (!record) return;
    // The yellow suit takes the glasses off, the others bring their own.
    const bool changes_for_suit = record->current_glasses != chemistry_glasses &&
                                  (record->current_dress == yellow_suit || id == chemistry_glasses);
    if (!record->before_hazmat_glasses && changes_for_suit && !options.keep_before_hazmat)
        record->before_hazmat_glasses = record->current_glasses;
    record->current_glasses = id;
    lib_inventory::save_soon();
}

void hero_clothes::react(std::string_view mode) {
    const bool eats = hero_.parent_obj && hero_.parent_obj->busy;
    if (!hero_.is_sitting && !hero_.instrument_id && !eats) hero_.set_animation_mode(mode);
}

void hero_clothes::temporary_undress() {
    const int hat = hero_.current_hat, glasses = hero_.current_glasses;
    set_dress(0, {.dont_save = true});
    set_glasses(0, {.dont_save = true});
    set_hat(0, {.dont_save = true});
    hero_.current_hat = hat, hero_.current_glasses = glasses;
    hero_.temporary_undressed = true;
}

void hero_clothes::reset_dress() {
    temporary_undress();
    fake_id = 0;
    for (int track : {6, 7}) hero_.empty_track(track);
    const std::string own = "animal_" + to_string(hero_.number);
    for (const auto& skin : {own + "_old", own + "_glow", own + "_glow_2", own + "_glow_3", own + "_over"})
        remove(skin);
    for (auto skin : {"hypnosis_2", "dress_20", "dress_21"}) remove(skin);
    for (int i = 1; i <= 6; ++i) remove("potion_baby" + to_string(i));
    hero_.potions.remove_glow_skin();
    hero_.potions.invisible = false;
    set_hat(hero_.current_hat, {.dont_save = true});
    set_dress(hero_.current_dress, {.dont_save = true});
    set_glasses(hero_.current_glasses, {.dont_save = true});
}

void hero_clothes::remove_hazmat_suit(bool with_anim) {
    hero_record* record = hero_.record();
    if (!record) return;
    const int dress = record->before_hazmat.value_or(hero_.current_dress),
              hat = record->before_hazmat_hat.value_or(hero_.current_hat),
              glasses = record->before_hazmat_glasses.value_or(hero_.current_glasses);
    record->before_hazmat = record->before_hazmat_hat = record->before_hazmat_glasses = {};
    const clothes_options options{.with_anim = with_anim, .keep_before_hazmat = true};
    set_hat(hat, options);
    set_glasses(glasses, options);
    set_dress(dress, options);
    hero_.potions.renew_outfit();
}

// ---- hat and glasses can be pulled off ----

void hero_clothes::add_touch_shapes() {
    engine::group& layer = *hero_.layer("wardrobe_touch");
    auto shape = [&](const char* name, touch_shape::outline outline) {
        hero_.add_item<touch_shape>(name, layer, std::move(outline));
    };
    shape("hat_polygon", [this, slot = hero_.skeleton->data->findSlot("hat_box")] {
        return hero_.current_hat ? hero_.outline_of(slot) : std::vector<point>();
    });
    shape("glasses_polygon", [this, left = hero_.bone("EYE l"), right = hero_.bone("EYE r")] {
        if (!hero_.current_glasses || hero_.current_glasses == chemistry_glasses) return std::vector<point>();
        const point a = hero_.place_of(left), b = hero_.place_of(right);
        const auto turn = engine::placed((a.x + b.x) / 2, (a.y + b.y) / 2,
                                         std::atan2(b.y - a.y, b.x - a.x) / skeletal::radians, 1, 1);
        return std::vector<point>{turn(point{-60, -30}), turn(point{60, -30}), turn(point{60, 30}),
                                  turn(point{-60, 30})};
    });
}

std::optional<worn_piece> hero_clothes::at(point place) const {
    if (hero_.temporary_undressed) return {};
    for (std::string_view kind : {"hat", "glasses"}) {
        const auto& shape = *hero_.item(std::string(kind) + "_polygon");
        if (shape.hit(shape.to_local(place))) return worn_piece{kind, shape.content_bounds().centre()};
    }
    return {};
}
