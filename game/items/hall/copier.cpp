#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/doors.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/replay.hpp"
#include "game/rooms/room_object.hpp"

namespace hall {

namespace {

constexpr auto blank = "paper_empty";
constexpr int tray_holds = 5, papers_in_room = 10;
constexpr float tray_x = 4, tray_y = 34, sheet_thickness = 2, slot_y = 14;  // in the layer "paper"

// Copies the sheet on its glass, or nothing onto a blank one. Five copies fill its tray.
class copier {
public:
    explicit copier(room_item& item);

private:
    void touched(const item_event& event);
    void open(bool on, bool silent);
    void copy();
    void light_plate();
    void finish_copy();
    std::string copy_kind() const;
    void paper_out(const std::string& kind, bool silent);
    void restore_copies(const engine::json& kinds);
    void taken(room_item& sheet);
    void activate_button(bool on);
    void set_screen(std::string_view name, bool keep_flash = false);
    void flash_error(bool lasting);
    void wake();
    void sleep();
    void shake();
    void keep_copies();
    room_item* top_copy() const { return copies_.empty() ? nullptr : copies_.back().get(); }

    room_item& item_;
    std::vector<engine::ref<room_item>> copies_;   // in the tray, the top one last
    engine::ref<room_item> paper_on_;
    bool button_active_ = false;
    bool is_jammed_ = false;  // its tray is full, until somebody takes a sheet
    engine::play_id sound_;
};

copier::copier(room_item& item) : item_(item) {
    item.on_touch = [this](const item_event& event) { touched(event); };
    item.open = [this](bool on, bool silent) { open(on, silent); };
    item.cant_insert = [this] { return item_.is_opened != true || paper_on_; };
    item.before_insert = [this](room_item& sheet) { paper_on_ = sheet; };
    item.on_insert = [] { return insert_place{.drop_easing = engine::easings::out_sine, .drop_time = 200}; };
    item.on_remove = [this](room_item& sheet) {
        if (paper_on_ == &sheet) paper_on_ = nullptr;
        else taken(sheet);
    };
    item.replays["force_print"] = replay::from([this](const engine::json& kinds) { restore_copies(kinds); });
    item.part("copies_touch").touchable = false;
    open(false, true);
}

void copier::touched(const item_event& event) {
    if (is_lift(event) && !event.ended() && event.part == item_.item("copies_touch") && top_copy()) {
        top_copy()->handed_out = true;
        return engine::touch::hand_on(event, *top_copy());
    }
    if (!event.ended()) return;
    if (item_.is_focus == item_.item("top")) open(item_.is_opened != true, false);
    if (item_.is_focus == item_.item("button") && !button_active_) copy();
}

void copier::open(bool on, bool silent) {
    item_.is_opened = on;
    turn_door(item_, {.opened = {"top_opened"}, .closed = {"top_closed"}}, on, silent);
    if (!silent) sounds::play_sound(on ? "fotocopy_lid_open" : "fotocopy_lid_close");
    item_.remember("open", on);
}

void copier::copy() {
    sounds::stop_play_sound(sound_, "fotocopy_on");
    activate_button(true);
    wake();
    light_plate();
    item_.create_timer("copy_paper", 1000, [this] { finish_copy(); });
}

void copier::light_plate() {
    auto& plate = item_.part("plate_on");
    plate.visible = true;
    plate.alpha = 0;
    auto fade_out = [this, &plate] {
        item_.create_transition("plate", plate, {.alpha = 0, .time = 250, .on_complete = [this] {
                                                     if (!is_jammed_) activate_button(false);
                                                 }});
    };
    auto pulse = [this, &plate, fade_out] {
        item_.create_transition("plate", plate, {.alpha = 0.93f, .time = 200, .shape = engine::easings::continuous_loop,
                                                 .iterations = 5, .on_complete = fade_out});
    };
    item_.create_transition("plate", plate, {.alpha = 1, .time = 250, .on_complete = pulse});
}

void copier::finish_copy() {
    if (item_.room_ref->counters["paper"] > papers_in_room) return flash_error(false);  // until some are shredded
    if (int(copies_.size()) < tray_holds) return paper_out(copy_kind(), false);
    is_jammed_ = true;
    flash_error(true);
    shake();
}

std::string copier::copy_kind() const {
    return paper_on_ ? paper_on_->properties.value("paper_copy", blank) : blank;
}

void copier::paper_out(const std::string& kind, bool silent) {
    item_placement placement;
    placement.name = item_.room_ref->get_unique_idx(kind);
    placement.id = kind;
    placement.x = tray_x, placement.y = tray_y - sheet_thickness * float(copies_.size());
    placement.rotation = -90;
    placement.default_parent = {item_.idx, "paper"};
    room_item* sheet = item_.room_ref->add_item(placement, 0, silent);
    if (!sheet) return;
    sheet->dont_save_me = true;  // the copier remembers what it has
    copies_.push_back(*sheet);
    item_.part("copies_touch").touchable = true;
    if (silent) return;
    const float place = std::exchange(sheet->y, slot_y);
    sheet->create_transition("slide_out", *sheet, {.y = place, .time = 500, .shape = engine::easings::in_sine});
    keep_copies();
}

void copier::taken(room_item& sheet) {
    if (!std::erase_if(copies_, [&](const auto& copy) { return copy == &sheet; })) return;
    sheet.dont_save_me = false;
    sheet.cancel_transition("slide_out");
    keep_copies();
    item_.part("copies_touch").touchable = !copies_.empty();
    if (!std::exchange(is_jammed_, false)) return;
    wake();
    activate_button(false);
}

void copier::keep_copies() {
    std::vector<std::string> kinds;
    for (const auto& copy : copies_)
        if (copy) kinds.push_back(copy->id);
    item_.remember("force_print", kinds);
}

// Earlier files only know how many there were.
void copier::restore_copies(const engine::json& kinds) {
    const int count = kinds.is_array() ? int(kinds.size()) : kinds.get<int>();
    for (int k = 0; k < std::min(count, tray_holds); ++k) {
        const std::string kind = kinds.is_array() ? kinds[k].get<std::string>() : blank;
        if (item_definitions::of(item_.room_ref->room_name).knows(kind)) paper_out(kind, true);
    }
}

void copier::activate_button(bool on) {
    button_active_ = on;
    show_either(item_, on, "button_on", "button_off");
}

void copier::set_screen(std::string_view name, bool keep_flash) {
    if (!keep_flash) item_.cancel_timer("flash_error");
    item_.cancel_transition("screen");
    for (std::string_view screen : {"off", "on", "error"}) {
        auto& picture = item_.part("screen_" + std::string(screen));
        picture.visible = screen == name;
        picture.alpha = 1;
    }
}

void copier::flash_error(bool lasting) {
    sounds::stop_play_sound(sound_, "fotocopy_on_error");
    auto flash = [this, tick = 0]() mutable { set_screen(++tick % 2 ? "error" : "on", true); };
    item_.create_timer("flash_error", lasting ? 500 : 100, flash, lasting ? 0 : 7);
}

void copier::wake() {
    const bool slept = item_.part("screen_off").visible;  // or was about to
    auto& face = item_.part("screen_on");
    set_screen("on");
    if (slept) {
        face.alpha = 0;
        item_.create_transition("screen", face, {.alpha = 1, .time = 250, .shape = engine::easings::out_sine});
    }
    item_.create_timer("to_idle", 10000, [this] {
        if (!is_jammed_) sleep();
    });
}

void copier::sleep() {
    item_.part("screen_off").visible = true;
    item_.create_transition(
        "screen", item_.part(item_.part("screen_error").visible ? "screen_error" : "screen_on"),
        {.alpha = 0, .time = 250, .shape = engine::easings::out_sine, .on_complete = [this] { set_screen("off"); }});
}

void copier::shake() {
    item_.x = item_.params.x;
    item_.create_transition(
        "shake", item_,
        {.x = item_.x - 0.75f, .time = 100, .shape = engine::easings::continuous_loop, .iterations = 10});
}

}  // namespace

void add_copier_functions(room_item& item) { item.own<copier>(item); }

}  // namespace hall
