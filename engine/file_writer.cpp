/*
 * Writes files on a thread of its own and keeps what failed for another try. `write` queues a task
 * in `tasks_`, `start` makes sure that a thread runs, and `work` takes the tasks one by one,
 * putting those that fail into `failed_` until the next `start`. `mutex_` guards what is shared
 * with that thread, and `changed_` wakes whoever waits for a task or the thread to end.
 */
#include "engine/file_writer.hpp"

#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <iterator>
#include <memory>
#include <system_error>
#include <utility>

namespace engine {

namespace fs = std::filesystem;

namespace {

std::string in_words(const fs::path& file, int reason) {
    return file.string() + ": " + std::generic_category().message(reason);
}

// 0, or the reason why not.
int write_whole(const fs::path& file, std::string_view content) {
    std::FILE* out = std::fopen(file.c_str(), "wb");
    if (!out) return errno;
    const bool written = std::fwrite(content.data(), 1, content.size(), out) == content.size() &&
                         std::fflush(out) == 0 && fsync(fileno(out)) == 0;
    // Kept before `fclose`, which may change `errno`; a failure of `fclose` itself counts if
    // nothing failed earlier.
    const int reason = written ? 0 : errno;
    return std::fclose(out) == 0 || reason ? reason : errno;
}

std::string write_copy(const fs::path& file) {
    const auto written = read_file(file);
    return written ? replace_file(copy_of(file), *written) : in_words(file, errno);
}

}  // namespace

std::optional<std::string> read_file(const fs::path& file) {
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> in(std::fopen(file.c_str(), "rb"), std::fclose);
    if (!in) return {};
    std::string content;
    char part[16384];
    while (const std::size_t size = std::fread(part, 1, sizeof part, in.get())) content.append(part, size);
    return std::ferror(in.get()) ? std::nullopt : std::optional(std::move(content));
}

std::string replace_file(const fs::path& file, std::string_view content) {
    // Written beside the file and then renamed over it, so a failed write leaves the old content
    // in place.
    const fs::path fresh = file.string() + ".new";
    int reason = write_whole(fresh, content);
    std::error_code none;
    // A rename can't put a file over a directory, so one of that name is moved aside first.
    if (!reason && fs::is_directory(file, none)) rename_damaged(file);
    if (!reason && std::rename(fresh.c_str(), file.c_str()) != 0) reason = errno;
    if (!reason) return "";
    unlink(fresh.c_str());  // what is half written takes room on a full disk
    return in_words(file, reason);
}

fs::path copy_of(fs::path file) { return file.replace_extension(".copy"); }

fs::path rename_damaged(const fs::path& file) {
    std::error_code failed;
    fs::path aside = file.string() + ".damaged";
    for (int number = 2; fs::exists(fs::symlink_status(aside, failed)); ++number)
        aside = file.string() + ".damaged" + std::to_string(number);
    fs::rename(file, aside, failed);
    return aside;
}

void file_writer::write(fs::path file, std::string content, writing how) {
    const std::lock_guard lock(mutex_);
    // A waiting file has one task: newer content replaces the older and keeps its turn. A task
    // already being written is left alone, and the new one follows it.
    for (auto* list : {&tasks_, &failed_})
        if (const auto same = std::ranges::find(*list, file, &task::file); same != list->end()) {
            same->content = std::move(content), same->how = how;
            return start();
        }
    tasks_.push_back({std::move(file), std::move(content), how});
    start();
}

std::optional<std::string> file_writer::waiting(const fs::path& file) {
    const std::lock_guard lock(mutex_);
    // The lists come before `running_`, since a task queued while its file is being written is the
    // newer one.
    for (const auto* list : {&tasks_, &failed_})
        if (const auto found = std::ranges::find(*list, file, &task::file); found != list->end()) return found->content;
    return running_ && running_->file == file ? std::optional(running_->content) : std::nullopt;
}

void file_writer::forget(const fs::path& file) {
    std::unique_lock lock(mutex_);
    const auto is_it = [&](const task& task) { return task.file == file; };
    std::erase_if(tasks_, is_it);
    // The wait gives up the lock, and the running task may fail and land in `failed_`, so that
    // list is cleared afterwards.
    changed_.wait(lock, [&] { return !running_ || !is_it(*running_); });
    std::erase_if(failed_, is_it);
}

bool file_writer::finish() {
    std::unique_lock lock(mutex_);
    start();
    changed_.wait(lock, [&] { return !working_; });
    // Joins the thread. This can't block on the lock held here, as a thread that has cleared
    // `working_` and let go doesn't take it again.
    thread_ = {};
    return failed_.empty();
}

bool file_writer::try_again() {
    const std::lock_guard lock(mutex_);
    const bool has_failed = !failed_.empty();
    start();
    return has_failed;
}

std::vector<std::string> file_writer::take_problems() {
    const std::lock_guard lock(mutex_);
    return std::exchange(problems_, {});
}

// The caller holds `mutex_`. Failed tasks go ahead of the waiting ones, and a thread that is still
// working picks them up itself.
void file_writer::start() {
    std::ranges::move(std::exchange(tasks_, {}), std::back_inserter(failed_));
    tasks_ = std::exchange(failed_, {});
    if (working_ || tasks_.empty()) return;
    working_ = true;
    thread_ = std::jthread([this] { work(); });
}

void file_writer::work() {
    std::unique_lock lock(mutex_);
    while (!tasks_.empty()) {
        running_ = std::move(tasks_.front());
        tasks_.pop_front();
        // Unlocked while the disk works, so that `write` and `waiting` needn't wait for it.
        lock.unlock();
        std::string problem = running_->how(running_->file, running_->content);
        if (problem.empty()) problem = write_copy(running_->file);
        lock.lock();
        if (!problem.empty()) {
            // A task reports its first failure; further ones add no message.
            if (!std::exchange(running_->has_failed, true)) problems_.push_back(std::move(problem));
            if (std::ranges::find(tasks_, running_->file, &task::file) == tasks_.end())  // else it is out of date
                failed_.push_back(std::move(*running_));
        }
        running_.reset();
        changed_.notify_all();
    }
    // Still under the lock that saw `tasks_` empty; otherwise a task queued in between would find
    // `working_` set and get no thread.
    working_ = false;
    changed_.notify_all();
}

}  // namespace engine
