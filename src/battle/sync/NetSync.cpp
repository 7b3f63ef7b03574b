/*
 * Keeps a battle in step with what the other client reports. In this client's turns it packs the
 * shot, and later an account of both sides, into text, records it by turn and sends it to a remote
 * opponent. What arrives is queued; `CheckList` must be called repeatedly, takes messages in order
 * once `IsDue` agrees, and hands them to `Apply`. The turn record is shared by both ways and keeps
 * a shot or account from being applied twice. A rebuilt side holds the queue up until its pieces
 * are placed.
 */
#include "battle/sync/NetSync.h"

#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/abilities/BeastBattleManager.h"
#include "battle/abilities/TurnAbilities.h"
#include "battle/ai/AttackManage.h"
#include "battle/ai/EnemyAI.h"
#include "battle/bosses/BossItem.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "battle/flow/TurnEnd.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/FieldProps.h"
#include "battle/props/TakenProps.h"
#include "battle/rigging/FormationBuilder.h"
#include "battle/sync/SideState.h"
#include "battle/weapons/Weapon.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "net/requests/BattleRequests.h"
#include "settings/GameConfige.h"
#include "util/LogManager.h"
#include "util/battle/BattleSync.h"

namespace {

bool HasRemoteOpponent() { return GameConfige::_isPVP() && !GameConfige::isReplay() && !GameConfige::_isPlayWithAI; }

// The default turn is read anew at each call, so it means the turn of that moment.
bool IsRecorded(NetSync::Entry entry, int turn = Battle().Turns())
{
    const auto entries = PlayerBattle::Instance()._rePlayBattleDataDic.Find(turn);
    return entries && entries->Contains(entry);
}

// The halves are joined by "&", at which `LifeToCome` splits them again. A replay writes nothing,
// since it lives from these very entries.
void Record(NetSync::Entry entry, const std::string& first, const std::string& second)
{
    if (!GameConfige::isReplay()) {
        PlayerBattle::Instance()._rePlayBattleDataDic[Battle().Turns()].Set(entry, first + "&" + second);
    }
}

int BeastPower(bool left)
{
    return left ? BeastBattleManager::Instance().LeftPower() : BeastBattleManager::Instance().RightPower();
}

void SetBeastPower(bool left, int power)
{
    if (left) {
        BeastBattleManager::Instance().SetLeftPower(power);
    } else {
        BeastBattleManager::Instance().SetRightPower(power);
    }
}

/// Nobody of a side lives any more.
bool HasFallen(bool left)
{
    // A side with an empty list counts as fallen, and an animal without a part counts as dead.
    return std::ranges::none_of(Battle().Animals(left), [](const Ref<Node>& animal) {
        const Maybe<ATKAndDamage> part = PartLists::PartOf(animal);
        return part && part->Hp > 0;
    });
}
bool IsDecided() { return HasFallen(true) || HasFallen(false); }

/// What the weapon of this turn only weakens, the beast may fell.
bool IsBeastToStrike()
{
    const GameManager& battle = Battle();
    return battle.lastCheckBeastAttackTurn < battle.Turns()
        && BeastBattleManager::BeastAt(BeastBattleManager::kMainSlot, battle.IsLeftToMove());
}

// Null outside the `P2VE` mode, so callers also use it to ask whether there is a boss at all.
Maybe<AnimalATKAndDamage> CoopBoss()
{
    const Maybe<Node> boss = GameConfige::_gameType == GameType::P2VE ? P2VEBattleManager::Instance().Boss() : nullptr;
    return boss ? boss->GetBelow<AnimalATKAndDamage>() : nullptr;
}

void SetCoopBossLife(std::string_view text)
{
    // Text that isn't a finite number changes nothing, and a boss who is already at 0 isn't
    // brought back.
    const Maybe<AnimalATKAndDamage> boss = CoopBoss();
    const std::optional<float> life = ParseNumber<float>(text);
    if (boss && boss->Hp > 0 && life && std::isfinite(*life)) {
        // The whole pool: the next hit is taken from that.
        P2VEBattleManager::Instance().Boss()->GetBelow<BossItem>()->SetPool(*life);
    }
}

}

// The component sits on the battle's node, so the queue and the turn counters belong to that one
// battle.
NetSync& NetSync::Instance() { return Battle().GetNode().GetOrAdd<NetSync>(); }

bool NetSync::IsTurnAccounted(int turn) { return IsRecorded(Account, turn); }
bool NetSync::IsDecidedElsewhere() { return HasRemoteOpponent() && !Battle().IsLocalTurn(); }

// --- this client's turns

void NetSync::SendSyncOnAttack(
    Weapon& weapon, const std::vector<Ref<Node>>& netList, Node& pelko, Vec2 direction, float magnitude)
{
    GameManager& battle = Battle();
    const Vec2 start = weapon.GetNode().WorldPosition();
    AttackNetInfo shot, own;
    shot._stonePos = { start.x, start.y, 0 };
    shot._dir = { direction.x, direction.y, 0 };
    shot._magnitude = TwoDecimals(magnitude);
    // The arm that throws must carry an `ObjIndex`; its `posID` is how the other client finds the
    // same arm.
    shot._pelkoID = pelko.Get<ObjIndex>()->posID;
    shot._objList = SideState::Snapshot(netList);
    // The lists are compared by address, not by content. For the battle's own left list this takes
    // the right side, for another list the left one; a copy of the left list would therefore put
    // the left side into both halves.
    own._objList = SideState::Snapshot(battle.Objects(&netList != &battle._leftList));
    SideState::AddProps(shot);
    SideState::StartAlike();

    const std::string first = Util::ConvertToString_AttackInfo(shot, ',');
    const std::string second = Util::ConvertToString_AttackInfo(own, ',');
    if (HasRemoteOpponent()) {
        NetManager::SycnOnAttack(first, second);
    }
    Record(Shot, first, second);
}

void NetSync::SendSyncOnAttackOver()
{
    // One account per turn: a second call leaves the recorded one as it is.
    if (IsRecorded(Account)) {
        return;
    }
    GameManager& battle = Battle();
    battle.Abilities().CheckAnimation_NaMiGun(); // who is healed depends on the flight, so it belongs to the account
    const bool left = battle.IsLeftToMove();
    battle.Taken().ChoosePunished(battle.Parts(!left));
    AttackOverNetInfo target = SideState::GetInfo(!left);
    target._hasTuziDeathThisAround = battle.Abilities()._ThisTurnTuZiDeathState;
    target._forceInsProp = battle.Props()._forceInsProp;
    target._JuJiTimes = battle.Taken().JuJiTimes(left);
    // The beast powers are crossed: the target's record carries the power of the side to move, the
    // attacker's that of the other side. `AttackOverNetSet` crosses them back, so both places must
    // change together.
    target._beastPower = BeastPower(left);
    SideState::AddShield(target);
    AttackOverNetInfo attacker = SideState::GetInfo(left);
    attacker._beastPower = BeastPower(!left);
    const Maybe<AnimalATKAndDamage> boss = CoopBoss();
    if (boss) {
        SideState::AddBossSide(target);
    }
    const std::string first = Util::ConverToString_SyncAttackInfo(target, ',');
    const std::string second = Util::ConverToString_SyncAttackInfo(attacker, ',');
    Record(Account, first, second);

    // This client too goes on with the numbers as they will be read.
    SideState::SetLife(*Util::ConvertToInfo_SyncAttackInfo(first, ','), !left);
    SideState::SetLife(*Util::ConvertToInfo_SyncAttackInfo(second, ','), left);
    if (boss) {
        SideState::SetBossSide(*Util::ConvertToInfo_SyncAttackInfo(first, ','));
    }
    SideState::RemoveProps();
    SideState::RemoveWeaponsInAir();
    if (HasRemoteOpponent()) {
        const std::string bossLife = boss ? ToText(float { TwoDecimals(boss->Hp) }) : "";
        // The boss's life is set here from the same text that is sent, so both clients go on with
        // the same rounded number.
        SetCoopBossLife(bossLife);
        NetManager::SyncOnAttackOver(first, second, bossLife);
    }
}

// --- the line of what has come

void NetSync::ReceiveSyncOnAttack(std::string_view info, std::string_view info2)
{
    // The views are copied into strings, because the message waits here after the call has
    // returned.
    _received.push_back({ Received::Kind::Shot, std::string(info), std::string(info2) });
}

void NetSync::ReceiveSyncOnAttackOver(std::string_view info, std::string_view info2, std::string_view otherParam)
{
    _received.push_back({ Received::Kind::Account, std::string(info), std::string(info2), std::string(otherParam) });
}

void NetSync::ReceiveReconnectionSyncEnemy(std::string_view info)
{
    _received.push_back({ Received::Kind::Reconnection, std::string(info) });
}

void NetSync::ReceiveChangeTurn(int turn) { _received.push_back({ .kind = Received::Kind::NextTurn, .number = turn }); }

void NetSync::ReceiveVerdict(bool won)
{
    // The first verdict counts; later ones are dropped, whatever they say.
    if (std::exchange(_judged, true)) {
        return;
    }
    if (Battle().IsOver() || Battle().IRunAway || !Battle().HasBegun()) {
        _received.clear(); // otherwise the loser first sees the shot that has decided
    }
    _received.push_back({ .kind = Received::Kind::Verdict, .number = won });
}

void NetSync::OnTurnShown(float seconds)
{
    // The first call after a reset fixes the time, and later ones don't push it back. A new shot
    // and a new turn reset it.
    if (!_shownAt) {
        _shownAt = Clock::Now() + static_cast<double>(seconds);
    }
}

void NetSync::CheckList()
{
    PlaceRebuiltPieces();
    // The condition is checked again after each message, as `Apply` may have rebuilt a side. The
    // next message must then wait for the pieces, or it would meet a half-built formation.
    while (!_received.empty() && _rebuiltPieces.empty() && IsDue(_received.front())) {
        // The message leaves the queue before it is applied. One that throws is so logged and
        // skipped instead of coming back each time, and `Apply` can count what is still behind it.
        const Received next = std::move(_received.front());
        _received.pop_front();
        // Each message gets the full patience of `IsStillShowing` for itself.
        _waitingSince.reset();
        try {
            Apply(next);
        } catch (const std::exception& error) {
            LogManager::LogError(
                "toRepair----Exception:{0} ErrorString:{1}  ErrorString2:{2}", error.what(), next.first, next.second);
        }
    }
}

bool NetSync::IsDue(const Received& next)
{
    GameManager& battle = Battle();
    // After the end all messages drain at once; `Apply` ignores shots and accounts by then.
    if (battle.IsOver()) {
        return true;
    }
    if (next.kind == Received::Kind::Verdict) { // what lasts may have decided at the turn's end, and shows first
        return !battle.HasBegun() || battle.Turns() >= _serverTurn || IsDecided();
    }
    // `PassTurn` raises `_serverTurn` before the battle has followed. If it was told 5 and the
    // battle still stands at 4, a shot for turn 5 waits here; otherwise it would be recorded under
    // turn 4.
    if (!battle.HasBegun() || battle.Turns() < _serverTurn) {
        return false;
    }
    // True while the other side's turn is still open for a throw.
    const bool waits = !battle.IsLocalTurn() && (battle._isLeftTurn() || battle._isRightTurn());
    if (next.kind == Received::Kind::Account && waits && CoopBoss()) {
        battle.cb倒计时为0的切回合(); // nobody has thrown, but the boss strikes all the same
    }
    const bool endsTurn = next.kind == Received::Kind::Account || next.kind == Received::Kind::NextTurn;
    // Just the messages that close a turn wait for the show; a shot or a reconnection goes ahead.
    if (endsTurn && IsStillShowing()) {
        return false;
    }
    // The account holds what the boss's skills have done, so they mustn't come after it.
    return next.kind != Received::Kind::Account || battle.IsLocalTurn() || !CoopBoss()
        || P2VEBattleManager::Instance().CatchUpOnSkills();
}

/// What still flies or burns here would do its damage a second time after the account.
bool NetSync::IsStillShowing()
{
    constexpr double kPatience = 16; // seconds: a shot, a rain and a beast or boss take up to 11
    const GameManager& battle = Battle();
    // Nothing to wait for: it is this client's turn, no throw has been made, the account is
    // already in, or the announced time is over.
    if (battle.IsLocalTurn() || battle._isLeftTurn() || battle._isRightTurn() || IsRecorded(Account)
        || (_shownAt && Clock::Now() >= *_shownAt)) {
        return false;
    }
    if (!_waitingSince) {
        _waitingSince = Clock::UnscaledNow();
    }
    // Counted from the first time the message was held back. After 16 seconds it is let through
    // even if something still moves.
    return Clock::UnscaledNow() - *_waitingSince < kPatience;
}

void NetSync::Apply(const Received& next)
{
    GameManager& battle = Battle();
    const bool othersTurn = !battle.IsLocalTurn() && !battle.IsOver();
    switch (next.kind) {
    case Received::Kind::Shot:
        // A repeated shot is dropped, and so is one that comes after the account of its turn,
        // which already holds its damage.
        if (othersTurn && !IsRecorded(Shot) && !IsRecorded(Account)) {
            if (CoopBoss()) { // he strikes after the shot, also when he had given it up here
                P2VEBattleManager::Instance().LastAttackTurns = -1;
            }
            battle.lastCheckBeastAttackTurn = -1; // so does the beast
            // Played before it is recorded: if the text can't be read and throws, the turn isn't
            // marked as having had its shot.
            PlayShot(next.first, next.second);
            Record(Shot, next.first, next.second);
            _shownAt.reset();
        }
        break;
    case Received::Kind::Account:
        if (othersTurn && !IsRecorded(Account)) {
            ApplyAccount(next);
        }
        break;
    case Received::Kind::Reconnection:
        ReceiveReconnectionNetSet(next.first);
        break;
    case Received::Kind::NextTurn:
        // Old and repeated turn numbers are dropped. A turn is also not passed when a side has
        // fallen and the verdict is the one message left: this message is already out of the
        // queue, so a size of 1 means the verdict alone.
        if (next.number > _serverTurn && !(_judged && _received.size() == 1 && IsDecided())) {
            PassTurn(next.number);
        }
        break;
    case Received::Kind::Verdict:
        AttackManage::Instance().SystemCancelAttack();
        if (!next.number) {
            battle.SetGameState(GameState::GameOver);
        }
        // Comes out true when the left side has won. A local left side that lost gives true ==
        // false, so false; a local right side that lost gives false == false, so true.
        battle.OnBattleFinish(GameManager::IsLocalLeft() == (next.number != 0));
        break;
    }
}

// Asks for the change but doesn't make it: `Turns()` is still the old number on return, and
// `IsDue` holds later messages until it has caught up.
void NetSync::PassTurn(int turn)
{
    GameManager& battle = Battle();
    _serverTurn = turn;
    _shownAt.reset();
    battle.SetGameState(GameState::CheckGotoNextTurn);
    battle._canGoToNextTurn = true;
    battle._nextGoToTurn = turn;
    AttackManage::Instance().SystemCancelAttack();
}

// --- applying

void NetSync::PlayShot(std::string_view info, std::string_view info2)
{
    const Ptr<AttackNetInfo> shot = SideState::ReadShot(info);
    // Without a second half the thrower's own list stays empty, and the shot is played all the
    // same.
    const Ptr<AttackNetInfo> own = info2.empty() ? MakePtr<AttackNetInfo>() : SideState::ReadShot(info2);
    EnemyAI& arm = EnemyAI::Instance();
    arm.AttackNetSet(shot->_pelkoID, { shot->_dir.x, shot->_dir.y }, shot->_magnitude,
        { shot->_stonePos.x, shot->_stonePos.y }, shot->_objList, own->_objList);
    SideState::SetProps(*shot);
    // Last, when the arm has its aim and the props are set.
    arm.UpdatePvP();
}

void NetSync::ApplyAccount(const Received& account)
{
    // The first half of an account is about the side that was shot at, which is the left one here
    // if `_isClient` is set; the second half is about the other.
    const bool left = GameConfige::_isClient;
    // Checked while both sides still have the numbers reached on this client. After
    // `AttackOverNetSet` they would be those of the record.
    if (SideState::CheckShowLabel(*SideState::ReadAccount(account.first), left)
        || (!account.second.empty() && SideState::CheckShowLabel(*SideState::ReadAccount(account.second), !left))) {
        Tell(EID_ShowSyncLabel);
    }
    AttackOverNetSet(account.first, account.second, false);
    if (CoopBoss()) {
        SideState::SetBossSide(*SideState::ReadAccount(account.first));
        SetCoopBossLife(account.other);
    }
    // Recorded last, so an account that throws on the way doesn't mark the turn as accounted.
    Record(Account, account.first, account.second);
    Battle().LastNetInfoStr_Self = account.first;
}

// Brings both sides to the state of an account. `infoStr` is for the side shot at, `infoStr2` for
// the thrower and may be empty; that side then stays as it is. With `forceInsNewTree` the first
// side is rebuilt in any case, and props, beasts and shields are left alone.
void NetSync::AttackOverNetSet(const std::string& infoStr, const std::string& infoStr2, bool forceInsNewTree)
{
    GameManager& battle = Battle();
    // Before the check for empty text, so a replay moves on even from a turn without an account.
    if (GameConfige::isReplay()) {
        PassTurn(battle.Turns() + 1);
    }
    if (infoStr.empty()) {
        return;
    }
    const Ptr<AttackOverNetInfo> target = SideState::ReadAccount(infoStr);
    const Ptr<AttackOverNetInfo> attacker = infoStr2.empty() ? nullptr : SideState::ReadAccount(infoStr2);
    const bool targetLeft = GameConfige::_isClient;
    if (!forceInsNewTree) { // a repair comes in the middle of a turn, and is for the formation alone
        battle.Abilities()._ThisTurnTuZiDeathState = target->_hasTuziDeathThisAround;
        battle.Props()._forceInsProp = target->_forceInsProp == 1;
        battle.Taken().JuJiTimes(!targetLeft) = target->_JuJiTimes;
        SetBeastPower(!targetLeft, target->_beastPower);
        if (attacker) {
            SetBeastPower(targetLeft, attacker->_beastPower);
        }
        SideState::RemoveProps();
        battle.Abilities().CheckAnimation_NaMiGun();
        SideState::RemoveWeaponsInAir();
        SideState::SetShield(*target);
        TurnEnd::Forget(battle); // what hasn't shown here yet is in the record
    }
    for (const bool left : { true, false }) { // the right one last: the battle turns round the side built last
        const Ptr<AttackOverNetInfo>& record = left == targetLeft ? target : attacker;
        if (!record) {
            continue;
        }
        // Rebuilding comes before `SetLife`, which must reach the new parts and not the ones they
        // replace.
        if ((forceInsNewTree && record == target) || SideState::CheckNeedInstatiateNewTree(*record, left)) {
            InstatiateNewTree(*record, left);
        }
        SideState::SetLife(*record, left);
    }
}

// Tells the hit points that the recorded account of this turn leaves to a part, or nothing if they
// aren't known or mustn't be used yet.
std::optional<float> NetSync::LifeToCome(const ATKAndDamage& part)
{
    const int turn = Battle().Turns();
    // The turn is about to change, so the record of the old one no longer tells what is to come.
    if (turn < _serverTurn) {
        return std::nullopt;
    }
    // The record is parsed once per turn, by the first call in it; later calls read the map.
    if (std::exchange(_lifeTurn, turn) != turn) {
        _lifeToCome.clear();
        const auto entries = PlayerBattle::Instance()._rePlayBattleDataDic.Find(turn);
        Guarded("Replay", [&] {
            // Both halves go into one map, so an `ATKID` has to be unique across the two sides.
            for (const std::string& side : Text::Split(entries ? entries->Get(Account) : "", "&")) {
                const auto record = side.empty() ? MakePtr<AttackOverNetInfo>() : SideState::ReadAccount(side);
                for (const HpInfo& life : record->_hpInfoList) {
                    if (life.hp > 0 || life.dirDeath == 1) { // else it fell with others, by a hit before or without
                        _lifeToCome[life.atkID] = life.hp;
                    }
                }
            }
        });
    }
    const auto life = _lifeToCome.find(part.ATKID);
    // A recorded 0 is held back while the beast has yet to strike, since the blow may be the
    // beast's. A recorded 35 is given out either way.
    const bool known = life != _lifeToCome.end() && (life->second > 0 || !IsBeastToStrike());
    return known ? std::optional(life->second) : std::nullopt;
}

void NetSync::ReceiveReconnectionNetSet(std::string_view info)
{
    const Ptr<AttackOverNetInfo> record = SideState::ReadAccount(info);
    // `at` throws for a record without objects, before anything is changed; `CheckList` catches
    // and logs it.
    LogManager::Log("ReceiveReconnectionInfoPosID: {0}", record->_objList.at(0)._psoID);
    const bool left = !GameConfige::_isClient;
    const bool rebuilt = SideState::CheckNeedInstatiateNewTree(*record, left);
    if (rebuilt) {
        InstatiateNewTree(*record, left);
    }
    // Taken before `SetLife`, so that the loop below finds just the parts this record has felled.
    // A rebuilt side needs no such list, as its old parts are gone.
    ATKList living = rebuilt ? ATKList() : Battle().Parts(left);
    std::erase_if(living, [](const Ref<ATKAndDamage>& part) { return !part || part->Hp <= 0; });
    SideState::SetLife(*record, left);
    for (const Ref<ATKAndDamage>& part : living) {
        if (part->Hp <= 0) { // it fell while the line was down
            part->GetNode().SetLayer(Layers::Number("CannotSee"), true);
        }
    }
}

void NetSync::InstatiateNewTree(const AttackOverNetInfo& record, bool left)
{
    Battle().Builder().InstantiateTree(left ? FormationBuilder::LeftSide : FormationBuilder::RightSide);
    // Added to the list and not put in its place, because one account may rebuild both sides
    // before either is placed.
    _rebuiltPieces.insert(_rebuiltPieces.end(), record._objList.begin(), record._objList.end());
}

/// A new right side is turned round only after some frames, and would take its pieces' places along.
void NetSync::PlaceRebuiltPieces()
{
    // Until the builder has finished, the list stays filled, and that is what keeps `CheckList`
    // from going on.
    if (!_rebuiltPieces.empty() && !Battle().Builder().IsRebuilding()) {
        SideState::LetFallenGo();
        // The list is emptied before the call, so the queue can move on in the same pass of
        // `CheckList`.
        SideState::SetInfo(std::exchange(_rebuiltPieces, {}), false);
        SideState::StartAlike();
        for (const bool left : { true, false }) {
            for (const Ref<ATKAndDamage>& part : Battle().Parts(left)) {
                if (part && part->Hp > 0) {
                    part->CheckDisplayState(); // it was made whole
                }
            }
        }
    }
}
