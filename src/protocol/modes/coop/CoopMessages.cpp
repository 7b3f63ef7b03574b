/*
 * Handles the messages of the battles for two: finding a partner, the shared room, the fight's
 * result and the player's progress. P2VEData holds what they store. The room record is the hinge:
 * Action2788 sets or drops it, and Action2791 opens the room's screen only while it is there, so
 * the record has to arrive first. Action2786 settles a fight and brings a battle that still runs
 * to its end. Lists are replaced at each reply, and events follow the stored data.
 */
#include "families/CoopMessages.h"

#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "battle/bosses/BossItem.h"
#include "battle/flow/Event_Account.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/P2VEBattleManager.h"
#include "core/events/Modes.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "features/modes/P2VEData.h"
#include "features/social/ChatManager.h"
#include "features/social/chat/ChatKinds.h"
#include "net/Net.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/Message.h"
#include "settings/GameConfige.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/TipRecords.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Boxes.h"
#include "util/text/ServerText.h"

namespace {

P2VEData& Coop() { return P2VEData::Instance(); }

/// Buys tickets for sweeps.
struct Action2768 final : Message<Action2768, 2768> {
    static constexpr Field Request[] = { { "count", Int32 } };
    // The answer has no fields; its arrival is the news. The event tells listeners that something
    // changed, but nothing is stored here.
    void Apply(const ActionResult&) override { SendEvent(EID_2VESweepTicketChanged); }
};

/// Sweeps.
struct Action2769 final : Message<Action2769, 2769> {
    static constexpr Field Request[] = { { "stageID", Int32 }, { "count", Int32 } };
    void Apply(const ActionResult&) override { SendEvent(EID_2VEStageInfoChanged); }
};

struct Action2782 final : Message<Action2782, 2782> {
    static constexpr Field Request[] = { { "roomID", Int32 }, { "targetID", Int32 } };
    static constexpr Field Reply[] = { { "userid", Int32 } };
};

/// Invites; the invited one gets the reply as a push.
struct Action2783 final : Message<Action2783, 2783> {
    static constexpr Field Request[] = { { "roomID", Int32 }, { "targetID", Int32 } };
    static constexpr Field Reply[] = { { "roomID", Int32 }, { "stageID", Int32 }, { "difficultyLevel", Int32 },
        { "inviterID", Int32 }, { "inviterName", String } };
    void Apply(const ActionResult& reply) override
    {
        // Shown only with a real room and while the main scene is the current one. Otherwise the
        // invitation is dropped; it isn't kept for later.
        if (reply.Get<int>("roomID") > 0 && SceneLoadManager::Instance().GetCurrentScene<MainScene>()) {
            PlayerNews::Instance()->ShowInvitation(
                { reply.Get<int>("roomID"), reply.Get<int>("stageID"), reply.Get<int>("difficultyLevel"),
                    reply.Get<int>("inviterID"), reply.Get<std::string>("inviterName") });
        }
    }
};

/// Who can be invited: of the guild (type 1), friends (2) or anybody (3).
struct Action2784 final : Message<Action2784, 2784> {
    static constexpr Field Request[] = { { "type", Int32 }, { "roomID", Int32 } };
    static constexpr Field Candidate[] = { { "userID", Int32 }, { "name", String }, { "level", Int32 },
        { "sex", Int32 }, { "power", Int32 }, { "vipLevel", Int32 } };
    static constexpr Field Reply[] = { { "list", List, Candidate } };
    void Apply(const ActionResult& reply) override
    {
        std::vector<P2VEInviteInfo>& all = Coop().inviteInfo;
        // There is one list for all three types, so it holds the answer to the last question
        // asked.
        all.clear();
        for (const ActionResult& row : reply.GetList("list")) {
            // The struct has the level before the name, while the table has them the other way
            // round. The values are matched by position, so keep the struct's order.
            all.push_back({ row.Get<int>("userID"), row.Get<int>("level"), row.Get<std::string>("name"),
                row.Get<int>("sex"), row.Get<int>("power"), row.Get<int>("vipLevel") });
        }
        // Sorts by power and then by VIP level, both from high to low: 900/1, 1200/0, 900/5 become
        // 1200/0, 900/5, 900/1. Being stable, it leaves full ties in the server's order.
        std::ranges::stable_sort(
            all, std::greater(), [](const P2VEInviteInfo& each) { return std::pair(each.power, each.vipLevel); });
        SendEvent(EID_P2VEInviteInfoChanged);
    }
};

/// The best pairs of a stage.
struct Action2785 final : Message<Action2785, 2785> {
    static constexpr Field Request[] = { { "stageID", Int32 } };
    static constexpr Field Pair[] = { { "mainPlayerID", Int32 }, { "subPlayerID", Int32 }, { "score", Int32 } };
    static constexpr Field Reply[] = { { "list", List, Pair } };
    void Apply(const ActionResult& reply) override
    {
        // The rows don't name their stage, so the list belongs to the stage asked for last. Unlike
        // the candidates it isn't sorted here; the server's order is the ranking.
        Coop().rankList.clear();
        for (const ActionResult& row : reply.GetList("list")) {
            Coop().rankList.push_back(
                { row.Get<int>("mainPlayerID"), row.Get<int>("subPlayerID"), row.Get<int>("score") });
        }
        SendEvent(EID_P2VERankChanged);
    }
};

/// The result. It ends the battle where that still runs.
struct Action2786 final : Message<Action2786, 2786> {
    static constexpr Field Request[]
        = { { "roomID", Int32 }, { "sumDamage", Int32 }, { "turns", Int32 }, { "bwin", Int32 } };
    static constexpr Field Reply[] = { { "bwin", Int32 }, { "turns", Int32 }, { "award", String } };
    // Builds the account, brings the boss and the damage record up to date, lets go of the
    // connection, ends the battle and only then sends the account.
    void Apply(const ActionResult& reply) override
    {
        const auto account = MakePtr<Event_Account>();
        account->win = reply.Get<int>("bwin") > 0;
        account->award = reply.Get<std::string>("award");
        account->turns = reply.Get<int>("turns");
        P2VEBattleManager& coop = P2VEBattleManager::Instance();
        // The boss is looked up on a win only; after a defeat his remaining health stays as it is.
        // There may also be none, and then this is skipped.
        if (const Maybe<Node> boss = account->win ? coop.Boss() : nullptr) {
            // Dereferenced at once, so a boss node must have a BossItem below it.
            BossItem& pool = *boss->GetBelow<BossItem>();
            if (pool.Hp > 0) { // the partner's last blow isn't accounted
                // Deals exactly what is left, so a boss with 350 left takes 350, and a won battle
                // doesn't end with a boss who still has health.
                pool.TakeBossDamage(pool.Hp);
            }
        }
        // The last turn may not be in the record yet, so it is compared here: a best of 500 and a
        // last turn of 720 give 720.
        coop.P2VEMaxOneTurnDamage = std::max(coop.P2VEMaxOneTurnDamage, coop.P2VETurnDamage);
        // The fraction is cut off before the conversion, so 720.9 is shown as 720.
        account->maxdamage = ToInt(std::trunc(coop.P2VEMaxOneTurnDamage));
        // The account takes the experience before the fight and the gain apart: 1200 at sending
        // and 1350 now give 1200 and 150. The gain is right only if the player's experience was
        // updated before this reply.
        account->sumExp = _expBefore;
        account->addExp = PlayerLevel::Instance().Exp - _expBefore;

        GameConfige::SetBattleKey("");
        Net::Instance().CloseBattleSocketAfterFrame();
        const auto battle = GameManager::Instance();
        // There may be no battle any more, or it may have ended by itself. Without this test an
        // ended battle would be ended again. The account is sent in either case.
        if (battle && battle->GameState() != GameState::Victory && battle->GameState() != GameState::GameOver) {
            account->win ? battle->OnVictory() : battle->OnGameOver();
        }
        SendEvent(EID_2VEAccount, account);
    }
    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override
    {
        // Taken when the result is sent, before the server can grant anything. Otherwise the gain
        // would be counted from the time this object was made.
        _expBefore = PlayerLevel::Instance().Exp;
        Message::SendParameter(writer, actionParam);
    }

private:
    // The starting value serves a reply that arrives without a request having been sent through
    // this object.
    int64_t _expBefore = PlayerLevel::Instance().Exp;
};

/// The owner starts the fight.
struct Action2787 final : Message<Action2787, 2787> {
    static constexpr Field Request[] = { { "roomID", Int32 } };
};

/// Changes the room; each change is pushed to both.
struct Action2788 final : Message<Action2788, 2788> {
    static constexpr Field Request[]
        = { { "difficulty", Int32 }, { "bPublic", Int32 }, { "bSubReady", Int32 }, { "bHelpMode", Int32 } };
    // The room's id has to stay first, because DecodePackage reads it alone to learn whether more
    // follows.
    static constexpr Field Reply[] = { { "roomID", Int32 }, { "mainPlayerID", Int32 }, { "mainPlayerName", String },
        { "mainPlayerLevel", Int32 }, { "mainPlayerSex", Int32 }, { "mainClothesId", Int32 }, { "mainTitleId", Int32 },
        { "subPlayerID", Int32 }, { "subPlayerName", String }, { "subPlayerLevel", Int32 }, { "subPlayerSex", Int32 },
        { "subClothesId", Int32 }, { "subTitleId", Int32 }, { "stageID", Int32 }, { "difficult", Int32 },
        { "bPublic", Int32 }, { "bSubReady", Int32 }, { "bMainPlayerHelpMode", Int32 }, { "bSubPlayerHelpMode", Int32 },
        { "subPlayerMaxDifficulty", Int32 }, { "robotCounter", Int32 } };

    /// Without a room the record ends after its first field.
    void DecodePackage(NetReader& reader) override
    {
        const Fields fields = Reply;
        // Reads one field only. With an id of 0 the package has nothing more, and reading the full
        // table would run past its end.
        actionResult = MakePtr<ActionResult>(FieldCodec::Read(reader, fields.first(1)));
        if (const int id = actionResult->Get<int>("roomID"); id > 0) {
            *actionResult = FieldCodec::Read(reader, fields.subspan(1));
            // The second read has replaced the whole record, and its fields don't include the id,
            // so it is put back. Without this the room would look like none to Apply.
            actionResult->Set("roomID", id);
        }
    }
    // The order is that of P2VERoomDetail, not of the table: the second player's name and level
    // come long before the first player's. Most values are ints, so a swap would compile and show
    // up only in the room.
    static P2VERoomDetail RoomOf(const ActionResult& reply)
    {
        const auto number = [&](std::string_view name) { return reply.Get<int>(name); };
        return { number("mainPlayerID"), number("subPlayerID"), reply.Get<std::string>("subPlayerName"),
            number("subPlayerLevel"), number("difficult"), number("bPublic") > 0, number("bSubReady") > 0,
            number("bMainPlayerHelpMode") > 0, number("bSubPlayerHelpMode") > 0, number("roomID"), number("stageID"),
            reply.Get<std::string>("mainPlayerName"), number("mainPlayerLevel"), number("mainPlayerSex"),
            number("mainClothesId"), number("mainTitleId"), number("subPlayerSex"), number("subClothesId"),
            number("subTitleId"), number("subPlayerMaxDifficulty"), number("robotCounter") };
    }
    void Apply(const ActionResult& reply) override
    {
        constexpr int kRemoved = 3090024;
        // Dropped first, so that each way out below that doesn't set a new record leaves him
        // without a room.
        Coop().my2VERoomData = nullptr;
        // Runs before the id is checked, so for a record that ended after its first field it
        // depends on Get accepting names that aren't there.
        const P2VERoomDetail room = RoomOf(reply);
        if (room.roomID < 1) {
            // He is told only if the room's screen is still on the stack. Elsewhere the record
            // goes silently, and no event is sent in this branch.
            if (const auto screen = UIFactory::Instance().GetUiPanel(UIID_CoopeationRoom);
                screen && screen->IsOnStack()) {
                Kit::Say(Kit::Words(kRemoved)); // he was away for too long
            }
            return;
        }
        // The room exists, but he is neither of its two players. The record stays null, yet the
        // event below is sent, so that screens notice.
        if (room.mainPlayerID != PlayerProfile::Instance().ID && room.subPlayerID != PlayerProfile::Instance().ID) {
            Kit::Say(Kit::Words(kRemoved)); // the room's screen closes by itself
        } else {
            // A new object for each change, so whoever kept the earlier pointer still sees the
            // earlier room.
            Coop().my2VERoomData = MakePtr<P2VERoomDetail>(room);
        }
        SendEvent(EID_P2VERoomChanged);
        ChatManager::Instance().Clear(EChatChannel::Team);
    }
};

/// Tells one state of his progress from another.
auto StateOfProgress()
{
    // Copies into a std::map, which is ordered by key, so equal contents compare equal in whatever
    // order the Dict yields them.
    const auto sorted = [](const Dict<int, int>& stages) {
        std::map<int, int> counts;
        for (const auto& [stage, count] : stages) {
            counts[stage] = count;
        }
        return counts;
    };
    const P2VEData& coop = Coop();
    return std::tuple(sorted(coop.passDic), sorted(coop.battleCountDic), coop.todayBuyBattleCountTimes,
        coop.extarBattleCount, coop.lastForceQuickGameTime, coop.passAwardList);
}

/// His progress, also after unlocking a stage (type 1), buying a fight (2) or taking an award (3).
struct Action2789 final : Message<Action2789, 2789> {
    static constexpr Field Request[] = { { "type", Int32 }, { "extraParam", Int32 } };
    static constexpr Field Reply[]
        = { { "passDicStr", String }, { "battleCountStr", String }, { "todayBuyBattleCountTimes", Int32 },
              { "extraBattleCount", Int32 }, { "lastForceQuickGameTime", Ticks }, { "passAwardStr", String } };
    void Apply(const ActionResult& reply) override
    {
        P2VEData& coop = Coop();
        // Must be taken before the first assignment below; later it would already hold new values
        // and hide a change.
        const auto before = StateOfProgress();
        // Both dictionaries arrive as strings and are replaced as a whole, so a stage missing from
        // the new string is gone.
        coop.passDic = ServerText::Pairs(reply.Get<std::string>("passDicStr"));
        coop.battleCountDic = ServerText::Pairs(reply.Get<std::string>("battleCountStr"));
        coop.todayBuyBattleCountTimes = reply.Get<int>("todayBuyBattleCountTimes");
        coop.extarBattleCount = reply.Get<int>("extraBattleCount");
        coop.lastForceQuickGameTime = reply.Get<DateTime>("lastForceQuickGameTime");
        coop.passAwardList = ServerText::Numbers(reply.Get<std::string>("passAwardStr"));
        // The answer to a request always sends the event, since somebody may wait for it even if
        // nothing changed. A push sends it only if the state differs from before; the comparison
        // isn't even made for an answer.
        if (!Net::Instance().AppliesPush() || StateOfProgress() != before) { // else it is told again
            SendEvent(EID_2VEInfoChanged);
        }
    }
};

/// The open rooms of a stage.
struct Action2790 final : Message<Action2790, 2790> {
    static constexpr Field Request[] = { { "stageID", Int32 }, { "roomIDs", String } };
    static constexpr Field Room[] = { { "roomID", Int32 }, { "mainPlayerID", Int32 }, { "subPlayerID", Int32 },
        { "stageID", Int32 }, { "level", Int32 }, { "bPublic", Int32 } };
    static constexpr Field Reply[] = { { "list", List, Room } };
    void Apply(const ActionResult& reply) override
    {
        // One list serves all stages and holds the last answer; each row names its own stage.
        Coop().server2VEList.clear();
        for (const ActionResult& row : reply.GetList("list")) {
            Coop().server2VEList.push_back(
                { row.Get<int>("roomID"), row.Get<int>("mainPlayerID"), row.Get<int>("subPlayerID"),
                    row.Get<int>("stageID"), row.Get<int>("level"), row.Get<int>("bPublic") > 0 });
        }
        SendEvent(EID_P2VEServerRoomChanged);
    }
};

/// Types 1 to 3 lead into a room, whose record has come before.
struct Action2791 final : Message<Action2791, 2791> {
    static constexpr Field Request[] = { { "type", Int32 }, { "extraParam", String } };
    static constexpr Field Reply[] = { { "type", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        const int type = reply.Get<int>("type");
        // If the record is null, because he has been removed or none has come, nothing opens and a
        // running search goes on. The same holds for any other type.
        if (type >= 1 && type <= 3 && Coop().my2VERoomData) {
            // The search ends before the room opens, as he has found a place.
            MatchStrip::Instance()->CancelSearch();
            OpenScreen(UIID_CoopeationRoom);
        }
    }
};

}

// Each message above has to be named here to reach the factory, those without an Apply included.
void AddCoopMessages(ActionFactory& all)
{
    all.Add<Action2768, Action2769, Action2782, Action2783, Action2784, Action2785, Action2786, Action2787, Action2788,
        Action2789, Action2790, Action2791>();
}
