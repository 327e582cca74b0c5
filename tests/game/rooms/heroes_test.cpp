// Heroes in a room, with a puppet that notes what is asked of it.
#include "game/frame/lib_database.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/wardrobe_item.hpp"
#include "room_fixture.hpp"

namespace {

// A hero without animation. Calls that tests ask about leave a trace in its fields or add a word
// and a space to told, which thus also keeps their order; the others do nothing.
class puppet : public hero_character {
public:
    puppet() {
        auto& body = add<engine::rectangle>(120, 250);
        body.anchor_y = 1;
        // The feet are at 0 and up is negative. Head and body meet at -130, the head being 120
        // wide and the body 80.
        head_polygon = {{-60, -250}, {-60, -130}, {60, -130}, {60, -250}};
        body_polygon = {{-40, -130}, {-40, 0}, {40, 0}, {40, -130}};
        engine::group& mouth = add_layer("mouth");
        mouth.x = -11, mouth.y = -91;
        current_dress = 2;
    }
    std::string told;
    behaviour_limits limits;

    void set_animation_mode(std::string_view mode, bool, bool) override { animation_mode = mode; }
    void clear_animation_mode() override { animation_mode.clear(); }
    void end_reaction(std::string_view) override {}
    void force_next_step() override {}
    behaviour_limits animations_def() const override { return limits; }
    void play_clip(int, std::string_view, bool) override {}
    void add_clip(int, std::string_view, bool, double) override {}
    void empty_track(int) override {}
    // With no clip playing and no time left, whoever asks is told that the animation is over.
    bool is_playing(int) const override { return false; }
    double time_left(int) const override { return 0; }
    void update(double) override {}
    void update_without_transform(double) override {}
    // The two hands lie at different places, so a test can aim at one of them: the back hand is at
    // -50, -60.
    std::optional<engine::point> hand(bool front) const override { return engine::point{front ? 30.0f : -50.0f, -60}; }
    void squash(float) override {}
    void set_sitting(bool on) override { is_sitting = on; }
    void start_hanging(bool on) override { told += on ? "hangs " : "stands "; }
    void breathe(bool) override {}
    void punch(const item_event&) override { told += "pushed "; }
    void add_shadow() override {}
    void show_shadow(bool) override {}
    void set_exposure(float) override {}
    void set_pale(bool) override {}
    void set_event_volume(float) override {}
    void set_eyes_target(engine::display_object*) override {}
    void set_follow_eyes(bool on) override { follow_eyes = on; }
    void drop_object(bool, bool) override { last_hold_item = nullptr; }
    void open_mouth(bool open) override { mouth_open = open; }
    void start_chewing() override { told += "chews "; }
    void start_drinking() override {}
    void end_drinking() override {}
    void clasp(engine::display_object*) override {}
    void set_instrument(int, room_item*) override {}
    void touch_instrument(const item_event&) override {}
    void set_skin(std::string_view skin, bool) override { told += std::string(skin) + " "; }
    // Once set, saved stays true until a test clears it. Clothes put on with dont_save leave it
    // alone, which tells a try from a change that is kept.
    void set_dress(int id, clothes_options options) override { current_dress = id, saved |= !options.dont_save; }
    void set_hat(int id, clothes_options options) override { current_hat = id, saved |= !options.dont_save; }
    void set_glasses(int id, clothes_options) override { current_glasses = id; }
    void set_dress_anim() override {}
    void set_hat_anim() override { told += "new_hat "; }
    void set_glasses_anim() override {}
    std::optional<worn_piece> clothes_at(engine::point) const override { return {}; }
    void remove_hazmat_suit(bool) override {}
    void set_potion(std::string_view) override {}
    void check_load_potion() override {}
    void start_conversation(bool on) override { told += on ? "talks " : "is_quiet "; }
    void make_wish(bool, bool) override {}
    bool saved = false;                    // clothes went into the roster
};

// Puts three heroes into the roster, all living in the test room, and makes puppets of them, so
// that tests can place them, carry them and read what was asked of them.
class heroes_in_a_room : public a_room {
protected:
    heroes_in_a_room() {
        // Characters made through this function are puppets; the cast in the method in relies on
        // it.
        services::lib_character.new_character = [](int) { return std::make_unique<puppet>(); };
        services::lib_inventory.array_of_characters = {
            {.current_animal = 1}, {.current_animal = 2}, {.current_animal = 3}};
        for (hero_record& hero : services::lib_inventory.array_of_characters) hero.current_room = layout.room_name;
    }
    ~heroes_in_a_room() override {
        // Roster and factory are services outside the fixture, so they are emptied for the tests
        // that follow.
        services::lib_inventory.array_of_characters.clear(), services::lib_character.new_character.clear();
    }
    hero_item& hero(int id, float x, float y) {
        hero_item& made = *room().heroes.add_character(id, x, y);
        // The place is set once more after the hero is added, so that the test starts from exactly
        // these coordinates.
        made.x = x, made.y = y;
        return made;
    }
    puppet& in(hero_item& hero) { return static_cast<puppet&>(hero.character); }
    // A seat for one hero, 60 wide and 80 high. Its neighbour is given by name, which may be that
    // of a chair not yet made, or empty if there is none.
    room_item& chair(const char* name, float x, const char* other) {
        return put(
            {{"name", name},
             {"x", x},
             {"y", 80},
             {"properties",
              {{"is_char_container", true}, {"drop_check", true}, {"other_chair", other}, {"animation_mode", "reads"}}},
             {"controls", {{"insert_bounds", {{"char_y", -24}}}}}},
            60, 80);
    }
};

TEST_F(heroes_in_a_room, turn_the_way_they_are_pulled_and_come_back) {
    hero_item& zenko = hero(1, 300, 100);
    carry(zenko, 400, 110);
    EXPECT_LT(zenko.x_scale, 0);           // he looks right
    run(1500);
    EXPECT_EQ(in(zenko).told, "hangs stands ");
    // Where he really came to stand is noted, within 10 of where he was let go, and the return is
    // measured against that.
    const float stands = zenko.x;
    EXPECT_NEAR(stands, 400, 10);
    come_back();
    // The room has been built anew, so he is looked up by his id and the old reference is no
    // longer used.
    hero_item* back = room().heroes.find(1);
    ASSERT_TRUE(back);
    EXPECT_NEAR(back->x, stands, 1);
    EXPECT_LT(back->x_scale, 0);
}

TEST_F(heroes_in_a_room, sit_down_and_talk) {
    room_item &left = chair("left", 200, "right"), &right = chair("right", 300, "left");
    for (room_item* seat : {&left, &right})
        seat->after_insert = [seat] { seat->room_ref->heroes.check_char_conversation(*seat); };
    hero_item &one = hero(1, 400, 110), &two = hero(2, 450, 110), &three = hero(3, 500, 110);
    carry(one, 200, 60);
    run(300);
    EXPECT_TRUE(in(one).is_sitting);
    EXPECT_EQ(in(one).animation_mode, "reads");
    EXPECT_EQ(left.get_character(), &one);
    carry(two, 300, 60);
    run(300);
    EXPECT_NE(in(one).told.find("talks"), std::string::npos);
    // Of two who talk, exactly one begins.
    EXPECT_NE(in(one).start_speaking, in(two).start_speaking);
    carry(three, 300, 60);                 // the seat is taken
    run(1000);
    EXPECT_TRUE(three.parent_idx.empty());
    // Carrying the second hero off must silence the one who stays behind.
    carry(two, 500, 120);
    EXPECT_NE(in(one).told.find("is_quiet"), std::string::npos);
}

TEST_F(heroes_in_a_room, sit_where_the_seat_has_room) {
    room_item& slide = chair("slide", 200, "");
    // The size is asked before each hero sits down: 1 lets in the first, 2 the second, and 3 turns
    // the third away.
    slide.is_empty = [&slide] { return slide.items.size() < 3; };  // its picture and one hero
    hero_item &one = hero(1, 400, 110), &two = hero(2, 450, 110), &three = hero(3, 500, 110);
    for (hero_item* each : {&one, &two, &three}) carry(*each, 200, 60), run(300);
    EXPECT_EQ(two.parent_obj, &slide);
    EXPECT_FALSE(three.parent_obj);
}

TEST_F(heroes_in_a_room, take_things_and_eat) {
    hero_item& zenko = hero(1, 300, 100);
    room_item& flag = thing("flag", 450, 110, 20, 20);
    flag.hold_skin_name = "object7";
    // This is the back hand as the puppet reports it, taken from the puppet's coordinates through
    // the content's to the room's.
    const engine::point hand = in(zenko).to_content({-50, -60}), foot = room().to_local(hand);
    // The flag is let go 10 below the hand, half its own height.
    carry(flag, foot.x, foot.y + 10);
    // A thing in the hand is no longer drawn as itself, and flag and hero refer to each other.
    EXPECT_FALSE(flag.visible);
    EXPECT_EQ(flag.is_in_hand, &zenko);
    EXPECT_EQ(in(zenko).last_hold_item, &flag);

    room_item& apple =
        put({{"name", "apple"}, {"x", 450}, {"y", 110}, {"properties", {{"is_moveable", true}, {"is_food", true}}}}, 20,
            20);
    const engine::point mouth = room().to_local(zenko.to_content(in(zenko).mouth_pos));
    carry(apple, mouth.x, mouth.y + 10);
    // The mouth opens as soon as the apple is brought there; eating takes the time that is run
    // next.
    EXPECT_TRUE(in(zenko).mouth_open);
    run(1000);
    EXPECT_NE(in(zenko).told.find("chews"), std::string::npos);
    EXPECT_FALSE(room().find("apple"));
    // The stored entry must go too, or the eaten apple would be back on the next visit.
    EXPECT_TRUE(room().get_state("apple").is_null());
}

TEST_F(heroes_in_a_room, try_hats_on) {
    hero_item &one = hero(1, 200, 100), &two = hero(2, 400, 100);
    // The first hero gets a hat of his own, so that it can be seen coming back when the tried one
    // is taken away.
    in(one).current_hat = 7;
    in(one).saved = false;
    lib_database::save_owned_item("clothes", "hats", 1);
    auto& hat = room().layer("front")->add<wardrobe_item>(room(), clothes::of("hat"), 1, 300.0f, 40.0f);
    const engine::point from = hat.to_content({});
    // Gives a point above the hero's origin at a share of his drawn height, from 0 at the foot to
    // 1 at the top. In a box 250 high, 0.6 lies 150 above the lower edge. The box is measured at
    // each call, since a hat may change it.
    auto over = [&](hero_item& hero, float height = 0.6f) {
        const engine::box drawn = hero.content_bounds();
        return engine::point{hero.to_content({}).x, drawn.y_max - height * drawn.height()};
    };
    hat.hit_testable = true;
    finger(touch_phase::began, from);
    finger(touch_phase::moved, over(one));
    EXPECT_EQ(in(one).current_hat, 1);
    EXPECT_FALSE(in(one).saved);           // only a try
    constexpr float crown = 1;
    finger(touch_phase::moved, over(two, crown));
    // Moving on to the second hero gives the first his own hat 7 back, while the second tries hat
    // 1.
    EXPECT_EQ(in(one).current_hat, 7);
    EXPECT_EQ(in(two).current_hat, 1) << "held where hats sit";
    finger(touch_phase::ended, over(two, crown));
    // Letting go turns the try into a change that is saved, with a single reaction to it.
    EXPECT_EQ(in(two).told, "new_hat ");
    EXPECT_TRUE(in(two).saved);
    run(300);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
