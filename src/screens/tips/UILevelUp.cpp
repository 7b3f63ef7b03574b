/*
 * Runs the level-up celebration. Init resets the frame, plays the animation with its sounds and
 * starts ShowFuncUI, which later fills in stamina and unlocked functions and at last lets the
 * player confirm. Each confirmation moves PlayerLevel's CurrentLevel one step towards Level; the
 * animation repeats until they meet, then either the given callback runs or OnClose hides the
 * frame. The routines belong to the node's active time, so switching it off ends them.
 */
#include "screens/tips/UILevelUp.h"

#include "app/BattleScene.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "core/player/PlayerLevel.h"
#include "engine/effect/Animator.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/UnLockType.h"
#include "protocol/account/LevelMessage.h"
#include "screens/account/UI_Get.h"
#include "services/AudioManager.h"
#include "settings/PlayerSettings.h"
#include "tables/ClientConfigTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Lists.h"
#include "util/Shortcuts.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

constexpr float kFunctionsAppear = 2.4f; // seconds
constexpr float kNextFunction = 0.3f;
constexpr int kLastLevelWithFinger = 10;

}

void UILevelUp::Initialize()
{
    // _tOK also marks that the views have been looked up, so the click is bound once however often
    // Init runs.
    if (_tOK) {
        return;
    }
    _tLastLevel = Ui("LevelUp/FR_Level_Last/LB_LevelLast");
    _tNextLevel = Ui("LevelUp/FR_Level_Now/LB_LevelNow");
    _tOK = Ui("LevelUp/BT_OK");
    tFuncParent = Ui("LevelUp/UnlockScrollView/Grid");
    tVitParent = Ui("LevelUp/FR_Power");
    finger = Ui("LevelUp/Finger");
    _tOK.Click(Callback<>::Of<&UILevelUp::ClickedOK>(this));
}

void UILevelUp::Init(Callback<> onConfirmed)
{
    _onConfirmed = std::move(onConfirmed);
    Initialize();
    // The button stays hidden and clicks count for nothing until ShowFuncUI has come to its end.
    LetConfirm(false);
    GetNode().SetActive(false); // ends what a former showing still runs
    GetNode().SetActive(true);
    // The finger, the stamina and the list may still stand there from a former showing;
    // ShowFunctions brings back what applies to this one.
    EndShowFinger();
    tVitParent.Hide();
    Ui("LevelUp/UnlockScrollView").Hide();
    PlayAnimation();
    Start(ShowFuncUI(kFunctionsAppear));
}

void UILevelUp::PlayAnimation()
{
    const auto frame = Ui("LevelUp");
    frame.Show();
    if (const auto animator = frame.Get<Animator>()) {
        animator->Play("LevelUp_Step_1");
    }
    Start(PlaySounds());
    // ClickedOK comes through here again for each further level, without ShowFuncUI: the list
    // stays as it is and the button stays usable.
    ReFreshAllData();
}

Routine UILevelUp::PlaySounds()
{
    AudioManager::Instance().play(AudioFile::PVP_Boss);
    co_await Seconds(1.3f);
    AudioManager::Instance().play(AudioFile::sword01);
    co_await Seconds(0.7f);
    AudioManager::Instance().play(AudioFile::sword01);
}

void UILevelUp::ReFreshAllData()
{
    constexpr int kAttack = 20468, kDefence = 20469; // language texts
    const PlayerLevel& player = PlayerLevel::Instance();
    // CurrentLevel is the level confirmed so far and Level the newest. A rise from 10 to 12 shows
    // 10 and 12 first, and 11 and 12 after one click.
    _tLastLevel.Number(player.CurrentLevel);
    _tNextLevel.Number(player.Level);
    const auto before = TableExp::Instance().GetData(static_cast<uint32_t>(player.CurrentLevel));
    const auto now = TableExp::Instance().GetData(static_cast<uint32_t>(player.Level));
    // If either level has no row in the table, both labels keep the text they had.
    if (before && now) {
        Ui("LevelUp/FR_TeamAttack/LV_Value").Text(Kit::Words(kAttack, before->power, now->power));
        Ui("LevelUp/FR_TeamDefence/LV_Value").Text(Kit::Words(kDefence, before->power, now->power));
    }
}

Routine UILevelUp::ShowFuncUI(float time)
{
    co_await Seconds(time);
    const size_t functions = ShowFunctions();
    const float pause = _onConfirmed ? 0.5f : 1;
    // The wait covers the staggered entries. Three functions without a callback take 1 + 2 * 0.3 =
    // 1.6 s, on top of the 2.4 s before. Zero is handled apart because functions - 1 would wrap
    // around in size_t.
    co_await Seconds(pause + (functions == 0 ? 0 : static_cast<float>(functions - 1) * kNextFunction));
    LetConfirm(true);
}

void UILevelUp::LetConfirm(bool may)
{
    isCanClick = may;
    _tOK.Show(may);
}

size_t UILevelUp::ShowFunctions()
{
    constexpr int kFunctions = 3;
    FillStamina();
    const auto functions = TableUnlockLevel::Instance().GetLatelyList(PlayerLevel::Instance().Level, kFunctions);
    Ui("LevelUp/UnlockScrollView").Show(!functions.empty());
    Kit::Fill(tFuncParent, functions,
        [this](View item, const DataUnlockLevel* function, int place) { FillFunction(item, place, *function); });
    // As part of the level-up screen the frame gives no finger hint.
    if (!_onConfirmed) {
        StartShowFinger();
    }
    return functions.size();
}

void UILevelUp::FillStamina()
{
    const int level = PlayerLevel::Instance().Level;
    const auto unlock = TableUnlockLevel::Instance().GetData(static_cast<uint32_t>(UnLockType::PVEBattle));
    // Stamina shows from the level after the one that unlocks the battles: with unlockParam 10 it
    // is hidden at 10 and shown at 11. Without a table row it stays hidden.
    if (tVitParent.Show(unlock && unlock->unlockParam < level).Shown()) {
        tVitParent["FR_PowerNow/LB_Value"].Number(GameDefines::VitLevelRecover);
        tVitParent["FR_PowerMax/LB_ValueLast"].Number(Util::GetVitMaxCount(level - 1));
        tVitParent["FR_PowerMax/LB_ValueNow"].Number(Util::GetVitMaxCount(level));
    }
}

void UILevelUp::FillFunction(View item, int place, const DataUnlockLevel& function)
{
    // Entries unlocked exactly at the player's level are marked as new; the others name the level
    // at which they open.
    const bool isNew = function.unlockParam == PlayerLevel::Instance().Level;
    item.GetNode().SetName(ToText(function.id));
    item.Picture(function.smallIcon);
    item["LB_Title"].Text(Util::WordsOf(function.funcName));
    item["LB_New"].Show(isNew);
    item["LB_Lock"].Show(!isNew);
    if (!isNew) {
        item["LB_Lock"].Text(Kit::Words("{0}级解锁", function.unlockParam));
    }
    for (const auto& tween : item.GetNode().AllBelow<Tween>(false)) {
        // The delays have to be set before the restart below, which plays with them. A new entry
        // starts at once, while a locked one at place 2 waits 0.6 s.
        tween->SetDelay(isNew ? 0 : static_cast<float>(place) * kNextFunction);
    }
    RestartTweensBelow(item.GetNode(), false);
}

void UILevelUp::StartShowFinger()
{
    EndShowFinger();
    _isShowFinger = true;
    _fingerTime = 0;
}

void UILevelUp::EndShowFinger()
{
    _isShowFinger = false;
    finger.Hide();
}

void UILevelUp::OnFrame()
{
    constexpr float kHint = 5; // seconds without a click
    // The time runs on even while no finger is wanted; StartShowFinger sets it back to zero, so
    // five seconds count from there.
    _fingerTime += Clock::Delta();
    if (!_isShowFinger || _fingerTime < kHint) {
        return;
    }
    // Cleared before the level is checked, so the hint is tried once and not again in every frame.
    _isShowFinger = false;
    if (finger && PlayerLevel::Instance().Level <= kLastLevelWithFinger) {
        NewbeeGuide::Instance().SetGuideFingerAnimation(finger.GetNode());
        finger.Show();
    }
}

void UILevelUp::ClickedOK()
{
    if (!isCanClick) {
        return;
    }
    PlayerLevel& player = PlayerLevel::Instance();
    // With CurrentLevel 10 and Level 12 the first click makes it 11 and plays the animation again;
    // the second makes it 12 and ends the celebration.
    if (++player.CurrentLevel < player.Level) {
        PlayAnimation();
    } else if (_onConfirmed) {
        _onConfirmed();
    } else {
        OnClose();
    }
}

/// What the level has opened is shown at home. A reward that came meanwhile would end with the battle: it is seen
/// first.
void UILevelUp::OnClose()
{
    Action2072::LevelUpShow = false;
    // After the last click both are equal already. A call from elsewhere may come earlier, and the
    // levels still unconfirmed then count as seen.
    PlayerLevel::Instance().CurrentLevel = PlayerLevel::Instance().Level;
    Ui("LevelUp").Hide();
    GetNode().SetActive(false); // and with it everything that still runs
    const Maybe<BattleScene> battle = SceneLoadManager::Instance().GetCurrentScene<BattleScene>();
    if (battle && !Util::IsGuiding() && NewbeeGuide::IsBattleUnlockFunction()) {
        UI_Get& reward = *UI_Get::Instance();
        reward.Shows() ? reward.SetOnClose({ &*battle, [] { ReturnFromBattle(); } }) : ReturnFromBattle();
    }
}
