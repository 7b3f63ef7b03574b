/*
 * Handles three event services, each with several functions under one action number. Response
 * looks at the function where the replies differ, copies the reply into PlayerEvents or
 * PlayerPurchases, and returns the result to the caller. An event follows each stored state,
 * except for a draw at the star wheel, which is told to the caller alone.
 */
#include "families/EventServiceMessages.h"
#include "core/events/Events.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPurchases.h"
#include "protocol/ActionFactory.h"
#include "protocol/Service.h"
#include "util/text/ServerText.h"

namespace {

/// The hero gathering. Every function is answered with the whole state.
struct Action3405 final : Service<Action3405, 3405> {
    enum Functions { Info, TakeSmall, TakeBig };
    static constexpr Field State[] = { { "friendId", Int32 }, { "heroFriendId", Int32 }, { "boardId", Int32 },
        { "heroBoardId", Int32 }, { "bigTaken", Int32 }, { "boxesTaken", Int32 } };
    // Only Info has a layout, and Response reads the same six fields without looking at the
    // function.
    static constexpr Answer Replies[] = { { Info, State } };

    Ptr<ActionResult> Response() override
    {
        const ActionResult& reply = *actionResult;
        PlayerEvents& player = PlayerEvents::Instance();
        player.RandBoxGiftFriendID = reply.Get<int>("friendId");
        player.RandBoxGiftHeroFriendID = reply.Get<int>("heroFriendId");
        player.RandBoxGiftBoardID = reply.Get<int>("boardId");
        player.RandBoxGiftHeroBoardID = reply.Get<int>("heroBoardId");
        player.RandBoxGiftBigRewardGetCount = reply.Get<int>("bigTaken");
        player.RandBoxGiftAllCountGetCount = reply.Get<int>("boxesTaken");
        SendEvent(EID_RandBoxGiftChanged);
        return actionResult;
    }
};

/// What everybody gets once enough players have bought a fund, a card or a pass.
struct Action3406 final : Service<Action3406, 3406> {
    enum Functions { AllInfo, Info, Take };
    static constexpr Field One[] = { { "benefit", Int32 }, { "count", Int32 }, { "gained", String } };
    static constexpr Field All[] = { { "benefits", PlainList, One } };
    static constexpr Answer Replies[] = { { AllInfo, All }, { Info, One } };

    // Takes one record laid out as One, whether it is an entry of the full list or a whole reply.
    static void Store(const ActionParam& benefit)
    {
        PlayerPurchases::Instance().PlayerBenefits.Set(benefit.Get<PlayerBenefits>("benefit"),
            { benefit.Get<int>("count"), ServerText::Numbers(benefit.Get<std::string>("gained")) });
    }

    Ptr<ActionResult> Response() override
    {
        if (function == AllInfo) {
            // The full list replaces everything, so benefits that are no longer sent disappear. A
            // reply for a single benefit sets just that entry and leaves the others.
            PlayerPurchases::Instance().PlayerBenefits.Clear();
            std::ranges::for_each(actionResult->GetList("benefits"), Store);
        } else {
            Store(*actionResult);
        }
        SendEvent(EID_PlayerBenefits);
        SendEvent(EID_RefreshEvent);
        return actionResult;
    }
};

/// The star wheel. The caller of a draw gets the item as the bag's single value.
struct Action3409 final : Service<Action3409, 3409> {
    enum Functions { Info, Recharge, Take };
    static constexpr Field State[] = { { "tickets", Int32 }, { "maxTickets", Int32 }, { "drawn", String } };
    static constexpr Field Drawn[] = { { "item", Int32 } };
    static constexpr Answer Replies[] = { { Info, State }, { Take, Drawn } };

    Ptr<ActionResult> Response() override
    {
        const ActionResult& reply = *actionResult;
        if (function == Take) {
            // The drawn item is added to the list at once, so the list is right without asking for
            // the state again.
            PlayerEvents::Instance().ZhanXingExitsItems.push_back(reply.Get<int>("item"));
            actionResult->SetValue(reply.Get<int>("item"));
            return actionResult;
        }
        // Whatever is not a draw is read as the state.
        PlayerEvents::Instance().ZhanXingTickets = reply.Get<int>("tickets");
        PlayerEvents::Instance().ZhanXingMaxTickets = reply.Get<int>("maxTickets");
        // The server's list replaces the local one, with the items added after each draw; adding
        // to it would count them twice.
        PlayerEvents::Instance().ZhanXingExitsItems = ServerText::Numbers(reply.Get<std::string>("drawn"));
        SendEvent(EID_EventZhanXing);
        return actionResult;
    }
};

}

void AddEventServiceMessages(ActionFactory& all) { all.Add<Action3405, Action3406, Action3409>(); }
