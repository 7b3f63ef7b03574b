#include "screens/battle/UI_BattleScene.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/ai/AttackManage.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/flow/PartLists.h"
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
#include "ui/kit/Boxes.h"
#include "util/text/Language.h"

#include <algorithm>
#include <limits>

namespace {

Vec2 BodyOf(Node& animal) { return animal.Get<ATKAndDamage>()->GetBodyTrans().WorldPosition(); }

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

/// What holds it longest, and for how many of its side's turns with this one.
std::string WhyItCannotThrow(ATKAndDamage& animal)
{
    constexpr std::pair<BuffType, std::string_view> kReasons[] = {
        { BuffType::睡眠, "睡着了，还要睡{0}回合" },
        { BuffType::冰块, "冻住了，还要冻{0}回合" },
        { BuffType::迷幻, "晕头转向，还要晕{0}回合" },
        { BuffType::恐惧, "吓坏了，还要怕{0}回合" },
    };
    std::string_view why = "它现在扔不了，换个伙伴吧";
    int longest = 0;
    for (const ContinueDamageInfo& held : animal.GetContinueDamageInfoList()) {
        const auto* reason = std::ranges::find(kReasons, held._buffType, &std::pair<BuffType, std::string_view>::first);
        const int turns = held._waitTurns + held._damageCounts;
        if (reason != std::end(kReasons) && held._damageCounts > 0 && turns > longest) {
            longest = turns;
            why = reason->second;
        }
    }
    return Kit::Words(why, longest);
}

constexpr int kReady = 904; // effect

void MarkWhoCanThrow()
{
    for (const Ref<Node>& animal : Battle().Animals(GameConfige::_isClient)) {
        if (animal && Battle().CanAniamlAttack(*animal)) {
            PartLists::Show(*animal->Get<ATKAndDamage>(), kReady);
        }
    }
}

/// The own animals around a touch: the nearest that can throw, the nearest that can't, and whom a tutorial speaks of.
struct Touched {
    Ref<Node> ready, idle, meant;
    float toReady = std::numeric_limits<float>::max(), toIdle = toReady;
};

Touched TouchedAt(Vec2 place, int wanted)
{
    Touched touched;
    for (const Ref<Node>& animal : Battle().Animals(GameConfige::_isClient)) {
        if (!animal || animal->Get<ATKAndDamage>()->Hp <= 0) {
            continue;
        }
        const bool isReady = Battle().CanAniamlAttack(*animal);
        const float distance = Vec2::Distance(BodyOf(*animal), place);
        if (float& nearest = isReady ? touched.toReady : touched.toIdle; distance < nearest) {
            nearest = distance;
            (isReady ? touched.ready : touched.idle) = animal;
        }
        const Maybe<ObjIndex> index = animal->Get<ObjIndex>();
        if (isReady && wanted != 0 && index && index->posID == wanted) {
            touched.meant = animal;
        }
    }
    return touched;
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

/// Only a touch beside all buttons aims. One that comes before the turn waits for it.
void UI_BattleScene::TouchPressed()
{
    draging = true;
    startPixel = Input::GetPrimary().start;
    startPos = Interface::FromScreen(startPixel);
    startWorld = Camera::Main()->ToWorld(startPixel);
    const Maybe<Node> hit = Input::HitAt(startPos);
    if (!hit || hit->Name() == "LimitClickUI") {
        attackOnce |= setCameraSizeTimer <= 0;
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
        constexpr float kSeen = 0.3f; // seconds until a pull that began with the turn can have been seen
        const bool unseen = touchedEarly && Clock::UnscaledNow() < othersPlayed + kSeen;
        unseen ? attack.PlayerCancleAttack() : attack.ReleaseStone();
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

void UI_BattleScene::ForgetPull()
{
    touchedEarly = isInstantitaWeapon = attackOnce = weaponEverAtBack = weaponEverOut = false;
    lastPos.reset();
}

/// The finger lies on the field while others play: its pull begins with the own turn.
void UI_BattleScene::AwaitTurn()
{
    const bool mayAim = attackOnce;
    ForgetPull();
    attackOnce = mayAim;
    touchedEarly = true;
    othersPlayed = Clock::UnscaledNow();
}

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

void UI_BattleScene::OnDrag()
{
    constexpr float kPull = 30, kBackwards = 5; // design pixels until the animal takes its weapon
    constexpr float kBesideIt = 1.5f; // in the world
    AttackManage& attack = AttackManage::Instance();
    const Input::Primary& finger = Input::GetPrimary();
    if (!IsOwnTurn() && Battle().GameState() != GameState::Pause) {
        AwaitTurn();
    }
    if (touchedEarly && !isInstantitaWeapon && Vec2::Distance(finger.position, startPos) <= kPull) {
        startWorld = Camera::Main()->ToWorld(startPixel); // the view may still be on its way to the own side
        return;
    }
    if (!CanAim()) {
        return;
    }
    const bool begins = !attack.AnimalAttacker;
    CheckAttacker(Camera::Main()->ToScreen(startWorld)); // a fast finger is over another one by now
    if (!attack.AnimalAttacker) {
        return;
    }
    const Vec2 world = Camera::Main()->ToWorld(finger.pixel), start = Camera::Main()->ToWorld(startPixel);
    if (begins) { // asked once, as the animal swings
        pullsBeside = touchedEarly || WantedAttacker() != 0
            || Vec2::Distance(start, BodyOf(*attack.AnimalAttacker)) > kBesideIt;
    }
    const Vec2 body = pullsBeside ? start : BodyOf(*attack.AnimalAttacker);
    attack.SetAttackDir(world - body);
    lastPos = lastPos.value_or(finger.position);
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
    if (MustCancel(finger.position, world, body)) {
        weaponEverAtBack = weaponEverOut = isInstantitaWeapon = attackOnce = false;
        attack.PlayerCancleAttack();
    }
    lastPos = finger.position;
}

/// The finger came back over the animal, others came down, or the animal is gone.
bool UI_BattleScene::MustCancel(Vec2 finger, Vec2 world, Vec2 body)
{
    constexpr float kNear = 0.75f; // of the body, in the world
    const float side = GameManager::IsLocalLeft() ? 1 : -1;
    const bool inFront = (world.x - body.x) * side > 0;
    const bool forward = (finger.x - lastPos->x) * side > 0;
    const bool wasBehind = weaponEverAtBack;
    weaponEverAtBack |= !inFront;
    const bool near = Vec2::Distance(world, body) < kNear;
    weaponEverOut |= !near;
    const Maybe<ATKAndDamage> attacker = AttackManage::Instance().AnimalAttacker->Get<ATKAndDamage>();
    return (inFront && wasBehind) || (near && (forward || weaponEverOut)) || IsMoreFingersIn() || attacker->Hp <= 0
        || setCameraSizeTimer > 0;
}

/// The nearest animal that can attack; in a tutorial the one that it speaks of. Nobody steps in for one that was
/// touched and can't, or isn't meant.
void UI_BattleScene::CheckAttacker(Vec2 pixel)
{
    constexpr float kBody = 0.75f, kUnderFinger = 0.6f; // in the world
    Ref<Node>& attacker = AttackManage::Instance().AnimalAttacker;
    if (attacker) {
        return;
    }
    const int wanted = WantedAttacker();
    const Touched touched = TouchedAt(Camera::Main()->ToWorld(pixel), wanted);
    const auto refuse = [this](Node& animal, const std::string& why) {
        attackOnce = false;
        Battle().AnimalTalk(animal.Get<AnimalATKAndDamage>(), why);
    };
    if (touched.meant && touched.ready != touched.meant && touched.toReady < kUnderFinger) {
        refuse(*touched.ready, Kit::Words("这次该发光的伙伴出手"));
        PartLists::Show(*touched.meant->Get<ATKAndDamage>(), kReady);
    } else if (wanted == 0 && touched.toIdle < std::min(kBody, touched.toReady)) {
        refuse(*touched.idle, WhyItCannotThrow(*touched.idle->Get<AnimalATKAndDamage>()));
        MarkWhoCanThrow();
    } else {
        attacker = touched.meant ? touched.meant : touched.ready;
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
