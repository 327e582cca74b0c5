/*
 * Puts the saved state of the game and the recent log into a mail and tells the player where it
 * waits. The order matters: the files are brought up to date, then read into the body, and the log
 * is written before the mail that attaches it is composed.
 */
#include "game/frame/utils/developer_mail.hpp"

#include "engine/device.hpp"
#include "engine/files.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace utils {

namespace files = engine::files;

void send_data() {
    engine::events::dispatch({"system", {{"type", "applicationExit"}}});  // everybody writes their files

    std::string body = "Problem is: \nBUILD TIME: " + tavrin_settings.build_time + "\n" +
                       engine::device::description() + "\n\n";
    // A file that can't be read, such as that of a room never visited, is left out without a word;
    // the others follow under their names.
    for (const char* name : {"hall", "wardrobe", "artroom", "classroom", "musicroom", "cafeteria", "gym", "chemistryroom",
                             "biologyroom", "characters_data.json"})
        if (const auto content = files::read(files::folder::documents, name))
            body.append(name).append(" = \n").append(*content).append("\n\n");

    std::string log;
    for (const auto& line : print_stack()) log += line + '\n';
    // The mail refers to the log by this file name, so both places have to agree.
    files::write(files::folder::temporary, "logcat.txt", log);
    const std::string place = engine::device::compose_mail({{"to", tavrin_settings.developer_mail},
                                                            {"subject", "Zenko School Data"},
                                                            {"body", body},
                                                            {"attachments", engine::json::array({"logcat.txt"})}});
    engine::device::alert("The mail is written", "It waits to be sent in " + place, {"OK"}, [](int) {});
}

}  // namespace utils
