/*
 * Holds the save as one JSON record in memory and answers reads from there, not from the file.
 * `init` must come first: it fills the record, and until then `save` does nothing. Reads go
 * through `value_at` and changes through `put`, which touch only memory; the file follows by
 * `save` at once, by `save_later` after a pause, or at the end of the outermost `in_one_write`.
 * Rents are kept as a start and an end in calendar seconds, and one timer waits for the nearest
 * end.
 */
#include "game/frame/lib_database.hpp"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/timers.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/save_file.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace lib_database {
namespace {

constexpr double write_delay = 1000;    // ms after the last change …
constexpr double longest_delay = 3000;  // … but no later after the first, however many follow

struct state : engine::mortal {
    json data;                        // null until `init`
    engine::timer write_later, rent_end;
    double first_change = 0;          // that isn't written yet
    int open_writes = 0;              // `in_one_write` calls that are running
};

state& now() {
    static state only;
    return only;
}

// A further change pushes the write back, but not beyond three seconds after the first unwritten
// one. With changes at 0, 900, 1800 and 2700 ms the last finds 300 ms left, so the write comes at
// 3000. `running` must be asked before the cancel, since an idle timer is what marks a change as
// the first.
void save_later() {
    const double time = engine::clock::game_ms();
    if (!now().write_later.running()) now().first_change = time;
    now().write_later.cancel();
    const double left = std::max(0.0, now().first_change + longest_delay - time);
    now().write_later = engine::start_timer(now(), std::min(write_delay, left), save);
}

// The value at the end of a path of keys, each a record; null when a part of it is missing.
json value_at(std::initializer_list<std::string_view> path) {
    const json* value = &now().data;
    for (const auto key : path) {
        if (!value->is_object()) return nullptr;
        const auto found = value->find(key);
        if (found == value->end()) return nullptr;
        value = &*found;
    }
    return *value;
}

// Makes the records on the way; a null value removes the last key.
void put(std::initializer_list<std::string_view> path, json value) {
    json* record = &now().data;
    const auto last = path.end() - 1;
    for (const auto* key = path.begin(); key != last; ++key) {
        record = &(*record)[std::string(*key)];
        // A key that was missing is null here and becomes a record; a plain value in the way is
        // replaced, and lost.
        if (!record->is_object()) *record = json::object();
    }
    if (value.is_null())
        record->erase(std::string(*last));
    else
        (*record)[std::string(*last)] = std::move(value);
}

double as_number(const json& value) { return value.is_number() ? value.get<double>() : 0; }

json whole_if_it_is(double number) {
    return number == std::floor(number) ? json(static_cast<std::int64_t>(number)) : json(number);
}

int quantity(std::string_view category, const id& name) {
    return static_cast<int>(as_number(value_at({category, name, "qty"})));
}

int change_quantity(std::string_view category, const id& name, int delta) {
    const int count = std::max(0, quantity(category, name) + delta);
    put({category, name, "qty"}, count);
    save();
    return count;
}

// The clock may be wrong for a while, and must end nothing for good: a rent always runs from its start to its end. By a
// clock that stands before its start it begins afresh, once.
struct rent_times {
    std::int64_t start = 0, end = 0;  // seconds since 1970; an end of 0: not rented
    json early_end;                   // by a clock before the start; 0: it has ended, null: no clock was

    // From the start on, the stored end holds. Before it, a rent from 1000 to 4600 seen at 400
    // gets 400 + 3600 = 4000; `look_after_rents` keeps that as `early_end`, so at 500 the answer
    // is still 4000 and doesn't move along with the clock.
    std::int64_t end_at(std::int64_t time) const {
        if (time >= start) return end;
        return early_end.is_null() ? time + end - start : static_cast<std::int64_t>(as_number(early_end));
    }
};

rent_times times_of(const json& rent) {
    if (!rent.is_object() || !rent.contains("start_time") || !rent.contains("end_time")) return {};
    return {static_cast<std::int64_t>(as_number(rent["start_time"])), static_cast<std::int64_t>(as_number(rent["end_time"])),
            rent.value("early_end", json())};
}

// Tells when rents have ended, and waits for the next end.
void look_after_rents() {
    const auto time = engine::clock::calendar();
    // A copy, so that `put` can change the save while the loops run. It is null when nothing was
    // rented, and then they have no rounds.
    const json all = value_at({"rented_items"});
    auto next = std::numeric_limits<std::int64_t>::max();
    bool ended = false;
    for (const auto& [category, subs] : all.items())
        for (const auto& [sub, rents] : subs.items())
            for (const auto& [item, rent] : rents.items()) {
                const auto times = times_of(rent);
                if (times.end == 0) continue;
                const auto end = times.end_at(time);
                // Ended gives 0, running before the start gives the end fixed for that clock, and
                // otherwise null takes the key away. With an end of 4600, a clock at 9000 stores
                // 0; once it shows 2000 again, the rent runs on and the 0 is dropped.
                const json early_end = end <= time ? json(0) : time < times.start ? json(end) : json();
                if (end > time) next = std::min(next, end);
                // Nothing new for this rent; without this line an ended one would be announced
                // again at each look.
                if (early_end == times.early_end) continue;
                if (end <= time) ended = true, utils::print_debug("LIB_DATABASE", "a rent has ended:", category, sub, item);
                put({"rented_items", category, sub, item, "early_end"}, early_end);
            }
    now().rent_end.cancel();
    if (next != std::numeric_limits<std::int64_t>::max())
        now().rent_end = engine::start_timer(now(), static_cast<double>(next - time) * 1000, look_after_rents);
    if (ended) engine::events::dispatch({"rented_item_event"});
}

// The record is replaced whole, so renting the same item again starts anew, without the old
// `early_end` or the time that was left. A category not named here gets 12 hours, 43200 seconds.
void start_rent(std::string_view category, std::string_view sub, const id& item) {
    const auto hours = category == "character"                                  ? def_constants.character_rent_duration
                       : category == "clothes"                                  ? def_constants.clothes_rent_duration
                       : category == "toybox" || category == "beauty_basket" ? def_constants.toybox_rent_duration
                                                                                : 12;
    const auto start = engine::clock::calendar();
    put({"rented_items", category, sub, item}, {{"start_time", start}, {"end_time", start + hours * 3600}});
    look_after_rents();
}

void on_system_event(const engine::event& event) {
    const auto type = event.fields.value("type", "");
    if (type == "applicationSuspend" || type == "applicationExit") save();
    if (type == "applicationResume") look_after_rents();
}

}  // namespace

void init() {
    now().data = save_file::read();
    if (now().data.is_null()) {
        now().data = engine::files::data("data/new_game.json");
        save();
    }
    now().data["is_autobackup_mode"] = true;  // tells a restored save of this version from older ones
    engine::events::listen(now(), "system", on_system_event);
    look_after_rents();
}

void save() {
    // While `in_one_write` runs, this returns before the cancel, so a write that was already
    // waiting keeps its timer.
    if (now().data.is_null() || now().open_writes > 0) return;
    now().write_later.cancel();
    save_file::write(now().data);
}

const json& data() { return now().data; }

void set_data(std::string_view category, const id& key, json value, const set_options& options) {
    const bool are_coins = key == "coins";
    if (are_coins) {
        // The old count has to be read before `put` replaces it. Only a rise is logged: from 10 to
        // 25 logs 15, from 25 to 10 nothing.
        const auto gain = as_number(value) - as_number(get_data(category, key));
        if (gain > 0)
            utils::logEvent("earn_virtual_currency", {{"virtual_currency_name", "coins"}, {"value", whole_if_it_is(gain)}});
        // Null counts as 0 here, so coins set to null become 0 and their key stays.
        value = whole_if_it_is(std::max(0.0, as_number(value)));
    }
    if (options.sub_category.empty())
        put({category, key}, value);
    else
        put({category, options.sub_category, key}, value);

    if (options.instant_save)
        save();
    else if (!options.skip_autosave)
        save_later();
    if (are_coins && !options.skip_event)
        engine::events::dispatch({"interface_event", {{"action", "update_coins"}, {"value", value}}});
}

json get_data(std::string_view category, const id& key) { return value_at({category, key}); }
json get_data(std::string_view category, const id& key, const id& sub_key) { return value_at({category, key, sub_key}); }

void inc_data(std::string_view category, const id& key, double delta, const set_options& options) {
    set_data(category, key, whole_if_it_is(as_number(get_data(category, key)) + delta), options);
}

void set_stats_data(const id& key, json value, const set_options& options) {
    set_data("stats", key, std::move(value), options);
}
json get_stats_data(const id& key) { return get_data("stats", key); }
int coins() { return static_cast<int>(as_number(get_stats_data("coins"))); }

// Changes are made in the live record, so `changes` sees its own results, and a full copy is kept
// to go back to. An inner call that throws undoes its own part; what the outer one did before
// stays if it catches the exception.
void in_one_write(const std::function<void()>& changes) {
    const json before = now().data;
    ++now().open_writes;
    try {
        changes();
    } catch (...) {
        --now().open_writes;
        now().data = before;
        // Listeners may have been told of coins that the copy has just undone; this gives them the
        // restored count.
        engine::events::dispatch({"interface_event", {{"action", "update_coins"}, {"value", coins()}}});
        throw;
    }
    // Counted down first, because `save` does nothing while a call is open. After a nested call
    // the number is still above 0, and the writing is left to the outer one.
    --now().open_writes;
    save();
}

// The price goes first, so `gain` already sees the lower count: 100 coins and a price of 30 leave
// 70. If `gain` throws, they are 100 again and the exception reaches the caller.
bool buy(int price, const std::function<void()>& gain) {
    if (coins() < price) return false;
    in_one_write([&] {
        inc_data("stats", "coins", -price);
        gain();
    });
    return true;
}

void set_room_data(std::string_view room, const id& item, int variant) {
    set_data("rooms", item, variant, {.sub_category = std::string(room)});
}
json get_room_data(std::string_view room, const id& item) { return value_at({"rooms", room, item}); }

bool is_item_owned(std::string_view category, std::string_view sub, const id& item) {
    return value_at({"owned_items", category, sub, item, "owned"}) == true;
}

void save_owned_item(std::string_view category, std::string_view sub, const id& item, bool owned) {
    put({"owned_items", category, sub, item, "owned"}, owned);
    save();
}

int get_potions_qty(const id& name) { return quantity("potions", name); }
int inc_potions_qty(const id& name, int delta) { return change_quantity("potions", name, delta); }
int get_minis_qty(const id& mini) { return quantity("minis", mini); }
int inc_minis_qty(const id& mini, int delta) { return change_quantity("minis", mini, delta); }

json get_mini_reward_status(const id& reward) { return value_at({"mini_reward", reward, "status"}); }
void set_mini_reward_status(const id& reward, bool opened) {
    put({"mini_reward", reward, "status"}, opened);
    save();
}

void save_rented_item(std::string_view category, std::string_view sub, const id& item) {
    start_rent(category, sub, item);
    save();
}

bool is_item_rented(std::string_view category, std::string_view sub, const id& item) {
    return rented_item_end_time(category, sub, item) > 0;
}

std::int64_t rented_item_end_time(std::string_view category, std::string_view sub, const id& item) {
    // Without a rent both its times are 0, and so is the answer.
    const auto time = engine::clock::calendar(), end = times_of(value_at({"rented_items", category, sub, item})).end_at(time);
    return end > time ? end : 0;
}

}  // namespace lib_database
