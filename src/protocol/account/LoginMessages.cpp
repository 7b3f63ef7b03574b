/*
 * Leads a player from the list of servers into the game, and back into a session on a new
 * connection. Action10001 and Action10013 receive an account and hand it to LogInAs, which
 * requests the login. A good result in Action10012 requests entry, and Action10014 then either
 * moves LoginWatch on to await Action10002 or tells the length of the queue. The guest id, pid and
 * password are kept in GameDefines between the messages.
 */
#include "families/LoginMessages.h"
#include "app/GameRoot.h"
#include "core/events/Account.h"
#include "engine/host/Host.h"
#include "engine/storage/Preferences.h"
#include "features/room/TeamNews.h"
#include "net/LoginKind.h"
#include "net/LoginWatch.h"
#include "net/Net.h"
#include "net/NetHelper.h"
#include "net/requests/FightReport.h"
#include "net/requests/LoginRequests.h"
#include "net/requests/MatchingRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/account/ServerList.h"
#include "protocol/account/Snapshot.h"
#include "settings/GameDefines.h"
#include "ui/framework/Overlays.h"
#include "ui/kit/Boxes.h"
#include "util/LogManager.h"
#include "util/Messages.h"
#include "util/text/Language.h"

// A block whose block_id is already there is dropped, so the first record wins and the order of
// arrival is kept.
void ServerData::AddBlock(const BlockData& block)
{
    if (std::none_of(blocks.begin(), blocks.end(), [&](const BlockData& b) { return b.block_id == block.block_id; })) {
        blocks.push_back(block);
    }
}

namespace {

/// This server's guest has become an account. The device's guest id stays: it opens its guests on the other servers.
void ForgetGuest() { GameDefines::SetGuestUserID(0); }

/// With an account that the server has just named. No screen waits for this one's result.
void LogInAs(const std::string& pid, const std::string& pwd)
{
    if (const auto tips = StatusCovers::Instance()) {
        tips->PlayLoginAni(); // his last tap leads on, and the page has nothing left to show
    }
    // Success needs nothing here, because Action10012 goes on to enter the game. That one tests
    // for more than 0 and this one for less than 1, so exactly one of the two acts on a given
    // result. Action10012 doesn't tell LoginWatch of a refusal, so this callback must.
    NetManager::RequestLogin(pid, pwd, [](Ptr<ActionResult> reply) {
        constexpr int kLoginRefused = 21101;
        if (reply->Get<int>("Login_Result") < 1) {
            LoginWatch::Instance().GiveUp("The server has refused the account that it gave", kLoginRefused);
        }
    });
}

/// The list of servers.
struct Action9999 final : Message<Action9999, 9999> {
    static constexpr Field Block[] = { { "id", Int32 }, { "block_id", Int32 }, { "block_name", String },
        { "block_state", Int32 }, { "block_weight", Float }, { "ip", String }, { "isNew", Int32 }, { "isShow", Int32 },
        { "section_id", Int32 }, { "section_name", String }, { "section_weight", Float }, { "maintain_str", String } };
    static constexpr Field Request[] = { { "platform", String }, { "channal", String }, { "extra", String } };
    static constexpr Field Reply[] = { { "Children_1", List, Block } };

    void Apply(const ActionResult& reply) override
    {
        // An empty answer sends no event, so listeners aren't handed an empty list. If there are
        // records but all are hidden, the event does go out, with no servers in it.
        if (reply.GetList().empty()) {
            return;
        }
        auto param = MakePtr<EventParamServerListUpdate>();
        for (const ActionResult& record : reply.GetList()) {
            if (IsShown(record)) {
                AddTo(param->servers, record);
            }
        }
        // Heavier sections come first, and equal ones keep their order of arrival: weights 10, 30,
        // 30 give the second, the third, then the first. Within a server the highest block_id then
        // leads.
        std::stable_sort(param->servers.begin(), param->servers.end(),
            [](const ServerData& a, const ServerData& b) { return a.sectionWeight > b.sectionWeight; });
        for (ServerData& server : param->servers) {
            std::stable_sort(server.blocks.begin(), server.blocks.end(),
                [](const BlockData& a, const BlockData& b) { return a.block_id > b.block_id; });
        }
        SendEvent(EID_UpdateServerList, param);
    }

private:
    static bool IsShown(const ActionResult& record)
    {
        constexpr int kFirstTestSection = 901;
        // Section 900 is still an ordinary one and 901 a test, which needs one of the two GM
        // switches to show. An isShow of 0 hides a record of either sort.
        const bool isTest = record.Get<int>("section_id") >= kFirstTestSection;
        return record.Get<int>("isShow") != 0 && (!isTest || GameDefines::USE_GM || GameDefines::GM_CMD_SEND);
    }

    static void AddTo(std::vector<ServerData>& servers, const ActionResult& record)
    {
        const BlockData block { .id = record.Get<int>("id"),
            .block_id = record.Get<int>("block_id"),
            .section_id = record.Get<int>("section_id"),
            .block_name = record.Get<std::string>("block_name"),
            .block_state = record.Get<int>("block_state"),
            .block_weight = record.Get<float>("block_weight"),
            .section_weight = ToInt(record.Get<float>("section_weight")),
            .ip = record.Get<std::string>("ip"),
            .isNew = record.Get<int>("isNew"),
            .isShow = record.Get<int>("isShow") };
        // Records come flat, one for each block, and are grouped by section_id. The first shown
        // record of a section creates the server and gives it its name, ip, weight and maintenance
        // text; later ones add their block and leave those values as they are.
        const auto known = std::find_if(
            servers.begin(), servers.end(), [&](const ServerData& server) { return server.id == block.section_id; });
        if (known != servers.end()) {
            known->AddBlock(block);
            return;
        }
        servers.push_back({ .id = block.section_id,
            .ip = block.ip,
            .name = record.Get<std::string>("section_name"),
            .sectionWeight = record.Get<float>("section_weight"),
            .blocks = { block },
            .maintain_str = record.Get<std::string>("maintain_str") });
    }
};

/// Takes a session up again on a new connection.
struct Action9998 final : Message<Action9998, 9998> {
    static constexpr Field Request[] = { { "current_user_id", String } };
    // The arrival alone is the signal, so the reply isn't read. The cancelling of a match is sent
    // again only if one was under way, while SendLost and Tell run each time.
    void Apply(const ActionResult&) override
    {
        Log::Error("ShowNetDelay false: Action9998");
        Net::ShowNetDelay(false);
        if (const Maybe<GameRoot> root = GameRoot::Root()) {
            root->OnSessionTakenUp();
        }
        if (NetManager::isCancelling) {
            NetManager::CancelMaching(); // it went down with the line
        }
        FightReport::Instance().SendLost();
        TeamNews::Instance().Tell(true);
    }
};

struct Action10000 final : Message<Action10000, 10000> {
    static constexpr Field Request[] = { { "ip", String } };
    static constexpr Field Reply[] = { { "ip_address", String } };
};

/// A guest: the server gives the account that belongs to the device's id.
struct Action10001 final : Message<Action10001, 10001> {
    static constexpr Field Request[]
        = { { "device_id", String }, { "lan_type", Int32 }, { "block_id", Int32 }, { "distinct_id", String } };
    static constexpr Field Reply[] = { { "userid", Int32 }, { "new_player", Int32 }, { "pid", String },
        { "pwd", String }, { "platform_id", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        GameDefines::SetGuestUserID(reply.Get<int>("userid"));
        // Holds its own copies of pid and pwd, because the message box may run it when the reply
        // is gone.
        const auto login
            = [pid = reply.Get<std::string>("pid"), pwd = reply.Get<std::string>("pwd")] { LogInAs(pid, pwd); };
        // The flag is read and cleared in one step, so the box appears once for each time it is
        // set. Without the flag the login starts at once; with it the login waits until the box is
        // answered, and the screenshot follows.
        if (!std::exchange(NetHelper::SHOW_GUEST_ID_BACKUP_SCREENSHOT, false)) {
            login();
            return;
        }
        const auto loginAndShow = [login] {
            login();
            if (const auto tips = PlayerNews::Instance()) {
                tips->ShowGuestIDScreenShot();
            }
        };
        const std::string text = Format(Util::GetLanguageStr(20401), NetHelper::GenerateGUID());
        Util::ShowMessageYesNo(TipType::OkayAndCancel, text, {}, Callback<>(), loginAndShow); // whichever button
    }
};

struct Action10011 final : Message<Action10011, 10011> {
    static constexpr Field Request[] = { { "passport_id", String }, { "password", String }, { "user_id", Int32 },
        { "block_id", Int32 }, { "lan_type", Int32 }, { "distinct_id", String } };
    static constexpr Field Reply[] = { { "pid", String }, { "pwd", String }, { "userid", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        constexpr size_t kBlockDigits = 2;
        const int user = reply.Get<int>("userid");
        const auto pid = reply.Get<std::string>("pid");
        const auto pwd = reply.Get<std::string>("pwd");
        // A negative user stores nothing. With 0 the pid and password are still stored but the
        // guest id stays; it is cleared for a positive user with both texts filled.
        if (user < 0) {
            return;
        }
        if (user > 0 && !pid.empty() && !pwd.empty()) {
            ForgetGuest();
        }
        GameDefines::SetPassword(pwd);
        // The pid is kept without its last two characters, so "abc07" becomes "abc". The min keeps
        // the unsigned subtraction from wrapping on a shorter pid: a single character leaves an
        // empty text.
        GameDefines::SetPid(pid.substr(0, pid.size() - std::min(pid.size(), kBlockDigits)));
    }
};

struct Action10012 final : Message<Action10012, 10012> {
    static constexpr Field Request[] = { { "passport_id", String }, { "password", String }, { "block_id", Int32 },
        { "lan_type", Int32 }, { "distinct_id", String } };
    static constexpr Field Reply[] = { { "Login_Result", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        LogManager::Log("10012 finished");
        // From 1 upwards the request to enter follows at once. With 0 or less it isn't sent, and
        // the stored kind of login is deleted instead.
        if (reply.Get<int>("Login_Result") > 0) {
            LogManager::Log("request entergame");
            NetManager::RequestEnterGame();
            return;
        }
        // It isn't tried again by itself, but stays in the form: another server may know it.
        Preferences::DeleteKey(LoginKind::kKey);
    }
};

/// An account of another platform, made here on its first login.
struct Action10013 final : Message<Action10013, 10013> {
    static constexpr Field Request[] = { { "platform_userid_str", String }, { "platform_id", Int32 },
        { "name", String }, { "lan_type", Int32 }, { "block_id", Int32 }, { "distinct_id", String } };
    static constexpr Field Reply[] = { { "pid", String }, { "pwd", String }, { "userid", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        LogManager::Log("10013 decoding");
        const auto pid = reply.Get<std::string>("pid");
        const auto pwd = reply.Get<std::string>("pwd");
        // As in Action10011, the guest id is cleared only for a complete account. The pid is
        // stored whole here, and the same text goes on to LogInAs.
        if (reply.Get<int>("userid") > 0 && !pid.empty() && !pwd.empty()) {
            ForgetGuest();
        }
        GameDefines::SetPassword(pwd);
        GameDefines::SetPid(pid);
        LogManager::Log("10013 finished");
        LogInAs(pid, pwd);
    }
};

/// Asks to be let in. The server then sends the player's whole state, or tells how long the queue is.
struct Action10014 final : Message<Action10014, 10014> {
    static constexpr Field Reply[] = { { "loginSuccess", Int32 }, { "waitingQueueCount", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        if (reply.Get<int>("loginSuccess") != 0) {
            Util::CloseMessage();
            // If Action10002 came before this reply, a new wait for it could run on with nothing
            // left to end it.
            if (LoginWatch& watch = LoginWatch::Instance(); watch.Awaits(kActionId)) { // else it has come already
                watch.Await(Action10002::kActionId);
            }
            return;
        }
        Log::Error("Action10014.GetResponseData 2");
        constexpr int kShortQueue = 59;
        constexpr int kShortWait = 15; // seconds; longer ones are told in minutes
        // A count of 0 or less is told as 1. Up to 59 the wait is given as 15 seconds; from 60 on
        // it is whole minutes, a minute for each 60 in the queue, so 60 gives 1 and 150 gives 2.
        // The limit of 59 keeps the minutes from being 0.
        const int queue = std::max(reply.Get<int>("waitingQueueCount"), 1);
        const bool isShort = queue <= kShortQueue;
        const int wait = isShort ? kShortWait : queue / 60;
        const std::string text = Format(Util::GetLanguageStr(isShort ? 20430 : 20429), queue, wait);
        Kit::Tell(text, [] { Host::Instance().Quit(); }, Util::GetLanguageStr(606));
    }
};

struct Action10015 final : Message<Action10015, 10015> {
    static constexpr Field Request[] = { { "passport", String } };
    static constexpr Field Reply[] = { { "check_result", Int32 }, { "name", String }, { "diamond", Int32 },
        { "seed", Int32 }, { "money", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        const auto tips = PlayerNews::Instance();
        // Without the overlay, or with a result other than 1, nothing is shown.
        if (tips && reply.Get<int>("check_result") == 1) {
            tips->ShowOldPlayerFrame(reply.Get<std::string>("name"), reply.Get<int>("diamond"), reply.Get<int>("seed"),
                reply.Get<int>("money"));
        }
    }
};

struct Action10016 final : Message<Action10016, 10016> {
    static constexpr Field Request[] = { { "packageName", String }, { "versionCode", String },
        { "channelName", String }, { "channelNameStr", String }, { "systemType", String }, { "curGameID", String },
        { "curSectionName", String }, { "deviceModel", String }, { "operatingSystem", String } };
};

/// Whether the publisher knows the login that its own screen made.
struct Action10017 final : Message<Action10017, 10017> {
    static constexpr Field Request[] = { { "gameID", String }, { "channelID", String }, { "clientID", String },
        { "userID", String }, { "tokenData", String } };
    static constexpr Field Reply[] = { { "result", Int32 } };
};

// Like Action10017 it has no Apply, so its result changes no state here.
struct Action10020 final : Message<Action10020, 10020> {
    static constexpr Field Request[] = { { "channelID", String }, { "channelUserId", String }, { "bkUserID", String } };
    static constexpr Field Reply[] = { { "result", Int32 } };
};

}

// Action10002, which Action10014 makes the watch await, is registered along with the types of this
// file.
void AddLoginMessages(ActionFactory& factory)
{
    factory.Add<Action9999, Action9998, Action10000, Action10001, Action10011, Action10012, Action10013, Action10014,
        Action10015, Action10016, Action10017, Action10020, Action10002>();
}
