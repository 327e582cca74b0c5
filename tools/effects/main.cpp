// For those who draw effects: effects FILE.png NAME … makes a film strip of each, five moments on a wall of the hall.
// An effect flows as long as it likes; with a ! behind its name it bursts.
#include <iostream>

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"
#include "engine/files.hpp"
#include "engine/loop.hpp"
#include "engine/render/write_png.hpp"
#include "engine/render/painter.hpp"
#include "engine/render/surface.hpp"
#include "game/particles/lib_particles.hpp"
#include "game/particles/load.hpp"

namespace {

// Counted from the start of the effect, in ascending order, because film only ever steps forward.
// At 60 steps a second they fall after 9, 27, 54, 96 and 156 steps.
constexpr std::array moments{150, 450, 900, 1600, 2600};  // ms
constexpr float size = 108, pixels_per_point = 1.75f;
constexpr int strips_a_row = 2;

class sheet {
public:
    // A cell is 108 * 1.75 = 189 pixels square, so two strips of five make a row 1890 wide. Rows
    // round up: three strips need (3 + 1) / 2 = 2 rows, the last half empty.
    explicit sheet(int strips)
        : picture_(int(size * pixels_per_point) * int(moments.size()) * strips_a_row,
                   int(size * pixels_per_point) * ((strips + strips_a_row - 1) / strips_a_row)) {}

    void film(std::string name, int strip) {
        const bool burst = name.ends_with('!');
        if (burst) name.pop_back();
        auto& wall = engine::create<engine::group>();
        wall.x = 240, wall.y = 160;
        wall.add<engine::image>("rooms/hall/wall/lounge.png", 410, 186);
        auto& title = wall.add<engine::text>(name, engine::text_style{.size = 7, .tint = {0, 0, 0}});
        title.y = size / 2 - 6;
        auto& effect = wall.add<engine::group>();        // some particles go behind all others in their group
        lib_particles::preset(name, {.play = true, .one_shot = burst, .group = effect});
        // Counts steps over the whole strip and isn't reset per moment: the second picture takes
        // 18 steps more, not 27.
        int passed = 0;
        for (std::size_t i = 0; i < moments.size(); ++i) {
            for (; passed < moments[i] * 60 / 1000; ++passed) engine::loop::step();
            title.alpha = i == 0;
            // Strip 3 lands in columns 5 to 9 of row 1.
            draw(wall, float(i + moments.size() * std::size_t(strip % strips_a_row)), float(strip / strips_a_row));
        }
        // Strips share the loop and presets go by name, so this one ends before the next begins,
        // while its group still exists.
        lib_particles::preset(name, {.destroy = true});
        wall.remove();
    }
    bool save(const std::string& file) { return engine::write_png(file, picture_.pixels()).empty(); }

private:
    void draw(engine::group& wall, float column, float row) {
        const engine::point centre{(column + 0.5f) * size, (row + 0.5f) * size};
        // Scales points to pixels and shifts the wall's origin onto the middle of the cell: for
        // the first cell x = 240 gives 420 - 325.5 = 94.5, half of 189.
        engine::painter to(picture_.as_surface(), {pixels_per_point, 0, 0, pixels_per_point,
                                                   (centre.x - wall.x) * pixels_per_point,
                                                   (centre.y - wall.y) * pixels_per_point});
        // Half a point less on each side leaves a gap of one point between neighbouring cells.
        const float half = size / 2 - 0.5f;
        to.clip({wall.x - half, wall.y - half, wall.x + half, wall.y + half});
        to.draw(wall);
        to.unclip();
    }
    engine::drawn_texture picture_;
};

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) return std::cerr << "effects FILE.png NAME …\n", 1;
    const std::vector<std::string> names(arguments + 2, arguments + count);
    const auto folder = std::filesystem::temp_directory_path();
    engine::loop::start({.resources = "build/resources", .documents = folder, .temporary = folder, .caches = folder,
                         .window = false});
    particles::load();
    // An unknown name is only reported; it still gets its strip and doesn't change the exit code.
    for (const std::string& name : names)
        if (!engine::files::data("data/particles.json").contains(name.substr(0, name.find('!'))))
            std::cerr << "data/particles.json has no " << name << "\n";
    bool saved = false;
    {
        // The inner braces destroy the sheet and its texture before the loop stops.
        sheet all(int(names.size()));
        for (int i = 0; i < int(names.size()); ++i) all.film(names[std::size_t(i)], i);
        saved = all.save(arguments[1]);
    }
    engine::loop::stop();
    return saved ? 0 : 1;
}
