/*
 * Turns the replies of the pass service into changes of the one UserToken held by
 * UserTokenManager. Response picks the way by function: a question about a user's pass type is
 * answered to the caller, the animal list goes to EventData, and the rest goes to Apply. Apply
 * copies the old token, lets the Read helpers overwrite the parts which that reply carries, and
 * hands the old copy to RefreshAll for comparison. The helpers are shared between full and partial
 * replies, so a field added to one of them must be in the layout of each reply that uses it.
 */
#include "families/PassMessages.h"

#include "features/events/EventData.h"
#include "features/events/UserTokenManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Service.h"
#include "tables/events/TokenTables.h"

namespace {

using Functions = UserTokenService::Functions;

// The function of a reply is a plain int, so the reply table and the comparisons in Response need
// the enum cast.
constexpr int Code(Functions function) { return static_cast<int>(function); }

// Flattens a list of records that each hold an "id" into plain numbers, in the order of the reply;
// an empty list gives an empty vector.
std::vector<int> IdsOf(const ActionResult& reply, std::string_view list)
{
    std::vector<int> ids;
    for (const ActionResult& entry : reply.GetList(list)) {
        ids.push_back(entry.Get<int>("id"));
    }
    return ids;
}

/// Here and below, what the tables don't know is left out: the rest of the pass still works.
std::vector<UserTokenWeeklyMission> MissionsOf(const ActionResult& week)
{
    std::vector<UserTokenWeeklyMission> missions;
    for (const ActionResult& entry : week.GetList("Missions")) {
        // Name, text and reward come from the table and the counts from the reply, so an entry
        // without a row could not be shown and is dropped.
        if (const auto row = TableUserTokenWeeklyMission::Instance().GetData(entry.Get<int>("MissionID"))) {
            missions.push_back({ .Exp = row->ExpReward,
                .MissionName = row->Name,
                .MissionExplain = row->Describe,
                .CurrentCount = entry.Get<int>("CurrentCount"),
                .TotalCount = entry.Get<int>("TotalCount"),
                .CompletedCount = entry.Get<int>("CompletedCount") });
            // Skip is set by a call and not in the braces above, so it goes to the element just
            // added.
            missions.back().Skip(row->Skip);
        }
    }
    return missions;
}

// Rebuilds both mission lists from nothing, so the reply must carry them whole; a mission it
// leaves out is gone from the token.
void ReadMissions(const ActionResult& reply, UserToken& token)
{
    ActionParam::List weeks = reply.GetList("WeeklyMissions");
    // Weeks are put in rising order whatever the order of the reply: 3, 1, 2 becomes 1, 2, 3. The
    // sort works on a local list and leaves the reply as it was.
    std::ranges::stable_sort(weeks, {}, [](const ActionResult& week) { return week.Get<int16_t>("Week"); });
    token.WeeklyMissions.clear();
    // Each week gives one inner list, even an empty one when none of its missions is known, so an
    // inner list's position is that of its week in the sorted order.
    std::ranges::transform(weeks, std::back_inserter(token.WeeklyMissions), MissionsOf);

    token.UltimateMissions.clear();
    for (const ActionResult& entry : reply.GetList("UltimateMissions")) {
        const int id = entry.Get<int>("MissionID");
        if (const auto row = TableUserTokenUltimateMission::Instance().GetData(id)) {
            // At most two rewards are copied: a row with three gives the first two, a row with one
            // gives that one, and an empty row gives none. Without the minimum the range would run
            // past the end of a short list.
            token.UltimateMissions.push_back({ .MissionID = id,
                .MissionName = row->Name,
                .MissionExplain = row->Describe,
                .CurrentCount = entry.Get<int>("CurrentCount"),
                .TotalCount = entry.Get<int>("TotalCount"),
                .Rewards
                = { row->Reward.begin(), row->Reward.begin() + std::min<ptrdiff_t>(std::ssize(row->Reward), 2) },
                .IsCompleted = entry.Get<bool>("IsCompleted"),
                .HasTaken = entry.Get<bool>("HasTaken") });
            token.UltimateMissions.back().Skip(row->Skip);
        }
    }
}

// Builds the shop from numbered fields, Type_1 with UsedCount_1 up to Type_8 with UsedCount_8.
// Only the type and the used count come from the server; amount, limit and price come from the
// table.
void ReadShop(const ActionResult& reply, UserToken& token)
{
    constexpr int kOffers = 8;
    token.DailyObjects.clear();
    // Places count from 1 because the field names do; place 3 reads "Type_3" and "UsedCount_3".
    for (int place = 1; place <= kOffers; ++place) {
        const int type = reply.Get<int16_t>(Format("Type_{0}", place));
        // An unknown type leaves no gap, so an offer's index may differ from its place. Later
        // lookups therefore go by type.
        if (const auto row = TableUserTokenDailyObject::Instance().FindByType(type)) {
            token.DailyObjects.push_back({ .Type = static_cast<UserTokenDailyObject::Types>(type),
                .ThingCount = row->Num,
                .UsedCount = reply.Get<int>(Format("UsedCount_{0}", place)),
                .TotalCount = row->LimitCount,
                .Price = row->Value });
        }
    }
}

// Needs both "Level" and "TokenExp" in the layout; a reply with the level alone has to set
// TokenLevel itself.
void ReadLevel(const ActionResult& reply, UserToken& token)
{
    token.TokenLevel = reply.Get<int>("Level");
    token.TokenExp = reply.Get<int>("TokenExp");
}

void ReadPacks(const ActionResult& reply, UserToken& token)
{
    token.NormalWeeklyExpFinished = reply.Get<bool>("NormalWeeklyExpFinished");
    token.UpgradeWeeklyExpFinished = reply.Get<bool>("UpgradeWeeklyExpFinished");
}

// Both lists are replaced, so a claim's reply has to hold everything gained so far and not just
// the newest reward.
void ReadGained(const ActionResult& reply, UserToken& token)
{
    token.GainedTokenNormalReward = IdsOf(reply, "GainedTokenNormalReward");
    token.GainedTokenUpgradeReward = IdsOf(reply, "GainedTokenUpgradeReward");
}

// Reads just what the Progress layout holds, so that a mission refresh and a full refresh can
// share it.
void ReadProgress(const ActionResult& reply, UserToken& token)
{
    ReadLevel(reply, token);
    token.Count = reply.Get<int>("Count");
    token.WeeklyExp = reply.Get<int>("WeeklyExp");
    ReadMissions(reply, token);
}

// Fits only the full layout, where "Type" is an Int32; the smaller replies send it as Int16 and
// are read with int16_t.
void ReadAll(const ActionResult& reply, UserToken& token)
{
    ReadProgress(reply, token);
    token.Type = static_cast<UserToken::Types>(reply.Get<int>("Type"));
    token.EndTime = reply.Get<DateTime>("EndTime");
    token.WeeklyMaxMissionExp = reply.Get<int>("WeeklyMaxMissionExp");
    ReadPacks(reply, token);
    ReadGained(reply, token);
    ReadShop(reply, token);
}

// The reply tells only the type and whether the purchase went through, so the used count is raised
// here: 2 becomes 3. A refused purchase, or a type that is not in the current shop, changes
// nothing.
void CountPurchase(const ActionResult& reply, UserToken& token)
{
    const auto type = static_cast<UserTokenDailyObject::Types>(reply.Get<int16_t>("Type"));
    const auto offer = std::ranges::find(token.DailyObjects, type, &UserTokenDailyObject::Type);
    if (reply.Get<bool>("success") && offer != token.DailyObjects.end()) {
        ++offer->UsedCount;
    }
}

/// The season's pass.
struct Action2530 final : Service<Action2530, UserTokenService::ActionID> {
    static constexpr Field Id[] = { { "id", Int32 } };
    static constexpr Field Weekly[]
        = { { "MissionID", Int32 }, { "CurrentCount", Int32 }, { "TotalCount", Int32 }, { "CompletedCount", Int32 } };
    // Layouts nest: a week holds a list of missions, each laid out as in Weekly, and so Weekly has
    // to be declared first.
    static constexpr Field Week[] = { { "Week", Int16 }, { "Missions", PlainList, Weekly } };
    static constexpr Field Ultimate[] = { { "MissionID", Int32 }, { "CurrentCount", Int32 }, { "TotalCount", Int32 },
        { "IsCompleted", Bool }, { "HasTaken", Bool } };
    static constexpr Field Packs[] = { { "NormalWeeklyExpFinished", Bool }, { "UpgradeWeeklyExpFinished", Bool },
        { "Level", Int32 }, { "TokenExp", Int32 } };
    static constexpr Field Gained[]
        = { { "GainedTokenNormalReward", PlainList, Id }, { "GainedTokenUpgradeReward", PlainList, Id } };
    static constexpr Field Animals[] = { { "animals", PlainList, Id } };
    // The shop's eight offers come without a count.
    static constexpr Field Model2530[] = { { "UserId", Int32 }, { "Level", Int32 }, { "Count", Int32 },
        { "TokenExp", Int32 }, { "WeeklyExp", Int32 }, { "Type", Int32 }, { "EndTime", Ticks },
        { "NormalWeeklyExpFinished", Bool }, { "UpgradeWeeklyExpFinished", Bool }, { "WeeklyMaxMissionExp", Int32 },
        { "GainedTokenNormalReward", PlainList, Id }, { "GainedTokenUpgradeReward", PlainList, Id },
        { "WeeklyMissions", ShortList, Week }, { "UltimateMissions", PlainList, Ultimate }, { "Type_1", Int16 },
        { "UsedCount_1", Int32 }, { "Type_2", Int16 }, { "UsedCount_2", Int32 }, { "Type_3", Int16 },
        { "UsedCount_3", Int32 }, { "Type_4", Int16 }, { "UsedCount_4", Int32 }, { "Type_5", Int16 },
        { "UsedCount_5", Int32 }, { "Type_6", Int16 }, { "UsedCount_6", Int32 }, { "Type_7", Int16 },
        { "UsedCount_7", Int32 }, { "Type_8", Int16 }, { "UsedCount_8", Int32 } };
    static constexpr Field Level[] = { { "Level", Int32 }, { "TokenExp", Int32 } };
    static constexpr Field Bought[] = { { "Type", Int16 }, { "success", Bool } };
    static constexpr Field Season[]
        = { { "Type", Int16 }, { "cycle", Int16 }, { "EndTime", Ticks }, { "hasRewards", Bool } };
    static constexpr Field Progress[] = { { "Level", Int32 }, { "TokenExp", Int32 }, { "Count", Int32 },
        { "WeeklyExp", Int32 }, { "WeeklyMissions", ShortList, Week }, { "UltimateMissions", PlainList, Ultimate } };
    static constexpr Field Count[] = { { "Count", Int32 } };
    static constexpr Field OwnType[] = { { "Type", Int16 }, { "Level", Int32 } };
    static constexpr Field UsersType[] = { { "UserId", Int32 }, { "Type", Int16 } };
    // Ties each function to the layout of its reply. A new function needs a line here and a case
    // in Apply, or a branch in Response, which may read only names from that layout.
    static constexpr Answer Replies[] = { { Code(Functions::GetWeeklyExp), Packs },
        { Code(Functions::TakeReward), Gained }, { Code(Functions::AllUsedAnimalsResult), Animals },
        { Code(Functions::RefreshAll), Model2530 }, { Code(Functions::RefreshLevel), Level },
        { Code(Functions::BuyDailyObjectCallback), Bought }, { Code(Functions::SetUserTokenType), Season },
        { Code(Functions::RefreshMissions), Progress }, { Code(Functions::RefreshCount), Count },
        { Code(Functions::RefreshTokenType), OwnType }, { Code(Functions::GetTokenType), UsersType } };

    Ptr<ActionResult> Response() override
    {
        const ActionResult& reply = *actionResult;
        if (function == Code(Functions::GetTokenType)) {
            // The answer is a list of three numbers in fixed order: function, user id, type. The
            // player's own token is left alone, since the reply names the user it is about.
            return MakePtr<ActionResult>(
                ActionResult::Of(std::vector<int> { function, reply.Get<int>("UserId"), reply.Get<int16_t>("Type") }));
        }
        if (function == Code(Functions::AllUsedAnimalsResult)) {
            EventData::Instance().differentAniList = IdsOf(reply, "animals");
        } else {
            Apply(reply, UserTokenManager::Instance());
        }
        return nullptr;
    }

    // Applies one reply to the live token and then refreshes the pass. Cases that break reach
    // RefreshAll at the end; those that return skip it.
    void Apply(const ActionResult& reply, UserTokenManager& pass) const
    {
        UserToken& token = pass.Token;
        // This has to be a copy taken before the switch; a reference would change along with the
        // token and leave RefreshAll nothing to compare.
        const UserToken before = token;
        switch (static_cast<Functions>(function)) {
        case Functions::GetWeeklyExp:
            ReadPacks(reply, token);
            ReadLevel(reply, token);
            break;
        case Functions::TakeReward:
            ReadGained(reply, token);
            break;
        case Functions::RefreshAll:
            ReadAll(reply, token);
            // Set only after the full state is read, since the partial replies do not fill the
            // whole token.
            pass.DataInitialized = true;
            break;
        case Functions::RefreshLevel:
            ReadLevel(reply, token);
            break;
        case Functions::BuyDailyObjectCallback:
            CountPurchase(reply, token);
            // The count is raised first, so the handler already finds the new UsedCount in the
            // token.
            pass.OnBuyDailyObjectResponse(reply.Get<bool>("success"));
            break;
        case Functions::SetUserTokenType:
            if (!pass.UIMain) { // which asks anew when it is made
                return;
            }
            // Cycle and end time are stored before ShowNews, so that whatever it shows can rely on
            // them. These belong to the manager; the token itself stays unchanged in this case.
            pass.CurrentCycle = reply.Get<int16_t>("cycle");
            pass.EndTime = reply.Get<DateTime>("EndTime");
            pass.TimeInitialized = true;
            pass.ShowNews(reply.Get<bool>("hasRewards"));
            break;
        case Functions::RefreshMissions:
            ReadProgress(reply, token);
            break;
        case Functions::RefreshCount:
            token.Count = reply.Get<int>("Count");
            break;
        case Functions::RefreshTokenType:
            token.Type = static_cast<UserToken::Types>(reply.Get<int16_t>("Type"));
            // This reply has no "TokenExp", so ReadLevel cannot be used and the old experience
            // stays.
            token.TokenLevel = reply.Get<int>("Level");
            break;
        default:
            // An unknown function has changed nothing, so there is no refresh.
            return;
        }
        pass.RefreshAll(before);
    }
};

}

void AddPassMessages(ActionFactory& all) { all.Add<Action2530>(); }
