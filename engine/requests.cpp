/*
 * Runs HTTP requests on one curl multi handle without threads of its own. get makes a record,
 * which starts its transfer and sits in a list that owns it; the caller's handle only watches it.
 * Bytes move, and answers are handed out, when requests::deliver is called. A record is over as
 * soon as it has no owner, whether it was answered, cancelled or left behind, and deliver then
 * drops it from the list.
 */
#include "engine/requests.hpp"

#include <curl/curl.h>

#include <algorithm>
#include <vector>

#include "engine/guard.hpp"
#include "engine/names.hpp"
#include "engine/step.hpp"

namespace engine {

namespace {

constexpr std::size_t largest_body = 16 << 20;
// There is no limit on the whole transfer: a slow answer may take as long as it likes while at
// least a byte a second arrives.
constexpr long seconds_to_connect = 30, seconds_of_silence = 30;

// The comma keeps the order: curl's global setup has to come before the first handle, and the
// static runs both once.
CURLM* network() {
    static CURLM* const connections = (curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init());
    return connections;
}

// Read as the transfer itself reads it: what stands before an "@" is no host.
bool is_this_machine(const std::string& address) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
    char* host = nullptr;
    if (curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), 0) || curl_url_get(parts.get(), CURLUPART_HOST, &host, 0)) return false;
    const std::unique_ptr<char, decltype(&curl_free)> owned(host, curl_free);
    return host == std::string_view("localhost") || host == std::string_view("127.0.0.1");
}

std::string trimmed(std::string_view text) {
    const auto first = text.find_first_not_of(" \t\r\n"), last = text.find_last_not_of(" \t\r\n");
    return first == text.npos ? "" : std::string(text.substr(first, last - first + 1));
}

}  // namespace

// Curl keeps pointers to the record and to `problem`, so a record must stay where it was built;
// that is why it lives behind a shared_ptr.
struct request::record final : belonging {
    record(mortal& owner, const std::string& address, std::function<void(const answer&)> then)
        : belonging(owner), then(std::move(then)), connection(curl_easy_init()) {
        const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(connection, option, value); };
        const char* const allowed = is_this_machine(address) ? "http,https" : "https";
        set(CURLOPT_URL, address.c_str());
        set(CURLOPT_PROTOCOLS_STR, allowed);
        set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 5L);
        set(CURLOPT_CONNECTTIMEOUT, seconds_to_connect);
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, seconds_of_silence);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_ACCEPT_ENCODING, "");
        set(CURLOPT_ERRORBUFFER, problem);
        set(CURLOPT_WRITEFUNCTION, &take_body);
        set(CURLOPT_WRITEDATA, this);
        set(CURLOPT_HEADERFUNCTION, &take_header);
        set(CURLOPT_HEADERDATA, this);
        curl_multi_add_handle(network(), connection);
    }
    // The handle has to leave the multi handle before it is freed.
    ~record() override {
        curl_multi_remove_handle(network(), connection);
        curl_easy_cleanup(connection);
    }

    void end() { leave_owner(); }
    // Nothing to do here, as `over` looks at the owner itself.
    void owner_left() override {}
    bool over() const { return !owner(); }

    // A failure replaces the whole answer, so half a body or the headers of a broken transfer
    // don't get through. The record ends before `then` runs, so inside the callback `running`
    // already answers false.
    void finish(CURLcode result) {
        long status = 0;
        curl_easy_getinfo(connection, CURLINFO_RESPONSE_CODE, &status);
        got.status = int(status);
        if (result != CURLE_OK) got = {.error = true, .body = *problem ? problem : curl_easy_strerror(result)};
        end();
        guarded("request", [this] { then(got); });
    }

    // 0 or less than what came ends the transfer as an error.
    static std::size_t take_body(char* data, std::size_t, std::size_t size, void* to) {
        // The check comes before the append, so the body can't grow past 16 << 20 = 16777216
        // bytes; exactly that many are still accepted.
        auto& body = static_cast<record*>(to)->got.body;
        if (body.size() + size > largest_body) return 0;
        body.append(data, size);
        return size;
    }

    // Curl calls this once for each complete header line. Of two lines with the same name the
    // later one stays.
    static std::size_t take_header(char* data, std::size_t, std::size_t size, void* to) {
        const std::string_view line(data, size);
        auto& headers = static_cast<record*>(to)->got.headers;
        if (line.starts_with("HTTP/")) headers.clear();  // those of a redirection
        // Splits at the first colon only, so a value may hold more of them: "Content-Type:
        // text/html\r\n" is kept as "content-type" with "text/html". Status lines and the blank
        // line at the end normally have none and are passed over.
        if (const auto colon = line.find(':'); colon != line.npos)
            headers[lower_case(trimmed(line.substr(0, colon)))] = trimmed(line.substr(colon + 1));
        return size;
    }

    std::function<void(const answer&)> then;
    CURL* connection;
    char problem[CURL_ERROR_SIZE] = "";
    answer got;
};

namespace {
using request_records = std::vector<std::shared_ptr<request::record>>;
// Allocated and not freed, so leaving the program doesn't destroy records after curl's or other
// statics; end_all is what empties the list.
request_records& all_requests() {
    static auto& requests = *new request_records;
    return requests;
}
}  // namespace

// With an owner that is no longer alive nothing is sent, `then` is never called and the handle is
// empty.
request get(mortal& owner, const std::string& address, std::function<void(const answer&)> then) {
    request made;
    if (!owner.alive()) return made;
    const auto record = std::make_shared<request::record>(owner, address, std::move(then));
    made.record_ = record;
    all_requests().push_back(record);
    return made;
}

// Waits at most `patience_ms`, and only while a transfer is running; with 0 it takes what is there
// and returns. The second perform picks up what ended the wait.
void requests::deliver(double patience_ms) {
    if (all_requests().empty()) return;
    int running = 0;
    curl_multi_perform(network(), &running);
    if (running && patience_ms > 0) {
        curl_multi_poll(network(), nullptr, 0, int(patience_ms), nullptr);
        curl_multi_perform(network(), &running);
    }

    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(network(), &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        const auto found = std::ranges::find(all_requests(), message->easy_handle,
                                             [](auto& one) { return one->connection; });
        // A cancelled request stays in the list until the end of this call and may still complete,
        // so its answer is dropped here.
        if (found == all_requests().end() || (*found)->over()) continue;
        const auto answered = *found;  // the list may grow: an answer often starts the next request
        answered->finish(message->data.result);
    }
    // Erasing waits until the messages are read, because destroying a record takes its handle out
    // of the multi handle. This is also where a cancelled transfer really stops.
    std::erase_if(all_requests(), [](auto& one) { return one->over(); });
}

void requests::end_all() { all_requests().clear(); }

void request::cancel() {
    if (const auto record = record_.lock()) record->end();
}

bool request::running() const {
    const auto record = record_.lock();
    return record && !record->over();
}

// The lookup is exact and the names are stored in lower case, so "Content-Type" finds nothing.
std::string answer::header(const std::string& name) const {
    const auto found = headers.find(name);
    return found == headers.end() ? "" : found->second;
}

std::string url_encoded(std::string_view value) {
    constexpr std::string_view plain = "-_.~";
    constexpr char digits[] = "0123456789ABCDEF";
    std::string text;
    // Unsigned, so that bytes from 128 up give valid indices into `digits`. A space is 0x20 and
    // becomes "%20"; "/" and "&" are escaped as well, so this is for a single value and not for a
    // whole address.
    for (const unsigned char c : value) {
        if ((c < 128 && std::isalnum(c)) || plain.find(char(c)) != plain.npos) text += char(c);
        else text += {'%', digits[c >> 4], digits[c & 15]};
    }
    return text;
}

}  // namespace engine
