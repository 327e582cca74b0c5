#include "engine/file_writer.hpp"

#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <iterator>
#include <system_error>
#include <utility>

namespace engine {

namespace fs = std::filesystem;

std::string replace_file(const fs::path& file, std::string_view content) {
    const fs::path fresh = file.string() + ".new";
    if (std::FILE* out = std::fopen(fresh.c_str(), "wb")) {
        const bool written = std::fwrite(content.data(), 1, content.size(), out) == content.size() &&
                             std::fflush(out) == 0 && fsync(fileno(out)) == 0;
        const bool closed = std::fclose(out) == 0;
        std::error_code none;
        if (fs::is_directory(file, none)) fs::rename(file, file.string() + ".damaged", none);
        if (written && closed && std::rename(fresh.c_str(), file.c_str()) == 0) return "";
    }
    const std::string problem = file.string() + ": " + std::generic_category().message(errno);
    unlink(fresh.c_str());  // what is half written takes room on a full disk
    return problem;
}

void file_writer::write(fs::path file, std::string content, writing how) {
    const std::lock_guard lock(mutex_);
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
    for (const auto* list : {&tasks_, &failed_})
        if (const auto found = std::ranges::find(*list, file, &task::file); found != list->end()) return found->content;
    return running_ && running_->file == file ? std::optional(running_->content) : std::nullopt;
}

void file_writer::forget(const fs::path& file) {
    std::unique_lock lock(mutex_);
    const auto is_it = [&](const task& task) { return task.file == file; };
    std::erase_if(tasks_, is_it);
    changed_.wait(lock, [&] { return !running_ || !is_it(*running_); });
    std::erase_if(failed_, is_it);
}

void file_writer::finish() {
    std::unique_lock lock(mutex_);
    start();
    changed_.wait(lock, [&] { return !working_; });
    thread_ = {};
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

void file_writer::start() {
    std::ranges::move(std::exchange(failed_, {}), std::back_inserter(tasks_));
    if (working_ || tasks_.empty()) return;
    working_ = true;
    thread_ = std::jthread([this] { work(); });
}

void file_writer::work() {
    std::unique_lock lock(mutex_);
    while (!tasks_.empty()) {
        running_ = std::move(tasks_.front());
        tasks_.pop_front();
        lock.unlock();
        std::string problem = running_->how(running_->file, running_->content);
        lock.lock();
        if (!problem.empty()) {
            if (!std::exchange(running_->has_failed, true)) problems_.push_back(std::move(problem));
            if (std::ranges::find(tasks_, running_->file, &task::file) == tasks_.end())  // else it is out of date
                failed_.push_back(std::move(*running_));
        }
        running_.reset();
        changed_.notify_all();
    }
    working_ = false;
    changed_.notify_all();
}

}  // namespace engine
