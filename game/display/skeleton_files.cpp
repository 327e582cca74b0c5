/*
 * Reads atlases, skeletons and clips, and keeps what several skeletons can share. `reader` joins
 * an atlas to a scale, `read_skeleton` uses such a reader for the data, and `read_clips_from`
 * gives the finished skeleton a loader for clips it lacks. Atlases and readers stay in static
 * maps.
 */
#include "game/display/skeleton_files.hpp"

#include <map>

#include "engine/files.hpp"
#include "engine/guard.hpp"

namespace skeleton_files {

namespace {

// Returns the same record, not a copy, so it must outlive the use of the result.
const engine::json& checked(const engine::json& record, const std::string& path) {
    return record.is_null() ? throw skeletal::error("No such resource: " + path) : record;
}

}  // namespace

std::shared_ptr<const skeletal::atlas> texture_atlas(const std::string& module_path,
                                                     const skeletal::atlas::image_loader& load,
                                                     const std::string& file_path) {
    static std::map<std::string, std::shared_ptr<const skeletal::atlas>> preloaded;
    const std::string& name = file_path.empty() ? module_path : file_path;
    if (auto found = preloaded.find(name); found != preloaded.end()) return found->second;
    return skeletal::within(name, [&] {
        auto made = std::make_shared<skeletal::atlas>();
        if (!module_path.empty()) made->parselua(checked(engine::files::read_data(module_path + ".json"), module_path));
        else made->parse(engine::files::read(engine::files::folder::resources, file_path).value_or(""), load);
        // Stored only after parsing, so a read that threw is tried again next time.
        return preloaded[name] = made;
    });
}

std::shared_ptr<skeletal::skeleton_json> reader(const std::string& atlas, float scale) {
    static std::map<std::pair<std::string, float>, std::shared_ptr<skeletal::skeleton_json>> readers;
    // Scales 0.25 and 0.5 of one atlas make two readers over the same atlas. If loading throws,
    // the entry stays null and the next call fills it.
    auto& kept = readers[{atlas, scale}];
    if (!kept) {
        kept = std::make_shared<skeletal::skeleton_json>(texture_atlas(atlas));
        kept->scale = scale;
    }
    return kept;
}

std::shared_ptr<skeletal::skeleton_data> read_skeleton(skeletal::skeleton_json& reader, const std::string& path,
                                                       bool lazy) {
    // The game keeps the record: skins are read from it later.
    return skeletal::within(path, [&] {
        const engine::json& record = checked(engine::files::data(path + ".json"), path);
        // The pointer has no owner and so never deletes the record.
        return reader.readSkeletonData({std::shared_ptr<void>(), &record}, lazy);
    });
}

void read_clips_from(drawn_skeleton& of, std::shared_ptr<skeletal::skeleton_json> reader, std::string folder,
                     std::size_t store) {
    // The data is held by a bare pointer and must live as long as this loader can be called; the
    // reader is shared.
    of.state->load_missing = [data = of.data.get(), reader = std::move(reader), folder = std::move(folder),
                              store](std::string_view name) {
        const std::string path = folder + std::string(name);
        auto& clips = data->animations;
        if (const auto known = reader->clips.find(path); known != reader->clips.end()) {
            clips.push_back(known->second);
        } else {
            const engine::json record = engine::files::read_data(path + ".json");
            if (record.is_null()) return;  // reported by the engine
            try {
                skeletal::within(path, [&] { reader->readAnimation(record, name, *data); });
            } catch (const skeletal::error& problem) {
                return engine::report_error(problem.what());
            }
            // `readAnimation` has put the new clip last. One with deform lines is tied to this
            // skeleton's own skins, so it is kept out of the clips shared through the reader.
            const bool bends_own_skins = !clips.back()->deform_lines.empty();
            if (!bends_own_skins) reader->clips[path] = clips.back();
        }
        // The clips loaded earliest go first: with a `store` of 3, a fourth clip pushes out the
        // first.
        if (clips.size() > store) clips.erase(clips.begin(), clips.end() - static_cast<std::ptrdiff_t>(store));
    };
}

}  // namespace skeleton_files
