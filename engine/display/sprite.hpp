// A picture that plays frames of a sheet. Sheets are tables of frame rectangles baked beside their picture,
// sequences say which frames follow each other and how fast.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/display/picture.hpp"
#include "engine/events.hpp"
#include "engine/render/textures.hpp"

namespace engine {

struct image_sheet {
    struct frame {
        float x, y, width, height;  // points on the sheet's picture
        std::string name;
    };
    std::string picture;
    std::vector<frame> frames;
    std::vector<texture_region> regions;  // of the frames; empty when there is no such picture

    // {"frames": [{x, y, width, height, name?}]} or an even grid {"width", "height", "numFrames"};
    // nothing of both: the whole picture is the only frame.
    static std::shared_ptr<const image_sheet> from_json(std::string_view picture, const json& options);
    int index_of(std::string_view frame_name) const;  // from 1; 0: none
};

struct sprite_sequence {
    std::string name;
    std::vector<int> frames;      // from 1
    double time = 0;              // ms for one pass; 0: a step a frame
    int loop_count = 0;           // passes; 0: without end
    bool bounce = false;          // a pass goes there and back

    // {name, start, count} or {name, frames}, and time, loopCount, loopDirection
    static std::vector<sprite_sequence> from_json(const json& list);
};

class sprite : public picture {
public:
    sprite(std::shared_ptr<const image_sheet> sheet, std::vector<sprite_sequence> sequences);

    // began to play, next frame, first frame again, turned back at the last one, ended after its last pass
    enum class phase { began, next, loop, bounce, ended };
    callback<void(phase)> on_sprite;
    float time_scale = 1;

    void play();                               // from where it stands; from the start when it had ended
    void pause();
    bool playing() const { return playing_; }
    void set_sequence(std::string_view name);  // stands at its first frame; an unknown name is reported
    const std::string& sequence() const;
    void set_frame(int in_sequence);           // from 1
    int frame() const;
    int frame_count() const;

    const std::shared_ptr<const image_sheet>& sheet() const { return sheet_; }
    const std::vector<sprite_sequence>& sequences() const { return sequences_; }
    const char* kind() const override { return "sprite"; }

private:
    const sprite_sequence& now() const { return sequences_[current_]; }
    int frames_in_pass() const;
    void advance(double ms);
    void next();
    void show();
    void tell(phase what);

    std::shared_ptr<const image_sheet> sheet_;
    std::vector<sprite_sequence> sequences_;
    std::size_t current_ = 0;
    double elapsed_ = 0;             // ms since the present frame came up
    int position_ = 0, passes_ = 0;  // in the pass; passes that are over
    int shown_ = -1;                 // frame of the sheet
    bool playing_ = false;
};

}  // namespace engine
