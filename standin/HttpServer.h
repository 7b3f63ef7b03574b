#pragma once

#include "base/Bytes.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>

/// A small web server for this machine only: it listens on a loopback address and answers one request a connection.
class HttpServer {
public:
    struct Request {
        std::string method;
        std::string path; // without the query
        std::string query;
        std::map<std::string, std::string> headers; // names in lower case
        std::string body;
    };
    struct Reply {
        int status = 200;
        std::string body {};
        std::string type = "application/octet-stream";
        std::map<std::string, std::string> headers {};
        float delay = 0; // seconds before the first byte
    };
    using Handler = std::function<Reply(const Request&)>;

    /// Serves from threads of its own until destroyed; `handler` runs for one request at a time. Port 0 takes a free
    /// one. Throws when the port is taken.
    explicit HttpServer(Handler handler, uint16_t port = 0);
    HttpServer(const HttpServer&) = delete;
    HttpServer& operator=(const HttpServer&) = delete;
    ~HttpServer();

    uint16_t Port() const { return _port; }
    /// "http://127.0.0.1:port" and the path.
    std::string Address(std::string_view path = "/") const;

private:
    using Time = std::chrono::steady_clock::time_point;

    void Serve();
    void Answer(int connection);
    std::string Ask(const Request& request, float& delay);
    bool Wait(int connection, short event, Time until) const;

    Handler _handler;
    int _listener = -1;
    uint16_t _port = 0;
    std::atomic<bool> _stopping = false;
    std::thread _thread;
    std::mutex _mutex;
    std::condition_variable _closed;
    int _connections = 0; // guarded by `_mutex`
};
