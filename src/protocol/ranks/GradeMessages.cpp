/*
 * Handles the one service that carries the account's grade, with the function number deciding
 * which fields a reply has and what is done with it. Full information replaces coins, rights and
 * encouragements together and works out the grade from the rights; the other two functions update
 * just the coins or the used counts. Results are kept in PlayerLevel and PlayerWallet, and events
 * follow once the values are stored.
 */
#include "families/GradeMessages.h"

#include "core/events/Ranks.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerWallet.h"
#include "features/ranks/GradeRules.h"
#include "net/Net.h"
#include "protocol/ActionFactory.h"
#include "protocol/Service.h"
#include "tables/ranks/GradeRightTables.h"

namespace {

/// The grade of the account and its rights.
struct Action3453 final : Service<Action3453, 3453> {
    static constexpr Field Count[] = { { "id", Int32 }, { "count", Int32 } };
    static constexpr Field Id[] = { { "id", Int32 } };
    static constexpr Field All[] = { { "coins", Int32 }, { "lastAward", Ticks }, { "steps", PlainList, Count },
        { "encourages", PlainList, Id } };
    static constexpr Field Coins[] = { { "coins", Int32 } };
    static constexpr Field Used[] = { { "used", PlainList, Count } };
    // Pairs each function with the fields of its reply. A new function needs an entry here and a
    // branch in Response.
    static constexpr Answer Replies[]
        = { { GradeRules::Info, All }, { GradeRules::SyncCoins, Coins }, { GradeRules::GradeUsed, Used } };

    // An id that occurs twice ends up as one entry, so the dictionary is then smaller than the
    // list; ApplyInfo relies on this.
    Dict<int, int> CountsIn(std::string_view list) const
    {
        Dict<int, int> counts;
        for (const ActionResult& each : actionResult->GetList(list)) {
            counts.Set(each.Get<int>("id"), each.Get<int>("count"));
        }
        return counts;
    }

    void ApplyInfo()
    {
        Dict<int, int> steps = CountsIn("steps");
        // Checked before anything is stored, so a refused reply leaves the player as he was and
        // sends no event. Ids 1, 2 and 1 make three records but two entries, and are refused.
        if (steps.Size() != actionResult->GetList("steps").size()) {
            Log::Error("Action 3453 names a right twice");
            return;
        }
        PlayerLevel& player = PlayerLevel::Instance();
        PlayerWallet::Instance().GradeCoins = actionResult->Get<int>("coins");
        player.LastDailyGradeTime = actionResult->Get<DateTime>("lastAward");
        // Stores the new grade and keeps the old one for the comparison below. It has to come
        // before steps is moved away, as the grade is computed from it.
        const int before
            = std::exchange(player.GradeLevel, GradeRules::GetLevel(TableGradeRight::Instance().Values(), steps));
        player.GradeRightLevels = std::move(steps);
        player.GradeEncourages.clear();
        for (const ActionResult& each : actionResult->GetList("encourages")) {
            player.GradeEncourages.insert(each.Get<int>("id"));
        }
        // Outside a push the event is always sent; during one, only if the grade has changed. The
        // coins event below goes out in both cases.
        if (!Net::Instance().AppliesPush() || player.GradeLevel != before) { // else it is told again
            SendEvent(EID_UserGrade);
        }
        SendEvent(EID_SyncGradeCoins);
    }

    Ptr<ActionResult> Response() override
    {
        if (function == GradeRules::Info) {
            ApplyInfo();
        } else if (function == GradeRules::SyncCoins) {
            PlayerWallet::Instance().GradeCoins = actionResult->Get<int>("coins");
            SendEvent(EID_SyncGradeCoins);
        } else if (function == GradeRules::GradeUsed) {
            PlayerLevel::Instance().GradeUsedDic = CountsIn("used");
            SendEvent(EID_GradeDiscountUsed);
        }
        // Handed back unchanged for every function, even when ApplyInfo has refused the content.
        return actionResult;
    }
};

}

void AddGradeMessages(ActionFactory& all) { all.Add<Action3453>(); }
