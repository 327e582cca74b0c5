/*
 * Plays the frames of a sheet by sequences. The constructor trims the sequences so that the
 * current one has at least one frame. `play` listens for the motion step, where `advance` collects
 * time and calls `next` for each frame that falls due; `next` moves `position_`, `show` turns it
 * into a region and a size, and `tell` reports it. `position_` counts places in a pass, which a
 * bounce can make longer than the list of frames. Listeners may change the sprite, so `tell` comes
 * last in its callers.
 */
#include "engine/display/sprite.hpp"

#include <algorithm>
#include <numeric>
#include <utility>

#include "engine/clock.hpp"
#include "engine/guard.hpp"

namespace engine {

namespace {
std::vector<int> counted(int from, int count) {
    // A negative count is taken as 0, since the cast would make a huge size of it.
    std::vector<int> frames(static_cast<std::size_t>(std::max(count, 0)));
    std::iota(frames.begin(), frames.end(), from);
    return frames;
}
}  // namespace

std::shared_ptr<const image_sheet> image_sheet::from_json(std::string_view picture, const json& options) {
    auto sheet = std::make_shared<image_sheet>();
    sheet->picture = picture;
    const texture_region* whole = find_picture(picture);
    const float full_width = whole ? whole->width : 0, full_height = whole ? whole->height : 0;

    if (options.is_object() && options.contains("frames")) {
        for (const json& frame : options["frames"]) {
            sheet->frames.push_back({frame.value("x", 0.f), frame.value("y", 0.f), frame.value("width", 0.f),
                                     frame.value("height", 0.f), frame.value("name", "")});
        }
    } else {
        const json grid = options.is_object() ? options : json::object();
        const float width = grid.value("width", full_width), height = grid.value("height", full_height);
        // The 0.01 saves a column when the division falls just short of a whole number. A picture
        // 256 wide with frames 64 wide has 4 columns, so `i` = 5 lies at x = 64 in the second row.
        const int columns = width > 0 ? std::max(1, static_cast<int>(full_width / width + 0.01f)) : 1;
        for (int i = 0; i < grid.value("numFrames", 1); ++i) {
            sheet->frames.push_back({static_cast<float>(i % columns) * width, static_cast<float>(i / columns) * height,
                                     width, height, ""});
        }
    }
    for (const frame& f : sheet->frames) {
        // Without the picture `regions` stays empty; otherwise it matches `frames` place by place,
        // as `show` needs it.
        if (whole) sheet->regions.push_back(cut(*whole, {f.x, f.y, f.x + f.width, f.y + f.height}));
    }
    return sheet;
}

int image_sheet::index_of(std::string_view frame_name) const {
    const auto found = std::ranges::find(frames, frame_name, &frame::name);
    return found == frames.end() ? 0 : static_cast<int>(found - frames.begin()) + 1;
}

std::vector<sprite_sequence> sprite_sequence::from_json(const json& list) {
    std::vector<sprite_sequence> sequences;
    for (const json& record : list.is_object() ? json::array({list}) : list) {
        sequences.push_back({record.value("name", ""),
                             record.contains("frames") ? record["frames"].get<std::vector<int>>()
                                                       : counted(record.value("start", 1), record.value("count", 1)),
                             record.value("time", 0.0), record.value("loopCount", 0),
                             record.value("loopDirection", "forward") == "bounce"});
    }
    return sequences;
}

sprite::sprite(std::shared_ptr<const image_sheet> sheet, std::vector<sprite_sequence> sequences)
    : picture(0, 0), sheet_(std::move(sheet)), sequences_(std::move(sequences)) {
    set_picture(sheet_->picture);
    const int count = static_cast<int>(sheet_->frames.size());
    // Frames that the sheet lacks go first, then the sequences this leaves empty: `set_frame`
    // clamps to 1..`frame_count()`, which needs at least one frame.
    for (auto& sequence : sequences_) {
        std::erase_if(sequence.frames, [&](int frame) { return frame < 1 || frame > count; });
    }
    std::erase_if(sequences_, [](auto& sequence) { return sequence.frames.empty(); });
    if (sequences_.empty()) sequences_.push_back({.name = "", .frames = counted(1, std::max(count, 1))});
    show();
}

void sprite::play() {
    if (playing_) return;
    if (now().loop_count > 0 && passes_ >= now().loop_count) set_frame(1);
    playing_ = true;
    events::each_frame(*this, events::moment::motion, [this] { advance(step_ms * time_scale); });
    tell(phase::began);
}

void sprite::pause() {
    if (std::exchange(playing_, false)) events::stop_each_frame(*this, events::moment::motion);
}

void sprite::set_sequence(std::string_view name) {
    const auto found = std::ranges::find(sequences_, name, &sprite_sequence::name);
    if (found == sequences_.end()) return report_error("no such sprite sequence: " + std::string(name));
    pause();
    current_ = static_cast<std::size_t>(found - sequences_.begin());
    set_frame(1);
}

const std::string& sprite::sequence() const { return now().name; }

void sprite::set_frame(int in_sequence) {
    position_ = std::clamp(in_sequence, 1, frame_count()) - 1;
    passes_ = 0;
    elapsed_ = 0;
    show();
}

// On a bounce the places after the last frame count back: 4 frames make 6 places, shown as 1, 2,
// 3, 4, 3, 2. Place 4 gives 2 * 4 - 2 - 4 = 2, which is frame 3.
int sprite::frame() const { return (position_ < frame_count() ? position_ : 2 * frame_count() - 2 - position_) + 1; }
int sprite::frame_count() const { return static_cast<int>(now().frames.size()); }
int sprite::frames_in_pass() const { return now().bounce ? std::max(1, 2 * frame_count() - 2) : frame_count(); }

void sprite::advance(double ms) {
    // Added steps may end a hair below the frame time; without this the frame would come a step
    // late.
    constexpr double rounding = 0.001;
    elapsed_ += ms;
    // Time left over is carried on: with steps of 20 ms and 50 ms a frame, the third step moves on
    // and keeps 10. Everything is read anew in each round, as a listener may have paused or ended
    // the sprite or changed its sequence.
    while (playing_ && alive()) {
        const double frame_time = now().time > 0 ? now().time / frames_in_pass() : step_ms;
        if (elapsed_ < frame_time - rounding) return;
        elapsed_ -= frame_time;
        next();
    }
}

void sprite::next() {
    if (position_ + 1 < frames_in_pass()) {
        ++position_;
        show();
        return tell(now().bounce && position_ == frame_count() - 1 ? phase::bounce : phase::next);
    }
    ++passes_;
    const bool ended = now().loop_count > 0 && passes_ >= now().loop_count;
    // Paused before it is told, so a listener that calls `play` at the end isn't stopped again.
    if (ended) pause();  // it stays at its last frame
    else position_ = 0, show();
    tell(ended ? phase::ended : phase::loop);
}

void sprite::show() {
    const int frame = now().frames[static_cast<std::size_t>(this->frame() - 1)] - 1;
    if (frame == shown_ || frame >= static_cast<int>(sheet_->frames.size())) return;
    const auto& fresh = sheet_->frames[static_cast<std::size_t>(frame)];
    if (shown_ < 0) {
        w = fresh.width, h = fresh.height;
    } else {  // whoever gave it another size means its scale
        // A frame 100 wide shown at 50, followed by one 80 wide, comes out at 40.
        const auto& old = sheet_->frames[static_cast<std::size_t>(shown_)];
        if (old.width > 0) w *= fresh.width / old.width;
        if (old.height > 0) h *= fresh.height / old.height;
    }
    shown_ = frame;
    // Points into the sheet, which `sheet_` keeps alive.
    region_ = sheet_->regions.empty() ? nullptr : &sheet_->regions[static_cast<std::size_t>(frame)];
}

void sprite::tell(phase what) {
    if (on_sprite) on_sprite(what);
}

}  // namespace engine
