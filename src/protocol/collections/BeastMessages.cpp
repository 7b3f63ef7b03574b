/*
 * Turns beast replies into stored records and events. The list reply is merged into BeastManager
 * and the lottery score is kept there, while the outcomes of requests and the lottery awards
 * travel only as event parameters. Handlers store or build their data first and send the event
 * last, so a listener that reads the manager finds the new values. AddBeastMessages hands the
 * messages to the factory.
 */
#include "families/BeastMessages.h"
#include "core/events/Collections.h"
#include "features/collections/BeastManager.h"
#include "features/collections/beasts/BeastRecords.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"

namespace {

// Merges the listed beasts into the manager by typeId. Beasts that the reply leaves out stay as
// they were, so this is an update and not a replacement.
struct Action2675 final : Message<Action2675, 2675> {
    static constexpr Field Beast[] = { { "typeId", Int32 }, { "level", Int32 }, { "exp", Int32 }, { "star", Int32 },
        { "battleStatus", Int32 }, { "battleSubId", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Beast }, { "announce", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        BeastManager& beasts = BeastManager::Instance();
        for (const ActionResult& record : reply.GetList()) {
            // A held beast is overwritten in place, so whoever shares its pointer sees the new
            // values; an unknown one is first added as an empty record. With only beast 3 held, a
            // reply of 3 and 5 rewrites 3 and appends 5.
            Ptr<BeastInfo> beast = beasts.GetBeastInfo(record.Get<int>("typeId"));
            if (!beast) {
                beast = beasts.beastInfoList.emplace_back(MakePtr<BeastInfo>());
            }
            *beast = { record.Get<int>("typeId"), record.Get<int>("level"), record.Get<int>("exp"),
                record.Get<int>("star"), record.Get<int>("battleStatus"), record.Get<int>("battleSubId") };
        }
        // One event covers the whole list; with announce at 0 the records change without a word to
        // listeners.
        if (reply.Get<int>("announce") > 0) {
            SendEvent(EID_BeastInfoUpdate);
        }
    }
};

/// Puts a beast into a slot of the battle or a ward.
struct Action2676 final : Message<Action2676, 2676> {
    static constexpr Field Request[]
        = { { "type", Int32 }, { "newSubId", Int32 }, { "newTypeId", Int32 }, { "replaceTypeId", Int32 } };
};

// What became of a request: `curParam` is the level or star reached

struct Result : Wire {
    // Both the level and the star message point their Reply at this array, so a change here alters
    // how the two are read.
    static constexpr Field Reply[] = { { "succeed", Int32 }, { "typeId", Int32 }, { "curParam", Int32 } };
};

Ptr<BeastUpBeastParam> ResultOf(const ActionResult& reply)
{
    auto param = MakePtr<BeastUpBeastParam>();
    param->succeed = reply.Get<int>("succeed");
    param->typeId = reply.Get<int>("typeId");
    param->curParam = reply.Get<int>("curParam");
    return param;
}

struct Action2677 final : Message<Action2677, 2677> {
    static constexpr Field Request[] = { { "typeId", Int32 }, { "levelUp", Int32 } };
    static constexpr Fields Reply = Result::Reply;
    void Apply(const ActionResult& reply) override
    {
        // With succeed at 0 or below no event goes out.
        if (reply.Get<int>("succeed") > 0) {
            SendEvent(EID_BeastUpLevelUpdate, ResultOf(reply));
        }
    }
};
struct Action2678 final : Message<Action2678, 2678> {
    static constexpr Field Request[] = { { "typeId", Int32 } };
    static constexpr Fields Reply = Result::Reply;
    // Sent whatever succeed holds, unlike the level reply, so a listener has to check succeed in
    // the parameter itself.
    void Apply(const ActionResult& reply) override { SendEvent(EID_BeastUpStarUpdate, ResultOf(reply)); }
};
struct Action2679 final : Message<Action2679, 2679> {
    static constexpr Field Request[] = { { "typeId", Int32 } };
    static constexpr Field Reply[] = { { "succeed", Int32 }, { "typeId", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        if (reply.Get<int>("succeed") > 0) {
            SendEvent(EID_BeastMakeUpdate, ResultOf(reply));
        }
    }
};

struct Action2680 final : Message<Action2680, 2680> {
    static constexpr Field Request[] = { { "itemIdStr", String }, { "itemCountStr", String } };
};

// The lottery

struct Action2681 final : Message<Action2681, 2681> {
    static constexpr Field Reply[] = { { "score", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        BeastManager::Instance().lotteryScore = reply.Get<int>("score");
        SendEvent(EID_BeastScoreUpdate);
    }
};
struct Action2682 final : Message<Action2682, 2682> {
    static constexpr Field Award[] = { { "itemId", Int32 }, { "itemCount", Int32 }, { "extraParam", Int32 } };
    static constexpr Field Request[] = { { "type", Int32 }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Award } };
    void Apply(const ActionResult& reply) override
    {
        const auto param = MakePtr<BeastLotteryParam>();
        for (const ActionResult& award : reply.GetList()) {
            // The size is taken before the award is added, so subId counts from 0: three awards
            // get 0, 1 and 2.
            param->awardList.push_back({ .subId = static_cast<int>(param->awardList.size()),
                .itemId = award.Get<int>("itemId"),
                .itemCount = award.Get<int>("itemCount"),
                .extraParam = award.Get<int>("extraParam") });
        }
        SendEvent(EID_BeastLotteryAward, param);
    }
};

}

void AddBeastMessages(ActionFactory& factory)
{
    factory.Add<Action2675, Action2676, Action2677, Action2678, Action2679, Action2680, Action2681, Action2682>();
}
