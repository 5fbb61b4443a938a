#pragma once

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <map>
#include <mutex>
#include <string>
#include <thread>

namespace vaylorn {

/// A web server on the loopback address. "/silent" never answers, and "/endless" never stops.
class WebServer {
public:
    WebServer() {
        setenv("no_proxy", "127.0.0.1", 1);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        auto* const any = reinterpret_cast<sockaddr*>(&address);
        if (bind(_socket, any, size) || listen(_socket, 8) || getsockname(_socket, any, &size)) {
            throw std::runtime_error("there is no loopback address to listen on");
        }
        _port = ntohs(address.sin_port);
        _thread = std::thread([this] {
            for (int caller; (caller = accept(_socket, nullptr, nullptr)) >= 0; close(caller)) Answer(caller);
        });
    }
    ~WebServer() {
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        close(_socket);
    }

    std::string AddressOf(const std::string& path) const {
        return "http://127.0.0.1:" + std::to_string(_port) + path;
    }
    /// `head` is the status, and the header lines after it.
    void Serve(const std::string& path, const std::string& body, const std::string& head = "200 OK") {
        const std::lock_guard lock(_mutex);
        _answers[path] = "HTTP/1.0 " + head + "\r\n\r\n" + body;
    }

private:
    void Answer(int caller) {
        const auto say = [&](const std::string& bytes) {
            return send(caller, bytes.data(), bytes.size(), MSG_NOSIGNAL) > 0;
        };
        char request[4096] = {};
        if (recv(caller, request, sizeof request - 1, 0) <= 0) return;
        const auto asks = [&](const std::string& path) {
            return std::string_view(request).starts_with("GET " + path + " ");
        };
        if (asks("/silent")) {
            while (recv(caller, request, sizeof request, 0) > 0) continue;
            return;
        }
        if (asks("/endless")) {
            for (say("HTTP/1.0 200 OK\r\n\r\n"); say(std::string(4096, 'x'));) continue;
            return;
        }
        const std::lock_guard lock(_mutex);
        const auto found = std::ranges::find_if(_answers, [&](const auto& one) { return asks(one.first); });
        say(found == _answers.end() ? "HTTP/1.0 404 Not Found\r\n\r\n" : found->second);
    }

    int _socket = socket(AF_INET, SOCK_STREAM, 0);
    int _port = 0;
    std::mutex _mutex;
    std::map<std::string, std::string> _answers;
    std::thread _thread;
};

}  // namespace vaylorn
