// What a hero wears. Body, dress, hat, glasses, potion outfits and what he holds are skins of the one skeleton, merged
// into his own; the order counts, since a later skin covers an earlier one. It also remembers his clothes under a
// hazmat suit.
#pragma once

#include <optional>
#include <string>

#include "game/rooms/hero_character.hpp"

class hero;
struct hero_record;

class hero_clothes {
public:
    explicit hero_clothes(hero& hero) : hero_(hero) {}

    int fake_id = 0;                       // the body that a potion gives him; 0: his own

    void dress_from_roster();              // a new hero
    void set_dress(int id, clothes_options options = {});
    void set_hat(int id, clothes_options options = {});
    void set_glasses(int id, clothes_options options = {});
    void react(std::string_view mode);     // to a new piece
    std::optional<worn_piece> at(engine::point place) const;

    void temporary_undress();              // the pieces are off, but he knows them
    void reset_dress();                    // without any potion's skins
    void remove_hazmat_suit(bool with_anim);

    void add(const std::string& skin);     // without drawing him anew; the caller does it once at the end
    void remove(const std::string& skin);
    bool has(const std::string& skin) const;
    void remove_hand_object_skins();
    void show_ears_and_hair(bool show);
    const std::string& body_skin() const { return body_; }

private:
    void add_touch_shapes();
    void put_on_body(int dress);
    void restore_before_hazmat(hero_record& record);

    hero& hero_;
    std::optional<bool> ears_shown_;
    std::string body_, dress_, glasses_;   // the skins that he wears now
};
