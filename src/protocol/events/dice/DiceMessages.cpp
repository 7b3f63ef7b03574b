/*
 * Handles the dice board and its side games. Shop lists and the figure's position are kept in
 * PlayerEvents, while the outcome of a hand, a question or a roll travels in its event. The
 * position is shared: the sync reply sets it, and each roll reads it as the start and leaves its
 * end there for the next one.
 */
#include "families/DiceMessages.h"

#include "core/events/Events.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "features/events/dice/DiceParams.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "util/text/ServerText.h"

namespace {

/// Buys in the board's shop, or chooses from a pack.
struct Action5042 final : Message<Action5042, 5042> {
    static constexpr Field Request[]
        = { { "type", Int32 }, { "Id", Int32 }, { "count", Int32 }, { "chooseIndex", Int32 } };
    static constexpr Field Record[]
        = { { "Id", Int32 }, { "TypeId", Int32 }, { "limitCount", Int32 }, { "chooseDic", String } };
    static constexpr Field Reply[]
        = { { "gold", PlainList, Record }, { "silver", PlainList, Record }, { "copper", PlainList, Record } };

    // Builds a new list from one part of the reply. The text in chooseDic is split into pairs for
    // the last member of LimitData, so the choices are stored with the purchase count.
    static std::vector<Ptr<PlayerEvents::LimitData>> Read(const ActionParam::List& entries)
    {
        std::vector<Ptr<PlayerEvents::LimitData>> records;
        for (const ActionResult& entry : entries) {
            records.push_back(MakePtr<PlayerEvents::LimitData>(
                PlayerEvents::LimitData { entry.Get<int>("Id"), entry.Get<int>("TypeId"), entry.Get<int>("limitCount"),
                    ServerText::Pairs(entry.Get<std::string>("chooseDic")) }));
        }
        return records;
    }
    void Apply(const ActionResult& reply) override
    {
        // All three lists are replaced, even if the reply leaves one of them empty, and the one
        // event waits for the last, so listeners never see new gold beside old copper.
        PlayerEvents::Instance().GoldCatCoinList = Read(reply.GetList("gold"));
        PlayerEvents::Instance().SilverCatCoinList = Read(reply.GetList("silver"));
        PlayerEvents::Instance().CopperCatCoinList = Read(reply.GetList("copper"));
        SendEvent(EID_UpdateZillionaire);
    }
};

/// Plays a hand of rock, paper, scissors.
struct Action5043 final : Message<Action5043, 5043> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Reply[] = { { "finalType", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        auto param = MakePtr<RockPaperScissorsParam>();
        param->FinalType = reply.Get<int>("finalType");
        SendEvent(EID_RockPaperScissors, param);
    }
};

/// Answers a question; "type" counts the answers from 0.
struct Action5044 final : Message<Action5044, 5044> {
    static constexpr Field Request[] = { { "type", Int32 }, { "id", Int32 } };
};

/// Draws a question.
struct Action5045 final : Message<Action5045, 5045> {
    static constexpr Field Reply[] = { { "id", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        auto param = MakePtr<RandomQuestionParam>();
        // Only the id is passed on; it is up to the listener to find the question that belongs to
        // it.
        param->Id = reply.Get<int>("id");
        SendEvent(EID_RandomQuestion, param);
    }
};

/// Rolls one die or ten.
struct Action5046 final : Message<Action5046, 5046> {
    static constexpr Field Request[] = { { "isTen", Int32 } };
    static constexpr Field Square[]
        = { { "Step", Int32 }, { "IsBig", Bool }, { "Type", Int32 }, { "AwardId", Int32 }, { "RandomEventId", Int32 } };
    static constexpr Field Reply[]
        = { { "endPoint", Int32 }, { "isTen", Int32 }, { "Reset", Bool }, { "list", PlainList, Square } };
    void Apply(const ActionResult& reply) override
    {
        auto param = MakePtr<DiceGirdListParam>();
        for (const ActionResult& square : reply.GetList("list")) {
            // Designated initialisers must follow the order of the struct's members, so Type
            // stands before Step although the wire sends Step first.
            param->DiceGrids.push_back({ .Type = square.Get<int>("Type"),
                .Step = square.Get<int>("Step"),
                .IsBig = square.Get<bool>("IsBig"),
                .AwardId = square.Get<int>("AwardId"),
                .RandomEventId = square.Get<int>("RandomEventId") });
        }
        param->IsTen = reply.Get<int>("isTen") > 0;
        param->IsReset = reply.Get<bool>("Reset");
        // Stores the new position and hands back the old one in a single step. With 12 stored and
        // an endPoint of 17, StartPoint becomes 12 and 17 is kept, so the next roll starts from
        // 17.
        param->StartPoint = std::exchange(PlayerEvents::Instance().DiceStartPoint, reply.Get<int>("endPoint"));
        SendEvent(EID_DiceGrid, param);
    }
};

/// Tells where the figure stands.
struct Action5047 final : Message<Action5047, 5047> {
    static constexpr Field Reply[] = { { "step", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Overwrites the position whatever it was, so the next roll reports this step as its
        // StartPoint.
        PlayerEvents::Instance().DiceStartPoint = reply.Get<int>("step");
        SendEvent(EID_SyncStartDicePoint);
    }
};

}

void AddDiceMessages(ActionFactory& all)
{
    all.Add<Action5042, Action5043, Action5044, Action5045, Action5046, Action5047>();
}
