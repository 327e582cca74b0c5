// What a hero wears. Body, clothes, potion outfits and what he holds are skins of the one skeleton. When one of them
// changes he puts on all of them anew, from his body outwards, so it doesn't count what came first. It also remembers his
// clothes under a hazmat suit.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/hero_character.hpp"
#include "skeleton/skin.hpp"

class hero;
struct hero_record;

class hero_clothes {
public:
    explicit hero_clothes(hero& hero) : hero_(hero) {}

    void dress_from_roster();              // a new hero
    void set_dress(int id, clothes_options options = {});
    void set_hat(int id, clothes_options options = {});
    void set_glasses(int id, clothes_options options = {});
    void react(std::string_view mode);     // to a new piece
    std::optional<worn_piece> at(engine::point place) const;

    void remove_hazmat_suit(bool with_anim);
    void renew();                          // his potion has changed his look
    std::shared_ptr<const skeletal::skin> find(const std::string& skin) const;  // null: nobody has drawn it

    // What he holds and plays with, over all that he wears.
    void add(const std::string& skin);
    void remove(const std::string& skin);
    void remove_hand_object_skins();

private:
    void put_on_body(skeletal::skin& worn, const def_shop_items::shop_item& dress) const;
    void add_touch_shapes();
    void restore_before_hazmat(hero_record& record);

    hero& hero_;
    skeletal::skin things_{"things"};
};
