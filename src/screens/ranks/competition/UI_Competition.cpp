/*
 * Shows one type of the competition at a time: its podium, its ranking and the player's own line,
 * under a row of day buttons. _showType decides which; a click on a day changes it and redraws
 * from what CompetitionManager already holds, without a request. OnShow goes back to today's type,
 * draws at once and then asks for the ranking, and the update event draws everything again. The
 * timed award belongs to today alone, and its state is worked out afresh for each drawing and each
 * click.
 */
#include "screens/ranks/competition/UI_Competition.h"

#include "core/events/Ranks.h"
#include "core/player/PlayerProfile.h"
#include "features/ranks/CompetitionBattleType.h"
#include "features/ranks/CompetitionManager.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/ranks/RankLook.h"
#include "screens/ranks/competition/CompetitionTargets.h"
#include "screens/tips/UI_Tips.h"
#include "settings/ModeSettings.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EEventType.h"
#include "tables/ranks/RankRewardTables.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/framework/TipRecords.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

namespace {

struct CompetitionButtonInfo {
    enum State { Ended = 1, Today, Tomorrow };
    int type;
    State state;
};

/// The awards that fall due in the course of the day: the leader's, or those for bowing to him.
struct TimedAwards {
    // The first place of today's list decides which of the manager's two counters applies. A
    // negative counter is raised to 0, because claimed later serves as an index into the award
    // list and the table of hours.
    TimedAwards()
    {
        const CompetitionManager& competition = CompetitionManager::Instance();
        const auto top = competition.GetTopInfoList(CompetitionManager::GetScoreType());
        isTop = !top.empty() && top.front().userId == PlayerProfile::Instance().ID;
        claimed = std::max(isTop ? competition.mysmallAward : competition.myWorship, 0);
    }
    const IntLists& All() const
    {
        return isTop ? GameDefines::CompetitionTopAward : GameDefines::CompetitionWorshipAward;
    }
    bool AnyLeft() const
    {
        // An award needs both an entry in the list and an hour to fall due at, so the shorter
        // table sets the limit. While this holds, claimed is a valid index into both.
        return claimed < std::min(std::ssize(All()), std::ssize(GameDefines::CompetitionAwardTime));
    }
    // Awards are taken in order: with one claimed, the next is due once the time step has reached
    // 2.
    bool IsDue() const { return AnyLeft() && claimed < CompetitionManager::GetAwardTimeStep(); }

    bool isTop = false;
    int claimed = 0;
};

bool IsContainsSameType(const std::vector<CompetitionButtonInfo>& days, int type)
{
    return std::ranges::count(days, type, &CompetitionButtonInfo::type) > 0;
}

// Ended days come first, in the order of logInfoDic, then today and tomorrow. A type that is
// today's or tomorrow's isn't listed as ended, even if it has a log.
std::vector<CompetitionButtonInfo> DaysToShow()
{
    constexpr int kDay = 86400;
    std::vector<CompetitionButtonInfo> ended,
        coming { { CompetitionManager::GetScoreType(), CompetitionButtonInfo::Today },
            { CompetitionManager::GetTomorrowScoreType(), CompetitionButtonInfo::Tomorrow } };
    for (const auto& [type, log] : CompetitionManager::Instance().logInfoDic) {
        if (!IsContainsSameType(coming, type)) {
            ended.push_back({ type, CompetitionButtonInfo::Ended });
        }
    }
    // With a day or less of the event left there is no tomorrow to announce. The removal relies on
    // tomorrow being the last entry of coming.
    if (TableEventActive::Instance().GetRestTime_Sec(static_cast<int>(EEventType::Competition)) <= kDay) {
        coming.pop_back();
    }
    ended.insert(ended.end(), coming.begin(), coming.end());
    return ended;
}

// The icon of the matching shop goods is preferred, then the one in the animals table; an id found
// in neither still gets a fixed portrait.
std::string PortraitOf(int animal)
{
    constexpr int kAnimalGoods = 2;
    if (const auto goods = TableShopItem::Instance().GetDataBuyTypeAndID(kAnimalGoods, animal);
        goods && !goods->icon.empty()) {
        return goods->icon.front();
    }
    const auto row = TableAnimals::Instance()[static_cast<uint32_t>(animal)];
    return row ? row->icon : "portrait-shiba";
}

}

void UI_Competition::Initialize()
{
    static constexpr int kHelp = 10030;
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Intro").Click([] { UI_Tips::Instance()->ShowIntroPanel(static_cast<EIntroDes>(kHelp)); });
    Ui("BT_Target").Click([this] { Kit::PageOf<CompetitionTargets>(Ui("an_center"), "FR_TargetWindow").Show(); });
    Ui("BT_Grow").Click([] { CompetitionManager::SkipToPanel(CompetitionManager::GetScoreType()); });
}

void UI_Competition::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_CompetitionRankUpdate, EID_CompetitionAwardUpdate });
    // A change of the logs closes the whole screen, whereas the two events above only redraw it.
    Listen(EID_CompetitionLogUpdate, EventCallBack::Of<&UIBasicPanel::Close>(this));
    Ui("FR_TargetWindow").Hide();
    Screen::OnPanelOpen(param);
    Kit::ScrollTo(Ui("ButtonScrollView"), kCompetitionDays);
    Kit::ScrollTo(Ui("Ranks"));
}

/// Also on the way back from where the score has grown: it begins with today's list.
void UI_Competition::OnShow()
{
    _showType = CompetitionManager::GetScoreType();
    Refresh();
    Send([] { NetManager::RequestCompetitionRank(); });
}

void UI_Competition::Refresh()
{
    RefreshButtons();
    RefreshTop();
    RefreshRank();
}

bool UI_Competition::ShowsToday() const { return _showType == CompetitionManager::GetScoreType(); }

void UI_Competition::RefreshButtons()
{
    static constexpr int kComesIn = 3300030; // language text
    Kit::Fill(Ui("ButtonScrollView"), DaysToShow(), [this](View button, const CompetitionButtonInfo& day) {
        button["UnSelect"].Text(CompetitionManager::GetTypeName(day.type));
        button["Selected"].Show(day.type == _showType).Text(CompetitionManager::GetTypeName(day.type));
        button["SP_End"].Show(day.state == CompetitionButtonInfo::Ended);
        button["SP_Being"].Show(day.state == CompetitionButtonInfo::Today);
        // Show hands back the view, so Shown tells whether this is tomorrow's button. Only that
        // one gets a countdown, which runs to the next game day.
        if (button["SP_Lock"].Show(day.state == CompetitionButtonInfo::Tomorrow).Shown()) {
            Kit::Countdown(button["LB__State"], Util::GameDay().AddDays(1), {},
                [](int seconds) { return Kit::Words(kComesIn, Util::GetTime(seconds)); });
        }
        // The type is copied into the click, since day belongs to a list that was built just for
        // this filling.
        button.Click([this, type = day.type] { OnButtonClick(type); });
    });
}

void UI_Competition::OnButtonClick(int type)
{
    constexpr int kTomorrow = 20613; // language text
    // Tomorrow's ranking can't be opened; a click on it only brings a message. For the other days
    // the exchange stores the new type and yields the old one, so a click on the day already shown
    // neither redraws nor scrolls.
    if (type == CompetitionManager::GetTomorrowScoreType()) {
        Kit::Say(Kit::Words(kTomorrow));
    } else if (std::exchange(_showType, type) != type) {
        Refresh();
        Kit::ScrollTo(Ui("Ranks"));
    }
}

void UI_Competition::RefreshTop()
{
    static constexpr int kMonthAndDay = 20445; // language text
    const View show = Ui("FR_Show");
    show["LB_Title"].Text(CompetitionManager::GetTypeName(_showType));
    const std::string day = Kit::Words(kMonthAndDay, Util::GameDay().Month(), Util::GameDay().Day());
    // The day goes in front of both times, as {0} stands twice; an account time of 22 would end
    // the line in 22:00.
    show["LB_Time"].Show(ShowsToday()).Text(Format("{0}03:00-{0}{1}:00", day, GameDefines::CompetitionAccountTime));
    const auto top = CompetitionManager::Instance().GetTopInfoList(_showType);
    // The place moves on with every step, hidden or not, so steps and entries stay in line. With
    // two entries, First and Second are filled and Third is hidden.
    for (size_t place = 0; const char* step : { "First", "Second", "Third" }) {
        if (show[step].Show(place < top.size()).Shown()) {
            show[step]["SP_Lead"].Picture(PortraitOf(top[place].topActorId));
            show[step]["LB_Name"].Literal(top[place].name);
        }
        ++place;
    }
    RefreshTopAward();
}

void UI_Competition::RefreshTopAward()
{
    constexpr int kWorship = 3300031, kLeadersAward = 3300032; // language texts
    const TimedAwards awards;
    const View frame = Ui("FR_TimedAward").Show(ShowsToday() && awards.AnyLeft());
    // Nothing may be indexed past this point unless an award is left: once all are taken, claimed
    // can equal the length of the list.
    if (!frame.Shown()) {
        return;
    }
    const auto next = static_cast<size_t>(awards.claimed);
    Kit::ShowItem(frame["FR_Item_Prefab"], awards.All()[next].at(0), awards.All()[next].at(1));
    frame["LB_ItemTitle"].Text(Kit::Words(awards.isTop ? kLeadersAward : kWorship));
    frame["red_notice_obj"].Show(awards.IsDue());
    frame["FR_Item_Prefab"].Click([this] { OnTopItemClick(); });
    // The countdown is hidden once the award is due. At the award's hour the callback comes back
    // to this method, which reads the state anew and can then change from the countdown to the
    // notice.
    Kit::Countdown(frame["LB_Limited"].Show(!awards.IsDue()),
        Util::GameDay().Date().AddHours(GameDefines::CompetitionAwardTime[next]),
        { this, [this] { RefreshTopAward(); } }, Util::GetTime);
}

void UI_Competition::OnTopItemClick()
{
    // The state is built again at the click, as the lead, the counter or the time step may have
    // changed since the frame was drawn. A click before the hour does nothing.
    if (const TimedAwards awards; awards.IsDue()) {
        const auto kind = static_cast<int>(awards.isTop ? CompetitionAward::Top : CompetitionAward::Worship);
        Send([=] { NetManager::RequestCompetitionAward(kind, 0); });
    }
}

void UI_Competition::RefreshRank()
{
    Kit::Fill(Ui("Ranks"), CompetitionManager::Instance().GetRankInfoList(_showType),
        [this](View row, const CompetitionRankInfo& entry) { ShowCompetitor(row, entry); });
    RefreshBottom();
}

void UI_Competition::ShowCompetitor(View row, const CompetitionRankInfo& entry) const
{
    row["Sp_MyBg"].Show(entry.userId == PlayerProfile::Instance().ID);
    RankLook::ShowMedal(row, entry.rank);
    row["LB_Rank"].Number(entry.rank);
    Kit::ShowHead(row["Head"], { entry.userId });
    row["Head"].Click([id = entry.userId] { RankLook::OpenPlayer(id); });
    row["Lb_Playername"].Literal(entry.name);
    row["Sp_GuildBg"].Text(CompetitionManager::GetScoreName(_showType) + ToText(entry.score));
    // The award depends on the type shown, the competitor's own group and his rank. If the table
    // has no match, the grid is given an empty list.
    const auto mail = TableCompetitionMail::Instance().GetMailAward(_showType, entry.groupType, entry.rank);
    Kit::ShowItems(row["Awards"], mail ? *mail : IntLists());
}

void UI_Competition::RefreshBottom()
{
    const CompetitionManager& competition = CompetitionManager::Instance();
    // A player without an entry for this type gets a default one, so the line is still filled.
    const CompetitionRankInfo own = competition.GetMyRankInfo(_showType).value_or(CompetitionRankInfo());
    const View line = Ui("FR_Score");
    line["LB_Score"]["LB_Num"].Number(own.score);
    line["LB_Rank"]["LB_Num"].Text(RankLook::Place(own.rank));
    line["LB_NumDes"].Text(CompetitionManager::GetGroupName(own.groupType));
    // Targets and ways to raise the score concern today only, so both buttons go while another day
    // is shown.
    Ui("BT_Target").Show(ShowsToday()).Dot(competition.IsCanGetScoreAward());
    Ui("BT_Grow").Show(ShowsToday());
}
