/*
 * Shows one chapter of normal stages as a list of cells, turns from chapter to chapter, and opens
 * the information from which a stage is fought. Opening clamps the wanted chapter into chapter_id,
 * from which UpdateStages draws; the arrows and the swipe both end in TurnTo. A click on a cell
 * has to pass the checks of ClickedStage before OpenStageInfo stores the stage in _curStageId,
 * which OnClickFight reads. EID_Stages_Update draws the chapter again.
 */
#include "screens/stages/pages/UI_Stages.h"

#include "core/events/Stages.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerStages.h"
#include "engine/input/ClickListener.h"
#include "engine/widget/Tween.h"
#include "net/NetManager.h"
#include "net/requests/StageRequests.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "screens/stages/StageRows.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "settings/GameType.h"
#include "tables/stages/StageLayoutTables.h"
#include "tutorial/NewBeeManager.h"
#include "ui/kit/Kit.h"
#include "util/battle/BattleStart.h"
#include "util/room/FormationJson.h"

namespace {

/// Nothing for a stage that isn't fought against a tree of animals.
Maybe<const DataStage_tree> TreeOfStage(const DataStage& stage)
{
    // analysisStageID serves as a key of the tree table for this type alone, so the type is tested
    // before the lookup.
    return stage.type == static_cast<int>(GameType::Stage_tree)
        ? TableStage_tree::Instance()[static_cast<uint32_t>(stage.analysisStageID)]
        : nullptr;
}

// Modes count from 1: mode 1 takes the first name and 6 the last, while 0 or 7 gives an empty
// name, by which ShowModeIcons knows what to drop.
std::string_view GetModeIcon(int mode)
{
    constexpr std::string_view kIcons[]
        = { "Icon_ModeSpace", "Icon_ModeProp", "Icon_ModeNight", "Icon_ModeFire", "Icon_ModeIce", "Icon_ModeSleep" };
    return mode >= 1 && mode <= std::ssize(kIcons) ? kIcons[mode - 1] : "";
}

/// The special rules of its battle.
void ShowModeIcons(View icons, const DataStage& stage)
{
    constexpr size_t kRoom = 3;
    const auto tree = TreeOfStage(stage);
    Ints modes = tree ? tree->mode : Ints();
    // Unknown modes go before the cut to three: of {9, 1, 2, 3} this leaves 1, 2, 3, whereas
    // cutting first would lose the 3.
    std::erase_if(modes, [](int mode) { return GetModeIcon(mode).empty(); });
    modes.resize(std::min(modes.size(), kRoom));
    Kit::Fill(icons, modes, [](View icon, int mode) { icon.Picture(GetModeIcon(mode)); });
}

std::string SkyOfChapter(int chapter)
{
    constexpr int kSkies = 4;
    // Four skies take turns: chapter 4 gets "stage4_bg", chapter 5 is back at "stage_bg" and
    // chapter 6 has "stage2_bg".
    const int sky = (chapter - 1) % kSkies + 1;
    return sky == 1 ? "stage_bg" : Format("stage{0}_bg", sky);
}

}

void UI_Stages::Initialize()
{
    Ui("BT_Exit").Click([this] { Close(); });
    Ui("BT_Left").Click([this] { ClickedLastChapter(); });
    Ui("BT_Right").Click([this] { ClickedNextChapter(); });
    Ui("BT_Start").Click([this] { OnClickFight(); });
    Ui("BT_ScreenShot").Show(GameDefines::OPEN_SHARE && !GameDefines::APPLE_AUDIT).Click([this] { ClickedShare(); });
    ClickListener& page = ClickListener::On(Ui("dragable_rect").GetNode());
    // Dragging only adds up the way in drag_total; the press handler judges the sum on release.
    page.onDrag.Set(Callback<Node&, Vec2>::Of<&UI_Stages::DragStages>(this));
    page.onPress.Set(Callback<Node&, bool>::Of<&UI_Stages::OnPressDragStage>(this));
}

void UI_Stages::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    const auto wanted = param.As<OpenStageParam>();
    // Without a parameter of this type the first chapter opens, and a wanted chapter 12 becomes 8.
    // It has to be settled before the drawing, which shows whatever chapter_id names.
    chapter_id = std::clamp(wanted ? wanted->chapter_id : min_chapter, min_chapter, max_chapter);
    Ui("FR_Information").Hide();
    ShowHint();
    NetManager::RequestStages({});
    RefreshOn({ EID_Stages_Update });
    Screen::OnPanelOpen(param);
}

/// A player who is still small is told where else he can grow.
void UI_Stages::ShowHint()
{
    constexpr int kLastLevel = 4, kFromStage = 2, kLaterStage = 11;
    // Stars on stage 2 bring the hint up, stars on stage 11 switch it to the other one, and from
    // level 5 on it isn't raised.
    if (PlayerLevel::Instance().Level <= kLastLevel && StageRows::Stars(kFromStage) > 0) {
        const View hint = Ui(StageRows::Stars(kLaterStage) > 0 ? "Tutorial03" : "Tutorial02");
        NewBeeManager::Instance().SetNeeBeePrefabActive(hint.GetNode(), true);
    }
}

// --- a chapter

void UI_Stages::UpdateStages()
{
    constexpr int kChapterNames = 3105;
    Ui("BT_Left").Show(chapter_id > min_chapter);
    Ui("BT_Right").Show(chapter_id < max_chapter);
    Ui("SP_Chapter").Picture(SkyOfChapter(chapter_id));
    Ui("LB_Chapter").Text(Kit::Words(kChapterNames + chapter_id));
    Kit::Fill(Ui("Fr_Stages"), TableStage::Instance().GetStagesByChapter(chapter_id, StageRows::kNormal),
        [this](View cell, const DataStage* stage) { FillStage(cell, *stage); });
}

void UI_Stages::FillStage(View cell, const DataStage& stage)
{
    constexpr int kLevelNeeded = 3311001;
    const auto id = static_cast<int>(stage.id);
    const bool locked = PlayerLevel::Instance().Level < stage.need_level;
    cell["SP_BG"].Picture(StageRows::ChapterPicture(chapter_id));
    cell["LB_StageIndex"].Number(id);
    cell["SP_Lock"].Show(locked)["LB_NeedLevel"].Text(Kit::Words(kLevelNeeded, stage.need_level));
    Kit::ShowStars(cell["SP_Score"].Show(!locked), StageRows::Stars(id));
    ShowModeIcons(cell["FR_ModeIcon"], stage);
    cell.Click([this, id] { ClickedStage(*StageRows::Row(id)); });
}

/// The old sky fades away over the new one.
void UI_Stages::TurnTo(int chapter)
{
    if (chapter >= min_chapter && chapter <= max_chapter) {
        // This must run before chapter_id changes, since the sky that fades is taken from the old
        // value.
        Ui("SP_LastChapter").Picture(SkyOfChapter(chapter_id)).Get<TweenAlpha>()->Restart();
        chapter_id = chapter;
        UpdateStages();
    }
}

void UI_Stages::OnPressDragStage(Node&, bool isPress)
{
    constexpr float kSwipe = 60;
    // Press and release both take the sum and set it back to 0, so a new drag counts from 0. On
    // release +80 turns back, -80 turns on, and exactly 60 does nothing.
    if (const float dragged = std::exchange(drag_total, 0); !isPress && std::abs(dragged) > kSwipe) {
        dragged > 0 ? ClickedLastChapter() : ClickedNextChapter();
    }
}

void UI_Stages::ClickedShare()
{
    constexpr int kShutter = 78;
    // While the picture is taken the sign stands in for the button; the second call puts both
    // back.
    const auto pose = [share = Ui("BT_ScreenShot")](bool posing) {
        UI_Tips::Instance()->SetSign(posing);
        share.Show(!posing);
    };
    NetManager::RequestUploadLog("Point07_Share_Catch");
    AudioManager::Instance().play(kShutter);
    ThirdPlatformSDKManager::Instance().ShardScreenPng([pose] { pose(true); }, [pose] { pose(false); }, {});
}

// --- a stage

void UI_Stages::ClickedStage(const DataStage& stage)
{
    constexpr int kPassFirst = 20498;
    // With stage 7 as the highest passed, 8 and those below it open, and 9 answers that 8 comes
    // first. The level is tested before that, so a stage barred on both counts reports the level.
    const int next = PlayerStages::Instance().GetCurrentMaxPass(StageRows::kNormal) + 1;
    if (PlayerLevel::Instance().Level < stage.need_level) {
        StageRows::TellLockedLevel(stage);
    } else if (static_cast<int>(stage.id) > next) {
        Kit::Say(Kit::Words(kPassFirst, next));
    } else {
        OpenStageInfo(stage);
    }
}

void UI_Stages::OpenStageInfo(const DataStage& stage)
{
    constexpr int kTitle = 20497;
    const auto power = PlayerPower::Instance().GetPlayerPower();
    const auto tree = TreeOfStage(stage);
    const View info = Ui("FR_Information");
    _curStageId = static_cast<int>(stage.id);
    Kit::Pop(info);
    info["LB_Title"].Text(Kit::Words(kTitle, _curStageId));
    info["BG_1"].Picture(SkyOfChapter(stage.chapter));
    info["FR_Balloon"].Show(!tree);
    if (info["FR_Tree"].Show(tree != nullptr).Shown()) {
        Kit::ShowFormation(info["FR_Tree"], *Util::GetJosnToFormationData(tree->right_formation));
    }
    ShowModeIcons(info["ModeParent"], stage);
    Kit::ShowStars(info["FR_HighestClass"], StageRows::Stars(_curStageId));
    info["SP_StageDesTitleBg"].Text(StageRows::Name(stage));
    info["SP_MyPower"].Number(power);
    info["SP_StagePower"].Number(stage.need_power);
    info["SP_Finish"].Show(power >= stage.need_power);
    Kit::ShowItems(info["SP_StageAwardBg/Awards"], StageRows::FirstPassAwards(stage));
}

// Level and order were checked in ClickedStage, so the fight starts without asking again.
void UI_Stages::OnClickFight() { Util::LoadPVEBattleScene(_curStageId); }
