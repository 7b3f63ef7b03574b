/*
 * Runs the screen of one arena match, where a player reports ready to the server or takes it back.
 * Opening stores the match and asks for its state; a later ready event fills _readyList, from
 * which Refresh derives the two buttons and the contestants' ready marks. While that list is empty
 * of any value, neither button shows. A tick each second watches for an opponent who stays away,
 * and closing withdraws a readiness still on record.
 */
#include "core/events/Modes.h"
#include "core/player/PlayerProfile.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/modes/arena/ArenaStages.h"
#include "screens/modes/arena/ArenaViews.h"
#include "ui/kit/Kit.h"

using namespace ArenaViews;

namespace {

constexpr int kKnockoutRoom = 2;

// In a knockout room the group number also tells the round, and the tests rely on running upwards.
// Group 14 is not below 10 but is below 20, so it gives "8强". From 30 on, whatever isn't
// kThirdPlaceMatch counts as the final.
const char* GetGroupName(int type, int group)
{
    if (type != kKnockoutRoom) {
        return "小组赛";
    }
    return group < 10               ? "16强"
        : group < 20                ? "8强"
        : group < 30                ? "4强"
        : group == kThirdPlaceMatch ? "季军赛"
                                    : "冠亚军赛";
}

bool RoundIsLate()
{
    constexpr int kPatience = 5; // minutes
    const ArenaStepType step = ArenaBattleManager::GetArenaStepType();
    // The range check comes first, so StartOf is asked just for steps from Group_1 to Battle_1. A
    // round that starts at 20:00 is late once 20:05 is reached.
    return step >= ArenaStepType::Group_1 && step <= ArenaStepType::Battle_1
        && Reached(StartOf(step).AddMinutes(kPatience));
}

}

void UI_ArenaRoom::Initialize()
{
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Ready").Click([this] { Send([this] { Tell(Ready); }); });
    Ui("BT_Readyed").Click([this] { Send([this] { Tell(Withdraw); }); });
}

void UI_ArenaRoom::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Listen<&UI_ArenaRoom::EventRoomParam>(EID_ArenaReadyUpdate);
    Listen<&UI_ArenaRoom::EventTicking>(EID_SecondTicking);
    // Forgets the list of the previous match, so nothing is shown as ready until an event brings
    // this one's.
    _readyList.reset();
    if (const auto match = dynamic_cast<const UIArenaRoomParam*>(param.Get())) {
        _match = *match;
        Arena().group = match->group;
        RefreshTitle();
        Tell(Ask);
    }
    Screen::OnPanelOpen(param);
}

void UI_ArenaRoom::OnPanelClose()
{
    // Must run while _match and _readyList still describe this match, since Tell takes both user
    // ids from there.
    if (IsReady(PlayerProfile::Instance().ID)) {
        Tell(Withdraw);
    }
    Screen::OnPanelClose();
}

void UI_ArenaRoom::EventRoomParam(Maybe<EventParam> param)
{
    // The event has to carry an EventArenaRoomParam: a cast to a reference throws on another type
    // instead of giving null.
    _readyList = dynamic_cast<const EventArenaRoomParam&>(*param).list;
    Refresh();
}

/// Five minutes into the round, the server hears once that the other one hasn't come.
void UI_ArenaRoom::EventTicking()
{
    // True just when the list is known and holds the player alone; an unset list never equals a
    // vector. The reset below therefore keeps the next ticks quiet, hides both buttons and spares
    // the withdrawal on closing, until another ready event arrives.
    if (_readyList == std::vector { PlayerProfile::Instance().ID } && RoundIsLate()) {
        Tell(Alone);
        _readyList.reset();
        Refresh();
    }
}

bool UI_ArenaRoom::IsReady(int userId) const { return _readyList && std::ranges::count(*_readyList, userId) > 0; }

// Drops the message for a logged match or one with fewer than two contestants, so callers needn't
// check either.
void UI_ArenaRoom::Tell(ReadyState state)
{
    if (!_match.isLog && _match.list.size() >= 2) {
        NetManager::RequestArenaReadyBattle(state, _match.list[0].userId, _match.list[1].userId);
    }
}

void UI_ArenaRoom::RefreshTitle() { Ui("LB_Tilte").Text(Kit::Words(GetGroupName(_match.uiType, _match.group))); }

void UI_ArenaRoom::Refresh()
{
    const bool live = _readyList && !_match.isLog, ready = IsReady(PlayerProfile::Instance().ID);
    Ui("BT_Ready").Show(live && !ready);
    Ui("BT_Readyed").Show(live && ready);
    for (size_t i = 0; i < 2; ++i) {
        // Show comes before the access to the list: a side without a contestant is hidden and its
        // index never used.
        if (const View side = Ui(i == 0 ? "FR_LeftPlayer" : "FR_RightPlayer");
            side.Show(i < _match.list.size()).Shown()) {
            ShowContestant(side, _match.list[i], i == 0);
        }
    }
}

void UI_ArenaRoom::ShowContestant(View view, const ArenaBattleInfo& player, bool isLeft)
{
    // Group matches never count as decided, so they show neither a win nor a guess.
    const bool decided = _match.uiType == kKnockoutRoom && ArenaBattleManager::GetbatterInfo(_match.list);
    ShowFigure(view["SP_Role"], player.roleId, isLeft);
    ShowPlayer(view["Head"], view["LB_Name"], _match.dataType, player);
    view["LB_Power"].Text(Kit::Words("战力：{0}", player.power));
    view["SP_Win"].Show(decided && player.score > 0);
    view["SP_Ready"].Show(IsReady(player.userId));
    // The guess is matched by subId, while readiness goes by userId. The picture depends on this
    // contestant's score, so a guess on one with score 0 shows as failed.
    view["SP_Guess"]
        .Show(decided && Arena().GuessOf(_match.dataType, _match.group) == player.subId)
        .Picture(player.score > 0 ? "UI_PVP__0009_竞猜成功" : "UI_PVP__0008_竞猜失败");
}
