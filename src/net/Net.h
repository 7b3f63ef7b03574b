#pragma once

#include "engine/object/Component.h"
#include "net/SocketConnect.h"

#include <functional>
#include <memory>

class HttpPackage;

/// Codes that the server doesn't send, and their texts.
namespace ErrorCodes {

inline constexpr int NotFoundFriend = 1000001;
inline constexpr int GameException = 1000002;
inline constexpr int KickOutByPlayer = 1000003;
inline constexpr const char* StrNotFoundFriend = "没有找到该玩家";
inline constexpr const char* StrGameException = "游戏异常，退出";
inline constexpr const char* StrKickOutByPlayer = "被顶号了";

}

/// Every request passes through here. `Send` makes the message object and hands the request to the game socket, to the
/// battle socket, or to HTTP. One reply and one push a frame reach their messages; a long frame takes up to a
/// hundred.
class Net final : public Component {
public:
    enum class Status : int { eStartRequest = 0, eEndRequest = 1 };
    enum class eNetError : int { eConnectFailed = 0, eTimeOut = 1 };
    static constexpr int NetSuccess = 0;
    static constexpr float OVER_TIME = 30; // seconds that an HTTP reply may take

    static Net& Instance();

    /// Throws `std::invalid_argument` when no message class has the id. `callback` gets the reply's bag.
    void Send(int actionId, ActionCallback callback, const ActionParam& actionParam, bool bShowLoading);

    /// While set, nothing is sent: the player is on the way to another connection.
    static inline bool NoNetWorkWaitingPlayer = false;
    /// Messages end their turn once they have taken a quarter of the frame. Without it a run doesn't depend on how fast
    /// the machine is.
    static inline bool KeepsFramesShort = false;

    /// Drops both connections; the next request opens a new one. Requests under way end without a reply.
    void CloseSocketActiveResetSocket();
    void ResetGameServerSocket();
    /// Forgets the battle server too.
    void CloseBattleSocket();
    /// A frame later: for handlers of what has just come in on it.
    void CloseBattleSocketAfterFrame();
    void ReBuildHearbeat();
    /// What runs now was set off by something that the server sent unasked.
    bool AppliesPush() const { return _appliesPush; }
    /// The game's server has said nothing at all for a long time.
    bool IsSilent() const { return !_socket || _socket->IsSilent(); }
    /// A message of the game's server is coming in, however slowly.
    bool IsReceiving() const { return _socket && _socket->IsReceiving(); }
    /// The server owes a reply, or the rest of one.
    bool IsWaiting() const
    {
        return (_socket && _socket->IsWaiting()) || (_battleSocket && _battleSocket->IsWaiting());
    }

    /// Covers the screen or uncovers it at once. By itself that happens when the last request under the mask ends.
    void RequestDelegate(Status state);
    /// The sign that the connection is slow or lost.
    static void ShowNetDelay(bool show);

    std::function<void(Status)> RequestNotify; // HTTP requests under the loading mask
    std::function<void(eNetError, int actionId, const std::string& message)> NetErrorCallback;
    /// Asked before a reply or push is read; false drops it.
    std::function<bool(NetReader&)> CommonCallback;
    Ptr<IHeadFormater> HeadFormater;

    /// Takes the requests in place of the server (tests); their replies come through `OnSocketRespond`.
    using Recorder = std::function<void(const Ptr<SocketPackage>&, const ActionParam&)>;
    void SetRecorder(Recorder recorder) { _recorder = std::move(recorder); }

    void OnSocketRespond(const SocketPackage& package);
    void OnHttpRespond(HttpPackage& package);
    bool OnRespond(const NetPackage& package); // whether it was applied
    void OnPushCallback(const NetPackage& package);
    void OnNetError(int actionId, const std::string& message);
    void OnNetTimeOut(int actionId);

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override { _socket = _battleSocket = nullptr; }

private:
    using Connection = std::shared_ptr<SocketConnect>;

    /// The whole request; the writer begins the next one.
    static Bytes Write(GameAction& action, const ActionParam& actionParam);
    void HttpRequest(const Ptr<GameAction>& action, const ActionParam& actionParam, bool bShowLoading);
    void SocketRequest(const Ptr<GameAction>& action, const ActionParam& actionParam, bool bShowLoading);
    Connection Connect(const std::string& address, bool isBattleSocket);
    void Step(Connection& connection, int mostMessages);
    bool TakeNext(Connection& connection); // false when nothing was there
    void Drop(Connection& connection);
    bool ReadHttp(HttpPackage& package);
    void UncoverWhenDone();
    bool Apply(GameAction& action, NetReader& reader, bool isPush);

    Connection _socket;
    Connection _battleSocket;
    Recorder _recorder;
    int _httpMasks = 0; // HTTP requests under way that have asked for the mask
    bool _appliesPush = false;
};
