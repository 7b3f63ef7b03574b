#pragma once

#include "engine/web/TcpSocket.h"
#include "net/Forward.h"
#include "net/NetReader.h"

#include <deque>
#include <string>
#include <vector>

/// One exchange, on its way between the dispatcher and the line.
struct NetPackage {
    static constexpr int kSendFailed = -1;
    static constexpr int kTimedOut = -2;

    int ActionId = 0;
    Ptr<GameAction> Action; // none for what the server sends unasked
    std::string ErrorMsg;
    int ErrorCode = 0; // the reply's status, or one of the above
    Ptr<NetReader> Reader; // once there is a reply

    /// The server has said no. Below 10000 a status may also come with a body, and then the message reads it.
    bool IsRefused() const
    {
        return ErrorCode >= PackageHead::kUnreadable || (ErrorCode != 0 && Reader && Reader->Buffer().empty());
    }
};

struct SocketPackage : NetPackage {
    int MsgId = 0;
    bool HasLoading = false; // the loading mask shows until it ends
    double SendTime = 0; // real time since the start
};

/// A connection to one game server. It is opened by the first request, and never holds up the frame.
///
/// Every frame on the line, in both directions, is an int32 length and that many bytes of AES cipher; a reply may be
/// packed with gzip below it. A reply belongs to the request with its message id; all else is a push.
class SocketConnect {
public:
    static constexpr float TimeOut = 20; // seconds until a request without a reply ends
    static constexpr float HearInterval = 10; // seconds between heartbeats
    static constexpr size_t kMaxFrame = 16 << 20;

    SocketConnect(std::string host, int port, Ptr<IHeadFormater> formater, bool isBattleSocket);

    /// The request ends in `Dequeue`, whatever happens.
    void Send(const Bytes& data, Ptr<SocketPackage> package);
    /// Takes in at most one reply or push.
    void CheckReceive();
    /// Once a frame: the heartbeat, when it is due.
    void KeepAlive();
    /// Ends at most one request that has waited too long.
    void ProcessTimeOut();
    /// The next exchange that has ended, or nothing.
    Ptr<SocketPackage> Dequeue() { return Next(_receiveQueue); }
    /// The next message that the server sent unasked, or nothing.
    Ptr<SocketPackage> DequeuePush() { return Next(_pushQueue); }
    void Close();

    /// A request is under way, and nothing of a reply has come.
    bool IsWaiting() const { return !_sendList.empty(); }
    /// A request under way has asked for the loading mask.
    bool HasLoading() const;
    /// The line has stood, and what came on it is read.
    bool IsBroken() const
    {
        const TcpSocket::State state = _socket.GetState();
        return !_receivePackage && (state == TcpSocket::State::PeerClosed || state == TcpSocket::State::Failed);
    }
    /// Something was to go out after the server had hung up, or a request has run out of time without a word from the
    /// server since it was sent.
    bool IsDead() const { return _isDead; }
    /// Nothing at all has come for as long as a request may wait.
    bool IsSilent() const;
    /// Bytes that have come and weren't looked at yet.
    size_t Waiting() const { return _socket.Received().size(); }
    /// A frame is on its way, however slowly. Meanwhile no request runs out of time.
    bool IsReceiving() const { return _unread > 0 && !IsSilent(); }

    /// Takes up the player and session that the requests carry now.
    void ReBuildHearbeat() { _hearbeatPackage = _formater->BuildHearbeatPackage(); }
    void SendHeartbeatPackage();

    /// A standing handler, on all connections, for replies of an action that belong to no request.
    static void PushActionPool(int actionId, Ptr<GameAction> action);
    static void RemoveActionPool(int actionId);

private:
    using Queue = std::deque<Ptr<SocketPackage>>;

    static Ptr<SocketPackage> Next(Queue& queue);
    bool PostSend(const Bytes& data);
    void ReceiveFrame();
    Ptr<NetReader> Unpack(ByteView cipher) const;
    void Dispatch(const Ptr<NetReader>& reader);
    Ptr<SocketPackage> TakeRequest(const NetReader& reader);
    bool WasAnswered(const NetReader& reader) const;
    void Disconnected();
    void Unreachable(std::string_view why);

    TcpSocket _socket;
    std::string _host;
    int _port;
    Ptr<IHeadFormater> _formater;
    bool _isBattleSocket;
    bool _receivePackage = false; // since the connection was asked for, until it breaks
    bool _isDead = false;
    double _made; // real time since the start
    double _lastHeard = -1; // the same
    size_t _unread = 0; // bytes of a frame that isn't whole yet
    float _untilHeartbeat = HearInterval;
    Bytes _hearbeatPackage; // the same bytes at every beat
    std::vector<Ptr<SocketPackage>> _sendList; // waiting for their replies, oldest first
    std::deque<std::pair<int, int>> _answered; // message and action ids of the latest
    Queue _receiveQueue;
    Queue _pushQueue;
};
