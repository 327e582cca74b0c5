// Writes files on another thread, one after the other, so that no picture waits for a disk. Newer content takes the place
// of what still waits for the same file; what can't be written is kept for the next try.
#pragma once

#include <condition_variable>
#include <deque>
#include <filesystem>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

namespace engine {

std::optional<std::string> read_file(const std::filesystem::path& file);  // none: it can't be read, errno says why

// How content gets into a file. Answers "", or what went wrong.
using writing = std::string (*)(const std::filesystem::path& file, std::string_view content);

// Whole on the disk before it takes the old one's place, so that a crash leaves one or the other.
std::string replace_file(const std::filesystem::path& file, std::string_view content);

// Beside a file that the game keeps stands the last one written: "hall.copy", "session.copy".
std::filesystem::path copy_of(std::filesystem::path file);

// To a name that nobody has yet: "hall.damaged", then "hall.damaged2", …
std::filesystem::path rename_damaged(const std::filesystem::path& file);

class file_writer {
public:
    void write(std::filesystem::path file, std::string content, writing how = replace_file);  // and then its copy
    std::optional<std::string> waiting(const std::filesystem::path& file);  // what will be in it
    void forget(const std::filesystem::path& file);                  // nothing that was asked for reaches it any more
    bool finish();                                                   // when everything has had its try; false: not all went
    bool try_again();                                                // false: nothing has failed
    std::vector<std::string> take_problems();                        // since the last call, one a file until it succeeds

private:
    struct task {
        std::filesystem::path file;
        std::string content;
        writing how;
        bool has_failed = false;
    };
    void start();                                                    // with what has failed before; that goes first
    void work();

    std::mutex mutex_;                                               // of all below
    std::condition_variable changed_;
    std::deque<task> tasks_, failed_;
    std::optional<task> running_;
    std::vector<std::string> problems_;
    bool working_ = false;
    std::jthread thread_;                                            // lives until there is nothing to do
};

}  // namespace engine
