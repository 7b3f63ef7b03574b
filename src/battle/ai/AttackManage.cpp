/*
 * Carries an aim from taking up the weapon to the throw or its cancelling. InstantiteWeapon arms
 * AnimalAttacker, PullingWeapon moves the arm and shows hints while the pull lasts, and
 * ReleaseStone checks the direction, throws and reports, or hands over to PlayerCancleAttack.
 * Meanwhile pelko is the animal that aims; highlighting, messages and counting read it, so EndAim,
 * which clears it, has to follow them. OnFixedStep drives the shots that need no hand: the
 * automatic, the scripted and the computer's.
 */
#include "battle/ai/AttackManage.h"

#include "app/GameRoot.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/ai/AITacticManager.h"
#include "battle/ai/LocalAIManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/sync/NetSync.h"
#include "battle/weapons/Weapon.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerScores.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/render/Camera.h"
#include "net/requests/BattleRequests.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "settings/PeakFight.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/LogManager.h"
#include "util/battle/Aim.h"
#include "util/text/Language.h"

namespace {

using GameConfige::IsPeakFight;

constexpr int kLift = 20; // draw order of who aims, over the others

std::vector<Ref<ATKAndDamage>> PartsOf(const AttackManage::Nodes& list)
{
    std::vector<Ref<ATKAndDamage>> parts;
    for (const Ref<Node>& object : list) {
        const auto found = object ? object->AllBelow<ATKAndDamage>(false) : ATKList();
        parts.insert(parts.end(), found.begin(), found.end());
    }
    return parts;
}

void TellServer(const Node& animal, bool isCancel)
{
    NetManager::SendBattleDargArmFormation(animal.Get<AnimalATKAndDamage>()->GetObjIndex().posID, isCancel);
}

}

AttackManage& AttackManage::Instance() { return Battle().GetNode().GetOrAdd<AttackManage>(); }

// OnFixedStep returns at once while OPEN_COMPONENT is false. The -1 marks the hints' coefficient
// as not yet worked out, and startDragTime is the second before the computer's thrower is
// announced.
void AttackManage::Init()
{
    maxMagnitude = 8;
    alphaChangeHpCoe = -1;
    startDragTime = 1;
    OPEN_COMPONENT = true;
}

float AttackManage::MaxMagnitude() const { return maxMagnitude * GameDefines::WorldSizeCoe; }

void AttackManage::OnFixedStep()
{
    const GameManager& battle = Battle();
    if (!OPEN_COMPONENT || GameConfige::isReplay() || battle.GameState() == GameState::Pause) {
        return;
    }
    UpdateWaitForPlayerAttack();
    UpdateAIAttack();
    constexpr float kPatience = 5;
    // From 5 seconds left in the first turn the script takes over. Set after
    // UpdateWaitForPlayerAttack has run, the lock first counts at the next step.
    if (IsPeakFight() && battle.Turns() == 0 && battle._inputTimer <= kPatience
        && battle.GameState() == GameState::WaitingForLeftInput) {
        PeackFightLockInput = true;
    }
}

// --- sides

bool AttackManage::IsClientLeft() const { return Battle()._isLeftTurn() && GameConfige::_isClient; }
// Both lists hang on IsClientLeft, which is true only for the client in the left's turn; in any
// other case the right side counts as own and the left as target.
AttackManage::Nodes& AttackManage::OwnAnimals() const { return Battle().Animals(IsClientLeft()); }
AttackManage::Nodes& AttackManage::Targets() const { return Battle().Objects(!IsClientLeft()); }

/// Who aims is drawn over the others, which turn dark.
void AttackManage::Highlight(const Nodes& animals, bool on)
{
    const int lift = on ? kLift : 0; // an automatic shot ends without having been lifted
    for (const Ref<Node>& node : animals) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (!animal) {
            continue;
        }
        if (node == pelko) {
            // _lift remembers what was added, so only the difference is applied: on gives +20, on
            // again 0, off -20. Adding to the present order keeps the drawables' order among
            // themselves.
            const int change = lift - std::exchange(_lift, lift);
            for (const Ref<Drawable>& drawable : node->AllBelow<Drawable>()) {
                drawable->SetOrder(drawable->Order() + change);
            }
        } else if (animal->_face) {
            animal->_face->TurnDark(on);
        }
    }
}

// --- the aim

void AttackManage::InstantiteWeapon()
{
    if (!AnimalAttacker) {
        return;
    }
    Tell(EID_CheckCloseNewbeeCangshu);
    TipSide();
    const bool left = IsClientLeft();
    TakeWeapon(*AnimalAttacker, left ? "LeftStone" : "RightStone");
    TakeUp(true);
    TellServer(*pelko, false);
    // Needs pelko, or the thrower would turn dark with the others; so it follows TakeWeapon.
    Highlight(OwnAnimals(), true);
    Battle().SetGameState(left ? GameState::LeftPullingStone : GameState::RightPullingStone);
}

/// A newcomer learns that the same animal hits harder from below.
void AttackManage::TipSide() const
{
    constexpr int kNewcomer = 10;
    constexpr int kTip = 20350;
    if (PlayerScores::Instance().SumBattleTimesFromBeginning() >= kNewcomer) {
        return;
    }
    const NodeList& right = Battle()._rightAnimalList;
    const bool isRight = std::find(right.begin(), right.end(), AnimalAttacker) != right.end();
    AnimalATKAndDamage& attacker = *AnimalAttacker->Get<AnimalATKAndDamage>();
    // Animals takes true for left, so !isRight is the attacker's own side. The attacker itself
    // drops out, its layer not being above its own.
    for (const Ref<Node>& node : Battle().Animals(!isRight)) {
        const Maybe<AnimalATKAndDamage> twin = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (twin && twin->Hp > 0 && twin->_atkLayer > attacker._atkLayer
            && twin->GetObjTypeID(true) == attacker.GetObjTypeID(true)) {
            auto param = MakePtr<Event_ShowTips>();
            param->label = Util::GetLanguageStr(kTip);
            Tell(EID_ShowTips_PVP, param);
        }
    }
}

void AttackManage::PullingWeapon()
{
    // Without weapon or thrower the aim is begun again, and the arm moves only with the next call.
    if (!weapon || !pelko) {
        LogManager::LogError("武器逻辑异常,进入补丁");
        InstantiteWeapon();
        return;
    }
    const Vec2 direction = attackDir.Normalized();
    const float pull = std::min(attackDir.Length(), MaxMagnitude());
    Pull(pelkoBody->WorldPosition() + direction * pull);
    weapon->Get<Weapon>()->DrawTrack(direction, *pelkoBody, attackDir.Length());
    if (IsPeakFight()) {
        constexpr float kPatience = 3; // who hasn't understood that he has to let go
        PeackFightAutoRelaseTimer += Clock::Delta();
        if (PeackFightAutoRelaseTimer > kPatience) {
            PeackFightAutoRelaseTimer = 0;
            ReleaseStone();
            // The aim is over; ShowHints would light up what HideHints has just put out.
            return;
        }
    }
    ShowHints();
}

void AttackManage::ShowHints()
{
    const GameType mode = GameConfige::_gameType;
    if (mode == GameType::Stage_balloon || mode == GameType::Stage_Boss || mode == GameType::P2VE
        || mode == GameType::Stage_Daily) {
        return;
    }
    const bool clientRight = Battle()._isRightTurn() && !GameConfige::_isClient;
    const Nodes& list = Battle().Objects(clientRight);
    const Weapon& held = *weapon->Get<Weapon>();
    // Worked out once per aim, as a negative value means not yet known and HideHints puts it back
    // to -1.
    if (alphaChangeHpCoe < 0) {
        alphaChangeHpCoe = GetNewbeeNotificationHpCoe(list, held, 1);
    }
    for (const Ref<ATKAndDamage>& part : PartsOf(list)) {
        part->UpdateNewbeeNotification(held, alphaChangeHpCoe);
    }
}

void AttackManage::HideHints(const Nodes& list)
{
    for (const Ref<ATKAndDamage>& part : PartsOf(list)) {
        part->SetSuggestTarget(false);
    }
    alphaChangeHpCoe = -1;
}

// Lowers the coefficient in steps of 0.1 until at least one part may be suggested. If the first
// fits at 0.7, it tries 1, 0.9, 0.8 and 0.7. With no parts the result is 1, with none that fits
// 0.1, so from a start of 1 it can't be mistaken for the -1 of ShowHints.
float AttackManage::GetNewbeeNotificationHpCoe(const Nodes& list, const Weapon& weapon, float coefficient)
{
    constexpr float kStep = 0.1f;
    const std::vector<Ref<ATKAndDamage>> parts = PartsOf(list);
    while (!parts.empty() && coefficient > kStep) {
        const bool any = std::any_of(parts.begin(), parts.end(),
            [&](const Ref<ATKAndDamage>& part) { return part->CanBeSuggestTarget(weapon, coefficient); });
        if (any) {
            return coefficient;
        }
        coefficient -= kStep;
    }
    return parts.empty() ? 1 : kStep;
}

// --- its end

void AttackManage::ReleaseStone(Vec2 direction)
{
    // The client throws to the right, the other side to the left. A shot the wrong way, one
    // without length or one by the wrong animal of a lesson ends as a cancelled aim.
    const bool backwards = GameConfige::_isClient ? direction.x < 0 : direction.x > 0;
    const Maybe<AnimalATKAndDamage> thrower = Thrower();
    if (!weapon || !thrower || backwards || direction.Length() == 0
        || !CheckNewbeeCanAttack(thrower->GetObjIndex().posID)) {
        PlayerCancleAttack();
        return;
    }
    GameManager& battle = Battle();
    if (!GameConfige::_isPVP()) {
        Tell(EID_ShowOffTips_Stage);
    }
    Lower(pelkoBody->Layer());
    thrower->EndParticelEffect(AnimalParticelType::蓄力);
    // Rounded before it is used, so the throw here and the message to the other side carry the
    // same value.
    const Vec2 launch = Util::RoundedDir(CheckNewBeeAttackDir(direction));
    Weapon& thrown = Throw(launch);
    if (GameConfige::_gameType == GameType::P2VE) {
        P2VEBattleManager& coop = P2VEBattleManager::Instance();
        (battle.IsLeftToMove() ? coop.lastLeftAttacker : coop.lastRightAttacker) = *thrower;
    }
    // From here to EndAim the order matters: CountShot needs the pulling state, and Highlight and
    // the message need pelko.
    AITacticManager::Instance().SetPlayerLastAttacker(*pelko);
    CountShot();
    LocalAIManager::getInstance().玩家攻击开始();
    Highlight(OwnAnimals(), false);
    HideHints(Targets());
    if (GameConfige::_isPVP()) {
        NetSync::Instance().SendSyncOnAttack(thrown, Targets(), *pelko, launch, MaxMagnitude());
    }
    if (battle.teachMode) {
        GameRoot::SetTimeScale(1);
        battle.teachMode = false;
    }
    battle.SetGameState(GameState::StoneFlying);
    EndAim();
    if (GameConfige::IsNewbeeStage()) {
        Tell(EID_CancelNewbeeLockOnlight);
    }
}

/// For the statistics and the stages' targets; only the local player's own shots.
void AttackManage::CountShot() const
{
    const bool left = GameManager::IsLocalLeft();
    if (Battle().GameState() == (left ? GameState::LeftPullingStone : GameState::RightPullingStone)) {
        Battle().Tally().CountShot(Thrower()->GetObjTypeID(false));
    }
}

void AttackManage::EndAim()
{
    PeackFightAutoRelaseTimer = 0;
    AnimalAttacker = nullptr;
    pelko = nullptr;
}

// Goes back to waiting for input, so the player can aim again in the same turn. Without pelko
// there is no aim to undo: only the event goes out and the fields are cleared.
void AttackManage::PlayerCancleAttack()
{
    Tell(EID_CheckOpenNewbeeCangshu);
    if (pelko) {
        Lower(Layers::Number("ArmHang"));
        TellServer(*pelko, true);
        DropWeapon();
        Highlight(OwnAnimals(), false);
        HideHints(Targets());
        Battle().SetGameState(IsClientLeft() ? GameState::WaitingForLeftInput : GameState::WaitingForRightInput);
    }
    EndAim();
}

// Unlike the player's own cancelling, this neither calls TellServer nor sets a game state, and it
// also stops an automatic pull.
void AttackManage::SystemCancelAttack()
{
    AnimalAttacker = nullptr;
    tuoGuanTimer = 0;
    isTuoGuanActive = false;
    if (!pelko) {
        return;
    }
    Lower(Layers::Number("ArmHang"));
    DropWeapon();
    // Both sides are cleared, so the result doesn't depend on whose turn it is by now.
    for (const bool left : { true, false }) {
        Highlight(Battle().Animals(left), false);
        HideHints(Battle().Objects(left));
    }
    EndAim();
}
