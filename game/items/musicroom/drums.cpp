/*
 * Moves the parts of the drum kit either for a hero who plays or for a single tap. For the hero,
 * the room's music player sways all four parts until they are sent back to rest; a tap moves one
 * skin or both plates and plays a sound. The skins ignore taps while a hero plays. Both ways use
 * the same transition name for a part.
 */
#include "game/frame/sounds.hpp"
#include "game/items/musicroom/music_player.hpp"
#include "game/items/musicroom/musicroom.hpp"

namespace musicroom {

namespace {

constexpr float struck = 0.9f, cymbals_apart = 2;

// The skins give way under the sticks and the two plates of the hi-hat meet; under a finger they also sound.
class drums {
public:
    explicit drums(room_item& item);

private:
    struct voice {
        std::string part, sound;
        int next = 2;
    };

    void bounce(bool on);
    void tapped(std::string_view kind);
    void strike(const std::string& part, engine::transition_params to);

    room_item& item_;
    voice tom_{"blue", "drums_tom_touch_"}, snare_{"red", "drums_snare_touch_"};
    // The heights at rest, read before anything moves. All movements of the plates are reckoned
    // from them, so they can't drift.
    const float upper_y_, lower_y_;
    bool plays_ = false;
};

drums::drums(room_item& item) : item_(item), upper_y_(item.part("upper").y), lower_y_(item.part("lower").y) {
    add_stage_piece(item, instrument::drums, [this](bool on) { bounce(plays_ = on); });
    // Editing holds a playing kit still, and leaving it starts the movement again.
    item.on_edit = [this](bool on) { if (plays_) bounce(!on); };
    item.on_touch = [this](const item_event& event) {
        if (event.ended() && item_.is_focus) tapped(item_.part_data(item_.is_focus->name).value("kind", ""));
    };
}

void drums::bounce(bool on) {
    const std::pair<const char*, engine::transition_params> rest[] = {{"blue", {.y_scale = 1}},
                                                                      {"red", {.y_scale = 1}},
                                                                      {"lower", {.y = lower_y_}},
                                                                      {"upper", {.y = upper_y_}}};
    // In the same order as the list above, since the loop pairs the two by index.
    const engine::transition_params beaten[] = {
        {.y_scale = struck}, {.y_scale = struck}, {.y = lower_y_ + cymbals_apart}, {.y = upper_y_ - cymbals_apart}};
    auto* player = music_player::in(*item_.room_ref);
    for (std::size_t i = 0; i < std::size(rest); ++i) {
        auto [name, to] = rest[i];
        to.time = 250;
        const std::string transition = std::string(name) + "_bounce";
        if (on && player) player->sway(item_, transition, item_.part(name), beaten[i], 2);
        else item_.create_transition(transition, item_.part(name), to);
    }
}

void drums::tapped(std::string_view kind) {
    for (voice* drum : {&tom_, &snare_}) {
        // The name of a drum's part is also the kind in its part data. Any other kind, even an
        // empty one, is taken for the hi-hat.
        if (kind != drum->part) continue;
        if (plays_) return;
        item_.part(drum->part).y_scale = 1;  // the last of several quick beats may not have ended
        strike(drum->part, {.y_scale = struck, .time = 250});
        sounds::play_sound(drum->sound + std::to_string(drum->next));
        // Alternates between the two sounds of a drum: 3 - 2 = 1, then 3 - 1 = 2.
        drum->next = 3 - drum->next;
        return;
    }
    sounds::play_sound("drums_hihat_touch");
    item_.part("lower").y = lower_y_, item_.part("upper").y = upper_y_;
    strike("lower", {.y = lower_y_ + cymbals_apart, .time = 500});
    strike("upper", {.y = upper_y_ - cymbals_apart, .time = 500});
}

void drums::strike(const std::string& part, engine::transition_params to) {
    to.shape = engine::easings::continuous_loop;
    item_.create_transition(part + "_bounce", item_.part(part), std::move(to));
}

}  // namespace

void add_drums_functions(room_item& item) { item.own<drums>(item); }

}  // namespace musicroom
