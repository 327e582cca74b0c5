// Each of the game's filter effects against the same picture computed on the processor.
#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/step.hpp"
#include "game/display/shaders/preload_shaders.hpp"
#include "tests/engine/test_pictures.hpp"

using namespace engine;

namespace {

using kernel = std::function<rgba(const pixels& from, float u, float v, float time)>;
using values = std::vector<std::pair<const char*, std::vector<float>>>;

constexpr float pi = 3.14159265359f;

// Rounds down and not towards zero, so negative coordinates wrap as well: -0.25 becomes 0.75.
float fract(float value) { return value - std::floor(value); }
// The weights add up to 1, so white gives 1.5; the result isn't clamped here.
float luminance(const rgba& c) { return 1.5f * (0.2126f * c[0] + 0.7152f * c[1] + 0.0722f * c[2]); }

// Draws the file through the named filter at the picture's own size and counts the pixels that
// stray from what the kernel computes, with a tolerance of 0.03. The pixels in from must be those
// of the file, since the kernel samples them in place of the texture.
int differing_with(const char* name, const values& parameters, const pixels& from, const char* file,
                   const kernel& expected) {
    preload_shaders::load();
    image picture(file);
    picture.effect = effect(std::string("filter.custom.") + name);
    for (const auto& [parameter, value] : parameters) picture.effect.set(parameter, value);
    // In seconds and read once, so the whole expected picture belongs to one moment, the one at
    // which the filter draws.
    const float time = float(clock::game_ms() / 1000);
    return differing(drawn(picture, from.width, from.height),
                     [&](float u, float v) { return expected(from, u, v, time); }, 0.03f);
}

int differing_colours(const char* name, const values& parameters, const kernel& expected) {
    return differing_with(name, parameters, test_pictures::colours, "colours.png", expected);
}

class a_filter : public testing::Test {
protected:
    a_filter() {
        clock::start(false);
        // Moves time away from zero, where a filter that ignored the time would pass unnoticed.
        for (int i = 0; i < 97; ++i) clock::step();
    }
};

TEST_F(a_filter, changes_colours) {
    EXPECT_EQ(differing_colours("grayscale", {}, [](auto& from, float u, float v, float) -> rgba {
        const rgba c = from.mixed(u, v);
        return {luminance(c), luminance(c), luminance(c), c[3]};
    }), 0);
    EXPECT_EQ(differing_colours("hue_overlay", {{"color", {1, 0, 0.5f}}, {"intensity", {0.7f}}},
                                [](auto& from, float u, float v, float) -> rgba {
        const rgba c = from.mixed(u, v);
        // An intensity of 0.7 keeps 0.3 of the pixel and adds 0.7 of its brightness in the overlay
        // colour. That colour has no green, so green is merely reduced.
        const float l = 1.11f * luminance(c) * 0.7f;
        return {c[0] * 0.3f + l, c[1] * 0.3f, c[2] * 0.3f + l * 0.5f, c[3]};
    }), 0);
    const values paint = {{"color1", {1, 0, 0, 1}}, {"color2", {0, 0, 1, 0.5f}}, {"rotation", {0.6f}}};
    EXPECT_EQ(differing_colours("gradient_fill", paint, [](auto& from, float u, float v, float) -> rgba {
        const rgba c = from.mixed(u, v);
        // The weight of the first colour, along a line turned by 0.6 radians about the centre. At
        // the centre it is 0.5, so red and blue are halved and alpha becomes 0.5 + 0.5 * 0.5 =
        // 0.75 of its value.
        const float g = -(u - 0.5f) * std::sin(0.6f) + (v - 0.5f) * std::cos(0.6f) + 0.5f;
        return {c[0] * g, 0, c[2] * (1 - g), c[3] * (g + (1 - g) * 0.5f)};
    }), 0);
}

TEST_F(a_filter, turns_the_hue) {
    const auto as_it_is = [](auto& from, float u, float v, float) { return from.mixed(u, v); };
    // Without parameters the filter must leave the picture alone.
    EXPECT_EQ(differing_colours("hue_brightness", {}, as_it_is), 0);
    const auto blue = [](auto&, float, float, float) -> rgba { return {0, 0, 1, 1}; };
    // The angle is in degrees, and a third of a turn takes pure red to pure blue.
    EXPECT_EQ(differing_with("hue_brightness", {{"angle", {120}}}, test_pictures::red, "red.png", blue), 0);
    const values darker = {{"intensity", {-0.2f}}};
    EXPECT_EQ(differing_colours("hue_brightness", darker, [](auto& from, float u, float v, float) -> rgba {
        const rgba c = from.mixed(u, v);
        // The change is scaled by alpha: a pixel at alpha 0.5 loses 0.1, and a clear one stays as
        // it is.
        return {c[0] - 0.2f * c[3], c[1] - 0.2f * c[3], c[2] - 0.2f * c[3], c[3]};
    }), 0);
}

TEST_F(a_filter, moves_like_a_wave) {
    // What sets one wave filter apart from another: how far it moves the picture along each axis,
    // and an optional strength that depends on height or time. The rest of the formula is shared.
    struct wave {
        const char* name;
        float across, down;
        std::function<float(float v, float time)> strength = [](float, float) { return 1.f; };
    };
    const float offset = 3;
    const values moved = {{"amount", {0.08f}}, {"intensity", {4}}, {"speed", {2}}, {"offset", {offset}}};
    // The last strength is 0.4 down to v 0.5, then shrinks, to 0.3 at 0.6 for instance, and is 0
    // from 0.72 on, where the picture stands still.
    for (const wave& w : {wave{"flag_shader", 0.75f, 0.1f}, wave{"flag_shader_h", 0.1f, 0.75f},
                          wave{"river_waves", 0.5f, 2.75f},
                          wave{"bubble_shader", 1, 1, [&](float, float time) { return std::sin(time + offset); }},
                          wave{"chemistry_water_shader", 0.1f, 0.75f,
                               [](float v, float) { return v < 0.72f ? std::min(0.9f - v, 0.4f) : 0; }}}) {
        SCOPED_TRACE(w.name);
        EXPECT_EQ(differing_colours(w.name, moved, [&](auto& from, float u, float v, float time) {
            const float phase = (time + offset) * 2, reach = 0.08f * w.strength(v, time);
            // The order matters: the shift down is computed from the u that has already moved. For
            // river_waves the reach is at most 0.08 * 0.5 = 0.04 across and 0.08 * 2.75 = 0.22
            // down.
            const float moved_u = u + std::sin(4 * v + phase) * reach * w.across;
            return from.mixed(moved_u, v + std::cos(4 * moved_u + phase) * reach * w.down);
        }), 0);
    }
}

TEST_F(a_filter, wraps_a_picture_around_a_sphere) {
    // A few pixels lie on the seam where the picture meets itself.
    for (const float on : {0.f, 1.f}) {
        // Switched off, the ball is turned by a fixed 0.4 * 0.5 = 0.2 of the picture; switched on,
        // it turns with time, and the offset is taken off.
        const values turned = {{"offset", {0.4f}}, {"is_on", {on}}};
        EXPECT_LE(differing_colours("ball", turned, [&](auto& from, float u, float v, float time) {
            const float x = 2 * u - 1, y = 2 * v - 1, d = std::hypot(x, y);
            // Inside the circle the picture is bent, with r going from 0 at the centre to 0.5 at
            // the rim. The corners outside are just shifted.
            if (d < 1) {
                const float r = std::asin(d) / pi, angle = std::atan2(y, x);
                u = r * std::cos(angle) * 0.9f + 0.5f, v = r * std::sin(angle) * 1.9f + 0.5f;
            }
            return from.mixed(fract(u + (on == 1 ? time - 0.4f : 0.4f) * 0.5f), fract(v));
        }), 60);
    }
    EXPECT_LE(differing_colours("disco", {}, [](auto& from, float u, float v, float time) {
        // Here y runs from -0.7 to -0.2, so the picture covers a strip of the sphere off its
        // middle, and dividing by 0.25 below stretches that strip back. Across, it slides by 0.07
        // of its width a second and wraps; down, it doesn't wrap.
        const float x = 2 * u - 1, y = 2 * v * 0.25f - 0.7f, d = std::hypot(x, y);
        const float r = std::atan2(d, std::sqrt(d * d + 2)) / pi * 3, angle = std::atan2(y, x);
        return from.mixed(fract(r * std::cos(angle) + 0.5f - time * 0.07f), (r * std::sin(angle) + 0.35f) / 0.25f);
    }), 60);
}

TEST_F(a_filter, draws_an_outline_and_a_shadow) {
    // Around the ring of 10 to 20 pixels: 3 of outline, and 4 below it the shadow.
    const auto look = [](float ignore_holes) {
        preload_shaders::load();
        image picture("ring.png");
        picture.effect = effect("filter.custom.outline");
        picture.effect.set("outline", 3.f);
        picture.effect.set("shadow", 4.f);
        // The size of the picture, which turns widths in pixels into texture coordinates.
        picture.effect.set("size", {64, 64});
        picture.effect.set("params", {ignore_holes, 1});
        return drawn(picture, 64, 64);
    };
    const pixels open = look(1), closed = look(0);
    for (const pixels& seen : {open, closed}) {
        EXPECT_EQ(seen.at(32, 32 - 15), (rgba{0, 0, 1, 1}));             // the ring itself
        // 22 from the centre lies between the ring's edge at 20 and the end of the outline at 23;
        // 25 is past it, and above the ring there is no shadow.
        EXPECT_EQ(seen.at(32, 32 - 22), (rgba{1, 1, 1, 1}));             // its outline
        EXPECT_EQ(seen.at(32, 32 - 25), (rgba{0, 0, 0, 0}));
        // Below the ring the shadow reaches from 23 to 27, at a quarter of full alpha, so 29 is
        // clear again.
        EXPECT_NEAR(seen.at(32, 32 + 25)[3], 0.25f, 0.01f);              // its shadow
        EXPECT_EQ(seen.at(32, 32 + 29), (rgba{0, 0, 0, 0}));
    }
    // 8 from the centre is inside the hole, 2 from the inner edge at 10 and so within reach of a 3
    // pixel outline. It is drawn there with a first parameter of 1 and left out with 0.
    EXPECT_EQ(open.at(32 + 8, 32), (rgba{1, 1, 1, 1}));
    EXPECT_EQ(closed.at(32 + 8, 32), (rgba{0, 0, 0, 0}));
}

}  // namespace
