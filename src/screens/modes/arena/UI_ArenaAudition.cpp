/*
 * Shows the player's own part in the audition: his sign-up, his fights with their record and
 * score, the reward box and the verdict afterwards. OnPanelOpen settles `_dataType`, which the
 * rest depends on, then subscribes and requests what Arena() lacks. The events passed to RefreshOn
 * redraw the whole screen, while the tick of each second redraws only what follows the clock.
 * Arena() holds the data, so the methods here read it afresh each time.
 */
#include "core/events/Modes.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerUnits.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/modes/arena/ArenaStages.h"
#include "screens/modes/arena/ArenaViews.h"
#include "settings/ModeSettings.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

using namespace ArenaViews;

namespace {

/// A fight's key is its time.
bool SortByTime(const ArenaLogInfo& a, const ArenaLogInfo& b)
{
    // The keys are parsed first, because as text "10" would come before "9".
    return NumberOr<int64_t>(a.battleKey) < NumberOr<int64_t>(b.battleKey);
}

}

void UI_ArenaAudition::Initialize()
{
    constexpr int kSignedUp = 3317276, kMissedSignUp = 3317277;
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Help").Click([this] { ShowHelp(_dataType); });
    Ui("BT_Battle").Click([this] { Join(); });
    Ui("BT_Registered").Click([] { Kit::Say(Kit::Words(kSignedUp)); });
    Ui("BT_NotRegistered").Click([] { Kit::Say(Kit::Words(kMissedSignUp)); });
    Ui("SP_Box").Click([this] { TakeBox(); });
}

void UI_ArenaAudition::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    _dataType = DataTypeOf(param);
    RefreshOn({ EID_ArenaJoinUpdate, EID_ArenaLogUpdate, EID_ArenaAuditionAward });
    Listen<&UI_ArenaAudition::Tick>(EID_SecondTicking);
    const bool running = _dataType == Arena().curBattleType;
    // The running type gains fights, so its log is requested at each opening. For another type a
    // log already held will do, even an empty one.
    if (running || !Arena().auditionLogDic.Contains(_dataType)) {
        NetManager::RequestArenaLogInfo(1, _dataType);
    }
    if (running) { // the news that they begin calls him to the first one
        Listen(EID_ArenaBattleUpdate,
            EventCallBack(this, [this](Maybe<EventParam>) { NetManager::RequestArenaLogInfo(1, _dataType); }));
    }
    // The verdict is read from the next stage's players, so they are requested once the audition
    // is over and none are held. Flag 0 asks for the groups (1), flag 8 for the knockout (2), and
    // flag 99 has neither, so nothing is sent.
    if (const auto qualified = Qualified(); !InAudition() && qualified && qualified->Empty()) {
        NetManager::RequestArenaBattleInfo(Arena().Flag(_dataType) < 1 ? 1 : 2, _dataType);
    }
    Screen::OnPanelOpen(param);
}

bool UI_ArenaAudition::InAudition() const
{
    // A type that is not this week's counts as past its audition, and so does this week's on a
    // Monday before the game's day has turned.
    return _dataType == Arena().curBattleType && !BeforeSeason() && !Reached(StartOf(ArenaStepType::GroupMake));
}

/// The first stage after the audition that is held.
Maybe<const ArenaBattleManager::BattleDic> UI_ArenaAudition::Qualified() const
{
    // Points into Arena's own dictionary rather than copying it. Callers must expect null, which a
    // flag above 98 gives.
    const int flag = Arena().Flag(_dataType);
    return flag < 1  ? &Arena().GetGroupBattleDic(_dataType)
        : flag <= 98 ? &Arena().GetArenaBattleDic(_dataType)
                     : nullptr;
}

void UI_ArenaAudition::Refresh()
{
    // The box has three looks: closed with a dot while the reward waits, open when he joined and
    // nothing waits, and closed without a dot when he never joined.
    const bool waits = Arena().CanShowAuditionRedPoint(_dataType), opened = Arena().Joined(_dataType) && !waits;
    Ui("FR_AwardBox").Show(_dataType == Arena().curBattleType);
    Ui("SP_Box").Show(!opened).Dot(waits);
    Ui("SP_BoxOpen").Show(opened);
    RefreshLogUI();
    Tick();
}

void UI_ArenaAudition::Tick()
{
    // These three depend on the time. The fight list is left out, so its rows are not rebuilt
    // every second.
    RefreshLeftUI();
    RefreshJoinState();
    RefreshTime();
}

void UI_ArenaAudition::RefreshLeftUI()
{
    const View card = Ui("FR_PlayerInfo");
    const bool joined = Arena().Joined(_dataType), mayJoin = _dataType == SameBattle && Arena().CanShowJoinRedPoint();
    Kit::ShowHead(card["Head"], Kit::OwnHead());
    card["LB_Name"].Literal(PlayerProfile::Instance().Name);
    card["LB_PowerDes"].Text(Kit::Words("战力：{0}", PlayerPower::Instance().GetPlayerPower()));
    card["LB_Zone"].Show(_dataType == OtherBattle).Text(Kit::Words("跨服赛区{0}", Arena().serverId));
    card["BT_Registered"].Show(joined);
    card["BT_Battle"].Show(mayJoin);
    card["BT_NotRegistered"].Show(!joined && !mayJoin);
}

void UI_ArenaAudition::RefreshLogUI()
{
    // Before the first fight is due the list stays empty, whatever log is still held for this
    // type.
    const bool early = InAudition() && !Reached(StartOf(ArenaStepType::Audition));
    std::vector<ArenaLogInfo> fights = early ? std::vector<ArenaLogInfo>() : Arena().auditionLogDic.Get(_dataType);
    // Sorting has to come before the numbering below, as a fight's turn is its place in time. The
    // vector is a copy, so Arena's log keeps its order.
    std::ranges::stable_sort(fights, SortByTime);
    int wins = 0, turn = 0;
    for (ArenaLogInfo& fight : fights) {
        fight.turn = ++turn;
        wins += fight.win.userId == PlayerProfile::Instance().ID;
    }
    const Ints& rules = GameDefines::ArenaMatchBattleParam;
    // Whatever he did not win counts as lost: 3 wins in 5 fights read as 3 and 2, and with 10
    // points a win as 30.
    Ui("LB_Record").Text(Kit::Words("{0}胜{1}败", wins, turn - wins));
    Ui("LB_Score").Text(Kit::Words("积分：{0}", rules.size() > 1 ? rules[1] * wins : 0));
    ShowFights(Ui("FR_RecordList"), Ui("FR_Detail"), _dataType, std::move(fights), true);
}

void UI_ArenaAudition::RefreshJoinState()
{
    constexpr int kGoesOn = 3317278, kIsOut = 3317279;
    // Being listed in the next stage is what counts as going on; a null stage counts as being out.
    const auto qualified = Qualified();
    const bool goesOn
        = qualified && ArenaBattleManager::GetBattleInfoByUserId(*qualified, PlayerProfile::Instance().ID);
    Ui("SP_Type_win").Show(!InAudition() && goesOn);
    Ui("SP_Type_lose").Show(!InAudition() && !goesOn);
    if (!InAudition()) {
        Ui("LB_TopTips").Text(Kit::Words(goesOn ? kGoesOn : kIsOut));
    } else if (During(ArenaStepType::Audition)) {
        Ui("LB_TopTips").Text(Kit::Words("海选赛进行中，请积极对战"));
    } else {
        Ui("LB_TopTips").Text(During(ArenaStepType::Join) ? Kit::Words("海选报名已开启") : "");
    }
}

void UI_ArenaAudition::RefreshTime()
{
    constexpr int kUntilSignUpEnds = 3317256, kUntilAudition = 3317257;
    // One label serves two deadlines in turn, the end of sign-up and then the start of the
    // audition. It hides once the second is reached.
    const bool signUp = !Reached(EndOf(ArenaStepType::Join));
    const DateTime end = signUp ? EndOf(ArenaStepType::Join) : StartOf(ArenaStepType::Audition);
    Kit::Countdown(Ui("LB_Time").Show(InAudition() && !Reached(end)), end, {}, [=](int seconds) {
        return Format("{0} {1}", Kit::Words(signUp ? kUntilSignUpEnds : kUntilAudition), Util::GetTime(seconds));
    });
}

void UI_ArenaAudition::Join()
{
    // The formation follows only when Send reports success.
    if (Arena().CanShowJoinRedPoint() && Send([] { NetManager::RequestJoinArenaBattle(); })) {
        PlayerUnits::Instance().SendFormationToServer(1);
    }
}

void UI_ArenaAudition::TakeBox()
{
    // Someone who has joined but has no reward waiting gets no answer to his click.
    if (!Arena().Joined(_dataType)) {
        Kit::Say(Kit::Words("报名参赛可领取奖励"));
    } else if (Arena().CanShowAuditionRedPoint(_dataType)) {
        Send([] { NetManager::RequestArenaAuditionAward(); });
    }
}
