/*
 * Runs the player's choice to learn or skip the tutorial, and the invitations to stages or ranked
 * fights. The click handlers for the choice work through the server requests, the main scene and
 * the guide, and three of them hide the same FR_SkipTutorial frame. Both invitations turn a type
 * number into a row of kModes for their texts, and their go button passes the same number to
 * JumpToMode, so wording and destination come from one row.
 */
#include "screens/tips/UI_Tips.h"

#include "app/GameRoot.h"
#include "app/MainScene.h"
#include "core/EventManager.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Tween.h"
#include "net/NetManager.h"
#include "protocol/account/Snapshot.h"
#include "settings/GameConfige.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIHelp.h"
#include "util/text/Language.h"

namespace {

/// An invitation to the next mode.
struct ModeTexts {
    EUIResID screen;
    int title, text, dailyText;
};
// Indexed by type - 1, so the order of the rows is part of the contract: type 1 reads row 0 and
// opens UIID_StageNew, type 2 reads row 1 and opens UIID_RankFight.
constexpr ModeTexts kModes[] = {
    { UIID_StageNew, 530161, 530162, 530175 },
    { UIID_RankFight, 530163, 530164, 530176 },
};

// The range is tested before the index is formed, so 0 or 3 gives an empty result instead of a
// read outside the table. The pointer stays valid because the table has static lifetime. A third
// row is unreachable until this test admits type 3.
Maybe<const ModeTexts> Mode(int type) { return type == 1 || type == 2 ? &kModes[type - 1] : nullptr; }

}

// --- the choice whether to learn the game

void UI_Tips::ShowSkipTutorial(bool isReconnect)
{
    constexpr int kOpeningSteps[] = { 100, 200, 300 };
    ResetComicAnimation();
    NetManager& net = NetManager::Instance();
    // A first entry only asks the server about step 200, the second opening step, and leaves the
    // rest to what follows from that request. A reconnect cancels 100, 200 and 300 in turn, then
    // loads the main scene and triggers the first fight's replay guide.
    if (!isReconnect) {
        net.RequestCheckShowNewBee(kOpeningSteps[1]);
        return;
    }
    for (const int step : kOpeningSteps) {
        net.RequestCancelNeeBee(step);
    }
    MakePtr<MainScene>()->Load();
    NewbeeGuide::Instance().TriggerReplayGuide(Lessons::kFirstFight, false);
}

void UI_Tips::ClickSkipNewbee()
{
    Action10002::GoMainScene();
    UIHelp::SetActive(_center.Get(), "FR_SkipTutorial", false);
}

void UI_Tips::ClickSkipTeach()
{
    constexpr int kTutorialBlock = 100000;
    NetManager::Instance().RequestUploadLog("Point02_Select_Skip");
    // A global switch that nothing in this method sets back, so it outlasts both the click and the
    // scene load.
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    const Ptr<MainScene> scene = MakePtr<MainScene>();
    scene->Load();
    // The check for step 100000 is left to the scene's loaded event. The lambda captures nothing,
    // so it does not depend on the overlay; the constexpr step can be used without a capture.
    scene->SetLoadedEvent([] { NetManager::Instance().RequestCheckShowNewBee(kTutorialBlock); });
    UIHelp::SetActive(_center.Get(), "FR_SkipTutorial", false);
}

// Leaves FR_SkipTutorial as it is, unlike the other three choices, so the player can still decide
// after the movie.
void UI_Tips::ClickReWatchMovie() { GameRoot::PlayMovie(); }

void UI_Tips::ClickStartTeach()
{
    constexpr int kFirstStep = 100;
    UIHelp::SetActive(_center.Get(), "FR_SkipTutorial", false);
    // Cleared before the guidance starts, so code that reads the preference during StartGuidance
    // already finds 0.
    Preferences::SetInt("NEWBEE_IS_DONE", 0);
    NewbeeGuide::Instance().StartGuidance(kFirstStep);
}

// --- invitations to stages and ranked fights

void UI_Tips::InitNewbeeChange(int type)
{
    // Passing true builds the frame on first use, which is why the result is dereferenced without
    // a test. A newly built frame comes back inactive and has to be switched on here.
    const Ref<Node> frame = *DetailParentFind("FR_NewbeeFightChange", _buttomRight.Get(), true);
    frame->SetActive(true);
    const Maybe<Node> talk = UIHelp::GetChild(frame.Get(), "FR_Talk");
    // An unknown type leaves both labels untouched but still shows the frame; BT_Go then only
    // hides it, since JumpToMode ignores such a type too.
    if (const Maybe<const ModeTexts> mode = Mode(type)) {
        UIHelp::UpdateLabelText(talk, "LB_Title", Util::GetLanguageStr(mode->title));
        UIHelp::UpdateLabelText(talk, "LB_Des", Util::GetLanguageStr(mode->text));
    }
    UIHelp::RegEvent(talk, "BT_Ignore", Callback<Node&>([frame] { frame->SetActive(false); }));
    // The handler runs long after this method has returned, so frame and type are captured by
    // value. The frame is hidden before the jump loads another screen.
    UIHelp::RegEvent(talk, "BT_Go", Callback<Node&>([frame, type] {
        frame->SetActive(false);
        JumpToMode(type);
    }));
}

// The daily variant replaces only the description, using dailyText, and wires a single button; the
// title stays as the layout has it.
void UI_Tips::InitCommonNewbeeChange(int type)
{
    const Ref<Node> frame = *Frame("FR_DailySkipTip");
    frame->SetActive(true);
    const Maybe<Node> talk = UIHelp::GetChild(frame.Get(), "FR_Talk");
    RestartTweensBelow(*frame);
    if (const Maybe<const ModeTexts> mode = Mode(type)) {
        UIHelp::UpdateLabelText(talk, "LB_Des", Util::GetLanguageStr(mode->dailyText));
    }
    UIHelp::RegEvent(talk, "BT_Okay", Callback<Node&>([frame, type] {
        frame->SetActive(false);
        JumpToMode(type);
    }));
}

void UI_Tips::JumpToMode(int type)
{
    if (const Maybe<const ModeTexts> mode = Mode(type)) {
        MakePtr<MainScene>(mode->screen)->Load();
    }
}

void UI_Tips::HideNewbeeCommonChange()
{
    // Passing false keeps a request to hide from building the frame just to switch it off; an
    // absent frame is simply skipped.
    if (const Maybe<Node> frame = DetailParentFind("FR_DailySkipTip", _center.Get(), false)) {
        frame->SetActive(false);
    }
}
