/*
 * Fits a microphone stand to whoever is on it, anew in each frame. The instrument he plays
 * decides: if it is the microphone, the stand's own one is hidden; if it is another, the pole
 * comes before him, scaled and mirrored to reach his mouth; otherwise it goes back to its plain
 * size and place.
 */
#include "game/items/common/two_looks.hpp"
#include "game/items/musicroom/music_player.hpp"
#include "game/items/musicroom/musicroom.hpp"

namespace musicroom {

namespace {

constexpr engine::point held_up{-8.7f, -78};  // the microphone, from the foot of its stand
constexpr engine::point before_mouth{-6, 2};

// Who has both hands free takes the microphone along. For others it stands before the mouth, however small they are.
void serve_singer(room_item& stand) {
    engine::group& pole = *stand.layer("stand");
    const hero_item* singer = stand.get_character();
    const int played = singer ? singer->character.instrument_id : 0;
    const bool before_him = played && played != instrument::microphone;
    show_if_drawn(stand, "microphone", played != instrument::microphone);

    engine::group& people = *stand.layer("inside");
    if (before_him != (stand.index_of(pole) > stand.index_of(people)))
        stand.insert(pole, before_him ? nullptr : &people);
    pole.x = 0;
    pole.set_scale(1);
    if (!before_him) return;
    const hero_character& hero = singer->character;
    const float size = hero.potion_size, side = float(singer->get_char_direction());
    const engine::point mouth = stand.to_local(singer->to_content({hero.mouth_pos.x * size, hero.mouth_pos.y * size}));
    // With pole.y at 0 and the mouth at -41, (-41 + 2) / -78 gives a scale of 0.5.
    pole.set_scale((mouth.y + before_mouth.y - pole.y) / held_up.y);
    pole.x_scale *= side;
    // x_scale already carries the side here, so the microphone's offset from the foot is mirrored
    // too.
    pole.x = mouth.x + side * before_mouth.x - pole.x_scale * held_up.x;
}

}  // namespace

void add_stage_stand_functions(room_item& stand) {
    add_stage_piece(stand, instrument::microphone);
    // serve_singer follows both layers unchecked, so a stand that lacks one gets no frame
    // listener.
    if (!stand.layer("stand") || !stand.layer("inside")) return;
    engine::events::each_frame(stand, engine::events::moment::enter_frame, [&stand] { serve_singer(stand); });
}

}  // namespace musicroom
