#pragma once

#include "battle/flow/Event_StageAccount.h"
#include "battle/flow/GameManager.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "protocol/Message.h"

/// What the results of the tower, the rescue and the daily challenge share.
namespace ModeResults {

inline constexpr int kGold = 80001;
inline constexpr Wire::Field kAward[] = { { "id", Wire::Int32 }, { "count", Wire::Int32 } };

inline Ptr<Event_TrialTower> Read(bool win, const ActionResult& reply)
{
    auto result = MakePtr<Event_TrialTower>();
    result->win = win;
    for (const ActionResult& award : reply.GetList("awards")) {
        result->awardList.push_back({ award.Get<int>("id"), award.Get<int>("count") });
    }
    return result;
}

/// The battle stops waiting for it.
inline void Show(Ptr<EventParam> result)
{
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        battle->_forcePushAccountTimer = -1;
    }
    EventManager::Instance().SendEvent(EID_StageAccount, std::move(result));
}

}
