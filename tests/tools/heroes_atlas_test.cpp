/*
 * Checks both directions of heroes_atlas: region names split into two sorted lists, and two packer
 * texts merged into a record that parselua can read back.
 */
#include "tools/atlas/heroes_atlas.hpp"

#include <gtest/gtest.h>

#include "skeleton/atlas.hpp"

using nlohmann::json;

TEST(heroes_atlas, sorts_pictures_on_two_pages) {
    json atlas;
    // The names come unsorted, and 11/ isn't among the folders of the second page, so 11/x stays
    // on the first.
    for (const char* name : {"zenko/ear", "13/x", "12_over/hat", "11/x", "a_glow", "ice_frozen_2"}) atlas["regions"].push_back({{"name", name}});
    const auto [first, second] = heroes_atlas::page_lists(atlas);
    EXPECT_EQ(first, "11/x\nzenko/ear");
    EXPECT_EQ(second, "12_over/hat\n13/x\na_glow\nice_frozen_2");
}

TEST(heroes_atlas, of_two_texts_is_what_the_game_reads) {
    const auto text = [](const std::string& file, const std::string& region, const std::string& turned) {
        return "\n" + file + "\nsize: 64,32\nformat: RGBA8888\nfilter: Linear,Linear\nrepeat: none\n" + region + "\n  rotate: " + turned +
               "\n  xy: 8, 4\n  size: 16, 12\n  orig: 20, 14\n  offset: 1, 2\n  index: -1\n";
    };
    skeletal::atlas read;
    // Each name loses the prefix with its own page's number, so the regions are found under their
    // bare names.
    read.parselua(heroes_atlas::merged({text("one.png", "atlas_1/zenko/ear", "false"), text("two.png", "atlas_2/13/x", "true")}));
    const auto *ear = read.findRegion("zenko/ear"), *x = read.findRegion("13/x");
    ASSERT_TRUE(ear && x);
    EXPECT_EQ(ear->page->texture, "images/spine/one.png");
    EXPECT_EQ(x->page->texture, "images/spine/two.png");
    EXPECT_EQ(ear->u2, 24 / 64.f);
    // Turned, the image is as wide as its height: 8 + 12 = 20.
    EXPECT_EQ(x->u2, 20 / 64.f);         // it lies on its side
    EXPECT_EQ(x->degrees, 90);
    EXPECT_EQ(ear->originalWidth, 20);
    EXPECT_EQ(ear->offsetY, 2);
}
