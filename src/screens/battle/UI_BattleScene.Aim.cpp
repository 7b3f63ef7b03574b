#include "screens/battle/UI_BattleScene.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/ai/AttackManage.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "engine/input/Input.h"
#include "engine/object/Clock.h"
#include "engine/render/Camera.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Tween.h"
#include "screens/battle/displays/StageTipsBook.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/stages/TutorialStageTables.h"
#include "util/text/Language.h"

#include <algorithm>
#include <limits>

namespace {

/// The animal that a tutorial wants to shoot in this turn, or 0.
int WantedAttacker()
{
    constexpr int kFirstAttacker = 102;
    const int turn = Battle().Turns();
    if (GameConfige::_isPVP()) {
        return 0;
    }
    if (GameConfige::stageID == GameDefines::_newbeeStageStartID && (turn == 0 || turn == 2)) {
        return kFirstAttacker;
    }
    const auto row = TableStageNewbee::Instance().GetStageNewbeeData(GameConfige::stageID, turn);
    return row ? row->attackerPosID : 0;
}

}

void UI_BattleScene::UpdateTouch()
{
    constexpr float kLongFrame = 0.05f; // it may hold a good part of a pull
    const Input::Primary& finger = Input::GetPrimary();
    if (finger.released && draging) {
        if (!finger.pressed && (!isInstantitaWeapon || Clock::UnscaledDelta() > kLongFrame)) {
            OnDrag();
        }
        TouchReleased();
    }
    if (finger.pressed) {
        TouchPressed();
        if (!finger.held) { // a tap or a whole pull within one frame
            OnDrag();
            TouchReleased();
        }
    } else if (draging && !finger.held) {
        TouchLost();
    }
}

/// Only a touch beside all buttons aims, and only once the turn has begun.
void UI_BattleScene::TouchPressed()
{
    draging = true;
    startPos = lastPos = Interface::FromScreen(Input::GetPrimary().start);
    const Maybe<Node> hit = Input::HitAt(startPos);
    if (!hit || hit->Name() == "LimitClickUI") {
        const GameState state = Battle().GameState();
        const bool waits = state == GameState::WaitingForLeftInput || state == GameState::WaitingForRightInput;
        attackOnce |= waits && setCameraSizeTimer <= 0;
        EventManager::Instance().SendEvent(EID_CloseBattleShop);
    }
    ShowSideTip();
}

/// New players on the right tend to shoot from the left.
void UI_BattleScene::ShowSideTip()
{
    constexpr int kNew = 19; // level, and battles
    constexpr int kYouAreRight = 20351;
    if (!Battle()._isLeftTurn() || GameManager::IsLocalLeft() || PlayerLevel::Instance().Level > kNew
        || GameConfige::isReplay()) {
        return;
    }
    const GameType type = GameConfige::_gameType;
    if (PlayerScores::Instance().SumBattleTimesFromBeginning() <= kNew
        && (type == GameType::Relex || type == GameType::Rank)) {
        auto tip = MakePtr<Event_ShowTips>();
        tip->label = Util::GetLanguageStr(kYouAreRight);
        EventManager::Instance().SendEvent(EID_ShowTips_PVP, tip);
    }
    tYouAreRightSide->SetActive(true);
    RestartTweensBelow(*tYouAreRightSide);
    sideTipsTimer = 3;
}

void UI_BattleScene::TouchReleased()
{
    draging = false;
    AttackManage& attack = AttackManage::Instance();
    if (isInstantitaWeapon && attack.AnimalAttacker) {
        attack.ReleaseStone();
    } else if (CanAim()) {
        attack.AnimalAttacker = nullptr; // it was only tapped: the next touch chooses anew
    }
    ForgetPull();
    CheckUIOpenClose();
}

/// A call or the background took the finger away: nothing is thrown, and the next touch begins anew.
void UI_BattleScene::TouchLost()
{
    draging = false;
    if (CanAim()) {
        AttackManage::Instance().PlayerCancleAttack();
    }
    ForgetPull();
}

void UI_BattleScene::ForgetPull() { isInstantitaWeapon = attackOnce = weaponEverAtBack = false; }

/// A tap on a head opens its menu, the next one anywhere closes it.
void UI_BattleScene::CheckUIOpenClose()
{
    const Maybe<Node> hit = Input::HitAt(Input::GetPrimary().position);
    if (open_talk_select || hit == Maybe<Node>(*mHead)) {
        ClickedHead();
    }
    if (open_enemy_functions || hit == Maybe<Node>(*mEnemyHead)) {
        ClickedEnemyHead();
    }
}

bool UI_BattleScene::IsOwnTurn()
{
    return GameManager::IsLocalLeft() ? Battle()._isLeftTurn() : Battle()._isRightTurn();
}

bool UI_BattleScene::CanAim() const
{
    const GameManager& battle = Battle();
    const AttackManage& attack = AttackManage::Instance();
    const bool scripted
        = !GameConfige::_isPVP() && GameConfige::stageID == GameDefines::PeakFightStageId && attack.PeackFightLockInput;
    const bool automatic = battle.isTuoGuan || attack.isTuoGuanActive;
    const bool reads = GetNode().Get<StageTipsBook>()->isOpenTips;
    return IsOwnTurn() && attackOnce && !scripted && !automatic && !reads && !GameConfige::isReplay();
}

/// What counts is the finger's way on the display from where the animal took its weapon: the view moves under it.
void UI_BattleScene::OnDrag()
{
    constexpr float kPull = 30, kBackwards = 5; // design pixels until the animal takes its weapon
    AttackManage& attack = AttackManage::Instance();
    const Input::Primary& finger = Input::GetPrimary();
    if (!CanAim()) {
        return;
    }
    isInstantitaWeapon &= static_cast<bool>(attack.AnimalAttacker); // the time may have run out during the last pull
    CheckAttacker(finger.pressed ? finger.start : finger.pixel); // in a long frame it has moved on since
    if (!attack.AnimalAttacker) {
        return;
    }
    const Camera& view = *Camera::Main();
    if (!isInstantitaWeapon) {
        const Vec2 body = attack.AnimalAttacker->Get<ATKAndDamage>()->GetBodyTrans().WorldPosition();
        _pulledFrom = Interface::FromScreen(view.ToScreen(body));
    }
    attack.SetAttackDir(view.ToWorld(finger.pixel) - view.ToWorld(Interface::ToScreen(_pulledFrom)));
    const float forward = GameManager::IsLocalLeft() ? 1 : -1;
    if (!isInstantitaWeapon) {
        const Vec2 way = finger.position - startPos;
        if (way.Length() <= kPull || way.x * forward >= -kBackwards) {
            return;
        }
        isInstantitaWeapon = true;
        fingerIDList = Input::Fingers();
        attack.InstantiteWeapon();
    }
    attack.PullingWeapon();
    if (!attack.AnimalAttacker) {
        return; // a newcomer's first duel lets go by itself after a while
    }
    if (MustCancel(finger.position)) {
        weaponEverAtBack = isInstantitaWeapon = attackOnce = false;
        attack.PlayerCancleAttack();
    }
}

/// The finger came back to the animal or past it, others came down, or the animal is gone.
bool UI_BattleScene::MustCancel(Vec2 finger)
{
    constexpr float kNear = 64, kTrembling = 5; // design pixels
    const float side = GameManager::IsLocalLeft() ? 1 : -1;
    const float way = (finger.x - lastPos.x) * side;
    const bool forward = way > kTrembling;
    if (forward || way < 0) {
        lastPos = finger;
    }
    const bool inFront = (finger.x - _pulledFrom.x) * side > 0;
    const bool wasBehind = weaponEverAtBack;
    weaponEverAtBack |= !inFront;
    const bool near = Vec2::Distance(finger, _pulledFrom) < kNear;
    const Maybe<ATKAndDamage> attacker = AttackManage::Instance().AnimalAttacker->Get<ATKAndDamage>();
    return (inFront && wasBehind) || (forward && near) || IsMoreFingersIn() || attacker->Hp <= 0
        || setCameraSizeTimer > 0;
}

/// The nearest animal that can attack; in a tutorial the one that it speaks of.
void UI_BattleScene::CheckAttacker(Vec2 pixel)
{
    Ref<Node>& attacker = AttackManage::Instance().AnimalAttacker;
    if (attacker) {
        return;
    }
    const int wanted = WantedAttacker();
    const Vec2 finger = Camera::Main()->ToWorld(pixel);
    float nearest = std::numeric_limits<float>::max();
    for (const Ref<Node>& animal : Battle().Animals(GameConfige::_isClient)) {
        if (!animal || !Battle().CanAniamlAttack(*animal)) {
            continue;
        }
        if (wanted != 0 && animal->Get<ObjIndex>()->posID == wanted) {
            attacker = animal;
            break;
        }
        const float distance = Vec2::Distance(animal->Get<ATKAndDamage>()->GetBodyTrans().WorldPosition(), finger);
        if (distance < nearest) {
            nearest = distance;
            attacker = animal;
        }
    }
}

bool UI_BattleScene::IsMoreFingersIn() const
{
    const std::vector<int> fingers = Input::Fingers();
    return std::any_of(fingers.begin(), fingers.end(), [this](int finger) {
        return std::find(fingerIDList.begin(), fingerIDList.end(), finger) == fingerIDList.end();
    });
}

void UI_BattleScene::OnPinch(float delta)
{
    if (GameManager::Instance()) {
        CameraManager::Instance().SetWaitForInputSize(delta * 0.1f);
        setCameraSizeTimer = 0.3f;
    }
}
