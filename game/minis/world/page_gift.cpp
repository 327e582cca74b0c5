/*
 * Runs the gift through its states: a veil slides as the page fills, the full gift shakes until it
 * is touched, then it opens over a dark cover and its clothes come out. A further touch brings it
 * back to its page, and the next leads to the wardrobe. The state decides what a touch does, and
 * animation callbacks move it on. The reward is saved before the show starts, and a gift with a
 * saved reward is built as already collected.
 */
#include "game/minis/world/page_gift.hpp"

#include <algorithm>

#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/display/screen_cover.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/minis/world/gift_clothes.hpp"
#include "game/rooms/clothes.hpp"
#include "game/rooms/unlock_shine.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/meant_taps.hpp"
#include "game/ui/sparkle_trail.hpp"
#include "game/ui/ui_effects.hpp"

using namespace engine::easings;

namespace {

const std::string pictures = "images/minis/achievements/";
constexpr double gift_grows = 1500;           // ms
constexpr float shown_scale = 1.3f, shown_lower = 20;  // from its opening on

// Full shade up to 0.4, none from 0.7, and in between it fades: 0.55 gives 0.5.
float lid_shade(float fraction) { return std::clamp(1 - (fraction - 0.4f) / 0.3f, 0.0f, 1.0f); }

}  // namespace

// Layers come first, because box and veil are put into them. settle() comes last, as it removes
// parts made here and multiplies the scale set here.
page_gift::page_gift(int page) : page_(page), def_(world_data::pages().at(std::size_t(page - 1))) {
    set_scale(0.7f);
    for (auto name : {"back", "middle", "front"}) add_layer(name);
    add_box();
    add_veil();
    if (lib_database::get_mini_reward_status(page_) == true) settle();
}

// ---- what it is made of ----

void page_gift::add_box() {
    const auto add = [this](const char* name, const char* layer, const std::string& file) {
        add_item<engine::image>(name, *layers[layer], pictures + file + ".png", def_.shape.width, def_.shape.height);
    };
    const std::string& outline = def_.shape.pictures;
    add("gift_top_outline_shadow", "back", outline + "_top_outline_shadow");
    add("gift_bot_outline", "back", outline + "_bot_outline");
    add("gift_top_outline", "back", outline + "_top_outline");
    const std::string box = "gift0" + std::to_string(page_);
    add("gift_back", "middle", box + "_back");
    // Added between back and front of the box, so the clothes are hidden inside it.
    add_item<gift_clothes>("gift_contents", *layers["middle"], def_.gift);
    add("gift_front", "middle", box + "_front");
    add("gift_top", "middle", box + "_top");
    // The outlines are in another layer than the lid and front, so their position is copied each
    // frame, whatever transition moves the leaders.
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { follow_lid(); });
}

// Outlines lie under everything and move with what they surround.
void page_gift::follow_lid() {
    const auto follow = [this](const char* follower, const char* leader) {
        auto *to = item(follower), *from = item(leader);
        // After drop_box() these items are gone while the listener still runs, hence the check.
        if (to && from) to->x = from->x, to->y = from->y, to->rotation = from->rotation;
    };
    follow("gift_top_outline", "gift_top");
    follow("gift_top_outline_shadow", "gift_top");
    follow("gift_back", "gift_front");
    follow("gift_bot_outline", "gift_front");
}

void page_gift::add_veil() {
    auto& front = *layers["front"];
    // The mask cuts the sliding fill to the shape of the gift.
    front.mask.picture = pictures + def_.shape.pictures + "_mask.png";
    add_item<engine::image>("gift_fill", front, pictures + "gift_fill.png", 124.f, 148.f);
    add_item<engine::image>("gift_top_shadow", front, pictures + def_.shape.pictures + "_top_shadow.png",
                            def_.shape.width, def_.shape.height);
}

// ---- how full it is ----

// The lid comes out of the dark in the last third before it is reached.
void page_gift::show(float fraction) {
    // A collected gift has lost its veil in settle(), so the items below exist just while it
    // fills.
    if (state_ != state::filling) return;
    item("gift_fill")->y = lerp(def_.shape.fill_empty, def_.shape.fill_full, fraction);
    item("gift_top_shadow")->alpha = lid_shade(fraction);
    if (fraction >= 1) hint();
}

// Slides the veil from where it is to the new fraction. Nothing happens when it is there already
// or the gift is past filling.
void page_gift::fill(float fraction) {
    auto& veil = *item<engine::picture>("gift_fill");
    const float to = lerp(def_.shape.fill_empty, def_.shape.fill_full, fraction), edge = veil.h / 2;
    if (state_ != state::filling || to == veil.y) return;
    // Set before the veil moves: touches during its way make the gift hop and can't open it yet.
    if (fraction >= 1) state_ = state::complete;
    // The sparkles follow the lower edge of the veil, half its height below y: 74 for a height of
    // 148.
    add_item<sparkle_trail>("trail", *this, sparkle_trail_params{
        .name = "_GIFT", .from = {0, veil.y + edge}, .to = {0, to + edge}, .time = gift_grows, .radius = 50});
    create_transition("shade", *item("gift_top_shadow"), {.alpha = lid_shade(fraction), .time = gift_grows});
    create_transition("fill", veil, {.y = to, .time = gift_grows, .on_complete = [this] {
        if (state_ == state::complete) hint();
    }});
}

// Shakes, waits a second and calls itself again until open() stops it. Each round sets the state
// to full.
void page_gift::hint() {
    state_ = state::full;
    ui_effects::shake(*this, {.angle = 1, .time_min = 100, .loops = 10, .callback = [this] {
        create_timer("hint", 1000, [this] { hint(); });
    }});
}

// Just the middle layer counts: box and clothes, without outlines and veil. Once the box is
// dropped, that leaves the clothes.
bool page_gift::touched(engine::point content) const { return layers.at("middle")->content_bounds().contains(content); }

void page_gift::touch_it() {
    // No return here: after the hop a complete gift ends at the check for filling below. So does
    // one that is opening, without a hop.
    if (state_ == state::complete)
        for (auto& [name, layer] : layers) hop(*layer);
    if (state_ == state::full) return open();
    if (state_ == state::open) return collect();
    if (state_ == state::collecting) return hop(*layers["middle"]);
    if (state_ == state::collected) return go_to_wardrobe();
    if (state_ != state::filling) return;
    services::lib_popups.show_popup("collect_minis", services::popup_params{.data = {{"icon", {
        {"name", "gift0" + std::to_string(page_)}, {"gift_type", def_.shape.name}, {"dir", pictures}}}}});
}

void page_gift::go_to_wardrobe() const {
    engine::json gift;
    // Keyed by the list that the type belongs to, so a list carries one id.
    for (const gift_piece& piece : def_.gift.pieces) gift[std::string(clothes::of(piece.type).list)] = piece.id;
    engine::scenes::set_variable("gift_clothes", gift);
    engine::scenes::set_variable("wish_def", {{"x", 350}});  // where the rack stands
    lib_ui::gotoScene_with_loading("scene_wardrobe");
}

// ---- the show ----

void page_gift::open() {
    // Comes first, so that another touch during the show doesn't open it twice.
    state_ = state::opening;
    // Status and clothes are saved together and before the show, so leaving in the middle of it
    // loses nothing.
    lib_database::in_one_write([this] {
        lib_database::set_mini_reward_status(page_, true);
        for (const gift_piece& piece : def_.gift.pieces)
            lib_database::save_owned_item("clothes", clothes::of(piece.type).list, piece.id);
    });
    utils::logEvent("mini_get_gift", {{"gift_page", std::to_string(page_) + " " + def_.gift.name}});
    // Must follow the saving: the book reads the reward status here to take the mark off the page.
    on_open();

    // A hint that went on would set the state back to full in the middle of the show.
    cancel_timer("hint");
    ui_effects::shake(*this, {.action = ui_effects::action::stop});
    rotation = 0;
    play_sound("main_prize");
    darken();
    // The gift grows to 1.3 times its size, is pressed to 110% width and 80% height of that, and
    // springs back. The lid pops as the spring back starts, not after it.
    const float size = x_scale * shown_scale;
    create_transition("squeeze", *this, {.y = y + shown_lower, .x_scale = size, .y_scale = size, .time = 1000,
                                         .shape = in_out_sine, .on_complete = [this, size] {
        create_transition("squeeze", *this, {.x_scale = size * 1.1f, .y_scale = size * 0.8f, .time = 250, .delay = 300,
                                             .shape = out_sine, .on_complete = [this, size] {
            create_transition("squeeze", *this, {.x_scale = size, .y_scale = size, .time = 200, .shape = out_sine});
            pop_lid();
        }});
    }});
}

// It opens over everything else, and a touch anywhere is meant for it.
void page_gift::darken() {
    // The cover goes into the interface, outside the page, and passes the start of a touch on to
    // touch_it(). It has to be hit-testable because it starts with alpha 0.
    engine::group& above = *lib_interface::interface->layers["buttons"];
    darkness_ = above.add<screen_cover>(engine::screen::visible_area());
    darkness_->tint = {0, 0, 0};
    darkness_->alpha = 0, darkness_->hit_testable = true;
    darkness_->touch = [this](const engine::touch_event& e) {
        if (e.phase == engine::touch_phase::began) touch_it();
        return true;
    };
    create_transition("darkness", *darkness_, {.alpha = 0.6f, .time = 1000});
    // Kept before the move, since collect() puts the gift back there. The gift is inserted after
    // the cover and so lies above it.
    home_ = parent();
    above.insert_in_place(*this);
}

void page_gift::pop_lid() {
    create_transition("lid", *item("gift_top"), {.y = -100, .time = 300, .delay = 50, .shape = out_sine,
                                                 .on_complete = [this] { bring_out(); }});
}

void page_gift::bring_out() {
    auto &lid = *item("gift_top"), &front = *item("gift_front");
    // Behind the clothes now, so that they pass in front of the lid.
    lid.to_back();
    create_transition("lid", lid, {.y = -250, .time = 1000, .delay = 900, .shape = in_sine});
    // Back and lower outline go down with the front through follow_lid(). Lid and front both take
    // 1900 ms with their delay, so the box is dropped when both are done.
    create_transition("front", front, {.y = 250, .time = 1000, .delay = 900, .shape = in_sine,
                                       .on_complete = [this] { drop_box(); }});

    auto& shine = add_item<unlock_shine>("shine", *layers["back"]);
    shine.start(true);
    shine.alpha = 0.6f;
    create_transition("shine", shine, {.alpha = 0.8f, .x_scale = 2, .y_scale = 2, .time = 1200, .delay = 1000});

    // Touches have no effect until the last piece has arrived.
    item<gift_clothes>("gift_contents")->come_out([this] { state_ = state::open; });
}

void page_gift::drop_box() {
    for (auto part : {"gift_top", "gift_front", "gift_back", "gift_top_outline", "gift_top_outline_shadow",
                      "gift_bot_outline", "gift_fill", "gift_top_shadow"})
        destroy_item(part);
}

// Takes the clothes back to the page while light and darkness fade, and outlines them as they will
// stay.
void page_gift::collect() {
    state_ = state::collecting;
    play_sound("main_prize_touch");
    create_transition("shine", *item("shine"), {.x_scale = 0.1f, .y_scale = 0.1f, .time = 800, .shape = in_back,
                                                .on_complete = [this] { destroy_item("shine"); }});
    create_transition("darkness", *darkness_, {.alpha = 0, .time = 1000, .delay = 300,
                                               .on_complete = [this] { darkness_->remove(); }});
    home_->insert_in_place(*this);
    constexpr double settling = 667;       // ms
    item<gift_clothes>("gift_contents")->outline(settling);
    // Until the outlines have grown and looked_at has passed, touches just make the clothes hop,
    // so a hasty second tap doesn't leave for the wardrobe.
    create_timer("collected", settling + looked_at, [this] { state_ = state::collected; });
}

// As it lies there at later visits.
void page_gift::settle() {
    // Repeats the end of the show without motion: the same shift and factor as in open(), so a
    // scale of 0.7 becomes 0.91.
    state_ = state::collected;
    drop_box();
    y += shown_lower;
    set_scale(x_scale * shown_scale);
    auto& clothes = *item<gift_clothes>("gift_contents");
    clothes.be_out();
    clothes.outline(0);
}

void page_gift::destroy() {
    // The cover is no child of the gift and would stay on the interface without this.
    if (darkness_) darkness_->remove();
    game_object::destroy();
}
