#include "net/Net.h"

#include "app/GameRoot.h"
#include "app/LoginScene.h"
#include "app/SceneLoadManager.h"
#include "core/Ticking.h"
#include "engine/host/Machine.h"
#include "engine/object/Clock.h"
#include "engine/object/World.h"
#include "engine/storage/Variables.h"
#include "engine/widget/Tween.h"
#include "net/ActionParam.h"
#include "net/Endpoint.h"
#include "net/GameAction.h"
#include "net/LoginWatch.h"
#include "net/NetManager.h"
#include "net/NetWriter.h"
#include "net/RequestGuard.h"
#include "protocol/ActionFactory.h"
#include "protocol/account/Snapshot.h"
#include "settings/GameDefines.h"
#include "ui/framework/LanguageLabels.h"
#include "ui/framework/UIFactory.h"
#include "util/LogManager.h"

#include <stdexcept>

namespace {

/// What the two players of a duel exchange has a connection of its own.
constexpr int kBattleActions[] = { 1000, 1002, 1006, 1012, 1016, 1017, 1020 };

/// Who has asked in vain mustn't take later news of the same action for his answer.
void ForgetCallers(const Ptr<GameAction>& refused)
{
    const int id = refused->ActionId();
    if (ActionFactory::HasAction(id) && ActionFactory::GetAction(id) == refused) {
        ActionFactory::Create(id);
    }
}

bool IsBattleAction(int actionId)
{
    return std::find(std::begin(kBattleActions), std::end(kBattleActions), actionId) != std::end(kBattleActions);
}

std::string BattleAddress()
{
    return GameDefines::_battleserver_url.empty() ? Variables::GetText("BattleAddress")
                                                  : GameDefines::_battleserver_url;
}

[[noreturn]] void ThrowUnknown(int actionId)
{
    throw std::invalid_argument(Format("Not found {0} of GameAction object.", actionId));
}

/// One a frame, so that a burst doesn't make the game jerk. It would only keep the player waiting where he isn't in the
/// game yet, frames are long already, or somebody floods the line, which takes small messages.
int MostMessages(size_t waitingBytes)
{
    constexpr float kLongFrame = 0.05f; // seconds
    constexpr size_t kFlood = 100, kFew = 8, kBytesForOneMore = 2048;
    const bool entering = LoginWatch::Instance().IsWaiting() || SceneLoadManager::Instance().IsLoading();
    const size_t most = Clock::UnscaledDelta() > kLongFrame ? kFlood : entering ? kFew : 1;
    return static_cast<int>(std::clamp(waitingBytes / kBytesForOneMore, most, kFlood));
}

/// On the way into the game, or in the queue for it. What news would have the client ask for then comes with the
/// snapshot, and before it there is no session to ask with.
bool IsBeforeSnapshot()
{
    return NetWriter::Instance().UserID() == 0 && SceneLoadManager::Instance().GetCurrentScene<LoginScene>();
}

Routine NextFrameThen(Callback<> work)
{
    co_await NextFrame();
    work();
}

}

Net& Net::Instance()
{
    static Ref<Net> instance;
    if (!instance) {
        const Maybe<Node> place = World::Instance().Find("UIRoot/net");
        Node& node = place ? *place : Node::Make("net");
        if (!place) {
            node.KeepAcrossScenes();
        }
        instance = node.GetOrAdd<Net>();
    }
    return *instance;
}

void Net::OnCreate()
{
    NoNetWorkWaitingPlayer = false;
    HeadFormater = MakePtr<DefaultHeadFormater>();
    RequestNotify = [this](Status status) {
        const bool starts = status == Status::eStartRequest;
        _httpMasks += starts ? 1 : -1;
        starts ? RequestDelegate(status) : UncoverWhenDone();
    };
}

void Net::Send(int actionId, ActionCallback callback, const ActionParam& actionParam, bool bShowLoading)
{
    if (NoNetWorkWaitingPlayer || (_appliesPush && IsBeforeSnapshot())) {
        return;
    }
    const Ptr<GameAction> action = ActionFactory::Create(actionId);
    if (!action) {
        ThrowUnknown(actionId);
    }
    action->AddCallback(std::move(callback));
    // Once he is in the game, the player doesn't wait for what the clock or the server's news have asked for.
    const bool unasked = Action10002::LOGIN_OKAY && (IsTicking() || _appliesPush);
    bShowLoading = bShowLoading && !unasked;
    if (_recorder || NetWriter::Instance().IsSocket()) {
        SocketRequest(action, actionParam, bShowLoading);
    } else {
        HttpRequest(action, actionParam, bShowLoading);
    }
}

Bytes Net::Write(GameAction& action, const ActionParam& actionParam)
{
    struct NextRequest { // half a request must not reach it
        ~NextRequest() { NetWriter::Instance().resetData(); }
    } const next;
    return action.Send(actionParam);
}

void Net::SocketRequest(const Ptr<GameAction>& action, const ActionParam& actionParam, bool bShowLoading)
{
    NetWriter& writer = NetWriter::Instance();
    const bool isBattle = IsBattleAction(action->ActionId());
    Connection& connection = isBattle ? _battleSocket : _socket;
    if (connection && connection->IsBroken() && !Action10002::LOGIN_OKAY) {
        Drop(connection); // there is no session on it yet that would have to be taken up again
    }
    if (!connection && !_recorder) {
        connection = Connect(isBattle ? BattleAddress() : writer.GetUrl(), isBattle);
        if (!connection) {
            return;
        }
    }
    auto package = MakePtr<SocketPackage>();
    package->MsgId = action->Head.MsgId = writer.MsgId() - 1;
    package->ActionId = action->ActionId();
    package->Action = action;
    package->HasLoading = bShowLoading;
    package->SendTime = Clock::UnscaledNow();

    const Bytes request = Write(*action, actionParam);
    if (bShowLoading) {
        RequestDelegate(Status::eStartRequest);
    }
    RequestGuard::OnSent(*action, isBattle);
    if (_recorder) {
        _recorder(package, actionParam);
    } else {
        connection->Send(request, package);
    }
}

Net::Connection Net::Connect(const std::string& address, bool isBattleSocket)
{
    const std::optional<Endpoint> place = Endpoint::Parse(address);
    if (address.empty()) {
        LogManager::LogWarning("Url is error: 空");
        return nullptr;
    }
    if (!place) {
        LogManager::LogError("Url is error:{0}", address);
        return nullptr;
    }
    return std::make_shared<SocketConnect>(place->host, place->port, HeadFormater, isBattleSocket);
}

void Net::OnFrame()
{
    Step(_socket, MostMessages(_socket ? _socket->Waiting() : 0));
    Step(_battleSocket, 1);
    if (_battleSocket && _battleSocket->IsBroken()) {
        Drop(_battleSocket); // the next request opens a new one
    }
    LoginWatch::Instance().Update();
    // Not every scene has the root object's heartbeat to notice a dead line.
    if (_socket && _socket->IsDead() && Action10002::LOGIN_OKAY) {
        NetManager::TryUDPRelogin();
    }
}

void Net::Step(Connection& connection, int mostMessages)
{
    const Connection current = connection; // a handler may drop it
    if (!current) {
        return;
    }
    constexpr double kShare = 0.25; // of the frame
    current->KeepAlive();
    const double end = Machine::ThreadSeconds() + Clock::UnscaledDelta() * kShare;
    for (int left = mostMessages; left > 0 && connection == current && TakeNext(connection); --left) {
        if (KeepsFramesShort && Machine::ThreadSeconds() > end) {
            break;
        }
    }
}

bool Net::TakeNext(Connection& connection)
{
    const Connection current = connection;
    current->CheckReceive();
    if (connection != current) {
        return false;
    }
    current->ProcessTimeOut();
    const auto reply = current->Dequeue();
    if (reply) {
        Guarded("Reply", [&] { OnSocketRespond(*reply); });
    }
    if (connection != current) {
        return false;
    }
    const auto push = current->DequeuePush();
    if (push) {
        OnPushCallback(*push);
    }
    return reply || push;
}

void Net::OnSocketRespond(const SocketPackage& package)
{
    if (package.HasLoading) {
        UncoverWhenDone();
    }
    const Callback<> failed = package.Action ? RequestGuard::OnEnded(*package.Action) : nullptr;
    if (package.IsRefused() || package.ErrorCode == NetPackage::kSendFailed) {
        ForgetCallers(package.Action);
        OnNetError(package.ActionId, package.ErrorMsg);
    } else if (package.ErrorCode == NetPackage::kTimedOut) {
        OnNetTimeOut(package.ActionId);
    } else if (OnRespond(package)) {
        return;
    }
    failed();
}

bool Net::OnRespond(const NetPackage& package) { return Apply(*package.Action, *package.Reader, false); }

void Net::OnPushCallback(const NetPackage& package)
{
    constexpr int kHeartbeat = 1;
    if (package.ActionId == kHeartbeat || package.IsRefused()) { // that of a request that has run out of time
        return;
    }
    Guarded("Push", [&] {
        const int id = package.ActionId;
        const Ptr<GameAction> current = ActionFactory::HasAction(id) ? ActionFactory::GetAction(id) : nullptr;
        const Ptr<GameAction> action = current ? current : ActionFactory::Create(id);
        if (!action) {
            ThrowUnknown(id);
        }
        Apply(*action, *package.Reader, true);
    });
}

bool Net::Apply(GameAction& action, NetReader& reader, bool isPush)
{
    const int id = action.ActionId();
    if ((CommonCallback && !CommonCallback(reader)) || !action.TryDecodePackage(reader)) {
        LogManager::Log("Decode package fail.");
        LoginWatch::Instance().OnFailed(id, "came damaged");
        return false;
    }
    const bool outer = std::exchange(_appliesPush, isPush);
    const bool applied = Guarded(Format("Action {0}", id), [&] { action.OnCallback(action.GetResponseData()); });
    _appliesPush = outer;
    if (applied) {
        LoginWatch::Instance().OnApplied(id);
    } else {
        LoginWatch::Instance().OnFailed(id, "couldn't be applied");
    }
    return applied;
}

void Net::OnNetError(int actionId, const std::string& message)
{
    LoginWatch::Instance().OnFailed(actionId, "was refused");
    if (NetErrorCallback) {
        NetErrorCallback(eNetError::eConnectFailed, actionId, message);
    }
}

void Net::OnNetTimeOut(int actionId)
{
    if (NetErrorCallback) {
        NetErrorCallback(eNetError::eTimeOut, actionId, "timeout.");
    }
}

void Net::RequestDelegate(Status state)
{
    const Ref<Node> mask = UIFactory::Instance().NetMask;
    // Just back from the background, old requests catch up: that is no reason to cover the screen.
    const bool start = state == Status::eStartRequest;
    if (mask && (!start || GameRoot::homeBackTimeNetDelayOkay < Clock::UnscaledNow())) {
        mask->SetActive(start);
    }
}

void Net::ShowNetDelay(bool show)
{
    const Ref<Node> sign = UIFactory::Instance().NetDelay;
    if (!sign) {
        return;
    }
    if (show) {
        LanguageLabels::RefreshOverlay(*sign);
    }
    sign->SetActive(show);
    const Maybe<Node> picture = sign->Find("Sprite");
    if (const Maybe<TweenAlpha> tween = picture && show ? picture->Get<TweenAlpha>() : nullptr) {
        tween->Restart();
    }
}

void Net::UncoverWhenDone()
{
    const auto masks = [](const Connection& connection) { return connection && connection->HasLoading(); };
    if (!masks(_socket) && !masks(_battleSocket) && _httpMasks == 0) {
        RequestDelegate(Status::eEndRequest);
    }
}

/// Its requests never end, so they can't take their mask away themselves.
void Net::Drop(Connection& connection)
{
    const bool masked = connection && connection->HasLoading();
    connection.reset();
    if (masked) {
        UncoverWhenDone();
    }
    RequestGuard::OnLineDropped(&connection == &_battleSocket);
}

void Net::CloseSocketActiveResetSocket()
{
    Drop(_socket);
    Drop(_battleSocket);
}

void Net::ResetGameServerSocket()
{
    LoginWatch::Instance().Cancel();
    ShowNetDelay(false);
    Drop(_socket);
}

void Net::CloseBattleSocket()
{
    GameDefines::_battleserver_url.clear();
    Drop(_battleSocket);
}

void Net::CloseBattleSocketAfterFrame() { Start(NextFrameThen(Callback<>::Of<&Net::CloseBattleSocket>(this))); }

void Net::ReBuildHearbeat()
{
    if (_socket) {
        _socket->ReBuildHearbeat();
    }
}
