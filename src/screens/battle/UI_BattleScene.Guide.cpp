/*
 * Guides beginners through a battle with marks on the field, a hand that shows the drag, and a
 * strip of tips, and shows the stars of a stage. The tutorial's row for the current stage and turn
 * says who attacks, what is to be hit and which tip is told. Marks are kept as effect IDs in the
 * class, so opening and closing them must stay paired. The two strips share one pointer and one
 * closing routine, which is why a new tip first stops the closing of the old one.
 */
#include "screens/battle/UI_BattleScene.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/flow/PVEMissionManager.h"
#include "battle/weapons/Weapon.h"
#include "battle/weapons/WeaponClasses.h"
#include "core/events/Battle.h"
#include "core/player/PlayerLevel.h"
#include "engine/widget/Tween.h"
#include "engine/widget/Widget.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/Animals.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "settings/PeakFight.h"
#include "tables/stages/StageTables.h"
#include "tables/stages/TutorialStageTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/View.h"
#include "util/battle/Aim.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

using GameConfige::IsPeakFight;

constexpr int kTargetMark = 187, kAttackerMark = 189; // effects
constexpr int kTurnOfTheProp = 8; // in the peak fight, whose script throws one in

/// What the tutorial teaches in this turn.
Maybe<const DataStageNewbee> Lesson()
{
    // Null in a versus battle, so whatever hangs on a lesson stays quiet there without a check of
    // its own.
    return GameConfige::_isPVP()
        ? nullptr
        : TableStageNewbee::Instance().GetStageNewbeeData(GameConfige::stageID, Battle().Turns());
}

/// In the very first turns a hand shows the drag.
bool TeachesDragging()
{
    return Battle().Turns() == 0 && (IsPeakFight() || GameConfige::stageID == GameDefines::_newbeeStageStartID);
}

/// What the lesson wants to be hit, unless it is gone.
Maybe<ATKAndDamage> TargetOf(const DataStageNewbee& lesson)
{
    for (const Ref<ATKAndDamage>& part : Battle().RightATKList()) {
        // A part without health is no target any more, even if it is still in the list.
        if (part && part->ATKID == lesson.targetAtkID && part->Hp > 0) {
            return *part;
        }
    }
    return nullptr;
}

// The key is a pointer to a member, so one search serves both the place (posID) and the kind of
// animal (typeID).
Maybe<AnimalATKAndDamage> FindAnimal(bool left, int ObjIndex::* key, int value)
{
    for (const Ref<Node>& node : Battle().Animals(left)) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (animal && animal->GetObjIndex().*key == value) {
            return animal;
        }
    }
    return nullptr;
}

/// The animal that the tutorial speaks of, or one that is easy to use for a beginner whose time runs out.
Maybe<AnimalATKAndDamage> SuggestedAttacker()
{
    constexpr float kHurry = 5;
    constexpr int kBeginner = 4;
    constexpr Species kEasiest[] = { Species::Elephant, Species::Cat, Species::Sheep, Species::Hamster };
    // A lesson has the last word: if its animal can't be found the result is null, and the rule
    // for beginners below isn't tried.
    if (const auto lesson = Lesson()) {
        return FindAnimal(true, &ObjIndex::posID, lesson->attackerPosID);
    }
    if (GameConfige::_isPVP() && Battle()._inputTimer <= kHurry && PlayerLevel::Instance().Level <= kBeginner) {
        // The order of the list is the order of preference: a cat is suggested only if the
        // player's side has no elephant.
        for (const Species easy : kEasiest) {
            if (const auto animal = FindAnimal(GameManager::IsLocalLeft(), &ObjIndex::typeID, Animals::Type(easy))) {
                return animal;
            }
        }
    }
    return nullptr;
}

/// By how much the hand, which is drawn for a throw in between, has to turn for one that hits.
float TurnOfPull(AnimalATKAndDamage& animal, ATKAndDamage& target)
{
    constexpr float kDrawn = 25; // degrees
    // GetAttackDir works on a weapon that has its data, so one is made for the question and
    // destroyed again before it can take part in the battle.
    Weapon& trial = MakeWeapon(animal, animal.GetBodyTrans().WorldPosition());
    trial.InitWeaponData(animal.WeaponID(), animal.GetNode(), animal.GetNode(), false, false);
    const Vec2 aim = Util::GetAttackDir(trial, animal.GetNode(), target.GetBodyTrans(), false);
    trial.GetNode().Destroy();
    // The picture already points 25 degrees up, so only the difference is returned: an aim of 45
    // degrees gives 20, a level one gives -25.
    return std::atan2(aim.y, aim.x) * kDegrees - kDrawn;
}

int Mark(Node& node, int effect)
{
    return ParticleManager::Instance().CreateParticleEffect(node, effect, true, true, true);
}

}

// --- marks on the field

void UI_BattleScene::EventCheckOpenNewbeeCangchuEff()
{
    const Maybe<AnimalATKAndDamage> animal = SuggestedAttacker();
    if (const auto lesson = TeachesDragging() ? Lesson() : nullptr) {
        const Maybe<ATKAndDamage> target = TargetOf(*lesson);
        tTeachUI->SetActive(true);
        // Without an attacker or a target the hand keeps the angle at which it was drawn.
        tTeachUI->SetAngle(animal && target ? TurnOfPull(*animal, *target) : 0);
    }
    // -1 means that there is no mark. The check keeps a repeated event from adding a second one
    // whose predecessor could no longer be ended.
    if (animal && newbeeCangshuEffID < 0) {
        newbeeCangshuEffID = Mark(animal->GetBodyTrans(), kAttackerMark);
    }
}

void UI_BattleScene::EventCheckCloseNewbeeCangchuEff()
{
    // While dragging is being taught the hand outlasts the attacker's mark;
    // CancelNeebeeLockOnLight is what takes it away then.
    if (!TeachesDragging()) {
        tTeachUI->SetActive(false);
    }
    if (newbeeCangshuEffID >= 0) {
        ParticleManager::Instance().EndParticleEffect(std::exchange(newbeeCangshuEffID, -1));
    }
}

void UI_BattleScene::CheckNewbee_Open1002Particel()
{
    const auto lesson = Lesson();
    if (!lesson || !GameConfige::IsNewbeeStage()) {
        return;
    }
    // In turn 8 of the peak fight the prop made by TestMagic is the target. If it is gone, the
    // lesson's own target is marked instead.
    Maybe<Node> target = IsPeakFight() && Battle().Turns() == kTurnOfTheProp ? createProp.Get() : nullptr;
    if (const Maybe<ATKAndDamage> part = target ? nullptr : TargetOf(*lesson)) {
        target = part->GetBodyTrans();
    }
    if (newBeelockOnLightParticelID > 0) { // of a turn that passed without a shot
        ParticleManager::Instance().EndParticleEffect(newBeelockOnLightParticelID);
    }
    // Here 0 stands for no mark, whereas the attacker's mark uses -1; the two must not be mixed
    // up.
    newBeelockOnLightParticelID = target ? Mark(*target, kTargetMark) : 0;
}

void UI_BattleScene::CancelNeebeeLockOnLight()
{
    if (newBeelockOnLightParticelID > 0) {
        ParticleManager::Instance().EndParticleEffect(std::exchange(newBeelockOnLightParticelID, 0));
    }
    tTeachUI->SetActive(false);
}

void UI_BattleScene::CheckTeachUIPos()
{
    if (GameConfige::IsNewbeeStage()) {
        // This is only a first place: while the hand is visible and an attacker is known,
        // UpdateTeachingHand moves it.
        tTeachUI->SetPosition({ -240, -30 });
    }
}

/// A beginner presses where the hand does, so it stays on the lesson's animal wherever the camera goes.
void UI_BattleScene::UpdateTeachingHand()
{
    // A hidden hand saves the search for the animal. The animal's place is in the world of the
    // field, so it has to be converted to that of the interface.
    if (const Maybe<AnimalATKAndDamage> animal = tTeachUI->Active() ? SuggestedAttacker() : nullptr) {
        tTeachUI->SetWorldPosition(
            CameraManager::Instance().GetWorldPosToWguiWorldPos(animal->GetBodyTrans().WorldPosition()));
    }
}

// --- the strip of tips

void UI_BattleScene::TellLesson()
{
    const auto lesson = Lesson();
    // The peak fight has lessons for its marks in other turns too, but tells a tip only when the
    // prop comes.
    if (lesson && (!IsPeakFight() || Battle().Turns() == kTurnOfTheProp)) {
        auto tip = MakePtr<Event_ShowTips>();
        tip->label = Util::GetLanguageStr(lesson->tipsID);
        Tell(EID_ShowTips_Stage, tip);
        AudioManager::Instance().play(lesson->tipsID);
    }
}

/// One without a title goes by itself.
void UI_BattleScene::EventShowTips(Maybe<EventParam> param)
{
    constexpr float kShown = 6;
    if (!GameConfige::_isPVP() || GameConfige::isReplay()) {
        return;
    }
    const Event_ShowTips& tip = *param.As<Event_ShowTips>();
    UIHelp::UpdateLabelText(tModeTip.Get(), "LB_Title", tip.title.empty() ? Util::FixedText("小提示") : tip.title);
    ShowTip(*tModeTip, tip.label);
    if (tip.title.empty()) {
        // ShowTip stops the closing routine, so the new one can only be started after it.
        _closingTip = StartRoutine(Wait2DelayCloseTips(kShown));
    }
}

void UI_BattleScene::EventShowTipsStage(Maybe<EventParam> param)
{
    if (!GameConfige::_isPVP()) {
        // No closing is started here: the lesson's strip stays until EventShowOffTipsStage or
        // another tip.
        ShowTip(*tLessonTip, param.As<Event_ShowTips>()->label);
    }
}

void UI_BattleScene::EventShowOffTipsStage()
{
    if (tTip->Active()) {
        _closingTip.Stop();
        // No delay is left, but the label still gets its 0.4 seconds to fold.
        _closingTip = StartRoutine(Wait2DelayCloseTips(0));
    }
}

void UI_BattleScene::ShowTip(Node& strip, std::string_view text)
{
    // The routine closes whatever tTip points to when it wakes, so a leftover one would take the
    // new tip away too early.
    _closingTip.Stop();
    tTip = strip;
    tTip->SetActive(true);
    UIHelp::UpdateLabelText(tTip.Get(), "Label", text);
    tTip->Find("Label")->Get<TweenScale>()->PlayForward();
}

Routine UI_BattleScene::Wait2DelayCloseTips(float delay)
{
    constexpr float kFolding = 0.4f;
    co_await Seconds(delay);
    tTip->Find("Label")->Get<TweenScale>()->PlayBackward();
    // The strip is hidden only after the label has folded; a tip shown for 6 seconds is thus gone
    // after 6.4.
    co_await Seconds(kFolding);
    tTip->SetActive(false);
}

// --- a stage's stars

void UI_BattleScene::UpdatePVEStars()
{
    constexpr int kWin = 450362; // language text
    constexpr size_t kStars = 3;
    const auto stage = TableStage::Instance()[static_cast<uint32_t>(GameConfige::stageID)];
    if (!tStars->Active() || !GameConfige::IsPVEStage() || !stage || !GameManager::Instance()) {
        return;
    }
    PVEMissionManager& targets = PVEMissionManager::Instance();
    // This comes before the lists are read, so that stars and progress belong to the present
    // moment.
    targets.CheckStageMission(GameConfige::stageID);
    for (size_t star = 0; star < kStars; ++star) {
        // A star without an entry in the list is switched off, just like one with 0.
        UIHelp::SetActive(tStars.Get(), Format("SP_Star_{0}", star + 1),
            star < targets.displayStars.size() && targets.displayStars[star] > 0);
    }
    std::string lines = Util::GetLanguageStr(kWin);
    // The shorter list sets the limit, so a target without a progress entry gets no line.
    for (size_t i = 0; i < std::min(stage->stage_target.size(), targets.progressList.size()); ++i) {
        lines += "\n" + PVEMissionManager::TargetText(*stage, i);
        if (const int progress = targets.progressList[i]; progress != PVEMissionManager::kNoProgress) {
            // The second number of a target is the amount wanted: 2 done out of 5 adds "(2/5)".
            lines += Format("({0}/{1})", progress, stage->stage_target[i].at(1));
        }
    }
    UIHelp::UpdateLabelText(tStars.Get(), "LB_Targets", lines);
}
