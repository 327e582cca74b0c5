/*
 * The toilet and its bowl are two items of the room that find each other by name. The toilet has
 * the lid, built on add_door, and passes each accepted request on to the bowl's is_opened; the
 * bowl's own open only hands the request to the toilet. Whoever sits down has the lid opened first
 * and the room's toilet door shut afterwards. Things dropped into the bowl fly to its mouth,
 * shrink away and end in the bin.
 */
#include "game/frame/sounds.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/items/common/bin.hpp"
#include "game/items/common/doors.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

namespace hall {

void add_toilet_functions(room_item& toilet) {
    toilet.is_opened = false;
    const auto tell_bowl = [&toilet](bool on) {
        if (room_item* bowl = toilet.room_ref->find("toilet_bin")) bowl->is_opened = on;
    };
    add_door(toilet, {.open_sound = "wc_lid_open",
                      .close_sound = "wc_lid_close",
                      .refuses = [&toilet, tell_bowl](bool on, bool silent) {
                          // An occupied toilet keeps its lid as it is, except for silent calls,
                          // which the restoring of a room uses.
                          if (!silent && !toilet.is_empty()) return true;
                          // Told before the comparison, so the bowl learns the state even when the
                          // lid already has it and the call is refused.
                          tell_bowl(on);
                          return toilet.is_opened == on;
                      }});
    // Has to happen before the insertion: once somebody sits there, the check above refuses a call
    // that isn't silent.
    toilet.before_insert = [&toilet](room_item&, bool restoring) { toilet.open(true, restoring); };
    toilet.after_insert = [&toilet](room_item& sitting, bool restoring) {
        room_item* door = toilet.room_ref->find("door_toilet");
        // Restoring leaves the door as it is and puts a hero straight into the idle pose.
        if (door && !restoring) door->open(false);
        if (hero_item* hero = sitting.as_hero())
            hero->character.set_animation_mode(restoring ? "toilet_idle" : "toilet");
    };
}

namespace {

constexpr float rim = -50;  // y in the bowl from where things are swallowed

// The second half of the fall: within 300 ms the thing sinks from the rim to the bottom and
// shrinks almost to nothing, and only then goes to the bin.
void swallow(room_item& bowl, room_item& item) {
    sounds::play_sound("recycle_swallow");
    const float bottom = bowl.control_data.insert_bounds->drop_y.value_or(0);
    item.create_transition("drop", item, {.y = bottom, .x_scale = 0.001f, .y_scale = 0.001f, .time = 300,
                                          .on_complete = while_alive(bowl, item, [&bowl, &item] {
                                              end_in_bin(bowl, item);
                                          })});
}

// Answers null when the item may go in, otherwise the reason for the debug log. A missing toilet
// counts as occupied, while a missing door is no obstacle; only one that is shut refuses.
const char* refusal(room_item& bowl, room_item& item) {
    const room_item* toilet = bowl.room_ref->find("toilet");
    if (!bowl.layer("inside")) return "no inside layer";
    if (item.as_hero()) return "no item to insert";
    if (!bowl.accepts(item)) return "WARNING: Cant insert this item to this container";
    if (bowl.items.contains(item.idx)) return "duplicate item name";
    if (!toilet || !toilet->is_empty()) return "occupied";
    const room_item* door = bowl.room_ref->find("door_toilet");
    if (door && door->is_opened == false) return "behind a shut door";
    return nullptr;
}

}  // namespace

void add_toilet_bin_functions(room_item& bowl) {
    bowl.open = [&bowl](bool on, bool silent) {
        // The bowl doesn't set is_opened here; that comes back through tell_bowl.
        if (room_item* toilet = bowl.room_ref->find("toilet")) toilet->open(on, silent);
    };
    bowl.insert_item = [&bowl](room_item& item, const insert_request& request) -> insert_answer {
        if (const char* why = refusal(bowl, item)) return utils::print_debug("HALL FUNCTIONS", why), insert_answer{};
        const engine::point mouth{bowl.control_data.insert_bounds->x.value_or(0), rim};
        const insert_answer taken{insert_answer::inserted, bowl.to_content(mouth)};
        // A mere question ends here, before the item changes hands.
        if (request.check_only) return taken;
        take_for_good(bowl, item, *bowl.layer("inside"));
        // The time grows with the distance to the rim: from y = -250 it is 50 + 2 * 200 = 450 ms,
        // and right at the rim 50 ms.
        item.create_transition("drop", item, {.x = mouth.x, .y = mouth.y,
                                              .time = 50 + 2 * std::abs(item.y - rim),
                                              .shape = engine::easings::out_sine,
                                              .on_complete = while_alive(bowl, item, [&bowl, &item] {
                                                  swallow(bowl, item);
                                              })});
        return taken;
    };
}

}  // namespace hall
