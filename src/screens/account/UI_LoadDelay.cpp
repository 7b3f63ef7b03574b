/*
 * Runs the cover shown during login. SetActivity(true) resets the bar and shows the panel, and
 * OnFrame then moves `progress` on at random. It creeps no further than 99; SetActivity(false)
 * supplies the last step, after which delay_end hides the panel.
 */
#include "screens/account/UI_LoadDelay.h"

#include "engine/effect/Animator.h"
#include "engine/widget/Sprite.h"
#include "screens/account/VersionLabel.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "ui/framework/LanguageLabels.h"
#include "ui/framework/UIFactory.h"
#include "util/Random.h"

Maybe<UI_LoadDelay> UI_LoadDelay::Instance()
{
    const Ref<Node>& panel = UIFactory::Instance().LoadDelay;
    return panel ? panel->Get<UI_LoadDelay>() : nullptr;
}

void UI_LoadDelay::WriteCaptions()
{
    Ui("LoadProgress/Label")
        .Text(GameConfige::languageType == LanguageType::中文简体 ? "正在进入游戏，配置服务器数据，请稍等" : "loading");
    Ui("AN_TOP_RIGHT/LB_Version").Text(VersionLabel());
    for (const std::string_view part : { "LoadProgress/BarBG", "LoadProgress/BarUP", "LoadProgress/Label" }) {
        Ui(part).Show(!GameDefines::APPLE_AUDIT);
    }
    LanguageLabels::RefreshSprites(GetNode());
    Ui("AN_TOP/Sp_Title").Show(!GameDefines::USE_PLATFORM_SDK);
}

void UI_LoadDelay::SetActivity(bool active)
{
    if (!active) {
        // Nothing is hidden here: the next OnFrame sees the full value and starts the end.
        progress = kFull;
        return;
    }
    progress = 0;
    bStartProgress = true;
    // Ends a delay_end left from an earlier cover, which would hide this one.
    StopOnApp(this);
    GetNode().SetActive(true);
    WriteCaptions();
}

void UI_LoadDelay::OnFrame()
{
    constexpr int kSteps = 40; // of 100 frames in which it gets on
    if (!bStartProgress) {
        return;
    }
    // At 60 frames a second this makes about 24 percent a second, so 99 is reached in some four
    // seconds.
    if (progress < kFull - 1 && Util::RandomRange(100) < kSteps) {
        ++progress;
    }
    if (progress >= kFull) {
        // Lets delay_end start once. The rest of this frame still draws the full bar.
        bStartProgress = false;
        StartOnApp(this, delay_end());
    }
    const float share = static_cast<float>(progress) / kFull;
    Ui("LoadProgress/BarUP").Get<Sprite>()->SetFillAmount(share);
    if (const Maybe<Animator> runner = Ui("LoadProgress/FR_ProgressBar").Get<Animator>()) {
        runner->Play("Animaition_LoadingCatRun", share);
    }
}

Routine UI_LoadDelay::delay_end()
{
    constexpr float kShowsFullBar = 1.7f; // seconds
    co_await Seconds(kShowsFullBar);
    GetNode().SetActive(false);
}
