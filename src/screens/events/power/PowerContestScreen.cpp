/*
 * Runs a contest window from its Traits, which supply the contest, the claim request and the
 * layout. An opening may bring a new ranking, which is kept for both the list and the player's own
 * row. Targets are read afresh from the tables and the player's power on each draw. A claim is
 * sent to the server, and its event redraws the targets, the own row and the dot. A tick each
 * second updates the timer and closes the window when the ranking time is over.
 */
#include "screens/events/power/PowerContestScreen.h"

#include "core/events/Events.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerProfile.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Sprite.h"
#include "screens/home/MainRecords.h"
#include "screens/tips/UI_Tips.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/BookTables.h"
#include "tables/events/CalendarTables.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/text/TimeText.h"

namespace {

enum PowerText { kNotRanked = 20086, kResultsShown = 20450, kReached = 3200004, kVacant = 3306394, kEnded = 3307004 };
enum PowerTab { kRankTab, kTargetTab };

}

void PowerContestScreen::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("FR_Button"));
    tabs.Add(Ui("BT_Rank"), [this] { onChangeView(kRankTab); });
    tabs.Add(Ui("BT_Target"), [this] { onChangeView(kTargetTab); });
    Ui("SP_Close").Click([this] { Close(); });
    Ui("SP_BgMask").Click([this] { Close(); });
    Ui("BT_Book/SP_Book").Click([this] { onOpenBookUI(); });
    Ui("BT_Help/SP_IntroIcon").Click([this] { onClickHelp(); });
}

void PowerContestScreen::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    ScreenBase::OnPanelOpen(param);
    // Without a ranking in the parameter the one from an earlier opening stays; it is empty if
    // none has come yet.
    if (const auto list = param.As<rankListParam>()) {
        _rankList = PowerContest::ReadRanking(list->RankList);
    }
    Listen<&PowerContestScreen::onTickUpdate>(EID_SecondTicking);
    Listen<&PowerContestScreen::onComplete>(EID_refreshBookPowerAward);
    // A contest without targets shows no tab for them.
    Ui("BT_Target").Show(!ReadAwardList().empty());
    Tabs::On(Ui("FR_Button")).Select(kRankTab);
    // Called directly as well, so the ranking is drawn with the new data whether or not Select
    // runs the tab's handler.
    onChangeView(kRankTab);
    ShowRedPoint();
    showStoneUI();
    // The dot needs a key to remember the reading by; it stays until onClickHelp stores 1 under
    // that key.
    Ui("BT_Help/SP_Notice").Show(!_traits.keyName.empty() && Preferences::GetInt(_traits.keyName) < 1);
    UpdateTimer();
}

void PowerContestScreen::onOpenBookUI() { Util::SkipCommonFunction(_traits.jump); }

void PowerContestScreen::onChangeView(int index)
{
    Ui("FR_RankList").Show(index == kRankTab);
    Ui("FR_TargetList").Show(index != kRankTab);
    if (index == kRankTab) {
        ShowRankView();
        ShowMyRankView();
    } else {
        ShowTargetView();
    }
}

// Null when the contest has no current entry; callers draw such a row without prizes.
Maybe<const DataBookPowerRank> PowerContestScreen::RewardOf(int rank) const
{
    const auto entry = TableMainActivity::Instance().GetCurRankData(_traits.contest.type);
    return entry ? TableBookPowerRank::Instance().GetDataByTypeId(entry->TypeId, entry->Group, rank) : nullptr;
}

void PowerContestScreen::ShowRankView()
{
    const View list = Ui("FR_RankList")["FR_Rows"];
    // One layout lists the rewarded ranks and fills in holders, the other lists the players and
    // looks up their rewards.
    if (_traits.listsRewards) {
        std::vector<const DataBookPowerRank*> rewards;
        if (const auto entry = TableMainActivity::Instance().GetCurRankData(_traits.contest.type)) {
            rewards = TableBookPowerRank::Instance().GetListByTypeId(entry->TypeId, entry->Group);
        }
        Kit::FillLong(list, std::move(rewards), [this](View row, const DataBookPowerRank* reward, int place) {
            const PowerContest::Ranking& holders = ReadRankDataList();
            // Holders are matched by position, not by rank number, so the ranking and the rewards
            // must be in the same order. With 5 rewards and 3 holders the last two rows are
            // vacant.
            RankItemView(row, reward->Rank, reward, place < std::ssize(holders) ? &*holders[place] : nullptr);
        });
    } else {
        Kit::FillLong(list, ReadRankDataList(), [this](View row, const Ptr<RankData>& entry) {
            RankItemView(row, entry->Rank, RewardOf(entry->Rank), &*entry);
        });
    }
    Kit::ScrollTo(list);
}

void PowerContestScreen::ShowMyRankView()
{
    // Starts as unranked with -1 and the current power; the loop takes over just the rank if the
    // ranking contains the player.
    RankData own { PlayerProfile::Instance().ID, PlayerPower::Instance().*_traits.contest.power, -1,
        PlayerProfile::Instance().Name, PlayerGuild::Instance().GuildName() };
    for (const Ptr<RankData>& entry : ReadRankDataList()) {
        if (entry->UserId == own.UserId) {
            own.Rank = entry->Rank;
        }
    }
    const auto reward = RewardOf(own.Rank);
    // Where the list shows rewarded ranks, a rank without a reward isn't on it, so the player
    // reads as not ranked. In the other layout the true rank is shown.
    RankItemView(Ui("FR_Myrank"), _traits.listsRewards && !reward ? -1 : own.Rank, reward, &own);
}

void PowerContestScreen::RankItemView(
    View row, int rank, Maybe<const DataBookPowerRank> reward, Maybe<const RankData> entry) const
{
    constexpr int kMedals = 3;
    row["LB_Rank"].Text(rank < 0 ? Kit::Words(kNotRanked) : ToText(rank));
    // Ranks 1 to 3 get a medal picture; -1 and 4 hide it.
    if (const View medal = row["SP_Rank"]; medal.Show(rank >= 1 && rank <= kMedals).Shown()) {
        medal.Picture(Format("UI_NewStyle_Rank_{0}", rank));
    }
    const bool own = entry && entry->UserId == PlayerProfile::Instance().ID;
    const Kit::Head other = entry ? Kit::Head { .id = entry->UserId } : Kit::Head { .icon = "Playericon_01" };
    Kit::ShowHead(row["Fr_Player/Head"], own ? Kit::OwnHead() : other);
    row["Lb_Playername"].Literal(entry ? entry->Name : Kit::Words(kVacant));
    row["LB_BookPower"].Text(Kit::Words(kReached, entry ? entry->Power : 0));
    row.Tint(own ? "honey-light" : "paper-light");
    // An empty list is passed on purpose when there is no reward, so that a reused row doesn't
    // keep another rank's prizes.
    Kit::ShowItems(row["Grid"], reward ? reward->award : IntLists());
}

std::vector<PowerContestScreen::BookPowerAwardInfo> PowerContestScreen::ReadAwardList() const
{
    const auto entry = TableMainActivity::Instance().GetCurRankData(_traits.contest.type);
    if (!entry) {
        return {};
    }
    // The contest names a member of PlayerPower, which lets one method serve contests that keep
    // their taken lists in different fields.
    const std::vector<int>& taken = PlayerPower::Instance().*_traits.contest.taken;
    std::vector<BookPowerAwardInfo> targets;
    for (const DataBookPowerAward* row : TableBookPowerAward::Instance().getDataByTypeId(entry->TypeId, entry->Group)) {
        targets.push_back({ row, std::ranges::count(taken, static_cast<int>(row->Id)) > 0 });
    }
    // False sorts before true, so untaken targets lead and ids decide within each group: with 1
    // taken, ids 1, 2, 3 come out as 2, 3, 1.
    std::ranges::sort(targets, {}, [](const BookPowerAwardInfo& it) { return std::pair(it.State, it.Data->Id); });
    return targets;
}

void PowerContestScreen::ShowTargetView()
{
    const View list = Ui("FR_TargetList/FR_Rows");
    Kit::Fill(list, ReadAwardList(), [this](View row, const BookPowerAwardInfo& target) {
        const int value = PlayerPower::Instance().*_traits.contest.progress, goal = target.Data->UnlockValue;
        row["LB_BookPower"].Text(Kit::Words(kReached, value));
        // 30 of 120 fills a quarter, and more than the goal stays at full. A goal of 0 counts as
        // full and avoids the division.
        row["SP_Progress/SP_Value"].Get<Sprite>()->SetFillAmount(
            goal > 0 ? std::min(1.f, float(value) / float(goal)) : 1);
        // The value is capped here, so 150 of 120 reads (120/120), while LB_BookPower above gives
        // the real 150.
        row["LB_BookPowerPrgress"].Text(Format("({0}/{1})", std::min(goal, value), goal));
        Kit::ShowItems(row["Grid"], target.Data->Award);
        // The three buttons exclude each other: taken, ready to claim, or short of the goal. Only
        // the id goes into the handler, as the target list is temporary.
        row["BT_Get"].Show(!target.State && value >= goal).Click([this, id = target.Data->Id] {
            onClickGetAward(static_cast<int>(id));
        });
        row["BT_CantGet"].Show(!target.State && value < goal);
        row["BT_Getted"].Show(target.State);
    });
    Kit::ScrollTo(list);
}

void PowerContestScreen::ShowRedPoint()
{
    const int value = PlayerPower::Instance().*_traits.contest.progress;
    // The same test as for BT_Get, so the dot and the buttons agree. The dot also needs the
    // contest to be running, as a claim does.
    const auto waits = [=](const BookPowerAwardInfo& it) { return !it.State && it.Data->UnlockValue <= value; };
    Ui("BT_Target")
        .Dot(TableMainActivity::Instance().GetCurData(_traits.contest.type)
            && std::ranges::any_of(ReadAwardList(), waits));
}

void PowerContestScreen::onClickGetAward(int awardId)
{
    // Checked at the click because the contest can end while the window is open and its targets
    // are still listed.
    if (!TableMainActivity::Instance().GetCurData(_traits.contest.type)) {
        Kit::Say(Kit::Words(kEnded));
        return;
    }
    Send([&] { _traits.claim(awardId, {}); });
}

// Both views are redrawn without asking which tab is open; this fills rows but doesn't switch
// tabs.
void PowerContestScreen::onComplete()
{
    ShowTargetView();
    ShowMyRankView();
    ShowRedPoint();
}

void PowerContestScreen::showStoneUI()
{
    enum { kPicture, kProp, kIsSSR, kParts };
    const auto entry = TableMainActivity::Instance().GetCurRankData(_traits.contest.type);
    const auto first = entry ? TableBookPowerRank::Instance().GetDataByTypeId(entry->TypeId, entry->Group) : nullptr;
    // Without a prize picture the prize area is left as it is.
    if (!first || first->BigPicture.empty()) {
        return;
    }
    Strings prize = first->BigPicture;
    // Works on a copy stretched to three parts, so a shorter setting can still be indexed below.
    prize.resize(kParts);
    Ui("SP_Prop").Picture(prize[kPicture]);
    if (const auto prop = TableProps::Instance()[static_cast<uint32_t>(NumberOr(prize[kProp]))]) {
        constexpr int kXRPlus = 7;
        Ui("LB_Prop").Text(Kit::Words(prop->name));
        // Quality 6 reads XR, and 7 or more reads XR+.
        Ui("SP_XR").Text(prop->quality < kXRPlus ? "XR" : "XR+");
    }
    // Exactly one of the two badges shows; the text set above matters only when the SSR one is
    // hidden.
    const bool isSSR = NumberOr(prize[kIsSSR]) > 0;
    Ui("SP_SSR").Show(isSSR);
    Ui("SP_XR").Show(!isSSR);
}

void PowerContestScreen::onClickHelp()
{
    UI_Tips::Instance()->ShowIntroPanel(_traits.help);
    if (!_traits.keyName.empty()) {
        Preferences::SetInt(_traits.keyName, 1);
    }
    Ui("BT_Help/SP_Notice").Hide();
}

void PowerContestScreen::UpdateTimer()
{
    // This is the contest's own remaining time. Once it is used up, the text about the results
    // takes the timer's place.
    const int rest = TableMainActivity::Instance().GetRestTime_Sec(_traits.contest.type);
    Ui("FR_Show/LB_Time/LB_Num").Text(rest > 0 ? Util::GetTime03Simple03(rest) : Kit::Words(kResultsShown));
}

void PowerContestScreen::onTickUpdate()
{
    UpdateTimer();
    // Uses the ranking's time, not the contest's, so the window can stay open on the final results
    // after the timer has run out.
    if (TableMainActivity::Instance().GetRankRestTime_Sec(_traits.contest.type) < 1) {
        Close();
    }
}
