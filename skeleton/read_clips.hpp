// Builds a clip from the published layout. Its keys tell how far the pose is from the setup pose;
// the clip keeps what the pose will be.
#pragma once

#include "skeleton/skeleton_json.hpp"

namespace skeletal {

class clip_reader {
public:
    clip_reader(float scale, const skeleton_data& into, clip& made) : scale_(scale), into_(into), made_(made) {}

    void read(const json& record);

private:
    // One number of a timeline's keys: the field, its value when absent, and how the setup value enters.
    enum class base { none, add, multiply };
    struct field {
        const char* name;
        float otherwise = 0;
        float scale = 1;
        base setup = base::none;
    };

    void read_slots(const json& slots);
    void read_bones(const json& bones);
    void read_constraints(const json& record);
    void read_deforms(const json& skins);
    void read_order(const json& keys);
    void read_events(const json& keys);

    void read_values(const json& keys, int place, std::initializer_list<field> fields, bool angle = false);
    void read_colours(const json& keys, int slot, const char* light, const char* dark);
    std::vector<std::uint16_t> read_offsets(const json& offsets) const;

    clip::line add_keys(const json& keys, bool curved);
    clip::value_line& add_line(const json& keys, int place, int width, bool curved = true);

    float scale_;
    const skeleton_data& into_;
    clip& made_;
};

}  // namespace skeletal
