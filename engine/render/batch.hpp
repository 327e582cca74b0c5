// Triangles on their way to the graphics card. Those that follow each other and look alike go out in one draw call.
// Vertices are written straight into the card's buffer, in pixels of the surface.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/display/effect.hpp"
#include "engine/render/surface.hpp"
#include "engine/render/textures.hpp"

namespace engine {

struct vertex {
    float x, y, u, v;
    std::uint32_t tint;  // premultiplied RGBA; alpha 0 adds light
};

// A mask, or a clip that stands askew: shows what lies in its unit square, by the brightness of its picture.
struct cover {
    transform to_unit;  // from pixels
    texture_region picture;
    int below = -1;     // the cover that it lies in
};

// An effect with its values and the picture that it works on.
struct kernel_use {
    engine::effect effect;
    texture_region picture;
    std::array<float, 4> fill = {1, 1, 1, 1};  // colour of what is drawn in white
    bool operator==(const kernel_use&) const = default;
};

enum class blending : std::uint8_t { over, multiply, screen, erase };

// What the triangles of one draw call share.
struct look {
    texture* page = nullptr;
    std::array<std::int16_t, 4> window = {};  // x, y, width, height in pixels: nothing is drawn outside
    std::int16_t kernel = -1, cover = -1;     // numbers in the batch's lists
    blending blend = blending::over;
    bool operator==(const look&) const = default;
};

class batch {
public:
    explicit batch(const surface& target);
    ~batch();  // submits what is left
    batch(const batch&) = delete;

    struct space {
        vertex* vertices;
        std::uint16_t* indices;
        std::uint16_t first;  // number of the first vertex
    };
    // How everything looks that is added from now on.
    void use(const look& next) {
        if (next == look_) return;
        look_ = next;
        if (stream_) calls_.push_back({look_, index_count_});
    }
    // Room for vertices and indices, all of which the caller fills in.
    space add(int vertices, int indices) {
        if (vertex_count_ + vertices > most_vertices || index_count_ + indices > most_indices)
            make_room(vertices, indices);
        if (!stream_) begin();
        const space made = {vertices_ + vertex_count_, indices_ + index_count_, std::uint16_t(vertex_count_)};
        vertex_count_ += vertices, index_count_ += indices;
        return made;
    }

    void submit();

    static constexpr int most_vertices = 1 << 16, most_indices = 3 << 15;

    const surface target;
    std::vector<cover> covers;
    std::vector<kernel_use> kernels;

private:
    struct stream;
    struct call {
        look with;
        int first_index;
    };
    void begin();
    void make_room(int vertices, int indices);
    void apply(const look& with);

    look look_;
    stream* stream_ = nullptr;
    vertex* vertices_ = nullptr;
    std::uint16_t* indices_ = nullptr;
    int vertex_count_ = 0, index_count_ = 0;
    std::vector<call> calls_;
};

int draw_calls();  // since the program began

}  // namespace engine
