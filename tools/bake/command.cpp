/*
 * Starts a program with posix_spawnp, collects its standard output through a pipe and throws
 * unless it ends with exit code 0.
 */
#include "tools/bake/command.hpp"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <stdexcept>

extern char** environ;

namespace bake {

std::string run(const std::vector<std::string>& words) {
    std::vector<char*> arguments;
    std::string command;
    for (const std::string& word : words) {
        arguments.push_back(const_cast<char*>(word.c_str()));
        command += word + " ";
    }
    arguments.push_back(nullptr);

    int ends[2];
    // Without O_CLOEXEC, programs started at the same time by other threads could inherit the
    // writing end and hold this pipe open.
    if (pipe2(ends, O_CLOEXEC) != 0) throw std::runtime_error(command + "can't be started");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    pid_t child;
    const bool started = posix_spawnp(&child, arguments[0], &actions, nullptr, arguments.data(), environ) == 0;
    posix_spawn_file_actions_destroy(&actions);
    // As long as this copy of the writing end is open, the loop below never sees the end of the
    // output.
    close(ends[1]);

    std::string output;
    char part[4096];
    // Reading comes before waiting: a child facing a full pipe would never exit.
    for (ssize_t size; started && (size = ::read(ends[0], part, sizeof part)) > 0;) output.append(part, size);
    close(ends[0]);
    int status = -1;
    if (!started || waitpid(child, &status, 0) != child || status != 0) throw std::runtime_error(command + "failed");
    return output;
}

}  // namespace bake
