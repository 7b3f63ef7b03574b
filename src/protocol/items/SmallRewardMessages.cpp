/*
 * Handles a mixed set of small messages around rewards, purchases, head frames and player
 * feedback. Replies with an effect write to PlayerPurchases, PlayerProfile or PlayerHome, and some
 * of them then send an event or open a panel. Action3410 is a Service that works on actionResult
 * in Response, whereas the others are Messages, whose Apply gets the reply. Several structs have
 * no Apply: they only describe the fields sent or received, or just the number of a message
 * without fields.
 */
#include "families/SmallRewardMessages.h"
#include "core/events/Items.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "protocol/Service.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIFactory.h"

namespace {

/// How often each of the six resources was bought today.
struct Action3410 final : Service<Action3410, 3410> {
    static constexpr Field Counts[] = { { "page1", Int32 }, { "page2", Int32 }, { "page3", Int32 }, { "page4", Int32 },
        { "page5", Int32 }, { "page6", Int32 } };
    static constexpr Answer Replies[] = { { 0, Counts } };

    Ptr<ActionResult> Response() override
    {
        PlayerPurchases& player = PlayerPurchases::Instance();
        // The wire names are only numbered, so these six lines alone tie a page to its counter.
        // Swapping two of them would compile and mix up the counts.
        player.ResourceMoneyRechargeCount = actionResult->Get<int>("page1");
        player.ShenDuanShiRechargeCount = actionResult->Get<int>("page2");
        player.QiangHuaShiRechargeCount = actionResult->Get<int>("page3");
        player.TujianJingShiRechargeCount = actionResult->Get<int>("page4");
        player.MofaJieJingRechargeCount = actionResult->Get<int>("page5");
        player.GaoJiShouHunZhuRechargeCount = actionResult->Get<int>("page6");
        SendEvent(EID_ResourcePurchaseInfo);
        // No result is handed back. Whoever needs the counts finds them in PlayerPurchases, where
        // they are already stored when the event goes out.
        return nullptr;
    }
};

/// Head frames that the player owns. A single new one is announced.
struct Action2066 final : Message<Action2066, 2066> {
    static constexpr Field Frame[] = { { "id", Int32 }, { "getTime", Int64 } };
    static constexpr Field Reply[] = { { "Children_1", List, Frame }, { "show_gain", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        constexpr int kHeadFrameShow = 3;
        const auto& frames = reply.GetList();
        for (const ActionResult& frame : frames) {
            // Frames are updated one at a time and nothing is cleared first, so a reply may hold
            // only the frames that changed.
            PlayerProfile::Instance().UpdateHeadFrame(frame.Get<int>("id"), frame.Get<int64_t>("getTime"));
        }
        // Both conditions are needed. Five frames open no panel even if show_gain is 1, and
        // neither does one frame with show_gain 0. The size test also makes front() below valid.
        if (frames.size() == 1 && reply.Get<int>("show_gain") > 0) {
            auto param = MakePtr<LevelUpOpenParam>();
            param->showType = kHeadFrameShow;
            param->gain_frame_id = frames.front().Get<int>("id");
            UIFactory::Instance().PushGamePanel(UIID_LevelUp, param);
        }
    }
};

/// Asks for rewards not yet seen; they come as 2031.
struct Action2215 final : Message<Action2215, 2215> { };

struct Action2037 final : Message<Action2037, 2037> {
    // Without an Apply, the number is decoded but neither stored nor announced here.
    static constexpr Field Reply[] = { { "open_reward_enum", Int32 } };
};

/// The reward machine.
struct Action2056 final : Message<Action2056, 2056> {
    static constexpr Field Reply[]
        = { { "LastGetAwardTimeData", Int64 }, { "GetAward", Int32 }, { "RestAward", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        PlayerHome::Instance().LastGetMachineAwardTime = reply.Get<int64_t>("LastGetAwardTimeData");
        // LastAward takes what remains, not what was won. With GetAward 30 and RestAward 70 it
        // becomes 70, and the event below carries the 30.
        PlayerHome::Instance().LastAward = reply.Get<int>("RestAward");
        // Time and remainder are stored for any reply, but the event needs an award above 0. A
        // reply with 0 therefore only refreshes the state.
        if (const int award = reply.Get<int>("GetAward"); award > 0) {
            auto param = MakePtr<Event_GetMachineAward>();
            param->award = award;
            SendEvent(EID_GetMachineAward, param);
        }
    }
};

struct Action2088 final : Message<Action2088, 2088> {
    static constexpr Field Reply[] = { { "url_short", String } };

    void Apply(const ActionResult& reply) override
    {
        // No event follows, so a reader sees the new link only when it next looks at ShareUrl.
        PlayerProfile::Instance().ShareUrl = reply.Get<std::string>("url_short");
    }
};

/// Feedback.
struct Action2062 final : Message<Action2062, 2062> {
    static constexpr Field Request[] = { { "content", String } };
};

struct Action2112 final : Message<Action2112, 2112> {
    static constexpr Field Request[] = { { "des", String } };
};

struct Action2065 final : Message<Action2065, 2065> { };
struct Action2435 final : Message<Action2435, 2435> { };

/// Lets chance pick from a selectable box.
struct Action2436 final : Message<Action2436, 2436> {
    static constexpr Field Request[] = { { "itemId", Int32 }, { "itemCount", Int32 } };
};

/// The animals that fought a battle.
struct Action2070 final : Message<Action2070, 2070> {
    static constexpr Field Request[] = { { "useAnimalStr", String } };
    static constexpr Field Reply[] = { { "favoriteID", Int32 } };
};

}

void AddSmallRewardMessages(ActionFactory& factory)
{
    // The only place where the structs above leave the unnamed namespace, so a new one has to be
    // listed here as well.
    factory.Add<Action3410, Action2066, Action2215, Action2037, Action2056, Action2088, Action2062, Action2112,
        Action2065, Action2435, Action2436, Action2070>();
}
