/*
 * Builds one entry of the pets' book: an egg with a price or a lock, the pet or its silhouette, a
 * progress bar and three stars. The constructor lays out the fixed parts, and the pet's place
 * stays empty until show or celebrate is called. Show sets everything to a count at once, while
 * celebrate lets bar and stars grow to it and adds the shine.
 */
#include "game/minis/world/book_entry.hpp"

#include "game/items/common/won_shine.hpp"
#include "game/minis/mini.hpp"
#include "game/minis/world/egg_offer.hpp"
#include "game/minis/world/progress_bar.hpp"
#include "game/minis/world/world_data.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/filling_star.hpp"

namespace {

constexpr double growing = 1500;           // ms

std::string star_name(int number) { return "star_" + std::to_string(number); }

}  // namespace

book_entry::book_entry(int mini_id) : mini_id_(mini_id) {
    add_egg();
    world_data::place_in_entry("mini", add_group("mini"));
    world_data::place_in_entry("progress_bar", add_item<progress_bar>("progress_bar", *this));
    for (int number = 1; number <= 3; ++number)
        world_data::place_in_entry(star_name(number), add_item<filling_star>(star_name(number), *this, number));
}

void book_entry::add_egg() {
    const mini_def& mini = *def_minis::find(mini_id_);
    auto& place = add_group("egg");
    world_data::place_in_entry("egg", place);
    auto& egg = add_item<game_object>("egg", place);
    egg.add_item<engine::image>("icon", egg, mini.egg, mini.egg_size.width, mini.egg_size.height);
    egg.add_shadow_shader("icon", "items", {.outline_size = 5, .shadow_size = 4});

    // Lock or price tag is settled once, when the entry is built. The return keeps a locked egg
    // from getting a tag as well.
    if (!egg_offer::is_available(mini_id_)) {
        auto& lock = egg.add<engine::image>("images/album/lock.png", 52.f, 67.f);
        lock.x = -5, lock.y = 52;
        return;
    }
    auto& tag = egg.add<engine::group>();
    tag.x = -5, tag.y = 60;
    tag.set_scale(2.4f);
    tag.add<engine::image>("images/album/album_price_button.png", 34.f, 14.f);
    tag.add<engine::image>("images/ui/popups/popups_coin.png", 9.f, 9.f);
}

void book_entry::show_pet(bool owned) {
    const mini_def& def = *def_minis::find(mini_id_);
    engine::group& place = *groups["mini"];
    if (!owned) {
        add_item<engine::image>("mini", place, def.book_silhouette(), def.book.width, def.book.height).anchor_y = 0.97f;
        return;
    }
    // Show and celebrate both come through here; a pet that is already there is kept and goes on
    // with what it is doing.
    if (item<mini>("mini")) return;
    auto& pet = add_item<mini>("mini", place, mini_id_);
    pet.x = -15;
    // The negative scale mirrors the pet, at four fifths of its size.
    pet.x_scale = -0.8f, pet.y_scale = 0.8f;
    pet.block_sleeping = true;
    pet.set_animation("idle");
    pet.go_ahead();
}

void book_entry::show(int count) {
    // With a count of 0 the pet is still unknown and only its silhouette is seen.
    show_pet(count > 0);
    item<progress_bar>("progress_bar")->show(count);
    for (int number = 1; number <= 3; ++number) item<filling_star>(star_name(number))->show(count);
}

void book_entry::celebrate(int count) {
    show_pet(true);
    // The bar and the stars get the same count and the same 1500 ms, so they grow together.
    item<progress_bar>("progress_bar")->fill(count, growing);
    for (int number = 1; number <= 3; ++number) {
        auto& star = *item<filling_star>(star_name(number));
        // Once a star is done it comes to the front of the entry, and the entry to the front of
        // its neighbours. The star is held by reference and must stay in the entry until then.
        star.fill(count, growing, [this, &star] {
            play_sound("star_filled");
            star.to_front();
            to_front();
        });
    }
    shine();
}

void book_entry::shine() {
    play_sound("new_mini_show");
    engine::group& place = *groups["mini"];
    // The pet's group rises above the rest of the entry, and the shine then goes to the back,
    // behind the pet.
    place.to_front();
    auto& shine = shine_for_a_while(*this, place, {0, -45});
    shine.be_golden();                     // the page is pale
    shine.to_back();
}

// The point must be in content coordinates, like the bounds. Pet and egg count, the bar and the
// stars don't.
bool book_entry::touched(engine::point content) const {
    return groups.at("mini")->content_bounds().contains(content) || item("egg")->content_bounds().contains(content);
}

void book_entry::offer_egg() {
    lib_popups::bounce(*item("egg"), [this] {
        if (!shown()) return;                // the page was turned meanwhile
        // Asked anew after the bounce, not read from the picture on the egg, so the popup fits
        // what holds at that moment.
        if (egg_offer::is_available(mini_id_)) egg_offer::show(*this, mini_id_, "Eggs");
        else egg_offer::show_locked(mini_id_);
    });
}
