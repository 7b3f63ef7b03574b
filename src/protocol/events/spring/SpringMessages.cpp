/*
 * Brings the spring festival's monster and pass into SpringFestivalManager and tells listeners by
 * event. Both replies overwrite the stored state with what the server sends, and nothing is added
 * up here. The single hits are not stored; they travel only with the event.
 */
#include "families/SpringMessages.h"
#include "core/events/Events.h"
#include "features/events/SpringFestivalManager.h"
#include "features/events/spring/SpringHurtParam.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "util/text/ServerText.h"

namespace {

/// Firecrackers are thrown at the monster. Pushed without hits, it only tells how things stand.
struct Action2687 final : Message<Action2687, 2687> {
    static constexpr Field Request[] = { { "count", Int32 } };
    static constexpr Field Hit[] = { { "itemId", Int32 }, { "count", Int32 }, { "damage", Int32 } };
    static constexpr Field Reply[]
        = { { "curMonsterId", Int32 }, { "hurtDamage", Int32 }, { "extraBattleCount", Int32 }, { "hits", List, Hit } };

    void Apply(const ActionResult& reply) override
    {
        SpringFestivalManager& festival = SpringFestivalManager::Instance();
        festival.curMonsterId = reply.Get<int>("curMonsterId");
        festival.hurtDamage = reply.Get<int>("hurtDamage");
        festival.extraBattleCount = reply.Get<int>("extraBattleCount");
        // A new object for each reply, so a listener that keeps it does not see it change with the
        // next throw.
        const auto hurt = MakePtr<SpringHurtParam>();
        for (const ActionResult& hit : reply.GetList("hits")) {
            // The values are matched by position: item, count, damage.
            hurt->list.push_back({ hit.Get<int>("itemId"), hit.Get<int>("count"), hit.Get<int>("damage") });
        }
        // Sent even when there are no hits, with an empty list, because the monster's state may
        // still have changed.
        SendEvent(EID_SpringMonster, hurt);
    }
};

/// The festival's pass: with "bSync" it is only read, without it all that is due is taken.
struct Action2688 final : Message<Action2688, 2688> {
    static constexpr Field Request[] = { { "bSync", Int32 } };
    static constexpr Field Reply[]
        = { { "buyToken", Int32 }, { "tokenDays", Int32 }, { "freeGain", String }, { "advancedGain", String } };

    void Apply(const ActionResult& reply) override
    {
        SpringFestivalManager& festival = SpringFestivalManager::Instance();
        // Any number above 0 unlocks the pass.
        festival.bUnlockToken = reply.Get<int>("buyToken") > 0;
        // Both lists are replaced, so reading and taking can share this reply.
        festival.freeGainAwardList = ServerText::Numbers(reply.Get<std::string>("freeGain"));
        festival.advancedGainAwardList = ServerText::Numbers(reply.Get<std::string>("advancedGain"));
        SendEvent(EID_SpringToken);
    }
};

}

void AddSpringMessages(ActionFactory& factory) { factory.Add<Action2687, Action2688>(); }
