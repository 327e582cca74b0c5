/*
 * Tests web requests against a small server on this machine that gives prepared replies. The
 * fixture asks on behalf of an owner and stores the answer, which can arrive only while the test
 * lets time run. A test therefore asks, runs for a while and then looks at what has come, if
 * anything. Failures count as answers too, whereas a cancelled request or a dead owner leads to
 * none.
 */
#include "engine/requests.hpp"

#include <atomic>
#include <optional>

#include "tests/engine/small_server.hpp"
#include "tests/engine/stepping.hpp"

using namespace engine;

namespace {

std::function<std::string(const std::string&)> always(std::string reply) {
    return [reply](const std::string&) { return reply; };
}

struct thing : mortal {};

class a_request : public stepping {
protected:
    void ask(const std::string& address) {
        asked = get(*owner, address, [this](const answer& with) { got = with; });
    }
    // Held by pointer so that a test can destroy the owner while its request is under way.
    std::unique_ptr<thing> owner = std::make_unique<thing>();
    std::optional<answer> got;
    request asked;
};

TEST_F(a_request, gets_status_headers_and_body) {
    small_server server(always("HTTP/1.1 404 Gone\r\nContent-Type: image/png\r\nContent-Length: 5\r\n\r\nhello"));
    ask("http://" + server.host + "/");
    EXPECT_TRUE(asked.running());
    EXPECT_FALSE(got);  // never at once
    run(1000);
    ASSERT_TRUE(got);
    EXPECT_FALSE(got->error);
    // A status such as 404 is an ordinary answer, not an error.
    EXPECT_EQ(got->status, 404);
    EXPECT_EQ(got->body, "hello");
    EXPECT_EQ(got->header("content-type"), "image/png");
    EXPECT_FALSE(asked.running());
}

TEST_F(a_request, that_is_cancelled_or_has_lost_its_owner_is_not_answered) {
    small_server server(always("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"));
    ask("http://" + server.host + "/");
    asked.cancel();
    run(300);
    ask("http://" + server.host + "/");
    owner.reset();
    run(300);
    EXPECT_FALSE(got);
}

TEST_F(a_request, that_fails_says_so_once_and_quietly) {
    // Promises 100 bytes but sends 3, so the answer breaks off in the middle.
    small_server broken_off(always("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhel"));
    for (const std::string& address : std::vector<std::string>{"http://" + broken_off.host + "/", "file:///etc/hostname",
                                                               "not an address", ""}) {
        got.reset();
        ask(address);
        run(300);
        ASSERT_TRUE(got) << address;
        EXPECT_TRUE(got->error) << address;
        EXPECT_NE(got->body, "") << address;
    }
}

// 0.0.0.0 leads here, too, but isn't known as this machine.
TEST_F(a_request, that_is_not_encrypted_stays_on_this_machine) {
    // Atomic, so that the server may set it from another thread than the test's.
    std::atomic<bool> reached = false;
    small_server server([&](const std::string&) { return reached = true, small_server::ok("hello"); });
    const std::string elsewhere = "0.0.0.0" + server.host.substr(server.host.find(':')) + "/";
    // In the second address "localhost:80" is only the user part before the @, and the host is
    // what follows. A check that looks just at the beginning would let it through.
    for (const std::string& address : {"http://" + elsewhere, "http://localhost:80@" + elsewhere}) {
        got.reset();
        ask(address);
        run(300);
        EXPECT_TRUE(got && got->error) << address;
        EXPECT_FALSE(reached) << address;
    }
}

// The ä consists of two bytes in UTF-8, and each is escaped by itself. The ~ may stand in an
// address as it is.
TEST(an_address, takes_any_value) { EXPECT_EQ(url_encoded("a b&c=d#ä~"), "a%20b%26c%3Dd%23%C3%A4~"); }

}  // namespace
