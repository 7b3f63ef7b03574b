/*
 * Keeps small pieces of the player's daily state in step with the server: a reply is copied into
 * PlayerDaily, PlayerHome or PlayerShops, while coins earned by the pets are only announced. The
 * names in a Reply table are the keys that Apply reads, so the two have to change together. Gifts
 * and the chest raise EID_RefreshEvent after the write, so that listeners find the new value.
 */
#include "families/DailyStateMessages.h"
#include "core/events/Events.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerShops.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "ui/kit/Boxes.h"
#include "util/goods/Costs.h"
#include "util/text/ServerText.h"

namespace {

/// The award of a collection book is taken; what was taken comes with 2617.
struct Action2618 final : Message<Action2618, 2618> {
    static constexpr Field Request[] = { { "bookId", Int32 } };
};

struct Action2620 final : Message<Action2620, 2620> {
    static constexpr Field Reply[] = { { "bought", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The count is narrowed to a yes or no: 0 gives false, 1 or 3 gives true.
        PlayerDaily::Instance().WeeklyTrialSweepBuy = reply.Get<int>("bought") > 0;
    }
};

/// One of the day's gifts of stamina is taken.
struct Action2773 final : Message<Action2773, 2773> {
    static constexpr Field Request[] = { { "index", Int32 } };
    static constexpr Field Reply[] = { { "EveryDayVitState", String } };
    void Apply(const ActionResult& reply) override
    {
        // The text holds the state of all the gifts, so the old list is replaced and not added to.
        PlayerHome::Instance().EveryDayVitGiftState = ServerText::Numbers(reply.Get<std::string>("EveryDayVitState"));
        SendEvent(EID_RefreshEvent);
    }
};

/// The day's legendary chest is taken.
struct Action2780 final : Message<Action2780, 2780> {
    static constexpr Field Reply[] = { { "ChuanQiBaoXiangState", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerShops::Instance().ChuanQiBaoXiangState = reply.Get<int>("ChuanQiBaoXiangState");
        SendEvent(EID_RefreshEvent);
    }
};

/// The pets have earned coins.
struct Action2804 final : Message<Action2804, 2804> {
    static constexpr Field Reply[] = { { "money", Int32 }, { "type", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kAnnounced[] = { 1, 3 };
        // Types 1 and 3 show the message; a reply of type 2, say, passes in silence.
        if (std::ranges::count(kAnnounced, reply.Get<int>("type")) > 0) {
            Kit::Say(Kit::Words("挂机获得：{0}金币", Util::PetMoneyConvert(reply.Get<int>("money"))));
        }
    }
};

}

void AddDailyStateMessages(ActionFactory& factory)
{
    factory.Add<Action2618, Action2620, Action2773, Action2780, Action2804>();
}
