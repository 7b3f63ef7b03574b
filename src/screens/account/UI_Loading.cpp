/*
 * Counts a loading up to its end and tells GameRoot about it. InitLoading resets the count and
 * registers for progress events, which set `_target_progress`. OnFrame moves `_current_pct`
 * towards that target at a limited speed, and at 100 it starts the short wait before GameRoot is
 * told.
 */
#include "screens/account/UI_Loading.h"

#include "app/GameRoot.h"
#include "app/LoginScene.h"
#include "app/SceneLoadManager.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "engine/object/Clock.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "ui/framework/LanguageLabels.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/View.h"

Maybe<UI_Loading> UI_Loading::Instance()
{
    const Ref<Node>& panel = UIFactory::Instance().LoadingPanel;
    return panel ? panel->Get<UI_Loading>() : nullptr;
}

void UI_Loading::OnCreate()
{
    for (size_t i = 0; i < GameConfige::VersionTexts.size(); ++i) {
        // The labels are numbered from 0, so the first text goes to "Label (0)".
        View(GetNode())[Format("Loading/SP_BgNew/Text_Panel/Label ({0})", i)].Text(GameConfige::VersionTexts[i]);
    }
}

void UI_Loading::InitLoading(bool firstTime)
{
    LanguageLabels::RefreshSprites(GetNode()); // it outlives a change of language
    EventManager::Instance().RegisterEvent(
        EID_LoadingProgress, EventCallBack::Of<&UI_Loading::HandleLoadingProgress>(this));
    _current_pct = 0;
    _finished = false;
    StopOnApp(this); // a former count's end doesn't count for this one
    GameRoot::LoadingPanelBegins();
    if (const Maybe<UI_Tips> tips = UI_Tips::Instance(); tips && !firstTime) {
        tips->PlayLoadingAnimation();
    }
}

void UI_Loading::CloseLoading()
{
    if (const Maybe<UI_Tips> tips = UI_Tips::Instance()) {
        tips->CloseLoadingAnimation();
    }
    // The "Loading" part stays visible if the login scene is the current one, and is hidden in
    // other scenes.
    View(GetNode())["Loading"].Show(bool(SceneLoadManager::Instance().GetCurrentScene<LoginScene>()));
}

void UI_Loading::HandleLoadingProgress(Maybe<EventParam> param)
{
    if (const Maybe<LoadingProgressParam> progress = param.As<LoadingProgressParam>()) {
        _target_progress = progress->_progress;
    }
}

void UI_Loading::OnFrame()
{
    constexpr float kSpeed = 100; // percent a second
    constexpr float kEnd = 100;
    if (_finished) {
        return;
    }
    // Tested before the count moves, so 100 is reached one frame before the end is started.
    // `_finished` then keeps it from starting again.
    if (_current_pct >= kEnd) {
        _finished = true;
        StartOnApp(this, NotifyGameRootLoadDisplayFinish());
    }
    // The target caps the step: from 49, with a target of 50 and a frame of 0.02 seconds, it stops
    // at 50 and not 51. Even an instant load takes about a second to count.
    _current_pct = std::min(_current_pct + Clock::UnscaledDelta() * kSpeed, static_cast<float>(_target_progress));
}

Routine UI_Loading::NotifyGameRootLoadDisplayFinish()
{
    co_await Seconds(0.5f);
    GameRoot::LoadingPanelFinished();
}
