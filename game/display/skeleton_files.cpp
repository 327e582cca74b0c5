#include "game/display/skeleton_files.hpp"

#include <map>

#include "engine/files.hpp"
#include "engine/guard.hpp"

namespace skeleton_files {

namespace {

// A record of the resources; the game keeps it, so whoever reads from it later still finds it.
std::shared_ptr<const engine::json> resource(const std::string& path) {
    const engine::json& record = engine::files::data(path + ".json");
    if (record.is_null()) throw skeletal::error("No such resource: " + path);
    return {std::shared_ptr<void>(), &record};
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
        if (!module_path.empty()) made->parselua(*resource(module_path));
        else made->parse(engine::files::read(engine::files::folder::resources, file_path).value_or(""), load);
        return preloaded[name] = made;
    });
}

std::shared_ptr<skeletal::skeleton_data> read_skeleton(skeletal::skeleton_json& reader, const std::string& path,
                                                       bool lazy) {
    return skeletal::within(path, [&] { return reader.readSkeletonData(resource(path), lazy); });
}

void read_clips_from(drawn_skeleton& of, std::shared_ptr<const skeletal::skeleton_json> reader, std::string folder,
                     std::size_t store) {
    of.state->load_missing = [data = of.data.get(), reader = std::move(reader), folder = std::move(folder),
                              store](std::string_view name) {
        std::string path = folder + std::string(name);
        const engine::json& record = engine::files::data(path + ".json");
        if (record.is_null()) return;  // reported by the engine
        auto& clips = data->animations;
        if (clips.size() >= store) clips.erase(clips.begin(), clips.end() - static_cast<std::ptrdiff_t>(store - 1));
        try {
            skeletal::within(path, [&] { reader->readAnimation(record, name, *data); });
        } catch (const skeletal::error& problem) {
            engine::report_error(problem.what());
        }
    };
}

}  // namespace skeleton_files
