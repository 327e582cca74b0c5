/*
 * Two handles keep copies of the game apart: a Unix datagram socket whose name is made from the
 * folder's device and inode, and a lock on the folder itself. Binding the name shows whether
 * another copy plays there; the lock then holds a newcomer back while a copy that has given up its
 * name through leave still runs. A copy that finds the name taken sends one byte to it, which the
 * owner collects in was_called.
 */
#include "engine/single_copy.hpp"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstddef>
#include <stdexcept>
#include <string>
#include <thread>
#include <utility>

namespace engine::single_copy {

namespace {
int door = -1;   // open while somebody plays here
int saves = -1;  // the folder, locked until all is in it

void shut(int& opened) {
    if (opened >= 0) close(std::exchange(opened, -1));
}

void wait_for_last(const std::filesystem::path& documents, std::chrono::milliseconds patience) {
    constexpr std::chrono::milliseconds pause{50};
    saves = open(documents.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Polls rather than blocks, so that it can give up: with a patience of 10 s it sleeps 200
    // times for 50 ms, then throws.
    for (auto waited = pause; flock(saves, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; waited += pause) {
        if (waited > patience) {
            leave(), shut(saves);
            throw std::runtime_error("The game that was played last is still being saved. Start it again in a moment.");
        }
        std::this_thread::sleep_for(pause);
    }
}
}  // namespace

void leave() { shut(door); }

bool claim(const std::filesystem::path& documents, std::chrono::milliseconds patience) {
    std::error_code failed;
    std::filesystem::create_directories(documents, failed);
    struct stat folder{};
    if (stat(documents.c_str(), &folder) != 0) return true;  // nothing can be kept there, so nothing is lost

    // A name that begins with a zero is no file: nothing is left over after a crash.
    const std::string name = "zenko_school " + std::to_string(folder.st_dev) + " " + std::to_string(folder.st_ino);
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    std::ranges::copy(name, address.sun_path + 1);
    const auto size = static_cast<socklen_t>(offsetof(sockaddr_un, sun_path) + 1 + name.size());
    const auto* at = reinterpret_cast<const sockaddr*>(&address);

    // An earlier claim of this process goes first, or bind would find our own name in use.
    leave();
    shut(saves);
    door = socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    if (bind(door, at, size) == 0 || errno != EADDRINUSE) return wait_for_last(documents, patience), true;
    // The one byte is the string's closing zero. An empty datagram would make recv return 0, which
    // was_called takes for silence.
    sendto(door, "", 1, 0, at, size);
    leave();
    return false;
}

bool was_called() {
    char knock;
    bool called = false;
    while (door >= 0 && recv(door, &knock, 1, 0) > 0) called = true;
    return called;
}

}  // namespace engine::single_copy
