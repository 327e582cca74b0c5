// A picture that plays frames of a sheet. Sheets are tables of frame rectangles baked beside their picture,
// sequences say which frames follow each other and how fast.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/display/picture.hpp"
#include "engine/events.hpp"

namespace engine {

struct image_sheet {
    struct frame {
        float x, y, width, height;  // points on the sheet's picture
        std::string name;
    };
    std::string picture;
    std::vector<frame> frames;

    // {"frames": [{x, y, width, height, name?}]} or an even grid {"width", "height", "numFrames"}
    static std::shared_ptr<const image_sheet> from_json(std::string_view picture, const json& options);
    int index_of(std::string_view frame_name) const;  // from 1; 0: none
};

struct sprite_sequence {
    std::string name;
    std::vector<int> frames;      // from 1
    double time = 0;              // ms for one pass; 0: a step a frame
    int loop_count = 0;           // 0: without end
    bool bounce = false;          // there and back

    // {name, start, count} or {name, frames}, and time, loopCount, loopDirection
    static std::vector<sprite_sequence> from_json(const json& list);
};

class sprite : public picture {
public:
    sprite(std::shared_ptr<const image_sheet> sheet, std::vector<sprite_sequence> sequences);

    enum class phase { began, next, loop, bounce, ended };
    std::function<void(phase)> on_sprite;
    float time_scale = 1;

    void play();
    void pause();
    bool playing() const { return playing_; }
    void set_sequence(std::string_view name);  // back to its first frame; an unknown name is reported
    const std::string& sequence() const;
    void set_frame(int in_sequence);           // from 1
    int frame() const;
    int frame_count() const;

    const std::shared_ptr<const image_sheet>& sheet() const { return sheet_; }
    void draw(painter& to) override;
    const char* kind() const override { return "sprite"; }

private:
    void advance(double ms);
    void show();

    std::shared_ptr<const image_sheet> sheet_;
    std::vector<sprite_sequence> sequences_;
    std::size_t current_ = 0;
    double elapsed_ = 0;
    int position_ = 0, passes_ = 0;
    bool playing_ = false;
};

}  // namespace engine
