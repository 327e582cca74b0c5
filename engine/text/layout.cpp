/*
 * Turns UTF-8 text into glyphs with places. lay_out() takes one paragraph at a time:
 * read_paragraph() cuts it into runs of one face, script and direction, break_lines() measures
 * these and chooses where lines end, and in_visual_order() puts the runs of a line from left to
 * right. Each part of a line is then shaped again for its glyphs, and they get their final places
 * once the widest line is known. Letters go by their index in the paragraph, which HarfBuzz hands
 * back as the cluster.
 */
#include "engine/text/layout.hpp"

#include <fribidi.h>
#include <hb.h>
#include <unilbrk.h>
#include <unistr.h>

#include <algorithm>
#include <memory>

#include "engine/display/text.hpp"

namespace engine {

namespace {

std::string language = "en";

// Letters in a row that are shaped together.
struct run {
    int begin, end;
    font_face* face;
    hb_script_t script;
    FriBidiLevel level;  // odd: from right to left
};

struct paragraph {
    std::u32string letters;
    std::vector<run> runs;     // in the order in which they are read
    std::vector<char> breaks;  // before which letters a line may end
};

std::vector<std::u32string> read_paragraphs(std::string_view utf8) {
    // Begins with one paragraph, so that empty text still gives a line, and a line feed at the end
    // gives one more, empty.
    std::vector<std::u32string> list(1);
    const auto* next = reinterpret_cast<const std::uint8_t*>(utf8.data());
    for (std::size_t left = utf8.size(); left > 0;) {
        ucs4_t letter;
        // Bytes that are no UTF-8 come out as U+FFFD and use up at least one byte, so the loop
        // ends.
        const int bytes = u8_mbtouc(&letter, next, left);
        next += bytes, left -= bytes;
        if (letter == '\n')
            list.emplace_back();
        else if (letter != '\r')
            list.back().push_back(letter);
    }
    return list;
}

bool is_blank(char32_t letter) { return letter == ' ' || letter == 0x3000; }

// Signs that belong to no script take that of the letters before them, or after them at the beginning.
std::vector<hb_script_t> find_scripts(const std::u32string& letters) {
    std::vector<hb_script_t> scripts;
    for (const char32_t letter : letters) {
        hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), letter);
        const bool none = script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED;
        // A sign with nothing before it stays invalid until the first real script is known: in "1
        // кг" the digit and the blank become Cyrillic. Text of signs alone, such as "12:30",
        // counts as Latin.
        scripts.push_back(!none ? script : scripts.empty() ? HB_SCRIPT_INVALID : scripts.back());
    }
    const auto first = std::ranges::find_if(scripts, [](auto script) { return script != HB_SCRIPT_INVALID; });
    std::fill(scripts.begin(), first, first == scripts.end() ? HB_SCRIPT_LATIN : *first);
    return scripts;
}

// One face for each word and script, so that no word mixes two: the first that can write it.
std::vector<font_face*> choose_faces(const std::u32string& letters, const std::vector<hb_script_t>& scripts,
                                     const font& with) {
    const auto can_write = [&](font_face* face, std::size_t begin, std::size_t end) {
        return std::all_of(letters.begin() + begin, letters.begin() + end, [&](char32_t letter) {
            // Format characters such as joiners leave no ink, so a face without them may still
            // write the word.
            return hb_unicode_general_category(hb_unicode_funcs_get_default(), letter) ==
                       HB_UNICODE_GENERAL_CATEGORY_FORMAT || face->writes(letter);
        });
    };
    std::vector<font_face*> faces;
    while (faces.size() < letters.size()) {
        const std::size_t begin = faces.size();
        std::size_t end = begin + 1;
        const bool blank = is_blank(letters[begin]);
        while (end < letters.size() && scripts[end] == scripts[begin] && is_blank(letters[end]) == blank) ++end;
        const auto face = std::ranges::find_if(with, [&](font_face* next) { return can_write(next, begin, end); });
        // When no face can write the whole piece, the first one takes it all the same.
        faces.insert(faces.end(), end - begin, face == with.end() ? with.front() : *face);
    }
    return faces;
}

paragraph read_paragraph(std::u32string letters, const font& with) {
    const int count = int(letters.size());
    paragraph made = {std::move(letters)};
    const auto* text = reinterpret_cast<const FriBidiChar*>(made.letters.data());
    std::vector<FriBidiCharType> types(count);
    std::vector<FriBidiBracketType> brackets(count);
    std::vector<FriBidiLevel> levels(count);
    fribidi_get_bidi_types(text, count, types.data());
    fribidi_get_bracket_types(text, count, types.data(), brackets.data());
    FriBidiParType direction = FRIBIDI_PAR_ON;  // that of its first letter
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data()))
        std::ranges::fill(levels, FriBidiLevel(0));  // out of memory

    const auto scripts = find_scripts(made.letters);
    const auto faces = choose_faces(made.letters, scripts, with);
    for (int i = 0; i < count; ++i) {
        // A run ends where face, script or level changes, since HarfBuzz shapes text of one font,
        // script and direction at a time.
        if (i > 0 && faces[i] == faces[i - 1] && scripts[i] == scripts[i - 1] && levels[i] == levels[i - 1])
            made.runs.back().end = i + 1;
        else
            made.runs.push_back({i, i + 1, faces[i], scripts[i], levels[i]});
    }
    made.breaks.resize(count);
    u32_possible_linebreaks(reinterpret_cast<const std::uint32_t*>(text), count, "UTF-8", made.breaks.data());
    return made;
}

struct free_buffer {
    void operator()(hb_buffer_t* buffer) const { hb_buffer_destroy(buffer); }
};

std::unique_ptr<hb_buffer_t, free_buffer> shape(const paragraph& from, const run& part) {
    std::unique_ptr<hb_buffer_t, free_buffer> buffer(hb_buffer_create());
    // The whole paragraph goes in with the part's range: letters at its ends are shaped with their
    // neighbours in view, as Arabic needs, and clusters count from the paragraph's start, which
    // measure() relies on.
    hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const std::uint32_t*>(from.letters.data()),
                        int(from.letters.size()), part.begin, part.end - part.begin);
    hb_buffer_set_direction(buffer.get(), part.level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_script(buffer.get(), part.script);
    hb_buffer_set_language(buffer.get(), hb_language_from_string(language.c_str(), -1));
    if (part.face->shapes) hb_shape(part.face->shapes, buffer.get(), nullptr, 0);
    return buffer;
}

// How far each letter moves on; the first of several that became one glyph has all of it.
std::vector<float> measure(const paragraph& from) {
    std::vector<float> widths(from.letters.size());
    for (const run& part : from.runs) {
        const auto shaped = shape(from, part);
        unsigned count;
        const auto* glyphs = hb_buffer_get_glyph_infos(shaped.get(), &count);
        const auto* places = hb_buffer_get_glyph_positions(shaped.get(), &count);
        // A ligature for "ffi" that is 800 units wide, at 1000 units, gives the first letter 0.8
        // and the others 0.
        for (unsigned i = 0; i < count; ++i) widths[glyphs[i].cluster] += places[i].x_advance / part.face->units;
    }
    return widths;
}

struct line {
    int begin, end;
    float width;  // without the blanks at its end
};

std::vector<line> break_lines(const paragraph& from, float wrap) {
    const auto widths = measure(from);
    const int count = int(widths.size());
    std::vector<line> lines;
    // An empty paragraph gets one line without letters, which keeps its height.
    for (int begin = 0; begin < count || lines.empty();) {
        line best = {begin, begin, 0};
        float width = 0, inked = 0;
        for (int i = begin; i < count; ++i) {
            if (i > begin && from.breaks[i] == UC_BREAK_POSSIBLE) best = {begin, i, inked};
            width += widths[i];
            if (!is_blank(from.letters[i])) {
                // Blanks don't push a line over its wrap; they hang over the end. The margin
                // absorbs rounding, and `i > begin` gives the line at least one letter, without
                // which the outer loop would stand still.
                if (wrap > 0 && width > wrap + 1e-3f && i > begin) {
                    if (best.end == begin) best = {begin, i, inked};  // a word wider than the line
                    break;
                }
                inked = width;
            }
            if (i == count - 1) best = {begin, count, inked};
        }
        if (best.end == begin) best = {begin, count, inked};  // nothing, or only blanks
        lines.push_back(best);
        begin = best.end;
    }
    return lines;
}

// The runs of a line as they stand from left to right.
std::vector<run> in_visual_order(const paragraph& from, const line& of) {
    std::vector<run> runs;
    for (run part : from.runs) {
        part.begin = std::max(part.begin, of.begin), part.end = std::min(part.end, of.end);
        if (part.begin < part.end) runs.push_back(part);
    }
    int highest = 0;
    for (const run& part : runs) highest = std::max<int>(highest, part.level);
    // From the highest level down, each stretch at that level or above is turned round. Runs A B C
    // D E with levels 0 1 2 1 0 become A D C B E. Letters inside a run aren't touched, as HarfBuzz
    // already gives those of odd levels from left to right.
    for (int level = highest; level > 0; --level) {
        for (auto begin = runs.begin(); begin != runs.end();) {
            begin = std::find_if(begin, runs.end(), [&](const run& part) { return part.level >= level; });
            const auto end = std::find_if(begin, runs.end(), [&](const run& part) { return part.level < level; });
            std::reverse(begin, end);
            begin = end;
        }
    }
    return runs;
}

}  // namespace

text_layout lay_out(std::string_view utf8, const font& with, float wrap, float aligned) {
    struct full_line {
        std::vector<placed_glyph> glyphs;
        float width;
    };
    std::vector<full_line> lines;
    for (auto& letters : read_paragraphs(utf8)) {
        const auto paragraph = read_paragraph(std::move(letters), with);
        for (line part : break_lines(paragraph, wrap)) {
            while (part.end > part.begin && is_blank(paragraph.letters[part.end - 1])) --part.end;
            auto& [glyphs, width] = lines.emplace_back(std::vector<placed_glyph>(), part.width);
            float x = 0;
            for (const run& part : in_visual_order(paragraph, part)) {
                const auto shaped = shape(paragraph, part);
                unsigned count;
                const auto* infos = hb_buffer_get_glyph_infos(shaped.get(), &count);
                const auto* places = hb_buffer_get_glyph_positions(shaped.get(), &count);
                const float units = part.face->units;
                for (unsigned i = 0; i < count; ++i) {
                    glyphs.push_back({part.face, infos[i].codepoint, x + places[i].x_offset / units,
                                      -places[i].y_offset / units});
                    x += places[i].x_advance / units;
                }
            }
            // Replaces the measured width: a part shaped by itself can differ from its share of
            // the run, as when a ligature is cut.
            width = x;
        }
    }
    text_layout made;
    // Only the first face sets the height of lines, so letters from a fallback don't push them
    // apart.
    const float ascent = with.front()->ascent, line_height = ascent + with.front()->descent;
    // The text is at least as wide as its wrap. With a wrap of 10, a centred line of 6 moves right
    // by 2.
    made.width = wrap;
    for (const auto& line : lines) made.width = std::max(made.width, line.width);
    for (auto& [glyphs, width] : lines) {
        for (auto& glyph : glyphs) {
            glyph.x += (made.width - width) * aligned;
            glyph.y += made.height + ascent;
            made.glyphs.push_back(glyph);
        }
        made.height += line_height;
    }
    return made;
}

// HarfBuzz can choose the forms of letters by this language; layouts made before keep theirs.
void set_text_language(std::string code) { language = code == "zh" ? "zh-hans" : std::move(code); }
const std::string& text_language() { return language; }

}  // namespace engine
