// A page of the book, drawn only when it has changed: large to be coloured, or a detail of it in a little frame.
#pragma once

#include "engine/display/canvas.hpp"
#include "game/items/common/color_page.hpp"

namespace coloring {

struct detail {
    float size = color_page::size, scale = 1;    // of the cut-out, of the page in it
    engine::point offset = {};                   // of the page's middle
};

class page : public engine::snapshot {
public:
    page(int picture, const colored_page& colors, const detail& seen = {});
    void show(int region, const colored_region& state);
    color_page& content() const { return *content_; }
    const char* kind() const override { return "page"; }

private:
    engine::ref<color_page> content_;
};

}  // namespace coloring
