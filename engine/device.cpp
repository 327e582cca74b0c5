/*
 * Keeps the launch settings and the wish to exit, and hands addresses and mail to the desktop. An
 * address is recorded first and then given to a child process, which a repeating timer follows
 * until it ends. Mail becomes a folder of files named after the calendar's time. start() must come
 * first, as it sets the locale and decides whether addresses are really opened.
 */
#include "engine/device.hpp"

#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <ctime>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/recorder.hpp"
#include "engine/render/window.hpp"
#include "engine/timers.hpp"

namespace engine::device {

namespace {
std::string language;
bool simulated = false, recorded = false, closing = false;

// "de_AT.UTF-8" becomes "de-AT"; "C" says nothing.
std::string system_locale() {
    // The first variable that isn't empty decides, even if it is "C": LANG isn't asked after that.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(variable);
        if (!value || !*value) continue;
        std::string name = value;
        // Without a dot or an at sign the search gives the largest number, and min keeps the whole
        // name.
        name.resize(std::min(name.size(), name.find_first_of(".@")));
        std::ranges::replace(name, '_', '-');
        return name == "C" || name == "POSIX" ? "" : name;
    }
    return "";
}

// The opener may look for a browser for half a minute, or stay as long as that is open. So whoever still has the game
// before him after some seconds is told, and later nobody is.
void follow(pid_t opener, std::function<void()> failed, int looks = 25) {
    static mortal module;
    // 25 looks, 200 ms apart, make five seconds until the opener counts as late.
    start_timer(module, 200, [opener, failed = std::move(failed), looks] {
        int result = 0;
        // WNOHANG answers 0 while the child runs. Once it has ended, the same call collects it, so
        // no zombie stays behind.
        const bool goes_on = waitpid(opener, &result, WNOHANG) == 0;
        const bool is_late = goes_on && looks == 1 && window::in_front();
        if (failed && (is_late || (!goes_on && result != 0))) failed();
        // After the last counted look the callback is dropped, but the looking goes on at 1 so
        // that the child is still collected.
        if (goes_on) follow(opener, looks > 1 ? failed : nullptr, std::max(looks - 1, 1));
    });
}
}  // namespace

void start(std::string locale, bool simulator, bool recording) {
    language = locale.empty() ? system_locale() : std::move(locale);
    simulated = simulator;
    recorded = recording;
    closing = false;
}

std::string locale() { return language; }
bool simulator() { return simulated; }

std::string description() {
    utsname facts{};
    uname(&facts);
    return std::string(facts.sysname) + ' ' + facts.release + ' ' + facts.machine + ' ' + facts.nodename;
}

void open_address(const std::string& address, std::function<void()> failed) {
    record("global", "open_address", {{"address", address}});
    if (recorded) return;
    // The command takes writable characters, so both strings are copies that live until the spawn
    // returns. No shell is involved, and the address stays one argument.
    std::string program = "xdg-open", argument = address;
    char* const command[] = {program.data(), argument.data(), nullptr};
    pid_t opener = 0;
    if (posix_spawnp(&opener, command[0], nullptr, nullptr, command, environ) == 0) follow(opener, std::move(failed));
    else if (failed) failed();
}

std::string compose_mail(const json& mail) {
    record("global", "compose_mail", mail);
    // The text takes 25 characters and its end mark with a year of four digits.
    char time[32];
    const std::tm now = clock::local_time(clock::calendar());
    std::strftime(time, sizeof time, "mail/%Y-%m-%d %H.%M.%S/", &now);
    const std::string folder = time;
    const std::string head = "To: " + mail.value("to", "") + "\nSubject: " + mail.value("subject", "") + "\n\n";
    files::write(files::folder::documents, folder + "message.txt", head + mail.value("body", ""));
    for (const std::string name : mail.value("attachments", json::array())) {
        // An attachment that can't be read is left out, and the rest of the mail is still written.
        if (const auto content = files::read(files::folder::temporary, name)) {
            files::write(files::folder::documents, folder + name, *content);
        }
    }
    return files::path(files::folder::documents, folder);
}

// Only sets a flag, which stays until start() clears it.
void request_exit() { closing = true; }
bool exit_requested() { return closing; }

}  // namespace engine::device
