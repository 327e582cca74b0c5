/*
 * Builds a button from layers and keeps its picture in step with touches, its switch and its
 * countdown. The normal and the pressed look each have their own layer, of which one is visible at
 * a time; label changes go to both, so that changing looks never shows an old text. A touch first
 * settles the switch, then the look, and reaches the caller's handlers last. A countdown runs on a
 * timer that writes the label every second and ends itself.
 */
#include "game/popups/image_button.hpp"

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/popups/time_text.hpp"
#include "game/ui/ui_effects.hpp"

using engine::touch_phase;

image_button::image_button(image_button_params given) : params(std::move(given)) {
    name = params.name;
    x = params.x, y = params.y;
    // The badge's layer is made before those of the looks, so it lies behind them.
    add_icons(add_layer("behind"), "ad", params.ad_icon);
    // Both entries start as one look with the same layer. That is why set_state() hides first and
    // shows second: the other way round, a button without a pressed look would vanish.
    looks_[0] = looks_[1] = create_look("default", params.defaultFile, params.default_icon, false);
    // A pressed look is made as soon as one thing differs, and takes whatever isn't given from the
    // normal one. A button with just another label colour keeps its face and icons.
    if (!params.overFile.empty() || !params.over_icon.empty() || params.labelColor.over || params.shadowColor.over)
        looks_[1] = create_look("over", params.overFile.empty() ? params.defaultFile : params.overFile,
                                params.over_icon.empty() ? params.default_icon : params.over_icon, true);
    if (params.label && params.label_params.end_time) {
        // The timer has to exist before the first count, which cancels it if the moment is already
        // past. In that case time_ended_callback is called while the button is still being
        // constructed. The count made at once spares the label an empty first second.
        create_timer("countdown", 1000, [this] { count_down(); }, 0);
        count_down();
    } else if (params.label) {
        set_label(*params.label);
    }
    // Comes after the label is set, because the middle slice may take its width from the text.
    align();
    set_toggle_state(params.state);
    if (!params.no_touch) touch = [this](const engine::touch_event& e) { return on_touch(e); };
}

image_button::look image_button::create_look(const std::string& name, const button_face& face,
                                             const std::vector<image_def>& icons, bool over) {
    look made{.name = name, .layer = &add_layer(name)};
    create_face(made, face);
    add_icons(*made.layer, "ic_" + name, icons);
    // Of several icons the first is the one that the label is aligned with.
    made.icon = item(icons.size() == 1 ? "ic_" + name : "ic_" + name + "_1");
    if (params.label) create_label(made, over);
    return made;
}

// The end slices reach outwards from the middle one.
void image_button::create_face(look& of, const button_face& face) {
    if (!face.left) {
        if (face.image.empty()) return;
        add_item<engine::image>("bg_" + of.name, *of.layer, face.image, params.width, params.height);
        return;
    }
    const auto add = [&](const char* slice, const image_def& def) -> engine::picture& {
        auto& made = add_image(def, *of.layer);
        items[of.name + slice] = made;
        return dynamic_cast<engine::picture&>(made);
    };
    if (face.middle) add("_middle", *face.middle);
    // Anchored at its right edge, the left slice keeps touching the middle one at any width.
    add("_left", *face.left).anchor_x = 1;
    auto& right = add("_right", face.right ? *face.right : *face.left);
    // A mirrored left slice keeps its anchor of 1: the negative scale turns it over about that
    // edge, so it reaches to the right.
    right.anchor_x = face.right ? 0 : 1;
    if (!face.right) right.x_scale = -right.x_scale;
}

void image_button::create_label(look& of, bool over) {
    const auto& place = params.label_params;
    const auto add = [&](const char* item, const button_colours& colours, float x, float y) {
        // Without a colour of its own the pressed look uses the normal one.
        const auto tint = over ? colours.over.value_or(colours.normal) : colours.normal;
        auto& text = add_item<engine::text>(of.name + item, *of.layer, "", engine::text_style{
            .font = params.font, .size = params.fontSize, .tint = tint, .align = place.align});
        text.x = place.x_offset + x, text.y = place.y_offset + y;
        text.anchor_x = place.anchor_x, text.anchor_y = place.anchor_y;
        return &text;
    };
    // The shadow is added before the label so that it lies under it. Both are empty until
    // set_label() fills them.
    if (place.shadow) of.shadow = add("_label_shadow", params.shadowColor, place.shadow_x, place.shadow_y);
    of.label = add("_label", params.labelColor, 0, 0);
}

void image_button::add_icons(engine::group& to, const std::string& name, const std::vector<image_def>& icons) {
    // A single icon goes by the bare name, such as "ic_over"; two become "ic_over_1" and
    // "ic_over_2".
    for (std::size_t i = 0; i < icons.size(); ++i)
        items[icons.size() == 1 ? name : name + "_" + std::to_string(i + 1)] = add_image(icons[i], to);
}

void image_button::set_label(std::string text) {
    label = std::move(text);
    const auto& place = params.label_params;
    for (auto& look : looks_) {
        for (auto* words : {look.shadow, look.label}) {
            if (!words) continue;
            words->set(label);
            // The scale goes back to 1 before the text is fitted, so that the fitting for an
            // earlier, longer text doesn't carry over.
            words->set_scale(1);
            if (place.max_width > 0) lib_popups::set_max_width(*words, place.max_width, place.max_height);
        }
        if (!place.align_icon.empty()) align_icon(look);
    }
}

// Label and icon stand centred as one.
void image_button::align_icon(look& of) {
    if (!of.label || !of.icon) return;
    const auto& place = params.label_params;
    // Words 60 wide, an icon of 20 and a spacing of 3 make 83. With "left" the label goes to (60 -
    // 83) / 2 = -11.5 and the icon to (83 - 20) / 2 = 31.5, which leaves the gap of 3 between 18.5
    // and 21.5. The icon's scale is taken without its sign, since a mirrored one is just as wide.
    const float words = of.label->width() * of.label->x_scale, icon = of.icon->width() * std::abs(of.icon->x_scale);
    const float total = icon + words + place.icon_spacing, side = place.align_icon == "right" ? -1 : 1;
    of.label->x = side * (words - total) / 2;
    of.icon->x = side * (total - icon) / 2;
    if (of.shadow) of.shadow->x = of.label->x + place.shadow_x;
}

// The width comes from the argument, else from the params, else from the label, else it is 50, and
// it is never below min_width. A label 70 wide with a min_width of 90 gives a middle of 90 with
// the ends at -45 and 45. Looks without slices are passed over. set_label() doesn't call this, so
// a new text leaves the slices where they are.
void image_button::align(float width) {
    for (auto& look : looks_) {
        auto* left = item(look.name + "_left");
        if (!left) continue;
        float middle_width = width > 0 ? width : params.width;
        if (middle_width == 0) middle_width = look.label ? look.label->width() * look.label->x_scale : 50;
        middle_width = std::max(middle_width, params.min_width);
        if (auto* middle = item<engine::picture>(look.name + "_middle")) middle->w = middle_width;
        left->x = -middle_width / 2;
        // The right slice needs no test, as create_face() makes it whenever there is a left one.
        item(look.name + "_right")->x = middle_width / 2;
    }
}

// A started minute counts as a whole one where seconds aren't shown. A moment that is already past is the end, too.
void image_button::count_down() {
    const auto rest = std::max<std::int64_t>(params.label_params.end_time - engine::clock::calendar(), 0);
    // With 3661 seconds left and no seconds shown, (3661 + 59) / 60 = 62 minutes, which reads as 1
    // hour and 2 minutes. With seconds shown the division rounds down, because the rest is
    // displayed beside it.
    const auto minutes = params.label_params.show_seconds ? rest / 60 : (rest + 59) / 60;
    const auto text = params.label_params.show_seconds ? time_text({minutes % 60, rest % 60})
                                                       : time_text({minutes / 60, minutes % 60});
    // Sent at each count, also at the last one with a time_left of 0, before the label changes and
    // before the callback.
    engine::events::dispatch({"unlock_timer_event_" + params.kind + "_" + params.id,
                              {{"time_left", rest}, {"hours", minutes / 60}, {"minutes", minutes % 60},
                               {"seconds", rest % 60}, {"text", text}}});
    set_label(text);
    if (rest > 0) return;
    cancel_timer("countdown");
    ui_effects::bounce(*this, {.times = {250, 120, 80, 80, 80}, .scales = {1, 1.1f, 1, 1.1f, 1}});
    params.time_ended_callback();
}

// One that is disabled under a finger is let go.
void image_button::setEnabled(bool flag) {
    is_enabled_ = flag;
    if (!flag) set_state(toggle_state_);
}

// Both looks are the same one when a press changes nothing.
void image_button::set_state(bool over) { looks_[!over].layer->visible = false, looks_[over].layer->visible = true; }

void image_button::set_toggle_state(bool state) { set_state(toggle_state_ = state); }

bool image_button::on_touch(const engine::touch_event& e) {
    if (!is_enabled_) return false;
    if (!is_held(e)) return true;
    const bool scrolls = lets_scroll(e);
    // The switch flips before the look is chosen and before the handlers run, so a handler that
    // asks for the state gets the new one.
    if (is_tap(e) && params.is_toggle) toggle_state_ = !toggle_state_;
    // A press shows the opposite of the switch's state: one that is off looks pressed, one that is
    // on looks normal. After the tap the flipped state alone decides. A touch that turns into
    // scrolling takes the press back.
    set_state(toggle_state_ != (is_pressing(e) && !scrolls));

    if (params.onEvent && !params.onPress && !params.onRelease) {
        engine::touch_event heard = e;
        // The listener gets a copy marked as cancelled when the finger scrolls or is lifted
        // without a tap, so it can't take either for a press.
        if (scrolls || (is_lifted(e) && !is_tap(e))) heard.phase = touch_phase::cancelled;
        params.onEvent(heard);
    } else if (e.phase == touch_phase::began) {
        params.onPress(e);
    } else if (e.phase == touch_phase::moved) {
        if (!scrolls) params.onMove(e);
    } else if (is_tap(e)) {
        params.onRelease(e);
    }
    return true;
}

image_button& lib_popups::new_button(engine::group& in, image_button_params params) {
    return in.add<image_button>(std::move(params));
}
