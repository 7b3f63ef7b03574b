/*
 * Shows a won lesson in two stages: a banner that goes by a click or after five seconds, then the
 * cards with their animations. The stage ID drives it all, since its last two digits give the
 * number of lessons won. After the last lesson the cards are left out and the main scene loads
 * instead. Otherwise one routine stamps the card just won and starts a second, which spins the
 * next card and makes it clickable. Meanwhile the landscape is redrawn each frame from the
 * marker's position.
 */
#include "screens/tutorial/results/LessonResult.h"

#include "app/MainScene.h"
#include "core/player/PlayerProfile.h"
#include "engine/input/ClickListener.h"
#include "engine/object/Clock.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Tween.h"
#include "engine/widget/Widget.h"
#include "net/NetManager.h"
#include "net/requests/ProfileRequests.h"
#include "screens/stages/UI_StageAccount.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tables/LanguageTables.h"
#include "ui/kit/Kit.h"
#include "util/battle/BattleStart.h"

namespace {

constexpr int kLessonCount = 4, kLessonCards = 5, kPointsOfCard = 3;
constexpr int kPointSound = 134, kSpinSound = 135, kStampSound = 136, kRevealSound = 137;

// A stage ID that ends in 03 gives 3.
int LessonsWon() { return GameConfige::stageID % 100; }

void LeaveLastLesson()
{
    constexpr int kLeavePoint = 20, kTutorialBlock = 100000;
    GameDefines::_LeavePoint = kLeavePoint;
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    const auto home = MakePtr<MainScene>();
    // Set before Load, so that the request is in place when the scene reports that it has loaded.
    home->SetLoadedEvent([] { NetManager::RequestCheckShowNewBee(kTutorialBlock); });
    home->Load();
}

LessonResult& LessonResultOf(UI_StageAccount& screen)
{
    LessonResult& page = Kit::PageOf<LessonResult>(screen.GetNode(), "FR_LessonResult");
    page.Show();
    return page;
}

}

void UI_StageAccount::ShowTutorialResult(const Event_StageAccount&) { LessonResultOf(*this).ShowBanner(); }
void UI_StageAccount::ClickResumeTuratial() { LessonResultOf(*this).ClickResumeTuratial(); }

void LessonResult::Initialize()
{
    constexpr float kHurried = 5, kLeisurely = 20; // seconds for the whole landscape
    Ui("TutoriaWin").Click([this] { ClickResumeTuratial(); });
    // Holding the landscape down shortens the marker's tween from 20 to 5 seconds, and letting go
    // restores it. Everything else in the landscape follows the marker and speeds up with it.
    ClickListener::On(Ui("collider").GetNode()).onPress.Set([this](Node&, bool down) {
        Ui("mark").Get<Tween>()->SetDuration(down ? kHurried : kLeisurely);
    });
}

void LessonResult::ShowBanner()
{
    constexpr float kShown = 5;
    GameDefines::_LeavePoint = GameConfige::stageID;
    Ui("TutoriaWin").Show()["win"].Picture(TableMutiLanguage::SpriteOf("Word_PASS"));
    AudioManager::Instance().PlayMainSceneBGM();
    autoClickResumeTuratial = kShown;
    // The key starts with the player's ID, so players on one device keep separate progress. The
    // value is the stage to play next, one after the one just won.
    Preferences::SetInt(Format("{0}TeachStageID", PlayerProfile::Instance().ID), GameConfige::stageID + 1);
}

void LessonResult::OnFrame()
{
    // The first test keeps a stopped countdown at rest, so running out fires the click once.
    if (autoClickResumeTuratial > 0 && (autoClickResumeTuratial -= Clock::Delta()) <= 0) {
        ClickResumeTuratial();
    }
    MoveLandscape();
}

void LessonResult::ClickResumeTuratial()
{
    constexpr int kStagesLeft = 20238;
    const int won = LessonsWon();
    // Stops the countdown, or a click on the banner would be followed by a second, automatic one
    // that starts the animations again.
    autoClickResumeTuratial = 0;
    if (won >= kLessonCount) {
        LeaveLastLesson();
        return;
    }
    NetManager::RequestUploadLog(Format("Point03_Tutorial{0}OUT", GameConfige::stageID));
    Ui("TutoriaWin").Hide();
    Ui("TutorialParent").Show()["LB_Left"].Text(Kit::Words(kStagesLeft, kLessonCount - won));
    // Puts the marker at 0, 0.5 or 1 after one, two or three lessons.
    Ui("mark").Get<Tween>()->SetProgress(0.5f * static_cast<float>((won - 1) % 3));
    Kit::ShowProgress(Ui("FR_Progress"), won, kLessonCount);
    for (int number = 1; number <= kLessonCards; ++number) {
        // With two lessons won, card 1 is finished, card 2 just finished and cards 3 to 5 lie
        // ahead.
        ShowCard(number, number < won ? Look::Finished : number == won ? Look::JustFinished : Look::Ahead);
        // The fifth card has no points. Those of the card just won stay shaded here, because
        // PlayFinish lights them one by one.
        for (int point = 1; point <= kPointsOfCard && number < kLessonCards; ++point) {
            Ui(Format("Points_{0}", number))[ToText(point)].Tint(number < won ? "paper-light" : "lilac-shade");
        }
    }
    Start(PlayFinish(won));
}

// Sets every part anew, whichever look the card had before. The click is replaced too: an empty
// callback takes it away from a card that is not open.
void LessonResult::ShowCard(int number, Look look)
{
    const View card = Card(number);
    const bool lit = look == Look::JustFinished || look == Look::Open;
    card["SP_icon"].Show(lit);
    card["SP_Blink"].Show(lit);
    card["SP_icon_close"].Show(look == Look::Finished);
    card["SP_shadow"].Show(look == Look::Ahead);
    card["SP_light"].Show(look == Look::Open);
    card["arrow"].Show(look == Look::Open);
    card["PT_boom"].Show(look == Look::Open);
    card["SP_what"].Show(look == Look::Ahead);
    card["SP_finish"].Show(look == Look::Finished);
    card.Click(look == Look::Open ? Callback<>([this] { OnClickTutorial(); }) : Callback<>());
}

// Waits 0.5 seconds, stamps the card, waits 0.4 more and lights three points 0.1 seconds apart, so
// the next card starts to spin after about 1.2 seconds.
Routine LessonResult::PlayFinish(int number)
{
    constexpr float kFadeIn = 0.5f, kStamping = 0.4f, kBetweenPoints = 0.1f;
    co_await Seconds(kFadeIn);
    ShowCard(number, Look::Finished);
    AudioManager::Instance().play(kStampSound);
    co_await Seconds(kStamping);
    for (int point = 1; point <= kPointsOfCard; ++point) {
        Pop(Ui(Format("Points_{0}", number))[ToText(point)].Tint("paper-light").GetNode());
        AudioManager::Instance().play(kPointSound);
        co_await Seconds(kBetweenPoints);
    }
    Start(PlayOpen(number + 1));
}

Routine LessonResult::PlayOpen(int number)
{
    constexpr float kTurn = 540, kFastest = 1500, kBraking = 800, kSlowest = 50; // degrees, and seconds
    AudioManager::Instance().play(kSpinSound);
    float speed = kFastest;
    // Counts the degrees still to turn. The cosine becomes the card's width: full at 540, nothing
    // at 450, 270 and 90, and full again at 0. Its absolute value keeps the picture from being
    // mirrored. Braking from 1500 degrees a second, the turn takes about 0.4 seconds.
    for (float left = kTurn; left > 0; left -= speed * Clock::Delta()) {
        Card(number).GetNode().SetScale({ std::abs(std::cos(left / kDegrees)), 1 });
        co_await NextFrame();
        speed = std::max(speed - kBraking * Clock::Delta(), kSlowest);
    }
    // The last frame of the loop drew the card just short of its full width, so it is set exactly.
    Card(number).GetNode().SetScale(1);
    // The card takes clicks from here on, not while it spins.
    ShowCard(number, Look::Open);
    AudioManager::Instance().play(kRevealSound);
}

void LessonResult::OnClickTutorial()
{
    Util::LoadPVEBattleScene(GameConfige::stageID + 1);
    NetManager::RequestUploadLog(Format("Point03_Tutorial{0}IN", GameConfige::stageID));
}

/// The landscape turns with the marker: the moon rises towards one end of the way, and the sun towards the other.
void LessonResult::MoveLandscape()
{
    constexpr float MaxDistance = 540, kTurn = 0.066f; // degrees for each unit of the way
    constexpr Color left_sky_color { 0.0823529f, 0.3215686f, 0.2941177f, 1 },
        center_sky_color { 0.1176471f, 0.454902f, 0.7960785f, 1 },
        right_sky_color { 0.8666667f, 0.9529412f, 0.4235294f, 1 };
    constexpr Color left_tree_color { 0.1985294f, 0.5025355f, 1, 0.291f }, center_tree_color { 1, 1, 1, 0 },
        right_tree_color { 0.9921569f, 0.6078432f, 0.2509804f, 0.253f };
    const float x = Ui("mark").GetNode().Position().x;
    // Runs from 0 in the middle to 1 at 540 units on either side, where it stays; 270 gives 0.5.
    const float away = std::min(std::abs(x) / MaxDistance, 1.f);
    Ui("center1").GetNode().SetAngle(-kTurn * x);
    // At the middle both sides give the centre colour, so nothing jumps when x changes its sign.
    Ui("bg_color").Tint(Color::Lerp(center_sky_color, x > 0 ? left_sky_color : right_sky_color, away));
    for (int tree = 1; tree <= 3; ++tree) {
        Ui(Format("common_tree{0}/addition", tree))
            .Tint(Color::Lerp(center_tree_color, x > 0 ? left_tree_color : right_tree_color, away));
    }
    // From the middle to 540 units away, the moon goes from 1000 to 1594 and the sun from -150 to
    // 66.
    Ui("moon").GetNode().SetPosition({ 0, std::abs(1.1f * x) + 1000 });
    Ui("sun").GetNode().SetPosition({ 0, std::abs(x / 2.5f) - 150 });
    // The cube keeps the shadows faint between the places: halfway, at 0.5, the side and centre
    // ones all have an alpha of 0.125.
    Ui("shadows_left").Get<Widget>()->SetAlpha(std::pow(away, 3.f));
    Ui("shadows_right").Get<Widget>()->SetAlpha(std::pow(away, 3.f));
    Ui("shadows_center").Get<Widget>()->SetAlpha(std::pow(1 - away, 3.f));
}
