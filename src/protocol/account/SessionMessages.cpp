/*
 * Handles messages about the running session: server time, online count, logout, notices and
 * commands from the server, and the gifts of an outside membership. Most values are copied into
 * PlayerProfile or PlayerDaily, and where a screen may depend on them an event follows the copy.
 * Types without an Apply or with an empty Response only make a number and its layout known. All of
 * them reach the factory through AddSessionMessages.
 */
#include "families/SessionMessages.h"
#include "app/GameRoot.h"
#include "app/LoginScene.h"
#include "core/events/Account.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerProfile.h"
#include "engine/host/Host.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Service.h"
#include "settings/GameDefines.h"
#include "ui/framework/Overlays.h"
#include "ui/kit/Boxes.h"
#include "ui/widgets/FloatWord.h"
#include "util/LogManager.h"
#include "util/Messages.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

struct Action2119 final : Message<Action2119, 2119> {
    static constexpr Field Reply[] = { { "server_time", Int64 } };
    void Apply(const ActionResult& reply) override
    {
        // The profile has the time before the analytics manager is called; SetTime is given no
        // value of its own here.
        PlayerProfile::Instance().SetLogin_Server_time(reply.Get<int64_t>("server_time"));
        QoDataAnalyticsManager::Instance().SetTime();
    }
};

/// How many are playing; the client asks to see whether the server still answers.
struct Action2015 final : Message<Action2015, 2015> {
    static constexpr Field Reply[] = { { "online_count", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Only stored, with no event, so a reader has to fetch the count from the profile.
        PlayerProfile::Instance().Online_count = reply.Get<int>("online_count");
    }
};

/// The server ends the session.
struct Action2016 final : Message<Action2016, 2016> {
    void Apply(const ActionResult&) override
    {
        FloatWord::text(Util::FixedText("与喵星通讯中断……"));
        MakePtr<LoginScene>()->Load();
    }
};

/// A notice to the player, or a word of command. Commands that open the developers' tools or lead the next login
/// elsewhere are obeyed only by developers' builds.
struct Action2024 final : Message<Action2024, 2024> {
    static constexpr Field Reply[] = { { "msg", String }, { "show_type", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        const auto msg = reply.Get<std::string>("msg");
        // Obey runs first, so a text that it has dealt with isn't shown as a notice. An empty text
        // is no command and is dropped as well.
        if (!Obey(msg) && !msg.empty()) {
            Show(Util::FixedText(msg), reply.Get<int>("show_type"));
        }
    }

private:
    // Returns true for a text that was recognised, even when the build refuses to carry it out.
    // Otherwise a release build would show the raw command to the player as a notice. The first
    // two commands work in every build.
    static bool Obey(const std::string& msg)
    {
        constexpr std::string_view kOpenTools = "hjppoixoguh_ydognu";
        constexpr std::string_view kGate = "set_target_gate_ip";
        if (msg == "force_log_out") {
            // Quitting sits in the callback given to the box, so it doesn't happen at the moment
            // the message arrives.
            Kit::Tell(Util::GetLanguageStr(20112), [] {
                Log::Error("quit game");
                Host::Instance().Quit();
            });
        } else if (msg.starts_with("marrowbyi_sdk_bind_phone_success")) {
            // Only the beginning of the text is compared, so whatever follows it has no effect.
            PlayerDaily::Instance().MarrowbyBindSuccess = true;
        } else if (msg != kOpenTools && !msg.starts_with(kGate)) {
            // Ordinary notices leave here. The branches below can therefore count on one of the
            // two developers' commands.
            return false;
        } else if (GameDefines::IS_RELEASE_BUILD) {
            Log::Warning("The server sent a developers' command; this build doesn't obey it");
        } else if (msg == kOpenTools) {
            // Both switches are on before the box is added.
            GameDefines::GM_CMD_SEND = GameDefines::USE_GM = true;
            GameRoot::AddGMBox();
        } else {
            // Strips the command and its colon: "set_target_gate_ip:gate-a" leaves "gate-a". The
            // address must be stored before the relogin is requested, since it is meant for that
            // login.
            GameDefines::_gmset_gate_url = Text::Replace(msg, std::string(kGate) + ":", "");
            NetManager::RequestRelogin();
        }
        return true;
    }

    static void Show(const std::string& msg, int showType)
    {
        // A type other than 1, 2 or 3 shows nothing. Type 3 also needs a PlayerNews instance;
        // without one the notice is lost.
        switch (showType) {
        case 1:
            return FloatWord::text(msg);
        case 2:
            return Util::ShowMessageYesNo(TipType::Okay, msg);
        case 3:
            if (const auto tips = PlayerNews::Instance()) {
                tips->ShowServerNotifyTalk(msg);
            }
        }
    }
};

struct Action2000 final : Message<Action2000, 2000> {
    static constexpr Field Request[] = { { "str_gm_command", String } };
    static constexpr Field Reply[] = { { "gm_result", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Zero and negative results pass without a word to the player.
        if (reply.Get<int>("gm_result") > 0) {
            FloatWord::text(Util::GetLanguageStr(20005));
        }
    }
};

// Gives the layouts only; the reply changes nothing here.
struct Action2044 final : Message<Action2044, 2044> {
    static constexpr Field Request[] = { { "battleKey", String } };
    static constexpr Field Reply[] = { { "IsSameWifi", Int32 } };
};

struct Action3003 final : Message<Action3003, 3003> { };

struct Action2217 final : Message<Action2217, 2217> { };

/// The player pauses or comes back. Nothing of the answer matters.
struct Action3450 final : Service<Action3450, 3450> {
    // The null result tells that there is nothing to hand on; the override spares the type a field
    // layout.
    Ptr<ActionResult> Response() override { return nullptr; }
};

/// Memberships of an outside platform and the gifts that come with them.
struct Action3455 final : Service<Action3455, 3455> {
    // These numbers come with the reply and pick both the layout in Replies and the case in
    // Response. A number without a case changes nothing.
    enum Functions {
        BlueVipInfo = 0,
        TakeGreenHandGift = 1,
        TakeAll = 2,
        FindBlueVip = 5,
        TakeHallGreenHandGift = 10,
        TakeHallDailyGift = 11,
        TakeHallLevelGift = 12,
        GetHallGiftInfo = 15,
    };
    // The fields named by a number are written to the log and used nowhere else here. The two gift
    // fields say that a gift is still open, the opposite of the flags that PlayerDaily keeps.
    static constexpr Field Info[] = { { "1", Int32 }, { "2", String }, { "3", String }, { "level", Int32 },
        { "isVip", Bool }, { "isYearly", Bool }, { "isExpand", Bool }, { "isSuper", Bool }, { "9", Bool },
        { "10", Bool }, { "newcomerGiftOpen", Bool }, { "dailyGiftOpen", Bool }, { "lastGiftLevel", Int32 } };
    static constexpr Field Result[] = { { "result", Int32 } };
    static constexpr Field Other[] = { { "userId", Int32 }, { "openLevel", Int32 }, { "level", Int32 },
        { "yearly", Int32 }, { "giftLevel", Int32 } };
    static constexpr Field Hall[]
        = { { "newcomerGiftTaken", Bool }, { "lastAwardLevel", Int32 }, { "dailyGiftTaken", Bool } };
    static constexpr Answer Replies[] = { { BlueVipInfo, Info }, { TakeGreenHandGift, Result }, { TakeAll, Result },
        { FindBlueVip, Other }, { TakeHallGreenHandGift, Result }, { TakeHallDailyGift, Result },
        { TakeHallLevelGift, Result }, { GetHallGiftInfo, Hall } };

    Ptr<ActionResult> Response() override
    {
        PlayerDaily& player = PlayerDaily::Instance();
        const ActionResult& reply = *actionResult;
        switch (function) {
        case BlueVipInfo:
            ApplyInfo(reply);
            break;
        case TakeGreenHandGift:
            // The flag is passed by reference, so Take sets it directly in PlayerDaily.
            Take(player.IsGetQQBlueVIPNewBeeAward, "服务器返回蓝钻新手领取信息错误", EID_QQBlueVIP);
            break;
        case TakeAll:
            Take(player.IsGetQQBlueVIPDailyAward, "服务器返回蓝钻每日礼包领取信息错误", EID_QQBlueVIP);
            break;
        case FindBlueVip:
            player.QQOpenBlueVipLevelByUserId = reply.Get<int>("openLevel");
            player.QQBlueVipLevelByUserId = reply.Get<int>("level");
            player.OpenQQYearQQBlueVipByUserId = reply.Get<int>("yearly");
            // The answer may be about another player. The fields ending in ByUserId take anyone's
            // values, but the gift level belongs to the player himself and must not be overwritten
            // with a stranger's.
            if (reply.Get<int>("userId") == PlayerProfile::Instance().ID) {
                player.UpgradeQQBlueVipAward = reply.Get<int>("giftLevel");
            }
            SendEvent(EID_QQBlueVIPInfoUserId);
            break;
        case TakeHallGreenHandGift:
            Take(player.IsGetQQGameNewBeeAward, "服务器返回游戏大厅新手礼包领取信息错误", EID_QQGameNee);
            break;
        case TakeHallDailyGift:
            Take(player.IsGetQQGameDailyAward, "服务器返回游戏大厅每日活跃礼包领取信息错误", EID_QQGameDaily);
            break;
        case TakeHallLevelGift:
            SendEvent(EID_QQGameUpgrate);
            break;
        case GetHallGiftInfo:
            // This reply says "taken", just as the flags do, so the values are copied without the
            // negation that ApplyInfo needs.
            player.IsGetQQGameNewBeeAward = reply.Get<bool>("newcomerGiftTaken");
            player.LastQQGameAwardLevel = reply.Get<int>("lastAwardLevel");
            player.IsGetQQGameDailyAward = reply.Get<bool>("dailyGiftTaken");
            SendEvent(EID_QQGameGiftInfo);
            break;
        }
        return nullptr;
    }

private:
    static void LogInfo(const ActionResult& reply)
    {
        // The unary plus turns the enumerator into a plain int for the formatter. The two gift
        // fields are negated because the text asks whether the gift was taken. Arguments go by
        // position, {0} to {13}, so a new one must be added in the same place in both.
        LogManager::LogError(
            "Action2555::{0},{1},{2},{3},蓝钻Vip等级:{4},是否是蓝钻:{5},是否充值年费:{6},是否是超级蓝钻:{7},"
            "是否是豪华蓝钻:{8},{9},{10},是否领取新手礼包:{11},是否领取每日奖励:{12},"
            "上次领取升级礼包的玩家等级:{13}",
            +BlueVipInfo, reply.Get<int>("1"), reply.Get<std::string>("2"), reply.Get<std::string>("3"),
            reply.Get<int>("level"), reply.Get<bool>("isVip"), reply.Get<bool>("isYearly"), reply.Get<bool>("isExpand"),
            reply.Get<bool>("isSuper"), reply.Get<bool>("9"), reply.Get<bool>("10"),
            !reply.Get<bool>("newcomerGiftOpen"), !reply.Get<bool>("dailyGiftOpen"), reply.Get<int>("lastGiftLevel"));
    }
    static void ApplyInfo(const ActionResult& reply)
    {
        LogInfo(reply);
        PlayerDaily& player = PlayerDaily::Instance();
        player.QQBlueVipLevel = reply.Get<int>("level");
        player.IsOpenQQBlueVip = reply.Get<bool>("isVip");
        player.IsOpenYearQQBlueVip = reply.Get<bool>("isYearly");
        player.IsOpenExpandQQBlueVip = reply.Get<bool>("isExpand");
        player.IsOpenSuperQQBlueVip = reply.Get<bool>("isSuper");
        // An open gift is one not yet taken: newcomerGiftOpen true gives false here, and a closed
        // gift counts as taken.
        player.IsGetQQBlueVIPNewBeeAward = !reply.Get<bool>("newcomerGiftOpen");
        player.IsGetQQBlueVIPDailyAward = !reply.Get<bool>("dailyGiftOpen");
        player.UpgradeQQBlueVipAward = reply.Get<int>("lastGiftLevel");
        // Sent once all the fields are in place, so a listener doesn't see a mix of old and new
        // values.
        SendEvent(EID_QQBlueVIP);
    }
    // Common end of the gift requests. A result of 0 means that the gift was granted: the flag is
    // set first and the event follows, so listeners find it set. With any other result the refusal
    // is logged, the flag keeps its value and no event is sent.
    void Take(bool& taken, const char* refusal, EventID event) const
    {
        if (actionResult->Get<int>("result") != 0) {
            LogManager::LogError(refusal);
            return;
        }
        taken = true;
        SendEvent(event);
    }
};

}

void AddSessionMessages(ActionFactory& factory)
{
    factory.Add<Action2119, Action2015, Action2016, Action2024, Action2000, Action2044, Action3003, Action2217,
        Action3450, Action3455>();
}
