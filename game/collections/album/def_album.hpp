// What stands in the sticker album: its characters with three pages each, how a page is cut into nine pieces, the kinds
// of packets, and the places for fish. Designers keep it in "data/album.json"; everything there is counted from 1.
#pragma once

#include <string>
#include <vector>

#include "engine/events.hpp"
#include "engine/geometry.hpp"

namespace album {

inline const std::string pictures = "images/album/";
constexpr int characters = 9, pages = 3, pieces = 9;

struct album_character {
    std::string name, image, card_icon, bg_id, sound_id;
    int sort_index = 0;              // in the strip below the pages
    engine::colour bg_color;         // of its pages' empty places
};

struct piece_shape {
    float width = 0, height = 0, x = 0, y = 0;  // the piece's middle, from that of the page
};

struct tab_background {
    std::string fill, gradient;      // empty: none
};

struct packet_kind {
    std::string name, button;        // "packet_time", "button_time" …
    int cards = 0;
    float x = 0, y = 0;
};

struct aquarium_place {
    float x = 0, y = 0;
    bool mirrored = false, is_eel = false;
};

const album_character& character(int c_id);
const piece_shape& shape(int t_id);
engine::point page_size();
std::string page_picture(int c_id, int p_id);
const tab_background* background(const std::string& key);  // null: there is none
const std::vector<packet_kind>& packet_kinds();
const std::vector<aquarium_place>& aquarium_places();

}  // namespace album
