/*
 * Plays a finished arena fight as a short animation, one kind of power after another.
 * ShowArenaBattleLog fills both halves, works out who wins each kind and starts a coroutine.
 * StopArenaAnimator then reveals the kinds in turn and shifts the target _arenaAfterX, while
 * OnFrame slides the marker after that target. The target and the _replay handle outlast a single
 * show, so each new show resets both before it starts its own coroutine.
 */
#include "screens/modes/arena/ArenaBattleLogFrame.h"

#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "services/AudioManager.h"
#include "tables/role/RoleTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Kit.h"

namespace {

/// The nodes of one half of the frame.
struct ReplayHalf {
    // The two face names are patterns whose {0} takes the kind, counted from 1, as in
    // SP_PlayerIcon_3_WIN.
    const char *info, *panel, *talk, *winFace, *loseFace;
};
constexpr ReplayHalf kLeftHalf
    = { "FR_PlayerInfoLeft", "FR_PlayerPanelLeft", "FR_TalkLeft", "SP_PlayerIcon_{0}_WIN", "SP_PlayerIcon_{0}_LOSE" };
constexpr ReplayHalf kRightHalf
    = { "FR_PlayerInfoRight", "FR_PlayerPanelRight", "FR_TalkRight", "SP_Player_{0}_WIN", "SP_Player_{0}_LOSE" };

View ShowPainting(View sprite, int leadId)
{
    // A leadId without a row in the clothes table leaves the sprite's picture as it was.
    const auto clothes = TableRoleClothes::Instance()[static_cast<uint32_t>(leadId)];
    return clothes ? sprite.Picture(clothes->paintingName) : sprite;
}

void ShowHalf(View frame, const ReplayHalf& half, const ArenaLogInfo::Side& side)
{
    const View panel = frame[half.panel];
    frame[half.info]["LB_PlayerName"].Literal(side.name);
    ShowPainting(panel["SP_PlayerIcon"], side.leadId);
    UIHelp::SetAllChildActive(frame[half.talk].GetNode(), false);
    for (size_t kind = 1; kind <= side.powers.size(); ++kind) {
        frame[half.info][Format("LB_Power_{0}", kind)].Number(side.powers[kind - 1]);
        // Both faces get their picture now but stay hidden, so RevealKind only has to show the
        // right one.
        ShowPainting(panel[Format(half.winFace, kind)], side.leadId).Hide();
        ShowPainting(panel[Format(half.loseFace, kind)], side.leadId).Hide();
    }
}

void RevealKind(View frame, const ReplayHalf& half, int kind, bool won)
{
    // Only the talk of the kind before is cleared. The faces stay, so they add up over the replay.
    UIHelp::SetAllChildActive(frame[half.talk].GetNode(), false);
    Pop(frame[half.talk][Format(won ? "FR_Funcion_{0}_WIN" : "FR_Funcion_{0}_LOSE", kind)].Show().GetNode());
    Pop(frame[half.panel][Format(won ? half.winFace : half.loseFace, kind)].Show().GetNode());
}

}

bool ArenaBattleLogFrame::LeftWins(const ArenaLogInfo::Side& left, const ArenaLogInfo::Side& right, size_t kind)
{
    // kind counts from 0 here, unlike in the node names. With 500 against 500 and totals of 9000
    // and 8000, the left side loses the kind; if the totals are equal too, it wins.
    return left.powers[kind] == right.powers[kind] ? left.power <= right.power : left.powers[kind] > right.powers[kind];
}

void ArenaBattleLogFrame::ShowArenaBattleLog(const ArenaLogInfo& log, bool justOrder)
{
    constexpr int kDrums = 431055;
    const View frame = GetNode();
    const ArenaLogInfo::Side &left = justOrder ? log.win : log.lose, &right = justOrder ? log.lose : log.win;
    Show();
    ShowHalf(frame, kLeftHalf, left);
    ShowHalf(frame, kRightHalf, right);
    std::vector<bool> leftWins;
    for (size_t kind = 0; kind < left.powers.size(); ++kind) {
        leftWins.push_back(LeftWins(left, right, kind));
    }
    const View result = frame["FR_Win"].Hide();
    ShowPainting(result["SP_PlayerIcon"], log.win.leadId);
    // The left player's name goes into the first label whoever won; the "leaf" tint is what
    // follows the winner.
    result["LB_PlayerNameWin"].Literal(left.name).Tint(justOrder ? "leaf" : "stone");
    result["LB_PlayerNameLose"].Literal(right.name).Tint(justOrder ? "stone" : "leaf");
    result["LB_Score"].Text(Format("{0}:{1}", std::ranges::count(leftWins, true), std::ranges::count(leftWins, false)));
    frame["FR_VScenter"].GetNode().SetPosition({});
    _arenaAfterX = 0;
    AudioManager::Instance().play(kDrums);
    // The old coroutine has to stop first, or two of them would shift the target and reveal faces
    // at once.
    _replay.Stop();
    _replay = Start(StopArenaAnimator(std::move(leftWins)));
}

// leftWins is taken by value because the coroutine runs on after its caller has returned.
Routine ArenaBattleLogFrame::StopArenaAnimator(std::vector<bool> leftWins)
{
    constexpr float kPause = 1.5f, kNudge = 70;
    const View frame = GetNode();
    for (int kind = 1; const bool won : leftWins) {
        co_await Seconds(kPause);
        // Results of won, won, lost, won, lost for the left side move the target to 70, 140, 70,
        // 140 and 70.
        _arenaAfterX += won ? kNudge : -kNudge; // towards who loses
        RevealKind(frame, kLeftHalf, kind, won);
        // The increment waits for the second call, so both halves reveal the same kind.
        RevealKind(frame, kRightHalf, kind++, !won);
    }
    co_await Seconds(kPause);
    Pop(frame["FR_Win"].Show().GetNode());
}

void ArenaBattleLogFrame::OnFrame()
{
    constexpr float kSpeed = 350; // units a second
    Node& marker = View(GetNode())["FR_VScenter"].GetNode();
    // The clamp limits the move to one step and keeps the marker from overshooting. A nudge of 70
    // takes 0.2 seconds at this speed, so the marker arrives well within the pause of 1.5.
    const float step = kSpeed * Clock::Delta();
    marker.SetPosition({ marker.Position().x + std::clamp(_arenaAfterX - marker.Position().x, -step, step), 0 });
}
