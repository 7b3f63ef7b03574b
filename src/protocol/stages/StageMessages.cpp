/*
 * Applies the server's word on stages, star chests, idle collecting, sweeps and battle results to
 * the player's singletons, and sends an event after storing where one is due. Action2196 and
 * Action2480 read nothing from the reply and serve purely as signals. The sweep counts share one
 * table and one helper, while the idle-time records are replaced as a set and then searched for
 * the one still running.
 */
#include "families/StageMessages.h"
#include "core/events/Stages.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerWallet.h"
#include "core/player/StageRecords.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "util/battle/BattleStart.h"

namespace {

/// The stages with what was reached in them, and where the player's team collects in idle times.
struct Action2034 final : Message<Action2034, 2034> {
    static constexpr Field Stage[] = { { "stage_id", Int32 }, { "stars", String }, { "replayCD", Int32 },
        { "fightSweepCount", Int32 }, { "eliteBuyCount", Int32 } };
    static constexpr Field HangUp[] = { { "StageID", Int32 }, { "StartTime", Int64 }, { "EndTime", Int64 } };
    static constexpr Field Request[] = { { "hangUpStageID", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Stage }, { "Children_2", List, HangUp } };

    void Apply(const ActionResult& reply) override
    {
        // Nothing is cleared first, so this loop leaves alone the stages that the reply omits.
        // Stars come as text and are split into numbers.
        for (const ActionResult& stage : reply.GetList("Children_1")) {
            PlayerStages::Instance().UpdateStage(stage.Get<int>("stage_id"),
                FieldCodec::Numbers(stage.Get<std::string>("stars")), stage.Get<int>("replayCD"),
                stage.Get<int>("fightSweepCount"), stage.Get<int>("eliteBuyCount"));
        }
        ApplyHangUps(reply.GetList("Children_2"));
        SendEvent(EID_Stages_Update);
    }

private:
    static void ApplyHangUps(const ActionResult::List& records)
    {
        auto& hangUps = PlayerHome::Instance().hangUpInfos;
        // Old records go first; otherwise each reply would append its records to the earlier ones.
        hangUps.clear();
        for (const ActionResult& record : records) {
            auto info = MakePtr<HangUpInfo>();
            info->stageID = record.Get<int>("StageID");
            info->startTime = record.Get<int64_t>("StartTime");
            info->endTime = record.Get<int64_t>("EndTime");
            hangUps.push_back(info);
        }
        auto& stages = *PlayerStages::Instance().stageInfo;
        // Stage 1 is the fallback when nothing runs; the start time is then left unchanged.
        stages.curHangUpStageID = 1;
        // An end time of 0 marks a record still running, and the first such wins: with stage 3
        // ended at 500 and stage 5 ended at 0, the current stage becomes 5.
        const auto running = std::find_if(
            hangUps.begin(), hangUps.end(), [](const Ptr<HangUpInfo>& info) { return info->endTime == 0; });
        if (running != hangUps.end()) {
            stages.curHangUpStageID = (*running)->stageID;
            stages.startHangUpDataTime = DateTime((*running)->startTime);
        }
    }
};

/// A stage was won.
struct Action2035 final : Message<Action2035, 2035> {
    static constexpr Field Award[] = { { "itemId", Int32 }, { "itemCount", Int32 } };
    static constexpr Field Request[]
        = { { "stage_id", Int32 }, { "score", Int32 }, { "exp", Int32 }, { "money", Int32 }, { "stageType", Int32 } };
    static constexpr Field Reply[]
        = { { "exp", Int64 }, { "money", Int64 }, { "is_add_gift_package", Int32 }, { "Children_1", List, Award } };
    void Apply(const ActionResult& reply) override
    {
        PlayerWallet::Instance().Money = reply.Get<int64_t>("money");
        PlayerLevel::Instance().Exp = reply.Get<int64_t>("exp");
        // Needs the new money, so it follows the assignment: with 1000 at the battle's start and
        // 1250 now, 250 is passed on. Called earlier, it would work with the old balance.
        Util::TAPointEndGame(true, PlayerWallet::Instance().Money - PlayerBattle::Instance().battleStartMoney, 0, 0);
    }
};

/// How well the opponents of the stages play.
struct Action2108 final : Message<Action2108, 2108> {
    static constexpr Field Request[] = { { "isWin", Int32 } };
    static constexpr Field Reply[] = { { "stageAI", Int32 } };
    void Apply(const ActionResult& reply) override { PlayerScores::Instance().Stage_AI_IQ = reply.Get<int>("stageAI"); }
};

// Declares no request. The state is stored without an event, so a change shows when somebody next
// reads it.
struct Action2192 final : Message<Action2192, 2192> {
    static constexpr Field Reply[] = { { "froceAwardEquipState", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerHome::Instance().froceAwardEquipState = reply.Get<int>("froceAwardEquipState");
    }
};

/// Which star chests of the chapters are taken.
struct Action2193 final : Message<Action2193, 2193> {
    static constexpr Field Chapter[] = { { "id", Int32 }, { "star", String }, { "stageType", Int32 } };
    static constexpr Field Request[] = { { "chapterId", Int32 }, { "index", Int32 }, { "stageType", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Chapter } };
    void Apply(const ActionResult& reply) override
    {
        for (const ActionResult& chapter : reply.GetList()) {
            PlayerStages::Instance().UpdateChapterGiftInfo(chapter.Get<int>("id"),
                FieldCodec::Numbers(chapter.Get<std::string>("star")), chapter.Get<int>("stageType"));
        }
        // Shares its event with Action2034, so a listener can't tell from it whether stages or
        // chests changed.
        SendEvent(EID_Stages_Update);
    }
};

// A quick sweep of a stage. The reply declares no fields, so its arrival is the whole message.
struct Action2196 final : Message<Action2196, 2196> {
    static constexpr Field Request[] = { { "stageId", Int32 }, { "sweepAll", Int32 } };
    void Apply(const ActionResult&) override { SendEvent(EID_QuickBattleSweep); }
};

struct Action2198 final : Message<Action2198, 2198> {
    static constexpr Field Reply[] = { { "WeeklyRewardStageID", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerDaily::Instance().WeeklyRewardStageID = reply.Get<int>("WeeklyRewardStageID");
    }
};

// A stage is skipped. As in Action2196 the reply is a signal, and no stage record changes here.
struct Action2480 final : Message<Action2480, 2480> {
    static constexpr Field Request[] = { { "stageId", Int32 }, { "stageType", Int32 } };
    void Apply(const ActionResult&) override { SendEvent(EID_StageSkip); }
};

// The sweeps that a stage has left today

constexpr Wire::Field kSweeps[]
    = { { "stageId", Wire::Int32 }, { "fightSweepCount", Wire::Int32 }, { "eliteBuyCount", Wire::Int32 } };

// Reads exactly the names in kSweeps, so it fits just the replies that use that table.
void UpdateSweeps(const ActionResult& reply)
{
    PlayerStages::Instance().UpdateStageFightSweepCount(
        reply.Get<int>("stageId"), reply.Get<int>("fightSweepCount"), reply.Get<int>("eliteBuyCount"));
}

struct Action2610 final : Message<Action2610, 2610> {
    static constexpr Fields Reply = kSweeps;
    void Apply(const ActionResult& reply) override
    {
        // The counts are stored first, so a listener finds them updated. The parameter tells it
        // which stage changed, as the event alone wouldn't.
        UpdateSweeps(reply);
        auto param = MakePtr<EventFightSweepParam>();
        param->stageId = reply.Get<int>("stageId");
        SendEvent(EID_UpdateStageFightSweep, param);
    }
};

// Elite sweeps are bought for a stage. The counts come back as in Action2610, but the event
// carries no stage id.
struct Action2623 final : Message<Action2623, 2623> {
    static constexpr Field Request[] = { { "stageId", Int32 } };
    static constexpr Fields Reply = kSweeps;
    void Apply(const ActionResult& reply) override
    {
        UpdateSweeps(reply);
        SendEvent(EID_EliteSweepBuy);
    }
};

// Declares neither a reply table nor an Apply of its own; what it adds is the request.
struct Action2616 final : Message<Action2616, 2616> {
    static constexpr Field Request[] = { { "levelbit", Int32 } };
};

}

void AddStageMessages(ActionFactory& factory)
{
    // These structs are visible in this source file alone, so this is the one place that can
    // register a new stage action.
    factory.Add<Action2034, Action2035, Action2108, Action2192, Action2193, Action2196, Action2198, Action2480,
        Action2610, Action2623, Action2616>();
}
