// Small skeletons for tests, written as JSON with single quotes.
#pragma once

#include <algorithm>
#include <memory>
#include <string>

#include <gmock/gmock.h>

#include "skeleton/animation_state.hpp"
#include "skeleton/skeleton_json.hpp"

namespace skeletal {

inline json quoted(std::string text) {
    std::replace(text.begin(), text.end(), '\'', '"');
    return json::parse(text);
}

// One page of 100 x 100 pixels with the images "box" (20 x 10 at 0, 0) and "lying" (20 x 10 at 50, 0, packed turned).
inline std::shared_ptr<const atlas> images() {
    auto made = std::make_shared<atlas>();
    made->parselua(quoted(R"({
        'pages': [{'width': 100, 'height': 100, 'texture': {'type': 'image', 'filename': 'images/page.png'}}],
        'regions': [{'name': 'box', 'page': 1, 'width': 20, 'height': 10, 'u2': 0.2, 'v2': 0.1},
                    {'name': 'turned', 'index': 'lying', 'page': 1, 'x': 50, 'width': 20, 'height': 10,
                     'u': 0.5, 'u2': 0.6, 'v2': 0.2, 'rotate': true}]})"));
    return made;
}

inline std::shared_ptr<skeleton_data> read(const std::string& text, bool lazy = false, float scale = 1) {
    auto reader = std::make_shared<skeleton_json>(images());
    reader->scale = scale;
    return reader->readSkeletonData(std::make_shared<json>(quoted(text)), lazy);
}

inline auto near(float x, float y, float within = 1e-3f) {
    using namespace testing;
    return AllOf(Field("x", &vec2::x, FloatNear(x, within)), Field("y", &vec2::y, FloatNear(y, within)));
}

inline void PrintTo(vec2 v, std::ostream* out) { *out << "(" << v.x << ", " << v.y << ")"; }

}  // namespace skeletal
