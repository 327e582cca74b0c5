// The band and the show of the music room, as a child plays with them.
#include <gtest/gtest.h>

#include <cmath>

#include "game/frame/sounds.hpp"
#include "game/heroes/hero.hpp"
#include "game/items/musicroom/band_sounds.hpp"
#include "game/items/musicroom/music_player.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_decoration.hpp"
#include "game/rooms/room_scene.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "tests/game/playing.hpp"

using namespace musicroom;

namespace {

namespace audio = engine::audio;

// GoogleTest builds a new fixture for each test, so each one starts with the music room just
// entered. room() and thing() look the room up again at every call and so follow a change of
// scene; after visit_again() the tests fetch heroes by id instead of keeping old references.
class musicroom : public playing {
protected:
    musicroom() { enter("scene_musicroom"); }

    room_object& room() { return *rooms::current()->wrapper()->room(); }
    room_item& thing(std::string_view name) { return *room().find(name); }
    // On the floor before the stage, where nobody is in his way.
    hero_item& invite(int id) {
        // The id sets the place, so two heroes don't land on the same spot: hero 1 stands at x
        // 490, hero 6 at 940.
        hero_item& hero = *room().heroes.add_character(id, 400 + 90 * float(id), 140);
        room().layer("floor")->insert(hero);
        hero.in_inventory = false;
        hero.set_scale(1);
        hero.save();
        return hero;
    }
    // A failed ASSERT in a helper ends only the helper, so the test itself goes on, without the
    // save and the 300 ms that would have followed.
    void put_on(std::string_view stage, hero_item& hero) {
        room().drag.take_out(hero, true);
        ASSERT_TRUE(thing(stage).insert_item(hero, insert_request())) << stage;
        hero.save();
        run(300);
    }
    // Only the end of the touch is sent, at a point 0.27 of the hero's height above his origin, as
    // y grows downwards: 54 points up for a hero 200 high.
    static void let_go_before(hero_item& hero, room_item& instrument) {
        item_event event;
        event.phase = engine::touch_phase::ended;
        event.x = hero.to_content({}).x, event.y = hero.to_content({}).y - 0.27f * hero.content_bounds().height();
        instrument.on_touch(event);
    }
    void give(std::string_view instrument, hero_item& hero) {
        room_item& item = thing(instrument);
        room().drag.take_out(item, true);
        let_go_before(hero, item);
        EXPECT_FALSE(item.visible) << instrument;
    }
    static std::string clip(hero_item& hero) {
        // Track 1 holds the playing clip. It is null while there is none, which gives an empty
        // name instead of a crash.
        const auto now = hero::of(&hero)->skeleton->state->current(1);
        return now ? now->clip->name : "";
    }
    // Of a sound that plays; 0: it is silent or isn't there.
    static float volume(const std::string& sound) { return audio::volume(find(sound)); }
    static engine::play_id find(const std::string& sound) {
        // Channels count from 1 up to and including the last. The first one with this file wins;
        // without a match the id stays empty.
        for (int channel = 1; channel <= audio::channels; ++channel)
            if (const auto id = audio::on_channel(channel); audio::file(id) == "sfx/musicroom/" + sound + ".ogg")
                return id;
        return {};
    }
    // How far the hands are from the beat of the sound, in ms.
    static double off_beat(hero_item& hero) {
        const auto now = hero::of(&hero)->skeleton->state->current(1);
        // The clip's time and length are multiplied by the beat to be comparable with the song.
        // remainder() measures to the nearest whole round, so a clip about to start over isn't
        // taken for a late one: with a round of 2000 ms, a difference of 3990 gives -10, hence 10.
        // The hero must have a clip on track 1.
        const double song = audio::position(find("metronome1")), beat = band_sounds::beat;
        return std::abs(std::remainder(song - now->time * beat, now->clip->duration * beat));
    }
    // The way leads through the hall so that the checks after it see what outlasts a change of
    // scene.
    void visit_again() {
        enter("scene_hall");
        enter("scene_musicroom");
    }
    void decorate(bool on) {
        room_wrapper& wrapper = *rooms::current()->wrapper();
        wrapper.decoration.edit(on);
    }
};

TEST_F(musicroom, a_guitar_that_lay_on_its_side_is_lifted_without_a_shadow) {
    room_item& guitar = thing("guitar");
    // The angle stays at -90 through both calls, so switching off has to reach the same layer that
    // switching on has shown.
    guitar.p_r = -90;
    guitar.set_shadow(true);
    EXPECT_TRUE(guitar.layer("shadow_h")->visible);
    guitar.set_shadow(false);
    EXPECT_FALSE(guitar.layer("shadow_h")->visible);
}

TEST_F(musicroom, a_guitar_put_into_a_case_is_not_for_who_is_hidden_behind_its_lid) {
    room_item &box = thing("case_2"), &guitar = thing("guitar");
    box.open(true, true);
    room().drag.take_out(guitar, true);
    ASSERT_TRUE(box.insert_item(guitar, insert_request{.no_anim = true}));
    hero_item& hero = invite(3);
    // Only y differs between the two tries. A smaller y is further back: 10 points behind the case
    // he gets nothing, 10 points before it he takes the guitar.
    hero.x = box.x, hero.y = box.y - 10;
    let_go_before(hero, guitar);
    EXPECT_TRUE(guitar.visible);
    hero.y = box.y + 10;
    let_go_before(hero, guitar);
    EXPECT_FALSE(guitar.visible) << "he stands before it";
}

TEST_F(musicroom, all_play_in_time_whoever_joins_when) {
    std::vector<hero_item*> band;
    float alone = 0;
    for (auto [id, stage] : {std::pair(2, "drums"), {3, "stage_stand"}, {6, "bass"}, {5, "harp"}}) {
        band.push_back(&invite(id));
        // The waits are uneven on purpose of the check: 274, 411, 822 and 685 ms, so nobody's
        // entry is lined up with the others.
        run(137.0 * id);
        put_on(stage, *band.back());
        if (band.size() == 1) run(500), alone = volume("drums1");  // once it has faded in
    }
    band.push_back(&invite(1));
    run(410);
    give("guitar", *band.back());
    rooms::current()->wrapper()->scroll_to(-450);
    // A minute gives small differences between clips and songs time to add up.
    run(60'000);
    for (hero_item* hero : band) {
        // The hands of a hero out of view aren't held to the beat; his sound still is, in the loop
        // below.
        if (!hero->is_on_screen) continue;
        EXPECT_LT(off_beat(*hero), 20) << clip(*hero);
    }
    for (auto sound : {"drums1", "rabbit_disco", "bass1", "harph1", "guitar1"}) {
        // Sounds must match the metronome exactly, while the hands above may be up to 20 ms off.
        EXPECT_EQ(audio::position(find(sound)), audio::position(find("metronome1"))) << sound;
        EXPECT_GT(volume(sound), 0) << sound;
    }
    EXPECT_EQ(volume("piano1"), 0);
    EXPECT_GT(alone, 2 * volume("drums1"));  // who plays alone is heard as well as a band

    sounds::toggle_sound(false);
    // There is no run() between the switch and the checks: silence comes at once, and so does the
    // return, with the songs already in step after the second that was muted.
    EXPECT_EQ(volume("rabbit_disco"), 0);
    run(1000);
    sounds::toggle_sound(true);
    for (auto sound : {"drums1", "rabbit_disco"}) {
        EXPECT_GT(volume(sound), 0) << sound;
        EXPECT_EQ(audio::position(find(sound)), audio::position(find("metronome1"))) << sound;
    }

    item_event end;
    end.phase = engine::touch_phase::ended;
    for (hero_item* hero : band) {
        // Who was put on a stage item has a parent and is lifted off it. The guitarist stands on
        // the floor without one and stops through the end of a touch.
        if (hero->parent_obj) room().drag.take_out(*hero, true);
        else hero->character.touch_instrument(end);
    }
    run(1000);
    for (auto sound : {"drums1", "rabbit_disco", "bass1", "harph1", "guitar1"}) EXPECT_EQ(volume(sound), 0) << sound;
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(musicroom, who_blows_at_the_microphone_sings_on_afterwards) {
    hero_item& hero = invite(1);
    put_on("stage_stand", hero);
    auto& band = thing("music_player").state<music_player>();
    // Blowing comes first, so the second round shows that the voice returns and the trumpet falls
    // silent. In each round exactly one of the two may be heard.
    for (bool blows : {true, false}) {
        band.play(&hero, 3, blows, thing("trumpet")), run(1000);
        EXPECT_EQ(volume("trumpet1") > 0, blows);
        EXPECT_EQ(volume("zenko_disco") > 0, !blows);
    }
}

TEST_F(musicroom, a_guitarist_sings_at_the_microphone_and_drops_the_guitar_for_the_drums) {
    hero_item& hero = invite(1);
    give("guitar", hero);
    EXPECT_EQ(clip(hero), "instrument1");
    put_on("stage_stand", hero);
    // The same guitar gives another clip at the microphone, and lifting him off brings the first
    // clip back. He keeps the guitar all the while; only the drums make him drop it.
    EXPECT_EQ(clip(hero), "instrument10");
    EXPECT_GT(volume("zenko_disco"), 0);
    room().drag.take_out(hero, true);
    EXPECT_EQ(clip(hero), "instrument1");
    put_on("drums", hero);
    run(1000);
    EXPECT_EQ(clip(hero), "instrument7");
    // An instrument in somebody's hands is invisible, so being visible again means that it was put
    // down.
    EXPECT_TRUE(thing("guitar").visible);
    EXPECT_EQ(volume("guitar1"), 0);
    EXPECT_EQ(volume("zenko_disco"), 0);
    EXPECT_GT(volume("drums1"), 0);

    room().drag.take_out(hero, true);
    give("maracas", hero);
    item_event shelf;                      // he goes home
    shelf.phase = engine::touch_phase::ended;
    hero.character.touch_instrument(shelf);
    run(1000);
    EXPECT_TRUE(thing("maracas").visible);
    EXPECT_EQ(volume("maracas1"), 0);

    give("violin", hero);
    put_on("chair_1", hero);
    run(1000);
    EXPECT_TRUE(thing("violin").visible) << "who sits down rests";
    EXPECT_EQ(volume("violin1"), 0);

    room().drag.take_out(hero, true);
    hero.save();
    visit_again();
    // A guitar still held comes back invisible, as the test of the whole band shows. Visible
    // instruments therefore prove that no old claim of his was kept.
    for (auto instrument : {"guitar", "maracas", "violin"})
        EXPECT_TRUE(thing(instrument).visible) << instrument << " isn't his any more";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(musicroom, what_a_musician_leaves_behind_stays_in_sight) {
    hero_item& hero = invite(1);
    give("violin", hero);
    room_wrapper& wrapper = room().wrapper_ref;
    wrapper.open_inventory(true);
    run(1500);
    room().layer("floor")->insert(hero);
    hero.y = 190;                          // where a finger holds him that puts him on the shelf
    item_event shelf;
    shelf.phase = engine::touch_phase::ended;
    hero.character.touch_instrument(shelf);
    run(1000);
    wrapper.open_inventory(false);
    run(1500);
    // y grows downwards, so the lower edge must end above the bottom of the screen once the shelf
    // is closed. The shadow doesn't count.
    EXPECT_LT(thing("violin").bounds_without_shadow().y_max, engine::content_height);
}

TEST_F(musicroom, those_who_listen_dance) {
    hero_item &drummer = invite(2), &listener = invite(1);
    put_on("drums", drummer);
    // Nobody tells the listener to dance: he has five seconds to take it up from the drums, and
    // three to stop once they are left.
    run(5000);
    EXPECT_EQ(listener.character.animation_mode, "dance");
    room().drag.take_out(drummer, true);
    run(3000);
    EXPECT_NE(listener.character.animation_mode, "dance");
}

TEST_F(musicroom, the_broom_stops_the_fog_and_leaves_its_colour) {
    const auto button = [this] { return thing("fog_machine").part<engine::picture>("button").tint; };
    thing("fog_machine").set_color(0.7f, 20);
    thing("fog_machine").turn(true);
    // The tint is read while the machine is on, so the comparison also fails if switching off
    // resets it.
    const engine::colour chosen = button();
    rooms::current()->wrapper()->clean_room(), run(1500);
    EXPECT_FALSE(thing("fog_machine").is_on);
    EXPECT_EQ(button(), chosen);
}

TEST_F(musicroom, the_band_and_the_show_are_there_again) {
    put_on("drums", invite(2));
    put_on("piano", invite(5));
    put_on("stage_stand", invite(3));
    give("guitar", invite(1));
    // Hero 3 is already at the microphone, so he sings and shakes at once: both rabbit_disco and
    // maracas1 are expected below, with a clip of its own.
    give("maracas", *room().heroes.find(3));
    const auto lamps = {"stage_lights", "spotlight", "disco_ball", "mirror", "fog_machine", "metronome"};
    const auto lids = {"piano", "case_2", "curtain_middle", "powder"};
    for (auto lamp : lamps) thing(lamp).turn(true);
    for (auto lid : lids) thing(lid).open(true), thing(lid).report();
    // The second visit starts from what the first one restored, so it catches a state that is read
    // back but not kept again.
    for (int visit = 1; visit <= 2; ++visit) {
        visit_again();
        const std::pair<int, const char*> clips[] = {{2, "instrument7"}, {3, "instrument11"}, {1, "instrument1"}};
        for (auto [id, playing] : clips) {
            ASSERT_TRUE(room().heroes.find(id)) << id;
            EXPECT_EQ(clip(*room().heroes.find(id)), playing) << visit;
        }
        for (auto sound : {"drums1", "rabbit_disco", "guitar1", "maracas1", "metronome1"})
            EXPECT_GT(volume(sound), 0) << sound;
        for (auto lamp : lamps) EXPECT_TRUE(thing(lamp).is_on) << lamp << visit;
        for (auto lid : lids) EXPECT_EQ(thing(lid).is_opened, true) << lid << visit;
        EXPECT_EQ(thing("disco_effect").alpha, 1);
    }
    // The table is looked up at each call, so the same check also works for the one that replaces
    // it.
    auto brush_is_home = [this] {
        thing("powder_brush").let_go();
        run(1500);
        return thing("powder_brush").parent() == thing("makeup_table").layer("inside");
    };
    EXPECT_TRUE(brush_is_home());
    decorate(true);
    run(500);
    EXPECT_EQ(volume("drums1"), 0);
    // Piano and table are replaced twice while their users stay. Afterwards the name has to find
    // the new piano, with hero 5 sitting at it and playing.
    for (int look : {2, 3}) replace_item(room(), "piano", look), replace_item(room(), "makeup_table", look);
    decorate(false);
    run(500);
    for (auto sound : {"drums1", "piano1"}) EXPECT_GT(volume(sound), 0) << sound;
    EXPECT_EQ(thing("piano").get_character(), room().heroes.find(5));
    EXPECT_EQ(clip(*room().heroes.find(5)), "instrument6");
    EXPECT_EQ(clip(*room().heroes.find(1)), "instrument1");
    EXPECT_FALSE(thing("guitar").visible) << "he still holds it";
    EXPECT_TRUE(brush_is_home()) << "on the new table";
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
