// A server on this machine for tests: `answer` gets what was asked for ("/list.php?a=1") and gives the whole reply.
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <stdexcept>
#include <string>
#include <thread>

// Takes one caller after another on a thread of its own, so `answer` runs on that thread and not
// on the test's.
class small_server {
public:
    using reply = std::function<std::string(const std::string& asked)>;

    explicit small_server(reply answer) : answer_(std::move(answer)), socket_(::socket(AF_INET, SOCK_STREAM, 0)) {
        // Port 0 lets the system pick a free one, which getsockname then tells.
        sockaddr_in place{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof place;
        if (bind(socket_, reinterpret_cast<sockaddr*>(&place), size) || listen(socket_, 8)) throw std::runtime_error("no server");
        getsockname(socket_, reinterpret_cast<sockaddr*>(&place), &size);
        host = "127.0.0.1:" + std::to_string(ntohs(place.sin_port));
        // Comes last, when the socket listens and `host` is filled in.
        thread_ = std::thread([this] { serve(); });
    }
    ~small_server() {
        // Wakes the thread from accept, which then fails and ends the loop. The socket is closed
        // after the join, so the thread never uses a closed one.
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }

    // 200 with this body.
    static std::string ok(const std::string& body, const std::string& type = "application/json") {
        return "HTTP/1.1 200 OK\r\nContent-Type: " + type + "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
               "\r\n\r\n" + body;
    }

    std::string host;  // "127.0.0.1:40213"

private:
    void serve() {
        // The close belongs to the loop's step, so `continue` gets there too.
        for (int caller; (caller = accept(socket_, nullptr, nullptr)) >= 0; close(caller)) {
            char line[4096];
            const auto size = read(caller, line, sizeof line);
            if (size <= 0) continue;
            const std::string asked(line, std::size_t(size));
            // In "GET /list.php?a=1 HTTP/1.1" the spaces are at 3 and 17, so 13 characters are
            // taken from 4.
            const auto from = asked.find(' ') + 1;
            const std::string text = answer_(asked.substr(from, asked.find(' ', from) - from));
            for (std::size_t sent = 0; sent < text.size();) {
                // May take only a part of the text. Without the flag a caller that hung up would
                // end the program by SIGPIPE.
                const auto more = send(caller, text.data() + sent, text.size() - sent, MSG_NOSIGNAL);
                if (more <= 0) break;
                sent += std::size_t(more);
            }
        }
    }

    reply answer_;
    int socket_;
    std::thread thread_;
};
