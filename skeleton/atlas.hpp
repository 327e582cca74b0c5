// Where each image of a skeleton lies on its page pictures. A baked table or a text in the published
// atlas format fills it; attachments find their regions in it by name.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include <nlohmann/json.hpp>

#include "skeleton/plane.hpp"

namespace skeletal {

using json = nlohmann::json;

struct atlas_page {
    std::string name;     // the file as the atlas gives it
    std::string texture;  // the picture to draw with
    int width = 0, height = 0;
    int minFilter = 0, magFilter = 0, uWrap = 0, vWrap = 0;  // carried for the tools
};

struct atlas_region {
    std::string name;
    std::shared_ptr<const atlas_page> page;
    float u = 0, v = 0, u2 = 0, v2 = 0;      // 0 to 1 on the page, v downwards
    int x = 0, y = 0, width = 0, height = 0; // pixels, as before any rotation
    int offsetX = 0, offsetY = 0;            // blank borders cut off at the left and at the bottom
    int originalWidth = 0, originalHeight = 0;
    int degrees = 0;                         // packed turned counterclockwise

    // From a place on the whole image, 0 to 1 and downwards, to the place on the page.
    vec2 on_page(vec2 of_image) const;
};

class atlas {
public:
    // The picture that a page file stands for.
    using image_loader = std::function<std::string(const std::string& page_name)>;

    std::vector<std::shared_ptr<const atlas_page>> pages;
    std::map<std::string, atlas_region, std::less<>> regions;

    const atlas_region* findRegion(std::string_view name) const;

    void parselua(const json& record);  // {"regions": […], "pages": […]}
    void parse(std::string_view text, const image_loader& load);
};

}  // namespace skeletal
