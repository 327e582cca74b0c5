// What a hero shows when two things happen to him, one after the other.
#include <map>

#include "game/heroes/hero.hpp"
#include "game/rooms/hero_item.hpp"
#include "tests/game/visiting.hpp"

namespace {

using engine::point;

constexpr point free_floor{980, 150};          // beside the drums

class poses : public visiting {
protected:
    poses() { visit_with_hero("musicroom", free_floor); }

    static hero_item& item() { return *room().heroes.find(1); }
    static hero& him() { return *hero::of(&item()); }

    static void put(point at) {
        run(500);                          // what he has let go of has fallen
        for (auto lies_before_him : {"guitar", "notes_1"}) thing(lies_before_him).hit_testable = false;
        const auto show = [](float x) {
            room_wrapper& wrapper = *rooms::current()->wrapper();
            wrapper.scroll_to(std::clamp(engine::content_width / 2 - x, wrapper.right_end(), 0.0f));
        };
        show(room().to_local(item().to_content({})).x);
        const point middle = item().content_bounds().centre(), foot = item().to_content({});
        finger(engine::touch_phase::began, middle);
        finger(engine::touch_phase::moved, {middle.x, middle.y - 20});
        show(at.x);
        const point to = room().to_content(at), over{to.x + middle.x - foot.x, to.y + middle.y - foot.y};
        for (auto phase : {engine::touch_phase::moved, engine::touch_phase::ended}) finger(phase, over);
        run(700);
    }
    static void sit_on(const char* seat) { put({thing(seat).x, thing(seat).y - 20}); }
    static item_event let_go_of(room_item& held) {
        const point chest = him().to_content({0, -45});
        room().drag.take_out(held, true);
        item_event event;
        event.phase = engine::touch_phase::ended;
        event.x = chest.x, event.y = chest.y;
        return event;
    }
    static void feed(bool on) {
        const point mouth = item().to_content(him().mouth_pos);
        const bool found = room().heroes.point_in_character(mouth.x, mouth.y, "mouth") == &item();
        if (!on || found) him().open_mouth(on);
    }
    static void stop_playing() {
        item_event event;
        event.phase = engine::touch_phase::ended;  // else a finger holds it, and he gets it back after a tap
        him().touch_instrument(event);
    }
    static void drink(const char* potion, double ms = 100) { him().set_potion(potion), run(ms); }

    void begin_anew() const {
        engine::scenes::set_variable("last_fart_time", engine::clock::game_ms());  // he has no ideas of his own
        him().set_potion(), stop_playing(), him().open_mouth(false);
        put(free_floor);
        for (int i = 0; i < 30 && shown() != '-'; ++i) run(100);
    }

    struct fact {
        std::string mode;
        std::function<void()> begins, ends;
    };
    const std::map<char, fact> facts{
        {'p', {"potion_hickup", [] { drink("potion_hickup"); }, [] { drink("potion_clean"); }}},
        {'i', {"potion_ice", [] { drink("potion_ice", 4000); }, [] { drink("potion_clean", 4000); }}},
        {'c', {"makeup_chair", [] { sit_on("makeup_chair"); }, [] { put(free_floor); }}},
        {'d', {"instrument7", [] { sit_on("drums"); }, [] { put(free_floor); }}},
        {'g', {"instrument1", [] { thing("guitar").on_touch(let_go_of(thing("guitar"))); },
               [] { stop_playing(); }}},
        {'f', {"open_mouth", [] { feed(true); }, [] { feed(false); }}},
        {'t', {"hold", [] { room().feeding.give_to_hand(thing("notes_1"), let_go_of(thing("notes_1"))); },
               [] { run(3500); }}}};

    char shown() const {
        const std::string& mode = him().animation_mode;
        for (const auto& [letter, fact] : facts)
            if (mode.starts_with(fact.mode)) return letter;
        return mode == "default" ? '-' : '?';
    }
};

// Each line is what comes first, each column what comes second: a potion, the ice, a chair, the drums, a guitar, food at
// his mouth, a thing in his hand. A cell says what he shows then, what is left when the first is over, and what when the
// second is over instead.
constexpr std::string_view columns = "picdgft", table[] = {
    "p  ...  ii-  ccp  ddp  ggp  ffp  p-p",
    "i  p--  ...  ici  idi  i-i  i-i  i-i",
    "c  ppc  iic  ...  d--  c-c  f-c  t-c",
    "d  dpd  iid  c--  ...  d-d  d-d  d-d",
    "g  gpg  iig  cc-  dd-  ...  g-g  tt-",
    "f  pp-  ii-  cc-  dd-  gg-  ...  f-f",
    "t  pp-  ii-  cc-  dd-  gg-  ff-  ..."};

TEST_F(poses, show_the_more_important_and_then_what_is_left) {
    for (std::size_t row = 0; row < columns.size(); ++row) {
        const char first = columns[row];
        std::string line(1, first);
        for (const char second : columns) {
            std::string cell = first == second ? "..." : "";
            for (const char over : cell.empty() ? std::string{first, second} : "") {
                facts.at(first).begins(), facts.at(second).begins();
                if (over == first) cell += shown();
                facts.at(over).ends(), cell += shown();
                begin_anew();
                EXPECT_EQ(shown(), '-') << "after " << first << " and " << second;
            }
            line += "  " + cell;
        }
        EXPECT_EQ(line, table[row]);
    }
}

}  // namespace
