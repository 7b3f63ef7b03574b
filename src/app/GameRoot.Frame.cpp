/*
 * Does the root's work of each frame and sets the speed of the game. OnFrame refits the screen,
 * runs the gift timer, checks the clock, gives the managers their frame and then counts down two
 * deadlines for the server, which requests start elsewhere and their answers set to 0.
 * SetTimeScale, Pause and Resume all act on the one scale of the Clock.
 */
#include "app/GameRoot.h"
#include "app/BattleScene.h"
#include "app/RootManagers.h"
#include "app/SceneLoadManager.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "engine/input/Input.h"
#include "engine/object/Clock.h"
#include "engine/physics/Physics.h"
#include "engine/widget/Interface.h"
#include "net/Net.h"
#include "net/NetManager.h"
#include "net/requests/LoginRequests.h"
#include "platform/QuilletSDKManager.h"
#include "protocol/account/Snapshot.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ShopSettings.h"
#include "util/LogManager.h"
#include "util/Random.h"
#include "util/Time.h"

#include <limits>

namespace {

// The smallest positive float: time practically stands still, but the scale isn't 0, and Pause can
// tell it from a speed of play.
constexpr float kStandingStill = std::numeric_limits<float>::denorm_min();

float GameSpeed()
{
    const bool inBattle = SceneLoadManager::Instance().GetCurrentScene<BattleScene>() != nullptr;
    constexpr float kFastestBattle = 1.2f;
    if (!inBattle) {
        return GameConfige::GameTimeScalRate;
    }
    // A chosen speed of 2 holds outside battles, becomes 1.2 in a stage and has no effect in a
    // versus battle.
    return GameConfige::_isPVP() ? GameConfige::ReplayTimeScaleRate
                                 : std::min(kFastestBattle, GameConfige::GameTimeScalRate);
}

/// Takes a frame from a countdown that runs. True when it ends.
bool CountDown(float& left, float seconds)
{
    // 0 or less means that nothing runs, so the end is told in a single frame: 0.010 less 0.016
    // gives true, and the next frame gives false.
    if (left <= 0) {
        return false;
    }
    left -= seconds;
    return left <= 0;
}

}

void GameRoot::OnFrame()
{
    // Stores the new version while comparing the old one, so the fit is renewed once per change.
    if (std::exchange(_fittedFor, Interface::Version()) != Interface::Version()) {
        InitScreenFit();
    }
    UpdateVideoGift();
    CheckTime();
    RootManagers::Frame();
    CountDownConnection();
}

void GameRoot::OnLateFrame() { RootManagers::LateFrame(); }

void GameRoot::OnKey(Input::Key key)
{
    if (key == Input::Key::Back && GameDefines::USING_QUILLET_ONE_SDK) {
        QuilletSDKManager::getInstance().QUILLET_SDK_EXIT();
    }
}

void GameRoot::CountDownConnection()
{
    if (!Action10002::LOGIN_OKAY || Net::NoNetWorkWaitingPlayer) {
        try_connect_time = try_resend_hear = 0; // what the former session still awaits must not end the next login
        return;
    }
    const float seconds = Clock::Delta() / GameConfige::GameTimeScalRate; // of play at normal speed
    constexpr float kUntilReconnect = 5;
    if (CountDown(try_connect_time, seconds)) {
        if (Net::Instance().IsSilent()) {
            NetManager::TryUDPRelogin();
        } else {
            try_connect_time = kUntilReconnect; // slow, but there: what it owes would be lost with the line
        }
    }
    if (CountDown(try_resend_hear, seconds)) {
        // The heartbeat has had its 5 seconds; the line gets 5 more, with the delay shown, before
        // the countdown above judges it.
        try_connect_time = kUntilReconnect;
        LogManager::LogError("ShowNetDelay true: try_resend_hear");
        Net::ShowNetDelay(true);
    }
}

/// After a long frame, an absence or a change of the device's clock the server is asked for its time, as soon as it can
/// be asked.
void GameRoot::CheckTime()
{
    if (!Action10002::LOGIN_OKAY || Net::NoNetWorkWaitingPlayer) {
        return;
    }
    const DateTime now = Util::GetCurrentDateTime();
    // 0 ticks means that there is no earlier frame to compare with. The absolute value also
    // catches a clock that was set back.
    if (lastTime.Ticks() != 0 && std::abs((now - lastTime).TotalSeconds()) > 1) {
        NetManager::RequestServerTime();
    }
    lastTime = now;
}

void GameRoot::UpdateVideoGift()
{
    // -1 means that no time has been drawn yet; it stays so until the limits are set.
    if (VideoGiftTimer == -1 && GameDefines::MinVideoGiftRefreshTime > 0) {
        VideoGiftTimer = static_cast<float>(
            Util::RandomRange(GameDefines::MinVideoGiftRefreshTime, GameDefines::MaxVideoGiftRefreshTime));
    }
    if (CountDown(VideoGiftTimer, Clock::Delta())) {
        VideoGiftTimer = 0; // once a run
        EventManager::Instance().SendEvent(EID_VideoGiftReady);
    }
}

void GameRoot::SetTimeScale(float factor)
{
    constexpr Physics::Iterations kFast { .velocity = 70, .position = 30 };
    const float scale = GameSpeed() * factor;
    Clock::SetScale(scale);
    // Only play above normal speed gets the higher iteration counts; a factor that brings the
    // scale to 1 or below restores the defaults.
    Physics::SetIterations(scale > 1 ? kFast : Physics::Iterations());
}

void GameRoot::Pause()
{
    // A second Pause must not store the standstill, or Resume would bring that back instead of the
    // speed of play.
    if (Clock::Scale() > kStandingStill) {
        cachedTimeScale = Clock::Scale();
    }
    Clock::SetScale(kStandingStill);
}

void GameRoot::Resume() { Clock::SetScale(cachedTimeScale); }
