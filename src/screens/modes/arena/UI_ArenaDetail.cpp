/*
 * Runs the choice between the two tournaments and the ground of the one chosen. The ground shows
 * either the running season or the last winners' podium, and SeasonRuns decides which. It
 * refreshes every second, so stages and buttons change with the clock even without news from the
 * server. Audition, groups and knockout are entered through methods that first work out a reason
 * to refuse; OpenUnless then either says it or opens the screen. Which buttons show and which
 * entries are refused rest on the same schedule, so the two must be changed together.
 */
#include "screens/modes/arena/UI_ArenaDetail.h"

#include "core/events/Modes.h"
#include "engine/layout/Layout.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/modes/arena/ArenaViews.h"
#include "tables/modes/ArenaTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Time.h"
#include "util/text/FixedText.h"
#include "util/text/TimeText.h"

using namespace ArenaViews;

namespace {

constexpr int kGroupsBeingDrawn = 3317215, kSignUpEndsIn = 3317256, kNotSignedUp = 3317277, kKnockoutNotYet = 3317284,
              kNotQualified = 3317286, kNoKnockout = 3317287, kNoGroups = 3317288; // texts
// A higher flag means that the tournament has no knockout stage.
constexpr int kLastHeldFlag = 98;
constexpr int kPersonalAwards = 1, kServerAwards = 2;

void OpenArenaShop()
{
    constexpr int kArenaShop = 6;
    auto param = MakePtr<AllShopsParam>();
    param->ViewID = kArenaShop;
    OpenScreen(UIID_AllShops, param);
}

void OpenUnless(int refusal, EUIResID screen, int dataType)
{
    // 0 stands for no objection; any other value is the id of the text that is said instead of
    // opening.
    refusal != 0 ? Kit::Say(Kit::Words(refusal)) : OpenArena(screen, dataType);
}

/// The types take turns: on a Sunday this week's has to wait for the week after next.
DateTime NextSeason(bool isCurrent)
{
    const bool sunday = Util::GetCurrentDateTime().DayOfWeek() == DayOfWeek::Sunday;
    // Days count from Monday as 0, as CheckBtnsShow has it, so 7 is the next Monday and 14 the one
    // after.
    return ArenaBattleManager::Day(sunday && isCurrent ? 14 : 7);
}

}

void UI_ArenaEntry::Initialize()
{
    Ui("LocalServer").Click([] { OpenArena(UIID_ArenaDetail, SameBattle); });
    Ui("CrossServer").Click([] {
        // Read at the click rather than at Initialize, so an unlock that comes later takes effect.
        Arena().unlockOther ? OpenArena(UIID_ArenaDetail, OtherBattle) : Kit::Say(Kit::Words("暂未开启,敬请期待"));
    });
}

void UI_ArenaEntry::Refresh()
{
    for (const auto& [button, dataType] : { std::pair { "LocalServer", SameBattle }, { "CrossServer", OtherBattle } }) {
        Ui(button).Dot(Arena().HasNews(dataType));
    }
}

void UI_ArenaDetail::Initialize()
{
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Help").Click([this] { ShowHelp(_dataType); });
    Ui("BT_Shop").Click(OpenArenaShop);
    Ui("BT_Award").Click([this] {
        Kit::Pop(Ui("FR_AwardTips"));
        // The panel starts on the personal awards each time, whichever tab was left selected.
        Tabs::On(Ui("FR_AwardTips")).Select(0);
    });
    Ui("BT_Schedule").Click([this] {
        Kit::Pop(Ui("FR_ScheduleTips"));
        ShowArenaSchedule(Ui("FR_ScheduleTips"), IsCurrent());
    });
    // The last argument makes the knockout screen bring up its guesses at once.
    Ui("BT_Guess").Click([this] { OpenArena(UIID_ArenaBattle, _dataType, true); });
    Ui("BT_Zone").Click([this] { ShowZone(); });
    // The flag tells which of two buttons was pressed. The entrances are bound to the week's
    // times, while the plain ones are meant for looking back.
    Ui("BT_Out").Click([this] { EnterKnockout(false); });
    Ui("BT_EntranceOut").Click([this] { EnterKnockout(true); });
    for (const char* button : { "BT_Group", "BT_EntranceGroup" }) {
        Ui(button).Click([this] { EnterGroups(); });
    }
    Ui("BT_Audition").Click([this] { EnterAudition(false); });
    Ui("BT_EntranceAudition").Click([this] { EnterAudition(true); });
    Tabs& awards = Tabs::On(Ui("FR_AwardTips"));
    awards.Add(Ui("BT_Personal"), [this] { ShowAwards(kPersonalAwards); });
    awards.Add(Ui("BT_Server"), [this] { ShowAwards(kServerAwards); });
}

void UI_ArenaDetail::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    _dataType = DataTypeOf(param);
    // The second's tick is among these events, so whatever Refresh calls runs once a second and
    // has to stay cheap.
    RefreshOn(
        { EID_SecondTicking, EID_ArenaRankUpdate, EID_ArenaLikeUpdate, EID_ArenaServerGroup, EID_ArenaBattleUpdate });
    // Its answer comes at the opening and whenever a stage has ended, perhaps the last.
    Listen(EID_ArenaBattleUpdate, EventCallBack(this, [this](Maybe<EventParam>) {
        if (!SeasonRuns()) {
            NetManager::RequestArenaRank(_dataType);
        }
    }));
    // Sent after the listener above is in place, because the answer is what may set off the
    // request for the ranking.
    NetManager::RequestArenaBattleInfo(2, _dataType);
    Screen::OnPanelOpen(param);
}

bool UI_ArenaDetail::IsCurrent() const { return _dataType == Arena().curBattleType; }

bool UI_ArenaDetail::SeasonRuns() const
{
    // A season lasts from the start of sign-up to the end of Battle_1. Outside that, or for the
    // other type, the podium is shown.
    return IsCurrent() && Reached(StartOf(ArenaStepType::Join)) && !Reached(EndOf(ArenaStepType::Battle_1));
}

void UI_ArenaDetail::Refresh()
{
    Ui("LB_Ground").Text(TitleOf(_dataType));
    Ui("FR_Season").Show(SeasonRuns());
    Ui("FR_AfterSeason").Show(!SeasonRuns());
    // Only the half that is visible gets filled.
    SeasonRuns() ? RefreshSeason() : RefreshRank();
    CheckBtnsShow();
    Kit::Fill(Ui("ServerList"), Arena().otherServerNameList,
        [](View row, const std::string& name) { row["LB_Zone"].Literal(Util::FixedText(name)); });
}

void UI_ArenaDetail::CheckBtnsShow()
{
    // On a Monday before the game's day turns, the groups count as drawn, although this week's
    // drawing has not been reached.
    const bool current = IsCurrent(), drawn = BeforeSeason() || Reached(StartOf(ArenaStepType::GroupMake));
    // Signing up concerns the home cup alone, but an uncollected audition reward gives either type
    // its dot.
    const bool auditionNews
        = (_dataType == SameBattle && Arena().CanShowJoinRedPoint()) || Arena().CanShowAuditionRedPoint(_dataType);
    const bool wednesday = Reached(ArenaBattleManager::Day(2)), thursday = Reached(ArenaBattleManager::Day(3));
    Ui("BT_Zone").Show(_dataType == OtherBattle);
    Ui("BT_Server").Show(_dataType == OtherBattle);
    // Guessing can be reached from Thursday on, and still on Monday until the game's day turns.
    Ui("BT_Guess").Show((current && thursday) || BeforeSeason()).Dot(Arena().CanShowGuessRedPoint(_dataType));
    Ui("BT_Out").Show(!current);
    Ui("BT_Group").Show(!current);
    // For a type that is not this week's, all three buttons for looking back appear. This week's
    // shows only the audition, and only to those who joined, once the groups are drawn.
    Ui("BT_Audition").Show(!current || (Arena().Joined(_dataType) && drawn)).Dot(auditionNews);
    // The entrance offers sign-up just to those who can still use it; otherwise it is named after
    // the audition.
    const bool signsUp = _dataType == SameBattle && During(ArenaStepType::Join) && !Arena().Joined(_dataType);
    Ui("BT_EntranceAudition")
        .Show(!Reached(StartOf(ArenaStepType::GroupMake)))
        .Text(Kit::Words(signsUp ? "报名" : "海选赛"))
        .Dot(auditionNews);
    // On Wednesday the knockout entrance is already there, but with its clock and a stone tint,
    // and EnterKnockout refuses it until Thursday.
    const bool waits = wednesday && !thursday;
    Ui("BT_EntranceGroup").Show(wednesday || BeforeSeason());
    Ui("BT_EntranceOut").Show(wednesday || BeforeSeason())["FR_Time_Small"].Show(waits);
    Ui("BT_EntranceOut/SP_Entrance").Tint(waits ? "stone" : "white");
    // The grids are laid out last, because the calls above decide which of their buttons are
    // shown.
    for (const char* grid : { "LeftGrid", "RightGrid", "ButtonGrid", "AwardTabs" }) {
        Ui(grid).Get<Layout>()->Reposition();
    }
}

void UI_ArenaDetail::RefreshSeason()
{
    const View season = Ui("FR_Season");
    season["LB_Session"].Text(SessionOf(_dataType));
    const int tip = ArenaStageTip(Arena().Flag(_dataType));
    // A tip of 0 means that there is nothing to say, so the label is emptied and keeps no earlier
    // text.
    season["LB_Tips"].Text(tip != 0 ? Kit::Words(tip) : "");
    Kit::Countdown(season["LB_Time"].Show(During(ArenaStepType::Join)), EndOf(ArenaStepType::Join), {},
        [](int seconds) { return Format("{0} {1}", Kit::Words(kSignUpEndsIn), Util::GetTime01(seconds)); });
}

void UI_ArenaDetail::RefreshRank()
{
    const View podium = Ui("FR_AfterSeason");
    const std::vector<ArenaRankInfo> winners = Arena().arenaRankDic.Get(_dataType);
    podium["LB_Session"].Text(SessionOf(_dataType));
    Kit::Countdown(podium["LB_Time"], NextSeason(IsCurrent()), {},
        [](int seconds) { return Kit::Words("下届开启时间：{0}", Util::GetTime01(seconds)); });
    for (int rank = 1; rank <= 3; ++rank) {
        const Maybe<const ArenaRankInfo> winner = ArenaBattleManager::GetRankInfo(winners, rank);
        const View place = podium[ToText(rank)];
        place["SP_LeadEmpty"].Show(!winner);
        // For a place nobody holds, the rest is skipped, as there is no `winner` to read.
        if (!place["FR_Winner"].Show(winner != nullptr).Shown()) {
            continue;
        }
        const bool liked = Arena().Likes(_dataType, winner->userId);
        ShowFigure(place["SP_Lead"], winner->roleId);
        Util::SetPlayerTitle(place["SP_Title"].GetNode(), winner->titleId);
        place["FR_Winner/LB_Name"].Literal(NameOf(_dataType, winner->serverId, winner->name));
        place["LB_Power"].Text(Kit::Words("战力：{0}", winner->power));
        place["LB_times"].Text(Kit::Words("{0}次", winner->likes));
        // The id is copied because `winner` points into the local list, which is gone by the time
        // of a click.
        place["BT_Likes"].Enable(!liked).Dot(!liked).Click([this, id = winner->userId] { OnRankLikeClick(id); });
    }
}

/// It counts when the server has taken it.
void UI_ArenaDetail::OnRankLikeClick(int userId)
{
    Send([&] { NetManager::RequestArenaLike(_dataType, userId); });
}

/// One signs up for the home cup behind its entrance.
void UI_ArenaDetail::EnterAudition(bool byEntrance)
{
    // Those who joined always get in. Others get in only through the entrance, during sign-up and
    // for the home cup. For the cross-server cup in that time, an empty home ranking gives
    // `kNotQualified`; the remaining cases give `kNotSignedUp`.
    const bool signUp = byEntrance && During(ArenaStepType::Join);
    const bool may = Arena().Joined(_dataType) || (signUp && _dataType == SameBattle);
    const bool noHomeCup = signUp && Arena().arenaRankDic.Get(SameBattle).empty();
    OpenUnless(may ? 0 : noHomeCup ? kNotQualified : kNotSignedUp, UIID_ArenaAudition, _dataType);
}

void UI_ArenaDetail::EnterGroups()
{
    const bool drawing = IsCurrent() && During(ArenaStepType::GroupMake);
    // The drawing is named first, as it will pass. After that a flag above 0 means that this
    // tournament has no groups.
    OpenUnless(drawing ? kGroupsBeingDrawn : Arena().Flag(_dataType) > 0 ? kNoGroups : 0, UIID_ArenaGroup, _dataType);
}

void UI_ArenaDetail::EnterKnockout(bool byEntrance)
{
    // Only the entrance can be too early. A missing knockout outranks this, so with flag 99 on a
    // Tuesday he hears that there is none rather than that he should wait.
    const bool early = byEntrance && !Reached(ArenaBattleManager::Day(3)) && !BeforeSeason();
    OpenUnless(Arena().Flag(_dataType) > kLastHeldFlag ? kNoKnockout
            : early                                    ? kKnockoutNotYet
                                                       : 0,
        UIID_ArenaBattle, _dataType);
}

void UI_ArenaDetail::ShowAwards(int awardType)
{
    constexpr const char* kCups[] = { "UI_PVP_Award_guanjun", "UI_PVP_Award_yajun", "UI_PVP_Award_jijun" };
    Kit::Fill(Ui("Awards"), TableNewPVPAward::Instance().GetDataByTypeAwardType(_dataType, awardType),
        [=](View row, const DataNewPVPAward* award, int index) {
            const bool cup = index < std::ssize(kCups);
            // The picture is set even where it is hidden, so the index has to stay inside the
            // three cups: the fourth row, index 3, takes picture 0 and shows its rank as text.
            row["SP_Rank"].Show(cup).Picture(kCups[cup ? index : 0]);
            row["RankLabel"].Show(!cup).Text(Kit::Words("前{0}名", award->Rank));
            Kit::ShowItems(row["AwardGrid"], award->Award);
        });
    Kit::ScrollTo(Ui("Awards"));
}

void UI_ArenaDetail::ShowZone()
{
    Kit::Pop(Ui("FR_ZoneTips"));
    // The names are requested only while none are held. Their arrival refreshes the screen, and
    // Refresh fills the list.
    if (Arena().otherServerNameList.empty()) {
        Send([] { NetManager::RequestArenaServers(); });
    }
}
