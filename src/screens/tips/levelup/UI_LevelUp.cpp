/*
 * Runs a queue of celebrations on one screen. Opening the screen adds a copy of the parameter;
 * Begin takes the first one, finds its class and layout in kShows and starts it. The show's Finish
 * leads to Next, which ends it and begins the following one or closes the screen. `p` is set
 * exactly while a show runs, and both opening and delayed closing rely on that. Shows left over at
 * closing are released, so that nothing goes on waiting for them.
 */
#include "screens/tips/levelup/UI_LevelUp.h"

#include "app/LoginScene.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "core/player/PlayerData.h"
#include "core/player/PlayerLevel.h"
#include "engine/widget/Tween.h"
#include "protocol/account/LevelMessage.h"
#include "screens/tips/levelup/Shows.h"
#include "screens/versus/ranked/RankedShows.h"
#include "settings/GameConfige.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"
#include "util/AtHome.h"
#include "util/Shortcuts.h"

namespace {

// The numbers arrive in the open parameter, so they must keep their values. There is no 6, and 7
// is also written in AchieveFinishOpenParam.
enum ShowType { kPlayerLevel = 1, kGrade, kHeadFrame, kSeasonEnd, kUnlock, kAchievement = 7, kRankScore, kGuildLevel };

template <class T> void AttachShow(Node& node) { node.GetOrAdd<T>(); }

struct ShowKind {
    int showType;
    std::string_view layout;
    void (*attach)(Node&);
};
// A type without a line here is released and skipped by Begin.
constexpr ShowKind kShows[] = {
    { kPlayerLevel, "PlayerLevelShow", AttachShow<PlayerLevelShow> },
    { kGrade, "GradeShow", AttachShow<GradeChangeShow> },
    { kHeadFrame, "HeadFrameShow", AttachShow<HeadFrameShow> },
    { kSeasonEnd, "SeasonShow", AttachShow<SeasonResultShow> },
    { kUnlock, "UnlockShow", AttachShow<UnlockShow> },
    { kAchievement, "AchievementShow", AttachShow<AchievementShow> },
    { kRankScore, "RankScoreShow", AttachShow<RankScoreShow> },
    { kGuildLevel, "GuildLevelShow", AttachShow<GuildLevelShow> },
};

Ptr<LevelUpOpenParam> CopyOfShow(Maybe<UIPanelOpenParamter> param)
{
    // Asked first, because an achievement is also a LevelUpOpenParam and a plain copy would lose
    // its texts and callback.
    if (const auto achievement = param.As<AchieveFinishOpenParam>()) {
        return MakePtr<AchieveFinishOpenParam>(*achievement);
    }
    const auto plain = param.As<LevelUpOpenParam>();
    return plain ? MakePtr<LevelUpOpenParam>(*plain) : MakePtr<LevelUpOpenParam>();
}

Routine RunAfterShow(Callback<> action)
{
    constexpr float kPause = 0.3f;
    co_await Seconds(kPause);
    action();
}

/// For a head frame whose turn would have come after the scene ended.
Routine AnnounceAtHome(Ptr<LevelUpOpenParam> show)
{
    constexpr float kPause = 0.5f;
    // Pauses at least once, then looks again every half second until the player is free.
    do {
        co_await UnscaledSeconds(kPause);
    } while (!Util::IsFreeAtHome());
    OpenScreen(UIID_LevelUp, show);
}

/// What others wait for, also when a show was cut short or never had its turn.
void ReleaseShow(const LevelUpOpenParam& show)
{
    if (show.showType == kPlayerLevel) {
        Action2072::LevelUpShow = false;
        if (Util::IsMainScene()) {
            PlayerLevel::Instance().CurrentLevel = PlayerLevel::Instance().Level;
        }
    } else if (show.showType == kSeasonEnd) {
        GameConfige::Showed_ScoreResult = false;
    }
}

}

void UI_LevelUp::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    _waiting.push_back(CopyOfShow(param));
    // With a show running, the new one just stays in the queue. If nothing could begin, closing
    // waits a frame, as the screen is still being opened.
    if (!p && !Begin()) {
        StartRoutine(CloseNextFrame());
    }
}

void UI_LevelUp::OnPanelClose()
{
    Screen::OnPanelClose();
    End();
    // The queue is emptied before the loop, so that nothing done while releasing can change what
    // is being walked through.
    for (const auto& show : std::exchange(_waiting, {})) {
        ReleaseShow(*show);
        if (show->showType == kHeadFrame) {
            // Runs on PlayerData and not on this screen, which is closing.
            StartOnApp(&PlayerData::Instance(), AnnounceAtHome(show));
        }
    }
}

Routine UI_LevelUp::CloseNextFrame()
{
    co_await NextFrame();
    // Another show may have been pushed and begun in the meantime; then the screen has to stay.
    if (!p) {
        Close();
    }
}

bool UI_LevelUp::Begin()
{
    while (!_waiting.empty()) {
        // Set before the class is attached, since the show reads its parameter through `p`.
        p = _waiting.front();
        _waiting.pop_front();
        const auto kind = std::ranges::find(kShows, p->showType, &ShowKind::showType);
        if (kind != std::end(kShows)) {
            _show = Kit::PageNode(Ui("FR_Shows"), kind->layout);
            kind->attach(_show.GetNode());
            RefreshLanguage();
            Ui("FR_Ground").Show();
            _show.Show();
            Pop(_show.GetNode());
            return true;
        }
        // Clears `p` and releases the unknown type, so the loop can go on with the next.
        End();
    }
    return false;
}

void UI_LevelUp::End()
{
    // May also run with no show up, as when the screen closes after the last one; `p` is then null
    // and nothing is released twice.
    std::exchange(_show, {}).Hide();
    Ui("FR_Ground").Hide();
    Ui("Sign").Hide();
    if (const Ptr<LevelUpOpenParam> ended = std::exchange(p, nullptr)) {
        ReleaseShow(*ended);
        if (const auto* achievement = dynamic_cast<const AchieveFinishOpenParam*>(&*ended)) {
            StartOnApp(&GetNode(), RunAfterShow(achievement->showAchiAct));
        }
    }
}

void UI_LevelUp::Next()
{
    // Noted before End, which clears `p`. It is kept over the whole queue, so a level followed by
    // a head frame still counts when the screen closes.
    _levelTold |= p && p->showType == kPlayerLevel;
    End();
    if (Begin()) {
        return;
    }
    Close();
    const bool isIn = !SceneLoadManager::Instance().GetCurrentScene<LoginScene>(); // else he has logged out meanwhile
    // The exchange stands first, so the note is cleared even if a later condition fails.
    if (std::exchange(_levelTold, false) && isIn && !Util::IsGuiding() && NewbeeGuide::IsBattleUnlockFunction()) {
        MakePtr<MainScene>()->Load(); // where what the level has opened is taught
    }
}

// Valid only while the show runs: after End there is no parameter to refer to.
const LevelUpOpenParam& CelebrationShow::Param() const { return *Owner<UI_LevelUp>().p; }

View CelebrationShow::Ground() const { return Owner<UI_LevelUp>().Ui("FR_Ground"); }

void CelebrationShow::Finish() { Owner<UI_LevelUp>().Next(); }

void CelebrationShow::FinishWithHeadFrame(int frameId)
{
    if (frameId > 0) {
        auto frame = MakePtr<LevelUpOpenParam>();
        frame->showType = kHeadFrame;
        frame->gain_frame_id = frameId;
        // Put at the front, so that Finish takes it next: with a season result waiting, the frame
        // comes before it.
        Owner<UI_LevelUp>()._waiting.push_front(frame);
    }
    Finish();
}
