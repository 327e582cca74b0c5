/*
 * Reads data/fonts.json when a font is first asked for, opens its faces with both FreeType and
 * HarfBuzz, and builds for each font name the list of faces to try in turn. The table owns the
 * faces; fonts only point to them. Nothing is taken out of its maps, so references from
 * find_font() stay good while unknown names are added.
 */
#include "engine/text/font.hpp"

#include <hb-ot.h>

#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "engine/files.hpp"
#include "engine/guard.hpp"

namespace engine {

namespace {

FT_Library library() {
    static const FT_Library instance = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return instance;
}

struct font_table {
    std::map<std::string, std::unique_ptr<font_face>, std::less<>> faces;
    std::map<std::string, font, std::less<>> fonts;

    font_table() {
        const json& data = files::data("data/fonts.json");
        if (!data.is_object()) {
            faces[""] = std::make_unique<font_face>(json{{"file", ""}});
            fonts[""] = {faces[""].get()};
            return;
        }
        for (const auto& [name, entry] : data.at("faces").items()) faces[name] = std::make_unique<font_face>(entry);
        fonts[""] = {};  // whatever has no font of its own is written all the same
        for (const auto& [name, first] : data.at("fonts").items()) fonts[name].push_back(faces.at(first).get());
        for (auto& [name, list] : fonts)
            for (const auto& next : data.at("fallback")) list.push_back(faces.at(next).get());
    }
};

}  // namespace

font_face::font_face(const json& entry) : thicker(entry.value("thicker", 0.f)), digits(entry.value("digits", 0.f)) {
    // Only the last part of the path counts: "a/b.ttf" is read from "fonts/b.ttf".
    const auto name = "fonts" / std::filesystem::path(entry.at("file").get<std::string>()).filename();
    const auto file = files::path(files::folder::resources, name.string());
    if (FT_New_Face(library(), file.c_str(), 0, &outlines) != 0) {
        // `shapes` stays null as well, so writes() answers false for every letter and the search
        // goes on to the next face.
        outlines = nullptr;
        report_error("The font " + name.string() + " can't be read");
        return;
    }
    hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
    hb_face_t* face = hb_face_create(blob, 0);
    shapes = hb_font_create(face);
    // The font holds its own reference to the face, and the face one to the blob.
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    hb_ot_font_set_funcs(shapes);
    // 1000 units to the em and a scale of 1.25 give 800, so everything measured by them comes out
    // a quarter larger.
    units = outlines->units_per_EM / entry.value("scale", 1.f);
    ascent = outlines->ascender / units;
    descent = -outlines->descender / units;
}

font_face::~font_face() {
    hb_font_destroy(shapes);
    FT_Done_Face(outlines);
}

bool font_face::writes(char32_t character) const {
    hb_codepoint_t glyph;
    return shapes && hb_font_get_nominal_glyph(shapes, character, &glyph);
}

const font& find_font(std::string_view name) {
    static font_table table;
    const auto found = table.fonts.find(name);
    if (found != table.fonts.end()) return found->second;
    report_error("There is no font \"" + std::string(name) + "\"");
    // Filed under the unknown name, so the next call finds it without a report.
    return table.fonts[std::string(name)] = table.fonts[""];
}

}  // namespace engine
