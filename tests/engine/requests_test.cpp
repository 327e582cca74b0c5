#include "engine/requests.hpp"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <optional>
#include <thread>

#include "tests/engine/stepping.hpp"

using namespace engine;

namespace {

// Answers every request with the same text, and keeps what was asked.
class small_server {
public:
    explicit small_server(std::string text) : text_(std::move(text)), socket_(::socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in place{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof place;
        if (bind(socket_, reinterpret_cast<sockaddr*>(&place), size) || listen(socket_, 8)) throw std::runtime_error("no server");
        getsockname(socket_, reinterpret_cast<sockaddr*>(&place), &size);
        address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/";
        thread_ = std::thread([this] { serve(); });
    }
    ~small_server() {
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }

    std::string address;

private:
    void serve() {
        for (int caller; (caller = accept(socket_, nullptr, nullptr)) >= 0; close(caller)) {
            char asked[4096];
            if (read(caller, asked, sizeof asked) > 0 && write(caller, text_.data(), text_.size()) < 0) return;
        }
    }
    std::string text_;
    int socket_;
    std::thread thread_;
};

struct thing : mortal {};

class a_request : public stepping {
protected:
    void ask(const std::string& address) {
        asked = get(*owner, address, [this](const answer& with) { got = with; });
    }
    std::unique_ptr<thing> owner = std::make_unique<thing>();
    std::optional<answer> got;
    request asked;
};

TEST_F(a_request, gets_status_headers_and_body) {
    small_server server("HTTP/1.1 404 Gone\r\nContent-Type: image/png\r\nContent-Length: 5\r\n\r\nhello");
    ask(server.address);
    EXPECT_TRUE(asked.running());
    EXPECT_FALSE(got);  // never at once
    run(1000);
    ASSERT_TRUE(got);
    EXPECT_FALSE(got->error);
    EXPECT_EQ(got->status, 404);
    EXPECT_EQ(got->body, "hello");
    EXPECT_EQ(got->header("content-type"), "image/png");
    EXPECT_FALSE(asked.running());
}

TEST_F(a_request, that_is_cancelled_or_has_lost_its_owner_is_not_answered) {
    small_server server("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
    ask(server.address);
    asked.cancel();
    run(300);
    ask(server.address);
    owner.reset();
    run(300);
    EXPECT_FALSE(got);
}

TEST_F(a_request, that_fails_says_so_once_and_quietly) {
    small_server broken_off("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhel");
    for (const std::string& address : std::vector<std::string>{broken_off.address, "http://example.com/", "http://127.0.0.1.example.com/",
                                                               "file:///etc/hostname", "not an address", ""}) {
        got.reset();
        ask(address);
        run(300);
        ASSERT_TRUE(got) << address;
        EXPECT_TRUE(got->error) << address;
        EXPECT_NE(got->body, "") << address;
    }
}

TEST(an_address, takes_any_value) { EXPECT_EQ(url_encoded("a b&c=d#ä~"), "a%20b%26c%3Dd%23%C3%A4~"); }

}  // namespace
