/*
 * Carries requests and replies over one TCP line and sorts what comes in. `Send` lists a package
 * and posts its bytes; `CheckReceive` cuts at most one frame from the stream, `Unpack` decrypts
 * and parses it, and `Dispatch` pairs it with the listed request by message id. Ended exchanges
 * wait in `_receiveQueue`, and messages without a handler in `_pushQueue`, until the owner fetches
 * them. `ProcessTimeOut` moves overdue requests to the first queue too. Nothing here runs by
 * itself: the owner has to keep calling these steps.
 */
#include "net/SocketConnect.h"

#include "app/GameRoot.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "core/player/PlayerData.h"
#include "engine/object/Clock.h"
#include "net/GameAction.h"
#include "net/LoginWatch.h"
#include "net/Net.h"
#include "net/NetWriter.h"
#include "services/AES.h"
#include "util/DataCache.h"
#include "util/LogManager.h"

#include <cstring>

namespace {

constexpr size_t kPrefix = 4; // bytes that tell a frame's length
constexpr uint8_t kGzip[] = { 0x1F, 0x8B, 0x08, 0x00 };

/// Frequent messages that change nothing a red point could depend on.
constexpr int kLeaveRedPoints[] = { 3499, 2015, 2093, 2038, 5023, 5024, 2082, 2119, 6009, 2113, 2010, 2024 };

Dict<int, Ptr<GameAction>>& ActionPools()
{
    static Dict<int, Ptr<GameAction>> pools;
    return pools;
}

void SetReply(SocketPackage& package, const Ptr<NetReader>& reader)
{
    package.Reader = reader;
    package.ErrorCode = reader->StatusCode();
    package.ErrorMsg = reader->Description();
}

}

SocketConnect::SocketConnect(std::string host, int port, Ptr<IHeadFormater> formater, bool isBattleSocket)
    : _host(std::move(host))
    , _port(port)
    , _formater(std::move(formater))
    , _isBattleSocket(isBattleSocket)
    , _made(Clock::UnscaledNow())
{
}

// The caller fills in `MsgId` and `SendTime` beforehand: the reply is matched by the one, and the
// time-out counts from the other. Left at 0, `SendTime` would make the request overdue as soon as
// the clock passes 20 seconds.
void SocketConnect::Send(const Bytes& data, Ptr<SocketPackage> package)
{
    if (data.empty()) {
        return;
    }
    // One that can't go out now waits for its time-out: by then the player has been told and may have reconnected.
    _sendList.push_back(std::move(package));
    PostSend(data);
}

bool SocketConnect::PostSend(const Bytes& data)
{
    const TcpSocket::State state = _socket.GetState();
    if (state == TcpSocket::State::Closed || state == TcpSocket::State::Failed) {
        _socket.Connect(_host, _port);
        _receivePackage = true;
    }
    // Comes after the connect, which sets `_receivePackage`, so a line that is being reopened
    // doesn't count as broken. One that the peer has closed isn't reopened above; once that loss
    // has been handled, the next send marks the connection dead, and it stays so.
    _isDead = _isDead || IsBroken();
    return _socket.Send(data);
}

void SocketConnect::CheckReceive()
{
    _socket.Update();
    if (_receivePackage) {
        ReceiveFrame();
    }
}

void SocketConnect::KeepAlive()
{
    _untilHeartbeat -= Clock::Delta();
    if (_untilHeartbeat <= 0) {
        // Starts a full interval instead of adding one to the rest: a delta of 25 seconds gives
        // one beat, not two in a row.
        _untilHeartbeat = HearInterval;
        SendHeartbeatPackage();
    }
}

void SocketConnect::Unreachable(std::string_view why)
{
    LoginWatch::Instance().OnUnreachable(why);
    Close();
    _receivePackage = false;
    Net::ShowNetDelay(true);
    if (const auto root = GameRoot::Root()) {
        root->ShowServerBlockedMsg(true);
    }
}

void SocketConnect::ReceiveFrame()
{
    const ByteView received = _socket.Received();
    // `_unread` is what was left last time, so only growth is a sign of life. With 150 bytes there
    // and a length of 100, 104 are taken and 46 stay; if the next call still finds 46,
    // `_lastHeard` doesn't move.
    if (received.size() > std::exchange(_unread, received.size())) {
        _lastHeard = Clock::UnscaledNow();
    }
    int32_t length = 0;
    if (received.size() >= kPrefix) {
        std::memcpy(&length, received.data(), kPrefix);
        if (length <= 0 || static_cast<size_t>(length) > kMaxFrame) {
            LogManager::LogError("A frame of {0} bytes: the connection is out of step", length);
            Close();
            Disconnected();
            return;
        }
    }
    const size_t whole = kPrefix + static_cast<size_t>(length);
    if (length > 0 && received.size() >= whole) {
        const Ptr<NetReader> reader = Unpack(received.subspan(kPrefix, whole - kPrefix));
        // `Unpack` reads the bytes where the socket holds them, so they are taken off only
        // afterwards. An unreadable frame is taken off as well; its request stays listed until it
        // times out.
        _socket.Take(whole);
        _unread -= whole;
        if (reader) {
            Dispatch(reader);
        }
        // The state of the line is looked at only when no whole frame is left, so replies that
        // came before a break are still delivered, one a call.
        return;
    }
    // What is left now is half a frame at most.
    const TcpSocket::State state = _socket.GetState();
    if (state == TcpSocket::State::Failed && !_socket.WasConnected()) {
        Unreachable(_socket.Error());
    } else if (state == TcpSocket::State::Failed) {
        LogManager::Log("SelectError Close Socket");
        Disconnected();
    } else if (state == TcpSocket::State::PeerClosed) {
        Disconnected();
    }
}

void SocketConnect::Disconnected()
{
    LogManager::Log(_isBattleSocket ? "Close Battle Socket" : "Close Socket");
    // Stops the calls of `ReceiveFrame`, so one loss is reported once. The next connect in
    // `PostSend` switches them on again.
    _receivePackage = false;
    if (_isBattleSocket) {
        EventManager::Instance().SendEvent(EID_BattleSocketDisconnect);
    } else if (LoginWatch::Instance().Awaits(LoginWatch::kTakeUpSession)) {
        Unreachable("the line has broken again"); // and may be back in a moment
    } else if (!LoginWatch::Instance().OnLineLost()) {
        EventManager::Instance().SendEvent(EID_SockedDisconnect);
    }
}

Ptr<NetReader> SocketConnect::Unpack(ByteView cipher) const
{
    std::optional<Bytes> plain = AES::AESDecrypt(cipher, AsBytes(PlayerData::teststring()));
    if (plain && plain->size() > std::size(kGzip) && std::equal(std::begin(kGzip), std::end(kGzip), plain->begin())) {
        plain = NetReader::Decompression(*plain);
    }
    auto reader = MakePtr<NetReader>(_formater);
    if (!plain
        || !reader->pushNetStream(
            std::move(*plain), NetworkType::Socket, NetWriter::Instance().ResponseContentType())) {
        LogManager::LogError("A reply of {0} bytes can't be read: it is damaged or has another key", cipher.size());
        return nullptr;
    }
    LogManager::Log("Socket receive ok, revLen:{0}, actionId:{1}, msgId:{2}, error:{3}{4}, packLen:{5}", cipher.size(),
        reader->ActionId(), reader->RmId(), reader->StatusCode(), reader->Description(), reader->Buffer().size());
    return reader;
}

void SocketConnect::Dispatch(const Ptr<NetReader>& reader)
{
    const int actionId = reader->ActionId();
    _lastHeard = Clock::UnscaledNow();
    // Has to come before `TakeRequest`: the first answer took the request off the list, so a
    // repeat would find none and pass for an unasked message.
    if (WasAnswered(*reader)) {
        LogManager::Log("A second answer to request {0}, action {1}, is dropped", reader->RmId(), actionId);
        return;
    }
    if (std::find(std::begin(kLeaveRedPoints), std::end(kLeaveRedPoints), actionId) == std::end(kLeaveRedPoints)) {
        DataCache::Reset();
    }
    Ptr<SocketPackage> package = TakeRequest(*reader);
    if (!package) {
        package = MakePtr<SocketPackage>();
        package->MsgId = reader->RmId();
        package->ActionId = actionId;
        package->Action = ActionPools().Get(actionId);
    }
    SetReply(*package, reader);
    // A standing handler counts as an action, so its message goes the way of the replies; the push
    // queue gets what has neither a request's action nor a handler.
    if (package->Action) {
        _receiveQueue.push_back(package);
    } else {
        Net::ShowNetDelay(false);
        _pushQueue.push_back(package);
    }
}

Ptr<SocketPackage> SocketConnect::TakeRequest(const NetReader& reader)
{
    const auto found = std::ranges::find(_sendList, reader.RmId(), &SocketPackage::MsgId);
    if (found == _sendList.end()) {
        return nullptr;
    }
    constexpr size_t kRemembered = 100;
    Ptr<SocketPackage> request = *found;
    _sendList.erase(found);
    _answered.emplace_back(reader.RmId(), reader.ActionId());
    // The 101st answer pushes out the oldest. Requests that timed out aren't entered, so a late
    // reply to one is treated as unasked.
    if (_answered.size() > kRemembered) {
        _answered.pop_front();
    }
    return request;
}

bool SocketConnect::WasAnswered(const NetReader& reader) const
{
    return std::ranges::count(_answered, std::pair(reader.RmId(), reader.ActionId())) > 0;
}

void SocketConnect::ProcessTimeOut()
{
    if (IsReceiving()) {
        return;
    }
    const auto old
        = [now = Clock::UnscaledNow()](const Ptr<SocketPackage>& request) { return now - request->SendTime > TimeOut; };
    const auto found = std::find_if(_sendList.begin(), _sendList.end(), old);
    if (found != _sendList.end()) {
        // Silence since the request was sent condemns the line; a single lost reply doesn't. Sent
        // at 100 and last heard from at 95, it ends just after 120 and the connection is dead;
        // last heard from at 110, only the request ends.
        _isDead = _isDead || _lastHeard <= (*found)->SendTime;
        (*found)->ErrorCode = NetPackage::kTimedOut;
        (*found)->ErrorMsg = "TimeOut";
        _receiveQueue.push_back(*found);
        _sendList.erase(found);
    }
}

Ptr<SocketPackage> SocketConnect::Next(Queue& queue)
{
    if (queue.empty()) {
        return nullptr;
    }
    Ptr<SocketPackage> next = queue.front();
    queue.pop_front();
    return next;
}

// `_lastHeard` starts at -1, so a new connection is measured from when it was made and has its
// full 20 seconds.
bool SocketConnect::IsSilent() const { return Clock::UnscaledNow() - std::max(_made, _lastHeard) > TimeOut; }

bool SocketConnect::HasLoading() const
{
    const auto masks = [](const Ptr<SocketPackage>& request) { return request->HasLoading; };
    // An ended exchange still counts until `Dequeue` takes it, so the mask stays until its result
    // is fetched.
    return std::ranges::any_of(_sendList, masks) || std::ranges::any_of(_receiveQueue, masks);
}

void SocketConnect::Close() { _socket.Close(); }

void SocketConnect::SendHeartbeatPackage()
{
    if (!_hearbeatPackage.empty() && !PostSend(_hearbeatPackage)) {
        LogManager::Log("send heartbeat paketage fail");
    }
}

void SocketConnect::PushActionPool(int actionId, Ptr<GameAction> action)
{
    ActionPools().Set(actionId, std::move(action));
}
void SocketConnect::RemoveActionPool(int actionId) { ActionPools().Remove(actionId); }
