#include "game/items/biologyroom/terrarium.hpp"

#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/common/tap_or_flick.hpp"
#include "game/items/common/window.hpp"
#include "game/rooms/room_object.hpp"

namespace biologyroom {

terrarium::terrarium(room_item& item) : item_(item) {
    for (const auto& [name, part] : item.items)
        at_first_[name] = {*part->parent(), part->x, part->y, part->rotation, part->x_scale, part->y_scale, part->alpha};
    on_tap_or_flick(item, [this] { next_stage(); });
    item.on_edit = [this](bool on) {
        if (!on) return;
        for (auto& [name, running] : item_.transitions) running.cancel();  // wherever the animal is
        for (auto& [name, running] : item_.timers) running.cancel();
        begin_anew();
    };
    item.post_create_next_frame = [this] { begin(); };
}

void terrarium::next_stage() {
    if (busy_) return;
    busy_ = true;
    evolve(++stage_);
}

void terrarium::begin_anew() {
    item_.cancel_transition();
    item_.cancel_timer();
    item_.fade_sound(100);
    for (const auto& [part, as] : at_first_) put_back(part);
    gone();
    begin();
}

void terrarium::gone() {
    if (window* out = window::in(*item_.room_ref)) out->release();
    stage_ = 1;
    busy_ = false;
}

void terrarium::put_back(std::string_view name) {
    const drawn& as = at_first_.find(name)->second;
    auto& part = item_.part(name);
    if (part.parent() != as.parent.get()) as.parent->insert(part);
    part.x = as.x, part.y = as.y;
    part.rotation = as.rotation;
    part.x_scale = as.x_scale, part.y_scale = as.y_scale;
    part.alpha = as.alpha;
}

void terrarium::move(std::string_view part, engine::transition_params how) {
    item_.create_transition(std::string(part) + " way", item_.part(part), std::move(how));
}

void terrarium::change(std::string_view part, engine::transition_params how) {
    item_.create_transition(std::string(part) + " look", item_.part(part), std::move(how));
}

void terrarium::fade(std::string_view part, float alpha, std::function<void()> then) {
    change(part, {.alpha = alpha, .time = 500, .on_complete = std::move(then)});
}

void terrarium::put(std::string_view part, engine::point at) {
    auto& object = item_.part(part);
    object.x = at.x, object.y = at.y;
}

window& terrarium::way_out() const {
    window* out = window::in(*item_.room_ref);
    if (!out) throw std::runtime_error("the animals of the terrarium leave through a window, and this room has none");
    return *out;
}

engine::point terrarium::place_of(window& out) const { return item_.to_local(out.outside().to_content({})); }

void add_terrarium_functions(room_item& item) {
    const std::string type = item.properties.value("terrarium_type", "");
    if (type == "butterfly") add_butterfly(item);
    else if (type == "frog") add_frog(item);
    else if (type == "jellyfish") add_jellyfish(item);
}

}  // namespace biologyroom
