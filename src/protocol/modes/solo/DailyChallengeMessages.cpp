/*
 * Takes in the daily challenge's messages: pushed stage results and sweep counts go into
 * DailyChallengeManager, and a battle's outcome goes on to the shared result display. The two
 * pushes work alike: the manager's common dictionary is built if it is still empty, then updated
 * entry by entry. Sweeping has no answer of its own here, as its effect arrives with the sweep
 * push.
 */
#include "families/DailyChallengeMessages.h"

#include "core/events/Modes.h"
#include "features/modes/DailyChallengeManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/modes/solo/ModeResults.h"

namespace {

/// Push: stages that were won.
struct Action2643 final : Message<Action2643, 2643> {
    static constexpr Field Stage[] = { { "stageId", Int32 }, { "isPass", Int32 } };
    static constexpr Field Reply[] = { { "stages", List, Stage } };
    void Apply(const ActionResult& reply) override
    {
        DailyChallengeManager& daily = DailyChallengeManager::Instance();
        // The common entries have to be there before the updates below; a dictionary that is
        // already filled is kept along with its earlier results.
        if (daily.dailyItemDic.Empty()) {
            daily.CreateCommonItemDic();
        }
        for (const ActionResult& stage : reply.GetList("stages")) {
            daily.UpdateDailyItem(stage.Get<int>("stageId"), stage.Get<int>("isPass"));
        }
    }
};

/// Push: today's sweeps.
struct Action2644 final : Message<Action2644, 2644> {
    static constexpr Field Type[] = { { "stageType", Int32 }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "types", List, Type } };
    void Apply(const ActionResult& reply) override
    {
        DailyChallengeManager& daily = DailyChallengeManager::Instance();
        if (daily.dailySweepDic.Empty()) {
            daily.CreateCommonSweepDic();
        }
        for (const ActionResult& type : reply.GetList("types")) {
            daily.UpdateDailySweep(type.Get<int>("stageType"), type.Get<int>("count"));
        }
        // Sent once, after the whole list is stored, so listeners don't run between two counts of
        // one push.
        SendEvent(EID_DailyChallengeUpdate);
    }
};

/// How a battle ended.
struct Action2645 final : Message<Action2645, 2645> {
    static constexpr Field Request[] = { { "isWin", Int32 }, { "stageId", Int32 } };
    static constexpr Field Reply[] = { { "win", Int32 }, { "awards", List, ModeResults::kAward } };
    void Apply(const ActionResult& reply) override
    {
        // Any positive "win" is a victory. Show sets the battle's account timer to -1, if there is
        // a battle, before it sends the result.
        ModeResults::Show(ModeResults::Read(reply.Get<int>("win") > 0, reply));
    }
};

/// Sweeps; 2644 tells what came of it.
struct Action2646 final : Message<Action2646, 2646> {
    static constexpr Field Request[] = { { "stageType", Int32 }, { "type", Int32 }, { "param", Int32 } };
};

}

void AddDailyChallengeMessages(ActionFactory& all) { all.Add<Action2643, Action2644, Action2645, Action2646>(); }
