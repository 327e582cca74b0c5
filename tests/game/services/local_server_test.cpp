// The developers' own server answers every address that the game knows, in a way that the game understands.
#include <csignal>
#include <cstdio>

#include <spawn.h>
#include <sys/wait.h>

#include "engine/requests.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/services/lib_remote_config.hpp"
#include "tests/game/windowless.hpp"

namespace {

// Ends with the test.
class local_server {
public:
    // Starts the server with its output led into a pipe and blocks until it has printed one line,
    // the options by which the game finds it.
    local_server() {
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("no pipe");
        posix_spawn_file_actions_t output;
        posix_spawn_file_actions_init(&output);
        posix_spawn_file_actions_adddup2(&output, ends[1], STDOUT_FILENO);
        const std::string program = paths::sources + "/tools/local_server/serve";
        const char* const arguments[] = {program.c_str(), "--port", "0", nullptr};
        posix_spawn(&process_, program.c_str(), &output, nullptr, const_cast<char**>(arguments), environ);
        posix_spawn_file_actions_destroy(&output);
        // This process has to give up its own writing end, or fgets would wait for ever on a
        // program that ends without printing a line.
        close(ends[1]);
        char line[1000] = {};
        if (FILE* const said = fdopen(ends[0], "r")) {
            if (!fgets(line, sizeof line, said)) line[0] = 0;
            // Closes the reading end of the pipe as well, since the stream has taken it over.
            fclose(said);
        }
        options = line;
    }
    ~local_server() {
        kill(process_, SIGTERM);
        // Collects the ended process, which would otherwise stay in the process table as a zombie.
        waitpid(process_, nullptr, 0);
    }
    std::string options;  // of the game: "--set network_mode=http:// --set 'hosts={…}'"

private:
    pid_t process_ = 0;
};

class the_local_server : public windowless {};

TEST_F(the_local_server, answers_all_that_the_game_asks) {
    start_engine();
    const local_server server;
    // Takes the text from the first opening to the first closing brace, both included, so the
    // hosts may hold no nested object. Without a line from the server there is no brace, and the
    // next check stops the test.
    const auto from = server.options.find('{'), to = server.options.find('}');
    ASSERT_NE(to, std::string::npos) << server.options;
    load_settings({.set = {{"network_mode", "http://"}, {"hosts", server.options.substr(from, to + 1 - from)}}});

    engine::mortal asker;
    std::map<std::string, engine::json> answers;
    const char* const all[] = {"/c/tavrin_rc.php?a=x", "/get_gdpr_config.php", "/ads/get_settings_v3.php", "/tavrin_xp.php?o=landscape",
                               "/tavrin_xp.php?ref=ref", "/tavrin_igxp.php?s=play", "/cooking_games/list.php", "/cooking_games/version.php"};
    for (const std::string address : all) {
        engine::get(asker, "http://" + tavrin_settings.hosts["config"] + address, [&answers, address](const engine::answer& got) {
            // A body that can't be decoded is kept as null: it counts as an answer, so the waiting
            // ends, and then fails the check for an object.
            if (got.status == 200) answers[address] = utils::decode(got.body).value_or(engine::json());
        });
    }
    // The game's time passes in steps of 20 ms, but the server needs real time: 500 pauses of 2 ms
    // give it at least a second.
    for (int i = 0; i < 500 && answers.size() < std::size(all); ++i) run(20), usleep(2000);
    for (const char* address : all) EXPECT_TRUE(answers[address].is_object()) << address;
    EXPECT_TRUE(answers["/get_gdpr_config.php"]["t"].is_string());
    EXPECT_EQ(answers["/ads/get_settings_v3.php"]["a"], tavrin_settings.more_games_app_id);
    lib_remote_config::parse_config(answers["/c/tavrin_rc.php?a=x"]);
    EXPECT_TRUE(tavrin_settings.show_crosspromo_icon);
    load_settings({});
}

}  // namespace
