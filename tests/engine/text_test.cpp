/*
 * Lays out text in many languages and checks its glyphs, line breaks and sizes, and then the
 * pixels of a drawn letter. Most tests look at the layout alone, in units of the font size, so a
 * width times 20 is that of a text of size 20. The text language is shared by the whole program
 * and changes glyphs, line breaks and capitals, so whoever sets it must put "en" back for the
 * tests that follow.
 */
#include "engine/display/text.hpp"

#include <unistr.h>

#include "engine/text/layout.hpp"
#include "tests/engine/test_pictures.hpp"

using namespace engine;

namespace {

text_layout laid_out(std::string_view content, float wrap = 0, float aligned = 0) {
    return lay_out(content, find_font(""), wrap, aligned);
}

// The letters of each line, which must be one glyph each: "school school/school".
std::string broken(std::u32string_view content, float wrap, const char* language = "en") {
    set_text_language(language);
    std::string utf8, lines;
    std::vector<std::string> letters;
    for (const char32_t letter : content) {
        char bytes[6];
        // u8_uctomb answers how many bytes it wrote, which is the length of the string.
        letters.emplace_back(bytes, u8_uctomb(reinterpret_cast<std::uint8_t*>(bytes), letter, 6));
        utf8 += letters.back();
    }
    const auto layout = laid_out(utf8, wrap, 0.5f);
    std::size_t next = 0;
    // `i` counts glyphs and `next` letters. They part at a line's end, where the blank has no
    // glyph: in "Yes 24 hours" the fourth glyph is the 2, but the fourth letter is the blank,
    // which must be skipped.
    for (std::size_t i = 0; i < layout.glyphs.size(); ++i, ++next) {
        // A change of height between two glyphs is what marks a new line.
        if (i > 0 && layout.glyphs[i].y != layout.glyphs[i - 1].y) {
            lines += '/';
            if (letters[next] == " ") ++next;  // isn't drawn at a line's end
        }
        lines += letters[next];
    }
    set_text_language("en");
    return lines;
}

// Compares with the height of a single line, so it holds for any line spacing of the font.
int lines_of(const text_layout& layout) { return int(std::lround(layout.height / laid_out("x").height)); }

TEST(a_text, is_written_in_every_language_of_the_game) {
    for (const char* line : {"English", "简体中文", "Français", "한국어", "Polski żółć", "Română", "Русский ", "Türkçe ğışİ",
                             "Українська", "Tiếng Việt", "日本語", "العربية", "Čeština", "हिन्दी", "Norsk æøå", "12,5 %"}) {
        SCOPED_TRACE(line);
        const auto layout = laid_out(line);
        EXPECT_GT(layout.width, 0);
        // Glyph 0 is what a font gives for a letter it doesn't have.
        for (const auto& glyph : layout.glyphs) EXPECT_NE(glyph.glyph, 0u);
    }
}

TEST(a_text, shapes_its_letters) {
    EXPECT_LT(laid_out("क्षि").glyphs.size(), 4u);   // one syllable of four letters
    const auto arabic = laid_out("با 12");
    // Right to left, but the number in it from left to right: 1 2 (blank) alif beh.
    ASSERT_GE(arabic.glyphs.size(), 5u);
    const auto latin = laid_out("12");
    EXPECT_EQ(arabic.glyphs[0].glyph, latin.glyphs[0].glyph);
    EXPECT_EQ(arabic.glyphs[1].glyph, latin.glyphs[1].glyph);
    EXPECT_LT(arabic.glyphs[1].x, arabic.glyphs[4].x);

    // Chinese and Japanese share this code point but write it differently, so just the language
    // can choose the glyph.
    set_text_language("ja");
    const unsigned japanese = laid_out("直").glyphs[0].glyph;
    set_text_language("zh");
    EXPECT_NE(laid_out("直").glyphs[0].glyph, japanese);
    set_text_language("en");
}

TEST(a_text, breaks_its_lines) {
    const float word = laid_out("school").width;
    // 1.2 words leave no room for a second one, while 2.4 hold two and the blank between them.
    EXPECT_EQ(lines_of(laid_out("school school school", word * 1.2f)), 3);
    EXPECT_EQ(lines_of(laid_out("school school school", word * 2.4f)), 2);
    EXPECT_EQ(lines_of(laid_out("school\n\nschool")), 3);
    EXPECT_EQ(lines_of(laid_out("")), 1);
    EXPECT_EQ(lines_of(laid_out("schoolschool", word * 1.2f)), 2);  // no place to break, yet it must fit
    EXPECT_EQ(lines_of(laid_out("school     ", word * 1.01f)), 1);   // blanks at the end need no room
    EXPECT_EQ(lines_of(laid_out("8 + 3 = ")), 1);

    // Between any two Japanese letters, but no line begins with a full stop.
    const auto japanese = laid_out("おめでとう。", 5.2f);
    EXPECT_EQ(lines_of(japanese), 2);
    // Five of the six letters would fit in 5.2, but then the full stop would begin the second
    // line. So the letter before it moves down too, which leaves four.
    EXPECT_EQ(std::ranges::count(japanese.glyphs, japanese.glyphs[0].y, &placed_glyph::y), 4);

    const auto right = laid_out("school\nx", 0, 1);
    // Aligned by 1, the short last line ends at the right edge of the longest.
    EXPECT_NEAR(right.glyphs.back().x + laid_out("x").width, right.width, 0.001f);
}

TEST(a_text, ends_its_lines_where_a_reader_would) {
    const float wide = laid_out("You can play with it for").width;
    // The line has room up to "for", but filling it would leave "ever" alone on the second line.
    EXPECT_EQ(broken(U"You can play with it for ever", wide), "You can play/with it for ever");
    EXPECT_EQ(broken(U"It will be yours for 24 hours", wide), "It will be yours/for 24 hours");
    EXPECT_EQ(broken(U"Yes 24 hours", laid_out("24 hours").width), "Yes/24 hours");
    // Nine letters would fit, yet the break comes after five, where a phrase ends, and not within
    // the verb.
    EXPECT_EQ(broken(U"ブラウザで開きますか？", 9, "ja"), "ブラウザで/開きますか？");
    EXPECT_EQ(broken(U"ほんとうに おわる？", 7, "ja"), "ほんとうに/おわる？");
}

TEST(a_text, measures_itself) {
    text line("School", {.size = 20});
    const float width = line.width();
    EXPECT_NEAR(width, laid_out("School").width * 20, 0.01f);
    line.fit(width / 2);
    EXPECT_NEAR(line.x_scale, 0.5f, 0.001f);
    // The width is that of the text before scaling, so fitting again doesn't build on the last
    // result. Room to spare doesn't stretch the text, as the scale of 1 below shows.
    EXPECT_EQ(line.width(), width);
    line.fit(width * 2);
    EXPECT_EQ(line.x_scale, 1);
    line.set("School School");
    EXPECT_GT(line.width(), width * 2);
}

TEST(a_text, stands_still_while_it_counts) {
    const auto width = [](const char* time) { return text(time, {.font = "Riffic-Bold-Mono-Numbers.ttf"}).width(); };
    // Every digit takes the same room in this font, or a running clock would jitter.
    EXPECT_EQ(width("01:11"), width("47:40"));
}

TEST(a_text, is_drawn_where_it_measures) {
    text line("H", {.size = 40, .tint = {1, 0, 0, 1}});
    const pixels seen = drawn(line, 100, 100);
    // Starts inside out, so that the first pixel found sets all four sides.
    int left = 100, right = 0, top = 100, bottom = 0;
    for (int y = 0; y < 100; ++y) {
        for (int x = 0; x < 100; ++x) {
            if (seen.at(x, y)[3] < 0.5f) continue;
            left = std::min(left, x), right = std::max(right, x), top = std::min(top, y), bottom = std::max(bottom, y);
        }
    }
    // The origin is in the middle of pixels 0 to 99, so a centred letter has sides that add up to
    // 99, such as 40 and 59.
    EXPECT_NEAR(left + right, 99, 2);
    EXPECT_NEAR(top + bottom, 99, 4);
    EXPECT_NEAR(bottom - top, 40 * 0.74f, 2);  // the height of a capital with its stroke
    // Three pixels in from the left lies within the upright of the H, away from its soft edge.
    EXPECT_EQ(seen.at(left + 3, 50), (rgba{1, 0, 0, 1}));
}

TEST(upper_case, knows_every_script) {
    // The ß becomes two letters, so the result can be longer than what was given, and signs
    // without capitals stay as they are.
    EXPECT_EQ(upper_case("Straße, żółć, школа, 学校"), "STRASSE, ŻÓŁĆ, ШКОЛА, 学校");
    set_text_language("tr");
    EXPECT_EQ(upper_case("iyi"), "İYİ");
    set_text_language("en");
}

}  // namespace
