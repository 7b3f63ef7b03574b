#pragma once

#include "base/Bytes.h"

#include <atomic>
#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>

/// Listens on this machine for clients that speak in frames: an int32 length, then as many bytes. Everything happens on
/// one thread of its own, so that the handlers need no locks.
class FrameServer {
public:
    struct Handlers {
        std::function<void(int client, ByteView frame)> onFrame;
        std::function<void(int client)> onClosed;
        std::function<void()> onTick; // some twenty times a second
        std::chrono::milliseconds patience { 10'000 }; // for a client's first frame that doesn't get it dropped
    };

    /// While there is one, the server that is made next gets no thread: it works when it is told to (tests).
    class ByHand {
    public:
        /// Sees each frame before the handlers do.
        using Watcher = std::function<void(ByteView frame)>;

        explicit ByHand(Watcher watcher);
        ByHand(const ByHand&) = delete;
        ByHand& operator=(const ByHand&) = delete;
        ~ByHand();

        /// Answers all that has come. Returns how many frames went out.
        int Turn();
        void DropAll();
        /// Away, it refuses every connection; then it listens on the same port again.
        void SetAway(bool away);

    private:
        friend class FrameServer;
        Watcher _watcher;
        FrameServer* _server = nullptr;
    };

    /// Port 0 takes a free one. Throws when the port is taken.
    FrameServer(Handlers handlers, uint16_t port);
    FrameServer(const FrameServer&) = delete;
    FrameServer& operator=(const FrameServer&) = delete;
    ~FrameServer();

    /// "127.0.0.1:port"
    std::string Address() const;

    /// For other threads: does something between two turns of the server's, as if in a handler.
    void Run(const std::function<void()>& work);

    // for the handlers
    void Send(int client, ByteView frame);
    /// Bytes as they are, without a length before them.
    void SendRaw(int client, ByteView bytes);
    /// Ends the connection once the handler has returned.
    void Drop(int client);

private:
    struct Client {
        Bytes received;
        Bytes unsent;
        bool dropped = false;
        bool heard = false;
        std::chrono::steady_clock::time_point since = std::chrono::steady_clock::now();
    };

    void Serve();
    /// False when nothing has happened in so many milliseconds.
    bool Turn(int wait);
    void Accept();
    void Read(int handle, Client& client);
    void TakeFrames(int handle, Client& client);
    static void Write(int handle, Client& client);

    Handlers _handlers;
    int _listener = -1;
    uint16_t _port = 0;
    std::map<int, Client> _clients; // by socket
    int _framesSent = 0;
    std::mutex _turn; // held by whoever works on the clients or in a handler
    std::atomic<bool> _stopping = false;
    std::thread _thread;
};
