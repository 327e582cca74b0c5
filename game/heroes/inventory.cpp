/*
 * Builds a scrolling row of heroes from the roster and keeps row_, their order from left to right,
 * in step with the screen. A hero's place follows from his index in row_, so changes go into row_
 * first and animate_together then slides the heroes to their places. insert_item flies a hero in
 * on the front layer before he joins the scrolling content, and remove_item lets the others close
 * the gap. busy_ is raised while heroes fly in, rise or sink, and the end of those motions lowers
 * it.
 */
#include "game/heroes/inventory.hpp"

#include <algorithm>
#include <cmath>

#include "engine/display/picture.hpp"
#include "engine/guard.hpp"
#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"

using engine::point;

namespace {

constexpr float hero_scale = 0.9f, slot_width = 74;
constexpr float row_height = 175;                          // the heroes' heads stand out over the shelf
constexpr float feet = 132.5f, feet_rising = 147.5f, feet_hidden = 290;  // in the row
constexpr float row_y = 43 - feet + row_height / 2;        // so that feet stand 43 below the shelf's edge
constexpr double slide = 250;                              // ms

float margin() { return 14 + utils::get_safe_offset() / 4; }
float screen_width() { return engine::screen::play_area().width(); }

// One for both heroes of a pair, each pair a step higher on the scale of the music.
void pop(int pair) {
    constexpr float steps[] = {0, 2, 4, 7, 9, 12, 14, 16};  // half tones
    const auto sound = sounds::play_sound("button_expand_sound_pop", {.factor = 0.5f});
    // Twelve half tones double the pitch: pair 0 plays at 1, pair 4 at 2^(9/12), about 1.68. Pairs
    // beyond the table keep its last step.
    sounds::setPitch(sound, std::exp2(steps[std::clamp<int>(pair, 0, std::size(steps) - 1)] / 12));
}

}  // namespace

inventory::inventory(room_object& room, room_wrapper& wrapper, int dont_show_char_id) : room_(room) {
    const engine::box screen = engine::screen::play_area();
    x = engine::content_width / 2 - screen.x_min;
    y = screen.y_max - wrapper.y;
    add_layer("back");
    add_layer("front");
    auto& shelf = add_item<engine::image>("shelf", *layer("back"), dirs_def::ui + "inventory_bg.png", 704.0f, 111.0f);
    shelf.anchor_y = 0;
    scroll_ = add_item<engine::scroll_view>("characters_scroll", *layer("front"), engine::scroll_view_params{
        .width = screen_width(), .height = row_height, .horizontal = true, .vertical = false});
    scroll_->y = row_y;
    scroll_->visible = false;
    add_heroes(dont_show_char_id);
    engine::events::listen(*this, "system", [](const engine::event& event) {
        const auto type = event.fields.value("type", "");
        if (type == "applicationSuspend" || type == "applicationExit") services::lib_inventory.save_data();
    });
}

void inventory::destroy() {
    services::lib_inventory.save_data();
    hero_shelf::destroy();
}

// ---- who is here ----

// The roster says that they are in this room, whose file doesn't know them or makes no sense.
void inventory::take_in_lost() {
    bool any = false;
    // Clearing the room is enough to bring him back, since add_heroes takes whoever isn't in this
    // one.
    for (hero_record& hero : services::lib_inventory.array_of_characters)
        if (hero.current_room == room_.room_name && !room_.heroes.find(hero.current_animal))
            hero.current_room.clear(), any = true;
    if (any) add_heroes();
}

void inventory::add_heroes(int without) {
    row_.clear();
    // These point into the roster, so it must not grow or shrink until the loop below is done.
    std::vector<const hero_record*> here;
    for (const hero_record& hero : services::lib_inventory.array_of_characters)
        if (!hero.dont_show && hero.current_room != room_.room_name && hero.current_animal != without)
            here.push_back(&hero);
    // Stable, so that heroes with the same sort_index keep the order of the roster.
    std::ranges::stable_sort(here, {}, [](const hero_record* hero) { return hero->sort_index; });
    for (const hero_record* record : here)
        engine::guarded("a hero on the shelf", [&] { add_hero(record->current_animal); });  // the others come without him
    animate_together();
}

void inventory::add_hero(int id) {
    hero_item* hero = room_.heroes.add_character(id, 0, 0);
    if (!hero) return;
    hero->move_to(nullptr);
    row_.push_back(hero);
    put_on_row(*hero);
    // He waits at his final x but below the row, so opening the shelf only has to lift him.
    hero->x = place(row_.size() - 1), hero->y = feet_hidden;
    hero->character.show_shadow(false);
    hero->lock.check(true);
}

void inventory::put_on_row(hero_item& hero) {
    scroll_->content().insert(hero);
    scroll_->let_out(hero, [&hero](const engine::touch_event& running, bool has_scrolled) {
        // A finger that went down, or a hero who shows his lock, doesn't get him out of the row.
        if (running.y > running.y_start || hero.lock.shows_lock()) return false;
        // Gripped as if he had come along, he does so now.
        const point middle = hero.content_bounds().centre();
        // After scrolling, the finger may be far from the hero it first touched. With his middle
        // at x 300 and the finger at 340 he is moved 40 to the right while the touch is handed on,
        // then put back, so that the grip is measured from his middle.
        const point behind = has_scrolled ? point{running.x - middle.x, running.y - middle.y} : point{};
        hero.x += behind.x, hero.y += behind.y;
        engine::touch::hand_on(running, hero);
        hero.x -= behind.x, hero.y -= behind.y;
        return true;
    });
    hero.set_scale(hero_scale);
    hero.rotation = 0;
    hero.in_inventory = true;
    hero.can_eat = hero.can_hit = false;
}

// ---- places ----

float inventory::place(std::size_t position) const { return margin() + slot_width * (float(position) + 0.5f); }

bool inventory::scrolls() const { return scroll_->content_width > screen_width(); }

void inventory::animate_together() {
    // Heroes may have been destroyed since the last call; their empty references would otherwise
    // hold a place and be dereferenced below.
    std::erase_if(row_, [](const auto& hero) { return !hero; });
    // A hero still flying in has another parent and is passed over, but his index counts, so the
    // others leave his place open.
    for (std::size_t i = 0; i < row_.size(); ++i)
        if (row_[i]->parent() == &scroll_->content())
            create_transition("place_" + row_[i]->idx, *row_[i], {.x = place(i), .time = slide});
    scroll_->content_width = 2 * margin() + slot_width * float(row_.size());
    scroll_->locked = !scrolls();
}

// Not while his place may still be wanted: the others would move past it.
void inventory::close_up() {
    // The leftmost offset at which the row still fills the screen: 1000 wide with 1200 of content
    // gives -200, with 800 it gives 0. A row that got shorter may stand further left than that and
    // is scrolled back.
    const float furthest = std::min(screen_width() - scroll_->content_width, 0.0f);
    if (scroll_->content().x < furthest) scroll_->scroll_to({furthest, 0}, slide);
}

std::size_t inventory::free_position(float x) const {
    const std::size_t count = row_.size();
    // With a margin of 14, x = 200 gives 186 / 74 = 2.5, hence index 2. The upper bound is count,
    // which means behind everybody.
    const auto wanted = std::size_t(std::clamp((x - margin()) / slot_width, 0.0f, float(count)));
    auto locked = [&](std::size_t i) { return i < count && row_[i] && row_[i]->lock.exists(); };
    // These widen to both ends of the run of locked heroes around the wanted place. With six
    // heroes, 4 and 5 locked and 5 wanted, they become 4 and 6; as 6 is the end of the row, he
    // goes to 4, before the locked ones. In a run with others behind it the nearer end wins.
    std::size_t before = wanted, after = wanted;
    while (before > 0 && locked(before - 1)) --before;
    while (locked(after)) ++after;
    if (after == wanted && wanted < count) return wanted;  // behind the last of them
    return after == count || wanted - before <= after - wanted ? before : after;
}

void inventory::reorder_locked() {
    for (const auto& hero : row_)
        if (hero) hero->lock.check(true);
    // Partitioned stably, so both groups keep their own order. The loop below dereferences every
    // entry, so empty references must be gone before this is called, as show() sees to.
    std::stable_partition(row_.begin(), row_.end(), [](const auto& hero) { return hero && !hero->lock.exists(); });
    for (std::size_t i = 0; i < row_.size(); ++i) {
        // A slide still running would pull him back to his old place after x is set.
        cancel_transition("place_" + row_[i]->idx);
        row_[i]->x = place(i);
    }
}

// ---- taken and brought back ----

// He is pulled upwards.
bool inventory::lets_out(const engine::touch_event& running) {
    if (running.y <= running.y_start && scroll_->is_pulled_out(running)) return true;
    scroll_->takes_over(running);
    return false;
}

void inventory::remove_item(hero_item& hero) {
    std::erase_if(row_, [&](const auto& each) { return each == &hero; });
    // Otherwise a motion begun on the shelf would go on moving him after he has left it.
    for (auto motion : {"place_", "rise_"}) cancel_transition(motion + hero.idx);
    animate_together();
}

void inventory::insert_item(hero_item& hero) {
    busy_ = true;
    hero.cancel_transition("touch_inflate");
    hero.busy = true;
    layer("front")->insert_in_place(hero);
    // The flight ends at a positive scale; a mirrored hero would shrink to nothing and turn round
    // on the way.
    hero.x_scale = std::abs(hero.x_scale);
    const std::size_t position = free_position(scroll_->content().to_local(hero.to_content({})).x);
    // He enters the row before he arrives, so that the others make room during his flight.
    row_.insert(row_.begin() + std::ptrdiff_t(position), hero);
    animate_together();
    if (scrolls()) {
        // Both are in the content's coordinates. A place out of sight is scrolled towards the
        // middle: screen 1000, content 1500 and place 1200 give 500 - 1200 = -700, clamped to
        // -500. The clamp needs content wider than the screen, which scrolls() has made sure of.
        const float shown = -scroll_->content().x, at = place(position);
        if (at < shown || at > shown + screen_width())
            scroll_->scroll_to({std::clamp(screen_width() / 2 - at, screen_width() - scroll_->content_width, 0.0f), 0},
                               slide);
    }

    const point goal = layer("front")->to_local(scroll_->content().to_content({place(position), feet}));
    // Runs whether the flight is completed or cancelled, so busy_ doesn't stay raised. Hero or row
    // may be gone by then, hence the references. If the row changed meanwhile, position is out of
    // date, and animate_together at the end slides him to his present place.
    auto arrive = [this, hero = engine::ref<hero_item>(hero), position](bool completed) {
        busy_ = false;
        if (!hero || !scroll_) return;
        put_on_row(*hero);
        hero->x = place(position), hero->y = feet;
        hero->busy = false;
        hero->lock.check(true);
        if (completed) sounds::play_sound("drop_character_sound");
        animate_together();
    };
    create_transition("slide_char_" + hero.idx, hero,
                      {.x = goal.x,
                       .y = goal.y,
                       .rotation = 0,
                       .x_scale = hero_scale,
                       .y_scale = hero_scale,
                       .time = 200,
                       .on_complete = [arrive] { arrive(true); },
                       .on_cancel = [arrive] { arrive(false); }});
    services::lib_inventory.save_data();
}

// ---- opening: they come up from the middle outwards ----

void inventory::show(bool open) {
    if (open) take_in_lost();
    // With an empty row no motion would ever lower it again.
    busy_ = !row_.empty();
    scroll_->touchable = open;             // what lies behind those who sink is in reach at once
    std::erase_if(row_, [](const auto& hero) { return !hero; });
    if (!open) {
        // They sink together, and the completion of the last in the row hides the scroll view for
        // all.
        for (const auto& hero : row_)
            create_transition("rise_" + hero->idx, *hero,
                              {.y = feet_hidden,
                               .time = 1000,
                               .shape = engine::easings::out_back,
                               .on_complete = [this, last = hero == row_.back()] {
                                   if (last) scroll_->visible = busy_ = false;
                               }});
        return;
    }
    reorder_locked();
    // It starts 20 higher only if it was hidden; reopened while closing, it goes on from where it
    // is.
    if (!std::exchange(scroll_->visible, true)) scroll_->y = row_y - 20;
    create_transition("scroll_down", *scroll_, {.y = row_y, .time = 1000});
    // Five heroes get delays of 200, 100, 100, 200 and 300 ms. The rightmost is never earlier than
    // another, so his arrival can stand for everybody's.
    const int middle = int(row_.size()) / 2;
    for (int i = 0; i < int(row_.size()); ++i)
        rise(*row_[i], 100 + 100 * (i < middle ? middle - 1 - i : i - middle), i + 1 == int(row_.size()));
}

void inventory::rise(hero_item& hero, double delay, bool last) {
    // Delays of 100, 200 and 300 ms become pairs 0, 1 and 2 for the sound. The second motion has
    // the same name as the first, so one cancel in remove_item reaches either.
    create_transition("rise_" + hero.idx, hero, {
        .y = feet_rising, .time = 500, .delay = delay, .shape = engine::easings::out_back,
        .on_start = [delay] { pop(int(delay / 100) - 1); },
        .on_complete = [this, &hero, last] {
            if (last) busy_ = false;
            create_transition("rise_" + hero.idx, hero, {.y = feet, .time = 200, .shape = engine::easings::out_sine});
        }});
}

void inventory::is_shown(bool open) {
    // Without heroes there is no last one to finish the opening or closing, so it is done here.
    if (!row_.empty()) return;
    busy_ = false;
    if (!open) scroll_->visible = false;
}
