#include "screens/tips/UILevelUp.h"

#include "app/BattleScene.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "core/player/PlayerData.h"
#include "engine/effect/Animator.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/UnLockType.h"
#include "protocol/account/LevelMessage.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "settings/PlayerSettings.h"
#include "tables/ClientConfigTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIHelp.h"
#include "util/Shortcuts.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

constexpr float kFunctionsAppear = 2.4f; // seconds
constexpr float kNextFunction = 0.3f;
constexpr int kAttack = 20468, kDefence = 20469; // language texts
constexpr int kFunctions = 3;
constexpr int kLastLevelWithFinger = 10;

}

void UILevelUp::Initialize()
{
    if (_tOK) {
        return;
    }
    const auto find = [this](std::string_view path) { return UIHelp::GetChild(GetNode(), path).Get(); };
    _tLastLevel = find("LevelUp/FR_Level_Last/LB_LevelLast");
    _tNextLevel = find("LevelUp/FR_Level_Now/LB_LevelNow");
    _tOK = find("LevelUp/BT_OK");
    tFuncParent = find("LevelUp/UnlockScrollView/Grid");
    tVitParent = find("LevelUp/FR_Power");
    finger = find("LevelUp/Finger");
    UIHelp::RegEvent(_tOK.Get(), {}, Callback<Node&>::Of<&UILevelUp::ClickedOK>(this));
}

void UILevelUp::Init(Callback<> onConfirmed)
{
    _onConfirmed = std::move(onConfirmed);
    Initialize();
    isCanClick = false;
    GetNode().SetActive(false); // ends what a former showing still runs
    GetNode().SetActive(true);
    EndShowFinger();
    UIHelp::SetActive(tVitParent.Get(), false);
    UIHelp::SetActive(tFuncParent.Get(), false);
    PlayAnimation();
    Start(ShowFuncUI(kFunctionsAppear));
}

void UILevelUp::PlayAnimation()
{
    const auto frame = UIHelp::GetChild(GetNode(), "LevelUp");
    UIHelp::SetActive(frame, true);
    if (const auto animator = UIHelp::GetComponent<Animator>(frame, {})) {
        animator->Play("LevelUp_Step_1");
    }
    Start(PlaySounds());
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
    const PlayerData& player = PlayerData::Instance();
    UIHelp::UpdateLabelText(_tLastLevel.Get(), {}, ToText(player.CurrentLevel));
    UIHelp::UpdateLabelText(_tNextLevel.Get(), {}, ToText(player.Level));
    const auto power = [](int level) {
        const auto row = TableExp::Instance().GetData(static_cast<uint32_t>(level));
        return row ? row->power : 0;
    };
    const int before = power(player.CurrentLevel);
    const int now = power(player.Level);
    UIHelp::UpdateLabelText(
        GetNode(), "LevelUp/FR_TeamAttack/LV_Value", Format(Util::GetLanguageStr(kAttack), before, now));
    UIHelp::UpdateLabelText(
        GetNode(), "LevelUp/FR_TeamDefence/LV_Value", Format(Util::GetLanguageStr(kDefence), before, now));
}

Routine UILevelUp::ShowFuncUI(float time)
{
    co_await Seconds(time);
    FillStamina();
    const auto functions = TableUnlockLevel::Instance().GetLatelyList(PlayerData::Instance().Level, kFunctions);
    if (tFuncParent) {
        tFuncParent->SetActive(true);
        int place = 0;
        UIHelp::FillGrid(*tFuncParent, functions,
            [&](Node& item, const DataUnlockLevel* function) { FillFunction(item, place++, *function); });
    }
    StartShowFinger();
    const float pause = _onConfirmed ? 0.5f : 1;
    co_await Seconds(pause + (functions.empty() ? 0 : static_cast<float>(functions.size() - 1) * kNextFunction));
    isCanClick = true;
}

void UILevelUp::FillStamina()
{
    const int level = PlayerData::Instance().Level;
    const auto unlock = TableUnlockLevel::Instance().GetData(static_cast<uint32_t>(UnLockType::PVEBattle));
    const bool shows = unlock && unlock->unlockParam < level;
    UIHelp::SetActive(tVitParent.Get(), shows);
    if (shows) {
        UIHelp::UpdateLabelText(tVitParent.Get(), "FR_PowerNow/LB_Value", ToText(GameDefines::VitLevelRecover));
        UIHelp::UpdateLabelText(tVitParent.Get(), "FR_PowerMax/LB_ValueLast", ToText(Util::GetVitMaxCount(level - 1)));
        UIHelp::UpdateLabelText(tVitParent.Get(), "FR_PowerMax/LB_ValueNow", ToText(Util::GetVitMaxCount(level)));
    }
}

void UILevelUp::FillFunction(Node& item, int place, const DataUnlockLevel& function)
{
    const bool isNew = function.unlockParam == PlayerData::Instance().Level;
    item.SetName(ToText(function.id));
    UIHelp::UpdateSprite(item, {}, function.smallIcon);
    UIHelp::UpdateLabelText(item, "LB_Title", Util::WordsOf(function.funcName));
    UIHelp::SetActive(item, "LB_New", isNew);
    UIHelp::SetActive(item, "LB_Lock", !isNew);
    if (!isNew) {
        UIHelp::UpdateLabelText(item, "LB_Lock", Format(Util::FixedText("{0}级解锁"), function.unlockParam));
    }
    for (const auto& tween : item.AllBelow<Tween>(false)) {
        tween->SetDelay(isNew ? 0 : static_cast<float>(place) * kNextFunction);
    }
    RestartTweensBelow(item, false);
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
    UIHelp::SetActive(finger.Get(), false);
}

void UILevelUp::OnFrame()
{
    constexpr float kHint = 5; // seconds without a click
    _fingerTime += Clock::Delta();
    if (!_isShowFinger || _fingerTime < kHint) {
        return;
    }
    _isShowFinger = false;
    if (finger && PlayerData::Instance().Level <= kLastLevelWithFinger) {
        NewbeeGuide::Instance().SetGuideFingerAnimation(*finger);
        finger->SetActive(true);
    }
}

void UILevelUp::ClickedOK()
{
    PlayerData& player = PlayerData::Instance();
    if (!isCanClick) {
        return;
    }
    ++player.CurrentLevel;
    if (player.CurrentLevel < player.Level) {
        PlayAnimation();
    } else if (_onConfirmed) {
        _onConfirmed();
    } else {
        OnClose();
    }
}

void UILevelUp::OnClose()
{
    Action2072::LevelUpShow = false;
    PlayerData::Instance().CurrentLevel = PlayerData::Instance().Level;
    UIHelp::SetActive(GetNode(), "LevelUp", false);
    GetNode().SetActive(false); // and with it everything that still runs
    if (!Util::IsGuiding() && NewbeeGuide::Instance().IsBattleUnlockFunction()
        && SceneLoadManager::Instance().GetCurrentScene<BattleScene>()) {
        auto home = MakePtr<MainScene>();
        GameConfige::TIME_SCALE_ALWAYS_1 = true;
        home->isReturnByBattle = true;
        home->Load();
    }
}
