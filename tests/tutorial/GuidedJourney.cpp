/*
 * Plays the game from the screen, the way the guide shows it. FollowUntil repeats one move until
 * its goal has come: FollowGuide taps or drags where the guide's hand points, and if no guide step
 * is up, Fight handles a battle or TapThrough closes a window that waits for a tap. On the way the
 * steps seen are noted, pictures are taken if asked for, and the hand and the words of each step
 * are checked.
 */
#include "tests/tutorial/GuidedJourney.h"

#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "engine/object/Clock.h"
#include "engine/render/Camera.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "settings/GameConfige.h"
#include "tables/stages/TutorialStageTables.h"
#include "tests/journey/JourneyRig.h"
#include "tests/journey/Sight.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIConfig.h"
#include "ui/framework/UIFactory.h"
#include "util/Shortcuts.h"

namespace {

/// Where it hangs on the display.
Vec2 AttackerOfTheLesson()
{
    constexpr int kFirst = 102;
    GameManager& battle = *GameManager::Instance();
    const auto row = TableStageNewbee::Instance().GetStageNewbeeData(GameConfige::stageID, battle.Turns());
    // Without a row for this stage and turn, the animal at place 102 attacks. One must stand at
    // the chosen place, since the search result is used as it is.
    const int place = row ? row->attackerPosID : kFirst;
    const NodeList& animals = battle.Animals(true);
    const auto attacker = std::ranges::find_if(
        animals, [=](const Ref<Node>& animal) { return animal && animal->Get<ObjIndex>()->posID == place; });
    const Vec2 body = (*attacker)->Get<ATKAndDamage>()->GetBodyTrans().WorldPosition();
    return Interface::FromScreen(Camera::Main()->ToScreen(body));
}

}

int GuidedJourney::Step() { return NewbeeGuide::Instance().CurIdx(); }

void GuidedJourney::Relaunch()
{
    Rig().RestartClient();
    EnterGame();
}

void GuidedJourney::FollowUntil(const Where& what, const std::function<bool()>& hasCome)
{
    constexpr float kLongestBattle = 150, kLongestElse = 30; // seconds that one step may take
    while (!hasCome()) {
        // Polled by WaitUntil, and acts as it is asked. Step and screen are copied here, so a
        // change of either ends the wait, and the next round starts with fresh copies and a full
        // time limit.
        const auto movesOn = [&, step = Step(), top = Top()] {
            if (!hasCome() && !Util::IsSceneLoading() && !FollowGuide()) {
                Top() == UIID_BattleMain ? Fight() : TapThrough();
            }
            return hasCome() || Step() != step || Top() != top;
        };
        const Where after(Format("{0}, after step {1},", what.address, Step()), what.line);
        WaitUntil(after, movesOn, Top() == UIID_BattleMain ? kLongestBattle : kLongestElse);
    }
}

void GuidedJourney::FollowToStep(int step)
{
    // The number alone doesn't say that the step is on the screen.
    FollowUntil(Format("step {0}", step), [&] { return Step() == step && Shows("FR_Step"); });
}

void GuidedJourney::ShotOnce(const std::string& name)
{
    // Without a prefix no name is kept. Counting from 101 keeps the pictures in order by name.
    if (!_shotPrefix.empty() && _shots.insert(name).second) {
        Shot(Format("{0}-{1}-{2}", _shotPrefix, 100 + _shots.size(), name));
    }
}

// True means that this move was the guide's, even if nothing was touched, so that neither Fight
// nor TapThrough acts too.
bool GuidedJourney::FollowGuide()
{
    const int step = Step();
    if (!NewbeeGuide::Instance().bIsGuiding() || !Shows("FR_Step")) {
        return false;
    }
    // The step may change while it settles; then this move is given up rather than spent on the
    // next step.
    Wait(0.6f);
    if (Step() != step || !Shows("FR_Step")) {
        return true;
    }
    _seenSteps.insert(step);
    ShotOnce(ToText(step));
    ExpectOneHand();
    ExpectTargetInSight();
    if (Shows("FR_Step/FingerDrag")) {
        const TweenPosition& slide = *At("FingerDrag/Finger_normal").Get<TweenPosition>();
        DragAt(slide.from, slide.to);
    } else {
        TapAt(Shows("FR_Step/Finger") ? At("FR_Step/Finger").Position() : Vec2());
    }
    return true;
}

/// Screens have hands of their own, which point at what would be next without the guide.
void GuidedJourney::ExpectOneHand() const
{
    constexpr std::string_view kHands[] = { "Finger", "finger", "ChestFinger" };
    for (const Ref<Sprite>& each : UIFactory::Instance().GetTopPanel()->GetNode().AllBelow<Sprite>()) {
        const Node& node = each->GetNode();
        EXPECT_FALSE(node.ActiveInTree() && std::ranges::count(kHands, node.Name()) > 0)
            << "step " << Step() << ": " << UIConfig::ScreenName(Top()) << " points at " << node.Parent()->Name();
    }
}

/// The guide's words leave free what its hand points at.
void GuidedJourney::ExpectTargetInSight()
{
    constexpr float kRim = 12;
    for (const char* words : { "FR_Step/Talk_Left", "FR_Step/Talk_Right" }) {
        if (Shows(words) && Shows("FR_Step/Finger")) {
            const Widget& paper = *At(words).GetBelow<Sprite>();
            const Vec2 away = At("FR_Step/Finger").WorldPosition() - paper.GetNode().WorldPosition();
            // Half the paper less the rim, so a paper 200 wide hides what is less than 88 from its
            // middle, if the height agrees.
            const Vec2 half = paper.Size() / 2 - Vec2 { kRim, kRim };
            EXPECT_FALSE(std::abs(away.x) < half.x && std::abs(away.y) < half.y) << "step " << Step();
        }
    }
}

void GuidedJourney::Fight()
{
    constexpr int kBeforeFirstShot = 201; // its words come with the turn
    const GameManager& battle = *GameManager::Instance();
    if (Shows("Tips_Dialog(Clone)") || Shows("FR_ComicAnimation(Clone)") || Shows("UI_Account")) {
        TapThrough();
    } else if (battle.GameState() != GameState::WaitingForLeftInput || !GameManager::IsLocalLeft()) {
        // A local player on the right wins on his own turn; on other turns the move is just to
        // wait.
        if (battle.GameState() == GameState::WaitingForRightInput && !GameManager::IsLocalLeft()) {
            WinBattle();
        }
    } else if (_reallyShoots && GameConfige::IsNewbeeStage()) {
        Wait(1);
        ShotOnce(Format("fight{0}-{1}", GameConfige::stageID, battle.Turns()));
        constexpr float kHigh = 20; // degrees; in the last lesson no hand shows it
        const float turn = Shows("Stage_1_Tutorial") ? At("Stage_1_Tutorial").Angle() : kHigh;
        const Vec2 from = AttackerOfTheLesson();
        // The pull is turned by the angle of the hand on the screen, or by 20 degrees without one.
        DragAt(from, from + Rotate({ -220, -100 }, turn));
        _firstShotAt = _firstShotAt > 0 ? _firstShotAt : Clock::UnscaledNow();
    } else if (!NewbeeGuide::Instance().bIsGuiding() && Step() != kBeforeFirstShot) {
        WinBattle();
    }
}

/// What says "tap to go on", or has only one way on.
void GuidedJourney::TapThrough()
{
    // One button for each call, the first in the list that can be tapped.
    for (const char* button : { "FR_ComicAnimation(Clone)/BT_Speed", "Tips_Dialog(Clone)/Mask",
             "UI_Rename/BT_OK/Sprite", "UI_Get/SP_BgMask", "FR_LevelUp(Clone)/BT_OK",
             "FR_LevelUpAnimal(Clone)/SP_BgMask", "FR_Reveal/SP_Bg", "FR_1xSum/BT_Button", "UI_LevelUp" }) {
        if (CanTap(button)) {
            Wait(1);
            const std::string address = button;
            // At step 101, UI_Rename/BT_OK/Sprite gives UI_Rename-101. Comics take the frame
            // count, so that several pages within one step can each get a picture.
            ShotOnce(Format("{0}-{1}", address.substr(0, address.find_first_of("/(")),
                address.starts_with("FR_Comic") ? Clock::FrameCount() : Step()));
            // The window may have gone during the wait.
            if (const auto point = Shows(button) ? Sight::TouchPoint(At(button)) : std::nullopt) {
                TapAt(*point);
            }
            return;
        }
    }
    if (!Util::IsGuiding() && Top() == UIID_Account && CanTap("5_BUTTONS/1")) {
        Wait(3);
        if (CanTap("5_BUTTONS/1")) {
            Tap("5_BUTTONS/1");
        }
    }
}
