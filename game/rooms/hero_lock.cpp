#include "game/rooms/hero_lock.hpp"

#include "engine/display/picture.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/purchase.hpp"
#include "game/frame/session.hpp"
#include "game/rooms/hero_item.hpp"

void hero_lock::set(int price) {
    price_ = price;
    hero_.destroy_item("lock");
    hero_.destroy_item("lock_unlocked");
    hero_.character.set_pale(false);
    if (price <= 0 || lib_database::is_item_owned("characters", "coins", hero_.idx)) return;

    auto badge = [this](const char* name, const char* file, float width, float height) {
        auto& image = hero_.add_item<engine::image>(name, hero_, dirs_def::buttons + file, width, height);
        image.anchor_y = 1;
        image.y = -12;
        image.visible = false;
    };
    if (session.video_ads) badge("lock", "character_lock3.png", 36, 28);
    else badge("lock", "character_lock2.png", 35, 27);
    badge("lock_unlocked", "clock_lock.png", 26 / 0.9f, 20 / 0.9f);
}

bool hero_lock::exists() const { return hero_.item("lock"); }
bool hero_lock::shows_lock() const { return exists() && hero_.item("lock")->visible; }
bool hero_lock::shows_rent() const { return exists() && hero_.item("lock_unlocked")->visible; }

void hero_lock::hide() {
    if (!exists()) return;
    hero_.item("lock")->visible = hero_.item("lock_unlocked")->visible = false;
    hero_.character.set_pale(false);
}

void hero_lock::check(bool force) {
    if (!exists()) return;
    const bool rented = lib_database::is_item_rented("character", "character", hero_.idx);
    show(rented || lib_database::is_item_owned("characters", "coins", hero_.idx), rented, force);
}

void hero_lock::show(bool usable, bool rented, bool force) {
    if (!hero_.in_inventory) return hide();
    if (!usable && hero_.is_focus && !force) return;
    hero_.item("lock")->visible = !usable;
    hero_.item("lock_unlocked")->visible = usable && rented;
    hero_.character.set_pale(!usable);
}

void hero_lock::offer() {
    engine::touch::set_focus(nullptr);
    const std::string& name = hero_.character.name;
    ::offer(*this, {.popup = "character_locked", .video = "unlock_character_video", .price = price_,
                    .rented_until = lib_database::rented_item_end_time("character", "character", hero_.idx),
                    .data = {{"character_id", hero_.hero_id}}, .item = "Character " + name, .account = "character",
                    .video_kind = "Rent character", .video_details = {{"character_name", name}}, .video_item = name,
                    .gain = [this] { lib_database::save_owned_item("characters", "coins", hero_.idx); },
                    .rent = [this] { lib_database::save_rented_item("character", "character", hero_.idx); },
                    .bought = [this](std::string_view currency) { currency == "coins" ? set(0) : check(); }});
}
