/*
 * Shows one of several rankings at a time, chosen by the buttons on the left. The lists, the kind
 * last asked for and the times of the requests lie in one record in `PlayerScores`, not in the
 * page. A tap stores the kind there, asks the server if the data is absent or old, and draws what
 * is held at once. The tables of `OtherRank` tie each kind to its list in the record and to its
 * description.
 */
#include "screens/ranks/lists/RankPages.h"

#include "core/events/Ranks.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "engine/object/Clock.h"
#include "features/ranks/OtherRanks.h"
#include "net/requests/StageRequests.h"
#include "screens/ranks/lists/RankRows.h"
#include "screens/tips/UI_Tips.h"
#include "ui/framework/TipRecords.h"
#include "ui/kit/Kit.h"

namespace {

using HeldRanks = PlayerScores::OtherRankData;

constexpr int kLevelForOtherRanks = 6;

/// No button asks for these, but a reply to somebody else may name one.
constexpr OtherRank kUnlistedRanks[] = {
    { EOtherRankType::level, &HeldRanks::user_ranks_level, 10203 },
    { EOtherRankType::popularity, &HeldRanks::user_ranks_pop, 20088 },
    { EOtherRankType::achivement, &HeldRanks::user_ranks_achiv, 20087 },
    { EOtherRankType::prop_mode, &HeldRanks::user_ranks_prop, 10204 },
    { EOtherRankType::sniper_mode, &HeldRanks::user_ranks_sniper, 10204 },
    { EOtherRankType::wizzle_mode, &HeldRanks::user_ranks_wizzle, 10204 },
    { EOtherRankType::stage_S, &HeldRanks::user_ranks_stage, 20089 },
    { EOtherRankType::money, &HeldRanks::user_ranks_money, 221002 },
};

// Looks through the ranks with buttons first, then the others. The result points into the constant
// tables and so stays valid; an unknown kind gives null, which the page draws as an empty list
// without a description.
Maybe<const OtherRank> OtherRankOf(EOtherRankType kind)
{
    for (const auto ranks : { std::span(kOtherRanks), std::span(kUnlistedRanks) }) {
        if (const auto found = std::ranges::find(ranks, kind, &OtherRank::kind); found != ranks.end()) {
            return &*found;
        }
    }
    return nullptr;
}

HeldRanks& HeldOtherRanks()
{
    // Created at the first use and stored back, so every caller gets the same record and a noted
    // request time is not lost with a temporary one.
    Ptr<HeldRanks>& ranks = PlayerScores::Instance().my_otherRankData;
    return *(ranks = ranks ? ranks : MakePtr<HeldRanks>());
}

bool IsRequestRankCdReady(int kind)
{
    constexpr double kFreshFor = 600; // seconds
    const auto asked = HeldOtherRanks().requestOtherRankCdDic.Find(kind);
    // A kind that was never asked for is ready. Otherwise more than 600 seconds must have passed:
    // asked at 100, it is not ready at 700 but is at 701.
    return !asked || RankRows::IsOlderThan(kFreshFor, static_cast<double>(*asked));
}

void RefreshCdDic(int kind) { HeldOtherRanks().requestOtherRankCdDic.Set(kind, ToInt(Clock::UnscaledNow())); }

}

bool OtherRanksPage::IsOpen() { return PlayerLevel::Instance().Level >= kLevelForOtherRanks; }

bool OtherRanksPage::OnClickedOtherRank()
{
    constexpr int kOpensAt = 20012; // language text
    // Level 6 passes; level 5 gets the message and false.
    if (!IsOpen()) {
        Kit::Say(Kit::Words(kOpensAt, kLevelForOtherRanks));
    }
    return IsOpen();
}

void OtherRanksPage::Initialize()
{
    static constexpr int kHelp = 10009;
    Ui("BT_Intro").Click([] { UI_Tips::Instance()->ShowIntroPanel(static_cast<EIntroDes>(kHelp)); });
    Tabs& lists = Tabs::On(Ui("Ranks"));
    lists.BeginAnewOnTap();
    // The buttons are named from "1" in the order of `kOtherRanks`, so a tab's index is also its
    // index in the table, and `OnShow` relies on that. The lambda's reference is to the table's
    // entry, not to a local copy.
    for (int button = 0; const OtherRank& rank : kOtherRanks) {
        lists.Add(Ui("left_buttons")[ToText(++button)], [this, &rank] { OnClickedOtherRanks(rank.kind); });
    }
}

void OtherRanksPage::OnOpen() { Tabs::On(Ui("Ranks")).Select(0); }

void OtherRanksPage::OnShow()
{
    RefreshOn({ EID_OtherRankUpdate });
    Listen(EID_UpdateRankIcon, RankRows::UpdateRankIcon(Ui("Ranks"), ERankType::otherRanks));
    // The kind lies in a shared record, so it is set again from the selected tab whenever the page
    // is shown. With a negative index for no selection, `max` falls back to the first rank.
    HeldOtherRanks().asked_rankType = kOtherRanks[std::max(Tabs::On(Ui("Ranks")).Selected(), 0)].kind;
}

void OtherRanksPage::OnClickedOtherRanks(EOtherRankType kind)
{
    const auto number = static_cast<int>(kind);
    HeldOtherRanks().asked_rankType = kind;
    // The waiting time holds only for a kind with an own entry in the record. One without is asked
    // for at every tap.
    if (!HeldOtherRanks().otherRankDic.Contains(number) || IsRequestRankCdReady(number)) {
        RefreshCdDic(number);
        NetManager::RequestOtherRanks(number);
    }
    UpdateOtherRanks();
    Kit::ScrollTo(Ui("Ranks"));
}

void OtherRanksPage::UpdateOtherRanks()
{
    constexpr int kLeastBestScore = 14800;
    const HeldRanks& ranks = HeldOtherRanks();
    const EOtherRankType kind = ranks.asked_rankType;
    const Maybe<const OtherRank> shown = OtherRankOf(kind);
    const bool stars = kind == EOtherRankType::stage_Score;
    Ui("Label_Des").Text(shown ? Kit::Words(shown->description) : "");
    // The table entry names which member of the record to list. Both branches give a list by
    // value, so the rows do not depend on the record after this call.
    Kit::FillLong(
        Ui("Ranks"), shown ? ranks.*shown->list : HeldRanks::Users(), [stars](View row, const auto& each, int i) {
            RankRows::ShowPlayer(
                row, { i + 1, { each.id }, each.name, RankRows::LevelAnd(each.level, ""), ToText(each.value) });
            row["SP_Star"].Show(stars);
        });
    const auto own = ranks.otherRankDic.Get(static_cast<int>(kind));
    // For the best score a rank counts only from 14800 points: with 14799 the own row gets rank 0,
    // with 14800 the rank that is held. The score itself is shown either way, and other kinds have
    // no such limit.
    const bool counts = kind != EOtherRankType::Best_Score || own.score >= kLeastBestScore;
    Kit::RankEntry me = RankRows::OwnEntry(counts ? own.rank : 0, "", ToText(own.score));
    me.head.topRank = PlayerScores::Instance().TopPlayerRank;
    RankRows::ShowPlayer(Ui("FR_MyRank"), me);
    Ui("FR_MyRank")["SP_Star"].Show(stars);
}
