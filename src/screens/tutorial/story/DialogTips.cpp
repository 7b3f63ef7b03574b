/*
 * Shows talk line by line with a typewriter effect, in two modes. A list of rows plays in order
 * with voices and runs a callback at the end; a single guide line reports its end by an event
 * instead. Taps and a timer both lead to CheckNextDialog, which takes the finished line off the
 * queue and decides what follows. In a battle the boss's guide line has a longer ending: his
 * picture stays at a place on the field while the attack runs, and the event comes five seconds
 * later.
 */
#include "screens/tutorial/story/DialogTips.h"

#include "battle/camera/CameraManager.h"
#include "battle/flow/GameManager.h"
#include "battle/weapons/Weapon.h"
#include "battle/weapons/WeaponClasses.h"
#include "core/EventManager.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerProfile.h"
#include "engine/object/Clock.h"
#include "engine/physics/Body.h"
#include "engine/widget/Tween.h"
#include "engine/widget/Typewriter.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "settings/ModeSettings.h"
#include "tables/social/TalkTables.h"
#include "tutorial/GuideScript.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Kit.h"

namespace {

constexpr std::string_view kBossPicture = "大魔王";

/// He takes the other side's place and throws a stone at a prop that sweeps the field.
void LetBossAttack(GameManager& battle)
{
    constexpr int kStone = 1, kProp = 2, kPropLevel = 5;
    constexpr Vec2 kHand { 33.13f, 17.2f }, kThrow { -5, 5 };
    // Adds 1 to an even count and 2 to an odd one, so 4 goes to 5 and 5 to 7: the count moves on
    // and comes out odd.
    battle.turns += battle.Turns() % 2 == 0 ? 1 : 2;
    // With nobody on the right side no stone is thrown, but the prop and the change of state still
    // come.
    if (const Maybe<Node> thrower = battle._rightAnimalList.empty() ? nullptr : battle._rightAnimalList.front().Get()) {
        Weapon& stone = MakeWeapon(kStone, kHand);
        stone.InitWeaponData(kStone, thrower, thrower, true, true);
        Body& body = *stone.GetNode().Get<Body>();
        body.SetType(Body::Type::Dynamic);
        body.SetVelocity(kThrow);
    }
    battle._rightRoot->SetActive(false);
    battle.InstantiateProp(kProp, true, kPropLevel);
    battle.SetGameState(GameState::FormationDestory);
    CameraManager::Instance().showLeftBoarder = true;
    CameraManager::Instance().ResetStateTimer();
}

}

void DialogTips::OnCreate()
{
    for (const char* part : { "Mask", "NextButton" }) {
        Ui(part).Click([this] { OnClick(); });
    }
}

void DialogTips::Init(const std::vector<Maybe<const DataDialog>>& rows, Callback<> complete)
{
    _lines.clear();
    for (const Maybe<const DataDialog>& row : rows) {
        if (row) {
            // The "0" stands for the player, whose own name ShowLine puts in.
            _lines.push_back({ row->positionType, row->sprite, row->nameId == 0 ? "0" : Kit::Words(row->nameId),
                Kit::Words(row->talkId), row->talkId });
        }
    }
    _complete = std::move(complete);
    _isGuide = false;
    // Without a usable row the callback runs at once, so the caller is not left waiting. It must
    // be stored before this.
    _lines.empty() ? Stop() : ShowLine();
}

void DialogTips::Init(const TempDialogData& line)
{
    _lines = { line };
    // Here name and talk arrive as keys of texts and are replaced by the words; "0" is kept for
    // ShowLine.
    _lines.front().name = line.name == "0" ? line.name : Kit::Words(line.name);
    _lines.front().talk = Kit::Words(line.talk);
    _isGuide = true;
    if (const Maybe<GameManager> battle = GameManager::Instance(); battle && line.sprite == kBossPicture) {
        battle->_rightRoot->SetActive(false);
    }
    ShowLine();
}

void DialogTips::ShowLine()
{
    const TempDialogData& line = _lines.front();
    const bool boss = line.positionType == 2 && line.sprite == kBossPicture;
    const std::string name = line.name == "0" ? PlayerProfile::Instance().Name : line.name;
    _passTime = 0;
    // Frees the boss's picture from the place on the field where an earlier entrance pinned it.
    _stayPostion.reset();
    Show();
    Ui("FR_Talk").Show();
    Ui("LeftSprite").Show(line.positionType == 1).Picture(line.sprite);
    // The boss has a part of his own, moved by a tween, in place of the usual right picture.
    Ui("RightSprite").Show(line.positionType == 2 && !boss).Picture(line.sprite);
    Ui("SP_SpriteBg_Left").Show(Ui("LeftSprite").Shown());
    Ui("SP_SpriteBg_Right").Show(Ui("RightSprite").Shown());
    Ui("RightTweenPos").Show(boss);
    Ui("NameLeft").Show(line.positionType == 1).Literal(name);
    Ui("NameRight").Show(line.positionType == 2).Literal(name);
    // A guide line stands alone, so it has no such button.
    Ui("NextButton").Show(_lines.size() > 1);
    Ui("DialogLabel").Text(line.talk).Get<Typewriter>()->Restart();
    RestartTweensBelow(GetNode(), false);
    if (!_isGuide) {
        AudioManager::Instance().playGuide(line.contentId);
    }
}

void DialogTips::OnFrame()
{
    constexpr float autoPlayInterval = 10; // seconds
    // Unscaled time, so the wait goes on when the game's time is slowed or stopped.
    _passTime += Clock::UnscaledDelta();
    // A line that is still being typed after ten seconds stays until its last letter is out.
    if (_passTime >= autoPlayInterval && isFinish()) {
        CheckNextDialog();
    }
    if (_stayPostion && GameManager::Instance()) {
        // Converted anew each frame, so that the picture keeps its place on the field while the
        // camera moves.
        Ui("RightTweenPos")
            .GetNode()
            .SetWorldPosition(CameraManager::Instance().GetWorldPosToWguiWorldPos(*_stayPostion));
    }
}

bool DialogTips::isFinish() const { return !Ui("DialogLabel").Get<Typewriter>()->Typing(); }
void DialogTips::FinishType() { Ui("DialogLabel").Get<Typewriter>()->Finish(); }
// The first tap completes the text, the next one moves on.
void DialogTips::OnClick() { isFinish() ? CheckNextDialog() : FinishType(); }

void DialogTips::CheckNextDialog()
{
    // During the boss's entrance the window is still up but its line is already gone, so taps and
    // the timer end here.
    if (_lines.empty()) {
        return;
    }
    // A copy, since the line is needed after it has left the queue.
    const TempDialogData ended = _lines.front();
    _lines.pop_front();
    if (_isGuide) {
        EndGuideLine(ended);
    } else {
        _lines.empty() ? Stop() : ShowLine();
    }
}

void DialogTips::Stop()
{
    // Hidden before the callback, so that a dialog which the callback opens stays visible.
    Hide();
    std::exchange(_complete, {})();
}

void DialogTips::EndGuideLine(const TempDialogData& line)
{
    constexpr int kBeforePeakFight = 201, kOverComic = 500002;
    // Outside a battle the boss's line ends like the others, with the event at once.
    if (line.sprite == kBossPicture && GameManager::Instance()) {
        PlayBossEntrance();
    } else {
        Hide();
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_DialogEnd);
    }
    if (NewbeeGuide::Instance().CurIdx() == kBeforePeakFight) {
        GuideScript::LoadStage(GameDefines::PeakFightStageId);
    }
    if (line.contentId == kOverComic) {
        UI_Tips::Instance()->SetComicAniActiv(false);
    }
}

void DialogTips::PlayBossEntrance()
{
    constexpr float kEntrance = 5; // seconds
    Ui("FR_Talk").Hide();
    // The tween is brought to its end first, because the place read next is the one that the
    // picture keeps on the field.
    Ui("RightTweenPos").Get<Tween>()->Finish();
    _stayPostion = CameraManager::Instance().GetWorldPosByWguiPos(Ui("RightTweenPos").GetNode());
    EndGuideLineIn(kEntrance);
    LetBossAttack(*GameManager::Instance());
}

void DialogTips::EndGuideLineIn(float seconds) { StartOnApp(this, StartComAniEvent(seconds)); }

Routine DialogTips::StartComAniEvent(float seconds)
{
    co_await Seconds(seconds);
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_DialogEnd);
    Hide();
}
