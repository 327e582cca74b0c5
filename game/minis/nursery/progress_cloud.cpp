/*
 * Shows a cloud whose colour rises behind a mask from one quarter to another. The steps run one
 * after the other, each started by the end of the one before: a wait, the cloud popping up, the
 * colour rising, and then either vanishing or the caller's callback. A cloud that isn't full
 * destroys itself at the end, so nobody may count on it after that.
 */
#include "game/minis/nursery/progress_cloud.hpp"

#include "engine/display/picture.hpp"
#include "engine/display/shapes.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/ui/lib_easings.hpp"
#include "game/ui/sparkle_trail.hpp"

namespace nursery {

namespace {
const std::string cloud_pictures = "images/rooms/biologyroom/";
constexpr float cloud_height = 55, empty_at = 76, full_at = 30;  // y of the colour's lower edge
// 0 quarters give 76, 1 gives 64.5, 2 give 53 and 4 give 30. Smaller is higher, so the colour
// rises as the number grows.
float level(int quarters) { return empty_at + (full_at - empty_at) * float(quarters) / 4; }
}  // namespace

progress_cloud::progress_cloud(int place) : place_(place) {
    // It stays a mere dot until fill lets it grow to its full size.
    set_scale(0.01f);
    add<engine::image>(cloud_pictures + "cloud_ui.png", 50.f, cloud_height);
    auto& filling = add<engine::group>();
    filling.mask = {.picture = cloud_pictures + "cloud_mask.png", .y = -1.3f};
    auto& colour = filling.add<engine::rectangle>(50.f, cloud_height);
    // With the anchor at the bottom, y is the lower edge, which is what level counts in. The
    // rectangle keeps its size and is only pushed up behind the mask.
    colour.anchor_y = 1;
    colour.tint = {248 / 255.f, 194 / 255.f, 25 / 255.f, 1};
    add<engine::image>(cloud_pictures + "cloud_map.png", 31.f, 26.f).y = -3;
    filling_ = filling, colour_ = colour;
}

void progress_cloud::fill(int before, int after, std::function<void()> full) {
    // Set before the wait, so that the cloud already shows the old level when it pops up.
    colour_->y = level(before);
    create_timer("appear", 1000, [this, before, after, full = std::move(full)] {
        create_transition("appear", *this, {.x_scale = 1, .y_scale = 1, .time = 250,
                                            .shape = lib_easings::myOutBounceSandwich,
                                            .on_complete = [this, before, after, full] { pour(before, after, full); }});
    });
}

void progress_cloud::pour(int before, int after, std::function<void()> full) {
    // The trail follows the upper edge of the colour, hence the height taken off: from one quarter
    // to two it goes from 64.5 - 55 = 9.5 to 53 - 55 = -2.
    add_item<sparkle_trail>("trail", *filling_, sparkle_trail_params{
        .name = "_MAP" + std::to_string(place_), .from = {0, level(before) - cloud_height},
        .to = {0, level(after) - cloud_height}, .rate = 20, .radius = 30});
    create_transition("fill", *colour_, {.y = level(after), .time = 2000, .shape = engine::easings::out_sine,
                                         .on_complete = [this, after, full = std::move(full)] {
                                             // Up to three quarters the cloud stays two seconds
                                             // more and goes. With the fourth it stays, and the
                                             // callback runs only now that the colour has arrived.
                                             if (after < 4) return create_timer("vanish", 2000, [this] { vanish(); });
                                             play_effect("small_stars", *this, {0, -5});
                                             sounds::play_sound("mini_glow");
                                             full();
                                         }});
}

void progress_cloud::vanish() {
    // The dust hangs on the parent at the cloud's place, so it neither fades and shrinks with the
    // cloud nor goes when the cloud is destroyed.
    play_effect("big_dust_particles", *parent(), {x, y});
    create_transition("vanish", *this, {.alpha = 0, .x_scale = 0.8f, .y_scale = 0.8f, .time = 250,
                                        .shape = engine::easings::out_sine, .on_complete = [this] { destroy(); }});
}

}  // namespace nursery
