/*
 * Builds the one combined skin a hero is drawn in, and keeps his roster record in step with what
 * he puts on. The setters for dress, hat and glasses run alike: they change the hero's current
 * piece, call renew, update him, and write the record unless dont_save is set. They also note
 * there what he wore before a hazmat suit. It goes back on in remove_hazmat_suit, or when
 * dress_from_roster sets up a hero in a scene that doesn't keep suits.
 */
#include "game/heroes/hero_clothes.hpp"

#include <algorithm>
#include <array>
#include <cmath>

#include "game/frame/def_constants.hpp"
#include "game/frame/game_scene.hpp"
#include "game/heroes/hero.hpp"
#include "game/heroes/lib_inventory.hpp"
#include "game/heroes/touch_shape.hpp"
#include "game/rooms/hero_item.hpp"

using engine::point;
using std::to_string;

namespace {

constexpr int yellow_suit = 22, chemistry_glasses = 14;
constexpr std::array ears_and_hair{"ear_left", "ear_right", "head_hair", "ear_left_over", "ear_right_over"};

bool is_hazmat(int dress) { return dress >= yellow_suit && dress <= 24; }

// Id 0 and an id without a row both give the same plain row, so callers needn't check.
const def_shop_items::shop_item& dress_row(int id) {
    static const def_shop_items::shop_item plain;
    const auto* row = id ? def_shop_items::find("clothes", "dresses", id) : nullptr;
    return row ? *row : plain;
}

}  // namespace

// ---- skins ----

std::shared_ptr<const skeletal::skin> hero_clothes::find(const std::string& skin) const {
    // Skins are loaded at first use. If the second search gives null too, add, remove and put_on
    // pass over that skin.
    auto& data = *hero_.skeleton->data;
    if (!data.findSkin(skin)) data.load_skin(skin);
    return data.findSkin(skin);
}

void hero_clothes::add(const std::string& skin) {
    if (const auto thing = find(skin)) things_.add(*thing);
    renew();
}

void hero_clothes::remove(const std::string& skin) {
    if (const auto thing = find(skin)) things_.remove(*thing);
    renew();
}

void hero_clothes::remove_hand_object_skins() {
    const std::size_t before = things_.entries().size();
    for (std::string_view name : {"object_l", "object_r"})
        things_.remove(hero_.skeleton->data->findSlot(name), name);
    if (things_.entries().size() != before) renew();
}

// Only his head looks out of some suits, and no ears out of others.
void hero_clothes::put_on_body(skeletal::skin& worn, const def_shop_items::shop_item& dress) const {
    const potion_look& potion = hero_.potions.look();
    // A potion's body goes before his own animal: with potion.body 0 and current_animal 5 this is
    // "animal_5".
    const std::string whole = "animal_" + to_string(potion.body ? potion.body : hero_.current_animal);
    const auto body = find(dress.head_only ? whole + "_head" : whole);
    // The body skin says which parts are worn, the glowing one only how they look. So it must have
    // each of them under the same slot and name, also when only the head is worn.
    const auto drawn = potion.glows ? find(whole + "_glow") : body;
    for (const auto& part : body->entries())
        if (!dress.hide_ears || std::ranges::find(ears_and_hair, part.name) == ears_and_hair.end())
            worn.set(part.slot, part.name, *drawn->find(part.slot, part.name));
}

void hero_clothes::renew() {
    const potion_look& potion = hero_.potions.look();
    const bool dressed = !hero_.temporary_undressed;
    // Undressed he gets the row for 0, so the dress he isn't showing has no say in which parts of
    // his body are drawn.
    const auto& row = dress_row(dressed ? hero_.current_dress : 0);
    const auto worn = std::make_shared<skeletal::skin>("combined_skin");
    const auto put_on = [&](const std::string& skin) {
        const auto piece = find(skin);
        if (piece) worn->add(*piece);
        return piece != nullptr;
    };
    if (!potion.invisible) put_on_body(*worn, row);
    put_on(potion.face);
    put_on(potion.outfit);                 // a laboratory suit leaves its bandage or bonnet
    if (dressed) {
        const std::string dress = "dress_" + to_string(hero_.current_dress),
                          glasses = "glasses_" + to_string(hero_.current_glasses);
        put_on(dress);
        if (row.add_char_id) put_on(dress + "_" + to_string(potion.body ? potion.body : hero_.number));
        // Where the dress cuts glasses, "glasses_5_cut" is tried first; if there is no such skin,
        // the whole "glasses_5" goes on.
        if (!row.cuts_glasses || !put_on(glasses + "_cut")) put_on(glasses);
        put_on("hat_" + to_string(hero_.current_hat));
    }
    worn->add(things_);
    hero_.skeleton->set_skin(worn);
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
    // The hat goes before the dress: set_dress takes it off if the dress can't have one, while
    // set_hat never asks that.
    set_hat(hat, {.dont_save = true});
    set_dress(dress, {.dont_save = true});
    set_glasses(glasses, {.dont_save = true});
    add_touch_shapes();
}

void hero_clothes::restore_before_hazmat(hero_record& record) {
    // An empty value means that this piece wasn't changed for the suit, so the record keeps what
    // it has. Emptying all three lets the next suit remember anew.
    if (record.before_hazmat) record.current_dress = *record.before_hazmat;
    if (record.before_hazmat_hat) record.current_hat = *record.before_hazmat_hat;
    if (record.before_hazmat_glasses) record.current_glasses = *record.before_hazmat_glasses;
    record.before_hazmat = record.before_hazmat_hat = record.before_hazmat_glasses = {};
}

void hero_clothes::set_dress(int id, clothes_options options) {
    hero_.current_dress = id;
    hero_.has_hazard_dress = is_hazmat(id);
    // A potion's outfit hides his clothes, but not a hazmat suit.
    hero_.temporary_undressed = !hero_.potions.look().outfit.empty() && !hero_.has_hazard_dress;
    hero_record* record = hero_.record();
    // set_hat looks at current_dress to see whether he is in a suit, so that must be set by now;
    // else the hat taken off for the suit wouldn't be remembered.
    if (dress_row(id).cant_have_hat) set_hat(0, {.dont_save = options.dont_save});
    else if (!hero_.current_hat && record)
        set_hat(record->current_hat, {.dont_save = true});  // a dress tried on took it off
    renew();
    hero_.update(0);
    if (record && !options.dont_save) {
        // Only the change from other clothes to a suit is noted, before current_dress is
        // overwritten. Going from dress 5 to 22 notes 5; going on from 22 to 23 leaves it at 5.
        if (is_hazmat(id) && !is_hazmat(record->current_dress) && !options.keep_before_hazmat)
            record->before_hazmat = record->current_dress;
        record->current_dress = id;
        lib_inventory::save_soon();
    }
    if (options.with_anim) hero_.set_dress_anim();
}

void hero_clothes::set_hat(int id, clothes_options options) {
    hero_.current_hat = id;
    renew();
    hero_.check_propeller(id != 0);
    hero_.update(0);
    if (id && options.with_anim) hero_.set_hat_anim();
    hero_record* record = options.dont_save ? nullptr : hero_.record();
    if (!record) return;
    // The first change in a suit counts: taking off hat 4 notes 4, and putting on hat 6 later
    // doesn't replace it.
    if (!record->before_hazmat_hat && is_hazmat(hero_.current_dress) && !options.keep_before_hazmat)
        record->before_hazmat_hat = record->current_hat;
    record->current_hat = id;
    lib_inventory::save_soon();
}

void hero_clothes::set_glasses(int id, clothes_options options) {
    hero_.current_glasses = id;
    renew();
    hero_.update(0);
    if (id && options.with_anim) hero_.set_glasses_anim();
    hero_record* record = options.dont_save ? nullptr : hero_.record();
    if (!record) return;
    // The yellow suit takes the glasses off, the others bring their own.
    const bool changes_for_suit = record->current_glasses != chemistry_glasses &&
                                  (record->current_dress == yellow_suit || id == chemistry_glasses);
    // With glasses 3 saved, putting on 14 notes 3. Going from 14 to others notes nothing.
    if (!record->before_hazmat_glasses && changes_for_suit && !options.keep_before_hazmat)
        record->before_hazmat_glasses = record->current_glasses;
    record->current_glasses = id;
    lib_inventory::save_soon();
}

void hero_clothes::react(std::string_view mode) {
    const bool eats = hero_.parent_obj && hero_.parent_obj->busy;
    if (!hero_.is_sitting && !hero_.instrument_id && !eats) hero_.set_animation_mode(mode);
}

void hero_clothes::remove_hazmat_suit(bool with_anim) {
    hero_record* record = hero_.record();
    if (!record) return;
    const int dress = record->before_hazmat.value_or(hero_.current_dress),
              hat = record->before_hazmat_hat.value_or(hero_.current_hat),
              glasses = record->before_hazmat_glasses.value_or(hero_.current_glasses);
    record->before_hazmat = record->before_hazmat_hat = record->before_hazmat_glasses = {};
    const clothes_options options{.with_anim = with_anim, .keep_before_hazmat = true};
    // He is still in the suit while the hat changes, so without keep_before_hazmat set_hat would
    // note the suit's hat as the one from before. The dress comes last, and may take the hat off
    // once more.
    set_hat(hat, options);
    set_glasses(glasses, options);
    set_dress(dress, options);
}

// ---- hat and glasses can be pulled off ----

void hero_clothes::add_touch_shapes() {
    engine::group& layer = *hero_.layer("wardrobe_touch");
    auto shape = [&](const char* name, touch_shape::outline outline) {
        hero_.add_item<touch_shape>(name, layer, std::move(outline));
    };
    // The outline is a function, so it can follow his pose. Without a hat it is empty and nothing
    // can be hit.
    shape("hat_polygon", [this, slot = hero_.skeleton->data->findSlot("hat_box")] {
        return hero_.current_hat ? hero_.outline_of(slot) : std::vector<point>();
    });
    shape("glasses_polygon", [this, left = hero_.bone("EYE l"), right = hero_.bone("EYE r")] {
        if (!hero_.current_glasses || hero_.current_glasses == chemistry_glasses) return std::vector<point>();
        const point a = hero_.place_of(left), b = hero_.place_of(right);
        // A box of 120 by 60 around the middle between the eyes, tilted with them. With eyes at
        // (-20, -100) and (20, -100) it reaches from (-60, -130) to (60, -70).
        const auto turn = engine::placed((a.x + b.x) / 2, (a.y + b.y) / 2,
                                         std::atan2(b.y - a.y, b.x - a.x) / skeletal::radians, 1, 1);
        return std::vector<point>{turn(point{-60, -30}), turn(point{60, -30}), turn(point{60, 30}),
                                  turn(point{-60, 30})};
    });
}

std::optional<worn_piece> hero_clothes::at(point place) const {
    if (hero_.temporary_undressed) return {};
    // The hat is asked first, so it wins where the two overlap.
    for (std::string_view kind : {"hat", "glasses"}) {
        const auto& shape = *hero_.item(std::string(kind) + "_polygon");
        if (shape.hit(shape.to_local(place))) return worn_piece{kind, shape.content_bounds().centre()};
    }
    return {};
}
