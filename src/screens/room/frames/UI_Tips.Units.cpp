/*
 * Passes calls made on UI_Tips to the frames that show news about units, titles, bosses and
 * pieces. Most calls just open a frame with their arguments. The level-up is different: UI_Tips
 * keeps the node of its animation and runs the finger hint over it until the player closes it.
 */
#include "screens/tips/UI_Tips.h"

#include "screens/room/frames/NewsFrames.h"
#include "screens/room/frames/PieceSourcesFrame.h"
#include "screens/room/frames/UnitFrames.h"
#include "util/Shortcuts.h"

void UI_Tips::PlayLevelUpAnimation(const TreeInfo& info, int oldLevel, int newLevel)
{
    isGuidePlayAni = Util::IsGuiding();
    // The node has to be stored before StartShowFinger, which reaches through it to hide the
    // finger at first.
    animationObj = TipFrame::Get<UnitLevelUpFrame>().Open(RoomUnit::Of(info), oldLevel, newLevel);
    StartShowFinger();
}

void UI_Tips::closeEnable() { TipFrame::Get<UnitLevelUpFrame>().closeEnable(); }

void UI_Tips::ClickCloseAnim()
{
    EndShowFinger();
    activeDisable();
}

void UI_Tips::activeDisable() { TipFrame::Get<UnitLevelUpFrame>().Close(); }

// Goes through EndShowFinger first, so that a finger left showing is hidden and the time starts
// again from 0.
void UI_Tips::StartShowFinger()
{
    EndShowFinger();
    _isShowFinger = true;
    _fingerTime = 0;
}

void UI_Tips::EndShowFinger()
{
    _isShowFinger = false;
    if (animationObj) {
        // The finger is looked up as optional, since not every node need have one.
        View(*animationObj).Optional("Finger").Hide();
    }
}

void UI_Tips::ShowQualityUpAnimation(int originTypeID, bool isActor)
{
    TipFrame::Get<UnitChangeFrame>().Open({ originTypeID, isActor });
}

void UI_Tips::ShowStarUpAnimation(int typeID, bool isActor)
{
    TipFrame::Get<UnitStarUpFrame>().Open({ typeID, isActor });
}

void UI_Tips::ShowEquipBreakAnimation(const GoodData& goodData, Callback<> action, int returnStronfStone)
{
    TipFrame::Get<EquipBrokenFrame>().Open(goodData, std::move(action), returnStronfStone);
}

void UI_Tips::ShowTeamPowerLevelUI(int oldLevel, int newLevel)
{
    TipFrame::Get<TeamGradeFrame>().Open(oldLevel, newLevel);
}

void UI_Tips::ShowLeadNewTitle(int titleId) { TipFrame::Get<NewTitleFrame>().Open(titleId); }

void UI_Tips::Show2VEBossUnlockAnimaltion1(int StageID) { TipFrame::Get<BossLetterFrame>().Open(StageID); }

void UI_Tips::Show2VEBossUnlockAnimaltion2() { TipFrame::Get<BossLetterFrame>().Unfold(); }

void UI_Tips::UnitPieceQuickJump(int itemId) { TipFrame::Get<PieceSourcesFrame>().Open(itemId); }

void UI_Tips::EventPieceQuick(Maybe<EventParam>)
{
    // Redraws the frame only if it exists and is showing, so the event never brings it up by
    // itself.
    if (const Maybe<PieceSourcesFrame> frame = TipFrame::Find<PieceSourcesFrame>(); frame && frame->Shown()) {
        frame->Refresh();
    }
}

void UI_Tips::EventPieceQuickBattle(Maybe<EventParam> param) { EventPieceQuick(param); }
