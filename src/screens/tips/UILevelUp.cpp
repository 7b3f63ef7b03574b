#include "screens/tips/UILevelUp.h"

#include "core/player/GradeType.h"
#include "core/player/PlayerLevel.h"
#include "engine/effect/Animator.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/UnLockType.h"
#include "protocol/account/LevelMessage.h"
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
constexpr int kFunctions = 3; // at a time
constexpr int kLastLevelWithFinger = 10;

/// Those that have opened since the player was told last, and then those to come.
std::vector<const DataUnlockLevel*> NextFunctions(int count)
{
    return TableUnlockLevel::Instance().GetLatelyList(PlayerLevel::Instance().CurrentLevel + 1, count);
}

}

void UILevelUp::Initialize()
{
    if (_tOK) {
        return;
    }
    _tLastLevel = Ui("LevelUp/FR_Levels/FR_Level_Last/LB_LevelLast");
    _tNextLevel = Ui("LevelUp/FR_Levels/FR_Level_Now/LB_LevelNow");
    _tOK = Ui("LevelUp/BT_OK");
    tFuncParent = Ui("LevelUp/UnlockScrollView/Grid");
    tVitParent = Ui("LevelUp/FR_Power");
    finger = Ui("LevelUp/Finger");
    _tOK.Click(Callback<>::Of<&UILevelUp::ClickedOK>(this));
    Ui("LevelUp/FR_Hurry").Click([this] { Hurry(); });
}

void UILevelUp::Init(Callback<> onConfirmed)
{
    _onConfirmed = std::move(onConfirmed);
    Initialize();
    LetConfirm(false);
    _functionsTold = 0;
    GetNode().SetActive(false); // ends what a former showing still runs
    GetNode().SetActive(true);
    EndShowFinger();
    tVitParent.Hide();
    tFuncParent.Hide();
    Ui("LevelUp/LB_AllOpen").Hide();
    PlayAnimation();
    _show = Start(ShowFuncUI(kFunctionsAppear));
}

void UILevelUp::PlayAnimation()
{
    const auto frame = Ui("LevelUp");
    frame.Show();
    if (const auto animator = frame.Get<Animator>()) {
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
    const PlayerLevel& player = PlayerLevel::Instance();
    _level = player.Level;
    _tLastLevel.Number(player.CurrentLevel);
    _tNextLevel.Number(_level);
    const TableExp& levels = TableExp::Instance();
    const auto before = levels.GetData(static_cast<uint32_t>(player.CurrentLevel));
    const auto now = levels.GetData(static_cast<uint32_t>(_level));
    if (!before || !now) {
        return;
    }
    const View gains = Ui("LevelUp/FR_Gains");
    const auto show = [&](std::string_view gain, std::string_view words, int old, int next) {
        gains["Gains"][gain].Show(old != next)["LV_Value"].Text(Kit::Words(words, old, next));
        return old != next;
    };
    const auto aim = [&](const DataExp& row) { return ToInt(row.line_len / levels.GetData(1u)->line_len * 100); };
    const auto opening = TableUnlockLevel::Instance().GetData(static_cast<uint32_t>(UnLockType::Mission));
    const bool knowsMissions = opening && player.CurrentLevel >= opening->unlockParam;
    const auto missions = [=](const DataExp& row) {
        const float right = PlayerLevel::Instance().GetGradeParamByType(static_cast<int>(GradeType::DailyMissionExp));
        const int usual = knowsMissions ? std::ranges::min(row.mission_award_exp) : 0;
        return ToInt(static_cast<float>(usual) * (1 + std::max(right, 0.f)));
    };
    const bool seesFarther = show("FR_TeamAttack", "瞄准线 {0}% → {1}%", aim(*before), aim(*now));
    const bool earnsMore = show("FR_TeamDefence", "明天起每个任务至少{1}经验", missions(*before), missions(*now));
    gains["Gains"].Get<Layout>()->Reposition(); // one of them may have been alone at the level before
    constexpr float kToMiddle = 236;
    gains.Show(seesFarther || earnsMore);
    Ui("LevelUp/FR_Levels").GetNode().SetPosition({ gains.Shown() ? 0 : kToMiddle, 0 });
}

Routine UILevelUp::ShowFuncUI(float time)
{
    co_await Seconds(time);
    const size_t functions = ShowFunctions();
    const float pause = _onConfirmed ? 0.5f : 1;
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
    FillStamina();
    auto functions = NextFunctions(_functionsTold + kFunctions);
    functions.erase(functions.begin(), functions.begin() + _functionsTold);
    Kit::Fill(tFuncParent.Show(), functions,
        [this](View item, const DataUnlockLevel* function, int place) { FillFunction(item, place, *function); });
    Ui("LevelUp/LB_AllOpen").Show(functions.empty());
    StartShowFinger();
    return functions.size();
}

/// False when all that have opened are told.
bool UILevelUp::TurnToNextFunctions()
{
    const int told = _functionsTold + kFunctions;
    const auto functions = NextFunctions(told + 1);
    if (std::ssize(functions) <= told || functions.back()->unlockParam > _level) {
        return false;
    }
    _functionsTold = told;
    ShowFunctions();
    return true;
}

void UILevelUp::Hurry()
{
    if (isCanClick) {
        return;
    }
    _show.Stop();
    if (const auto animator = Ui("LevelUp").Get<Animator>()) {
        animator->Play("LevelUp_Step_1", 1);
    }
    if (!tFuncParent.Shown()) {
        ShowFunctions();
    }
    LetConfirm(true);
}

void UILevelUp::FillStamina()
{
    const int before = PlayerLevel::Instance().CurrentLevel;
    const auto unlock = TableUnlockLevel::Instance().GetData(static_cast<uint32_t>(UnLockType::PVEBattle));
    const bool shows = unlock && unlock->unlockParam < _level;
    tVitParent.Show(shows);
    if (shows) {
        tVitParent["FR_PowerNow/LB_Value"].Number(GameDefines::VitLevelRecover * (_level - before));
        tVitParent["FR_PowerMax/LB_ValueLast"].Number(Util::GetVitMaxCount(before));
        tVitParent["FR_PowerMax/LB_ValueNow"].Number(Util::GetVitMaxCount(_level));
    }
}

void UILevelUp::FillFunction(View item, int place, const DataUnlockLevel& function)
{
    const bool isNew = function.unlockParam <= _level;
    item.GetNode().SetName(ToText(function.id));
    item.Picture(function.smallIcon);
    item["LB_Title"].Text(Util::WordsOf(function.funcName));
    item["LB_New"].Show(isNew);
    item["LB_Lock"].Show(!isNew);
    if (!isNew) {
        item["LB_Lock"].Text(Kit::Words("{0}级解锁", function.unlockParam));
    }
    for (const auto& tween : item.GetNode().AllBelow<Tween>(false)) {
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
    _fingerTime += Clock::Delta();
    if (!_isShowFinger || _fingerTime < kHint) {
        return;
    }
    _isShowFinger = false;
    if (finger && PlayerLevel::Instance().Level <= kLastLevelWithFinger) {
        NewbeeGuide::Instance().SetGuideFingerAnimation(finger.GetNode());
        finger.Show();
    }
}

void UILevelUp::ClickedOK()
{
    if (TurnToNextFunctions()) {
        return;
    }
    PlayerLevel& player = PlayerLevel::Instance();
    player.CurrentLevel = _level;
    if (player.CurrentLevel < player.Level) {
        Init(Callback<>(_onConfirmed)); // another one has come meanwhile
    } else if (_onConfirmed) {
        _onConfirmed();
    } else {
        OnClose();
    }
}

void UILevelUp::OnClose()
{
    Action2072::LevelUpShow = false;
    PlayerLevel::Instance().CurrentLevel = PlayerLevel::Instance().Level;
    Ui("LevelUp").Hide();
    GetNode().SetActive(false); // and with it everything that still runs
}
