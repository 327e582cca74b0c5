// The 36 minis as designers describe them in "data/minis.json": egg, pictures, hatching time, how each looks, moves
// and sounds. Their ids run from 1; `minis_sequence` is the order in which they are offered to the player.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct mini_def {
    struct size {
        float width = 0, height = 0;
    };
    int mini_id = 0;
    std::string name;                      // "snowleopard"
    std::string path;                      // the folder of its pictures

    std::string egg;                       // the egg's picture …
    size egg_size;
    float incubator_scale = 1;             // … and its size in an incubator
    std::string egg_bg;                    // the glow behind it there
    size egg_bg_size;
    float egg_bg_x = 0, egg_bg_y = 0;
    std::int64_t hatching_duration = 43200;  // seconds

    size minimap, book;                    // of its pictures on the map and on the achievements pages
    int minimap_page_num = 1;
    std::string silhouette_name;           // whose silhouettes it has, when they aren't its own

    int skin = 1;                          // its number among the skins of the skeleton
    int clip_set = 1;                      // 2: birds; 3: dinosaurs with short arms, who share the rest of set 1
    std::string voice;                     // the letter before its sounds

    // "images/minis/minis/m_snowleopard.png", and of what the player doesn't have yet "…_s.png"
    std::string map_picture() const { return path + "m_" + name + ".png"; }
    std::string book_picture() const { return path + "b_" + name + ".png"; }
    std::string map_silhouette() const { return silhouette("m_"); }
    std::string book_silhouette() const { return silhouette("b_"); }

private:
    std::string silhouette(const char* kind) const {
        return path + kind + (silhouette_name.empty() ? name + "_s" : silhouette_name) + ".png";
    }
};

namespace def_minis {
const std::vector<mini_def>& list();
const mini_def* find(int mini_id);         // null: there is none
const std::vector<int>& minis_sequence();  // ids
std::string get_log_name(int mini_id);     // "3 bluejay": its place in the sequence and its name; empty: there is none
}  // namespace def_minis
