/*
 * Closes a turn and opens the next. `CheckContinueDamage` lets the side that plays next suffer its
 * lasting damage, `IEContinueDamageAccountOver` waits until camera and strikes are done, and
 * `ContinueDamageAccountOver` settles the rest. In its middle `OnAttackOver` advances `turns`,
 * starts the left or right side's turn and passes on who shot last. Code before that point sees
 * the old turn and has to ask `NextTurn` for the coming side; code after it sees the new one. Even
 * turns belong to the left side, odd ones to the right.
 */
#include "battle/flow/GameManager.h"
#include "app/GameRoot.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/abilities/BeastBattleManager.h"
#include "battle/abilities/TurnAbilities.h"
#include "battle/ai/AITacticManager.h"
#include "battle/bosses/BalloonStage.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/BoardATKAndDamage.h"
#include "battle/field/StringATKAndDamage.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/flow/BattleTally.h"
#include "battle/modes/GameModes.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/FieldProps.h"
#include "battle/props/HuDun.h"
#include "battle/props/TakenProps.h"
#include "battle/rigging/FormationBuilder.h"
#include "battle/weapons/LiuXingHuoYuParent.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerTutorial.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "features/NewbeeFlagBit.h"
#include "services/AudioManager.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/modes/RescueTables.h"
#include "tables/social/TalkTables.h"
#include "tables/stages/StageTables.h"
#include "util/battle/Field.h"
#include "util/text/Language.h"

namespace {

/// What slides over the screen when the rules change: texts and a picture.
struct Banner {
    // Title and description are ids of language texts; the icon is the picture's name.
    int title;
    const char* icon;
    int description;
};

constexpr Banner kDamageGrows = { 360, "Damge_increase_3", 363 };
constexpr Banner kTwoLeft = { 316, "Damge_increase_2", 361 }, kOneLeft = { 317, "Damge_increase_1", 362 };
constexpr float kSkippedTurn = 1.5f; // seconds, when nobody of a side can attack

bool HasBalloons() { return GameModes::Current().balloons; }

Maybe<const DataStage> Stage() { return TableStage::Instance().GetData(static_cast<uint32_t>(GameConfige::stageID)); }

// 0 stands for no attacker, or one without a fighting part.
int IdOf(const Ref<Node>& attacker)
{
    const Maybe<ATKAndDamage> atk = attacker ? attacker->Get<ATKAndDamage>() : nullptr;
    return atk ? atk->GetObjRealID() : 0;
}

bool HasDialog(int turn) { return !TableDialog::Instance().GetFightingDialog(GameConfige::stageID, turn).empty(); }

void TellDialog(bool mine)
{
    auto param = MakePtr<EventDialogParam>();
    param->isMyDialog = mine;
    Tell(EID_FightingDialog, param);
}

/// The description may have a place for a factor.
void TellBanner(const Banner& banner, float factor = 0)
{
    auto param = MakePtr<EventPlayBattleEvent>();
    param->content = Util::GetLanguageStr(banner.title);
    param->iconName = banner.icon;
    param->des = Format(Util::GetLanguageStr(banner.description), factor);
    Tell(EID_PlayBattleEvent, param);
}

/// New players learn in their first opponents' turns that they can talk.
void TellAboutTalk(int turn, int talkTurn)
{
    constexpr int kNewPlayer = 7;
    const bool ranked = GameConfige::_gameType == GameType::Rank || GameConfige::_gameType == GameType::Relex;
    // The turn must match exactly, so the hint comes at most on one turn of a battle. Callers pass
    // 3 for a player on the left and 2 for one on the right, each a turn of the opponent.
    if (turn == talkTurn && ranked && !GameConfige::isReplay() && PlayerLevel::Instance().Level <= kNewPlayer
        && !PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::BattleSendTalk)) {
        auto param = MakePtr<EventParamBattleTalk>();
        param->content = "点击你的头像，可以发消息哦~";
        Tell(EID_ShowBattleMyAutoTalk, param);
    }
}

}

// --- lasting damage

/// Mostly the other side's. Who has lost his partner in a co-op fight has every turn.
int GameManager::NextTurn() const
{
    // Only foretells the turn; `AdvanceTurn` makes it real. Both have to agree, or the lasting
    // damage would hit a side other than the one that plays next.
    const GameMode& mode = GameModes::Current();
    return mode.versus && !mode.war ? _nextGoToTurn : turns + 1;
}

/// The side that plays next, each object once. In the stages of bosses and balloons only what belongs to the animals
/// counts, and those stand in their list twice.
NodeList GameManager::SufferingObjects()
{
    const bool left = NextTurn() % 2 == 0;
    if (left || (!HasBalloons() && GameConfige::_gameType != GameType::Stage_Boss)) {
        // Drops empty nodes from the battle's own list, then returns a copy, so the caller's loop
        // isn't disturbed when the list changes.
        std::erase_if(Objects(left), [](const Ref<Node>& node) { return !node; });
        return Objects(left);
    }
    NodeList objects = _rightAnimalList;
    std::erase_if(objects, [](const Ref<Node>& node) { return !node; });
    if (!HasBalloons()) {
        // Iterates over a copy because `add` appends to `objects`, which could invalidate the
        // loop's iterators.
        for (const Ref<Node>& animal : NodeList(objects)) {
            const Maybe<Node> parent = animal->Parent();
            const auto add = [&](const Maybe<ATKAndDamage>& atk) {
                if (atk) {
                    objects.push_back(atk->GetNode());
                }
            };
            if (parent) {
                add(parent->GetBelow<StringATKAndDamage>());
                add(parent->GetBelow<BoardATKAndDamage>());
                add(parent->GetBelow<knotATKAndDamage>());
            }
        }
    }
    // Keeps the first of each. An animal A listed twice with one string S gives A, A, S, S and
    // ends as A, S; otherwise both would suffer twice in a turn.
    NodeList once;
    for (const Ref<Node>& object : objects) {
        if (std::ranges::count(once, object) == 0) {
            once.push_back(object);
        }
    }
    return once;
}

void GameManager::CheckContinueDamage()
{
    CountAnimals(); // the other client's account may just have told who fell
    const NodeList objects = SufferingObjects();
    // `turns` hasn't advanced yet, so the side is worked out from `NextTurn`, as in
    // `SufferingObjects`.
    _taken->CheckAnimation_TianQian(Parts(NextTurn() % 2 == 0));
    for (const Ref<Node>& object : objects) {
        for (const Ref<ATKAndDamage>& atk : object->AllBelow<ATKAndDamage>()) {
            // Tested right before each part's turn, since damage dealt earlier in this loop may
            // have killed it.
            if (atk->Hp > 0) {
                atk->CheckContinueDamage();
            }
        }
    }
    _taken->CheckAnimation_LongBaoBao(objects);
    _taken->CheckAnimation_MiHuan(objects);
}

Routine GameManager::IEContinueDamageAccountOver()
{
    const auto looks = static_cast<float>(CameraManager::Instance()._lookAtList.size());
    // Three looks at 1.5 seconds each would wait 4.5 seconds.
    co_await Seconds(GameDefines::_lookAtMonsTime * looks);
    while (!CameraManager::Instance()._lookAtList.empty()) { // a look ends with a frame, so many take longer
        co_await NextFrame();
    }
    // Takes the strikes out of the shared list first: each is awaited once, and one added
    // meanwhile can't upset the loop.
    for (const RoutineHandle& strike : std::exchange(_taken->strikes, {})) {
        co_await Ended(strike);
    }
    ContinueDamageAccountOver();
}

void GameManager::ContinueDamageAccountOver()
{
    _abilities->CheckAnimation_NaMiGun();
    CheckProp();
    CheckAphla();
    // The turn changes here. What stands above still works on the old turn; the rabbits below
    // compare their `DeathTurn` with the new one and would find nothing if they came earlier.
    OnAttackOver();
    AITacticManager::Instance().ResetAttacker();
    _props->CheckInstantiateProp();
    AITurnChangeSend();
    _abilities->CheckTuziAnimaltion();
    CheckTianZhaoShenYu();
    TellATKObjTurnsOver();
    CameraManager::Instance()._bulletTime = 0;
    CameraManager::Instance()._lockWeaponFlyCam = true;
    GameRoot::SetTimeScale(1);
    if (!IsLocalTurn()) { // the turn that has ended was the player's
        // `HandOnWeapons` has already moved the shooter to `_lastLastAttacker`, so `_lastAttacker`
        // is empty by now. This comes before `CloseCounters`, which closes the tally's turn.
        _tally->AddMutiKillDic(IdOf(_lastLastAttacker));
    }
    _bossStage->GuildBossAttackList.clear();
    CloseCounters();
    // The rest concerns stages only: their score and the tutorial's talk.
    if (GameConfige::_isPVP()) {
        return;
    }
    if (!IsOver()) {
        Tell(EID_UpdateStageScore);
    }
    if (GameConfige::_stageType() == StageType::Tutorial) {
        Tell(EID_CheckTutotialTalk);
        if (GameConfige::stageID == GameDefines::_newbeeStageStartID + 2) {
            auto param = MakePtr<EventAddTutorialTalk>();
            param->type = TutorialStageTalkType::第三关每回合结束;
            Tell(EID_AddTutotialTalk, param);
        }
    }
}

void GameManager::CloseCounters()
{
    // The tally counts from the local player's view, so left and right are swapped for a player on
    // the right.
    const int own = IsLocalLeft() ? LeftAliveAnimalCount : RightAliveAnimalCount;
    const int others = IsLocalLeft() ? RightAliveAnimalCount : LeftAliveAnimalCount;
    _tally->CloseTurn(own, others);
    _sumDamageThisTurn = 0;
    _taken->CountAiming();
    if (GameConfige::_gameType == GameType::P2VE) {
        P2VEBattleManager& coop = P2VEBattleManager::Instance();
        // The best has to be taken before the turn's sum is cleared: with a best of 300 and a turn
        // of 450 it becomes 450, and the sum starts again at 0.
        coop.P2VEMaxOneTurnDamage = std::max(coop.P2VEMaxOneTurnDamage, coop.P2VETurnDamage);
        coop.P2VETurnDamage = 0;
    }
    _canAnimalsLaugh = true;
}

void GameManager::ClearAllContinueDamage()
{
    // Stops only the rain under these two nodes, one for each side; either may be absent. Lasting
    // damage held by the parts themselves is not touched.
    for (const std::string_view name : { "BattleRoot/LiuXingHuoYu_L", "BattleRoot/LiuXingHuoYu_R" }) {
        const Maybe<Node> node = World::Instance().Find(name);
        if (const Maybe<LiuXingHuoYuParent> rain = node ? node->Get<LiuXingHuoYuParent>() : nullptr) {
            rain->StopShot();
        }
    }
}

void GameManager::TellATKObjTurnsOver()
{
    for (const bool left : { true, false }) {
        for (const Ref<Node>& object : Objects(left)) {
            // Both sides are told, not just the one whose turn ended, and parts without `Hp` too.
            for (const Ref<ATKAndDamage>& atk : object ? object->AllBelow<ATKAndDamage>() : ATKList()) {
                atk->OnTurnsOver();
            }
        }
    }
}

// --- the turn goes on

void GameManager::OnAttackOver()
{
    Tell(EID_CheckCloseNewbeeCangshu);
    CheckAITalk();
    --_AILeiDianCd;
    _isWeaponAttackedSth = false;
    CameraManager::Instance().SetWaitForInputSize(100);
    AudioManager::Instance().play(AudioFile::Potato_BeAttacked);
    // From here on `IsLeftToMove` means the side that begins.
    AdvanceTurn();
    // Set to 2, the shield lasts through one more turn end (2 to 1) and goes at the next (1 to 0).
    // At 0 the first test stops the countdown, so it never falls below.
    if (_chaiQuanHuDunTurns > 0 && --_chaiQuanHuDunTurns == 0) {
        if (const Maybe<HuDun> shield = _chaiQuanHuDun ? _chaiQuanHuDun->Get<HuDun>() : nullptr) {
            shield->ShowOff();
        }
    }
    MakeAllSolid();
    const GameMode& mode = GameModes::Current();
    if (turns == GameDefines::AddDamageTurns && mode.damageGrows) {
        TellBanner(kDamageGrows, GameDefines::AddDamageCOE);
    }
    if (IsLeftToMove()) {
        StartLeftTurn();
    } else {
        StartRightTurn();
    }
    // A mode needn't have this hook. It runs after the side has been started, so it finds that
    // turn's game state, and not at all once the battle is over.
    if (mode.onNextTurn && !IsOver()) {
        mode.onNextTurn(*this);
    }
    // Needs the new side to move, and clears `_lastAttacker`; abilities that ask who has shot must
    // be finished by now.
    HandOnWeapons();
    curTurnHitDic.Clear();
    _abilities->XueYueParticelList.clear();
    BeastBattleManager::Instance().OnTurnStartAddPower();
}

/// Some weapons make what they meet passable for the rest of their turn.
void GameManager::MakeAllSolid()
{
    for (const bool left : { false, true }) {
        for (const Ref<Node>& object : Objects(left)) {
            if (object) {
                FormationBuilder::MakeSolid(*object);
            }
        }
    }
    if (HasBalloons()) {
        for (const Ref<Node>& balloon : _balloons->All()) {
            // A balloon's collider belongs to its child, not to the listed node.
            if (const Maybe<Node> body = balloon ? balloon->Find("Balloon") : nullptr) {
                FormationBuilder::MakeSolid(*body);
            }
        }
    }
}

// Asking uses the buff up: one entry is removed for each true answer, so a buff held twice works
// twice.
bool GameManager::UseRescueBuff(RescueBuffType buff)
{
    const auto found = std::ranges::find(rescueModeBuffList, static_cast<int>(buff));
    if (found == rescueModeBuffList.end()) {
        return false;
    }
    rescueModeBuffList.erase(found);
    return true;
}

void GameManager::AdvanceTurn()
{
    const GameMode& mode = GameModes::Current();
    turns = NextTurn();
    if (mode.versus && !mode.war) {
        // Time lost to the network shortens the turn. With 30 seconds a turn, 35 over the net and
        // a delay of 10, 25 remain; a delay of 2 leaves the full 30. The reset to -1 likewise
        // leaves the full time if no delay is measured.
        _inputTimer = std::min(GameDefines::_turnTime, GameDefines::_netTurnTime - _netDelayTimer);
        _netDelayTimer = -1;
        return;
    }
    if (UseRescueBuff(RescueBuffType::Blizzard)) {
        // Overrides the number just set. 0 is even, so the left side plays.
        turns = 0; // what fell before the first shot doesn't count
    }
    if (!GameConfige::IsPVEStage()) {
        _inputTimer = GameDefines::_turnTime;
    } else if (const Maybe<const DataStage> stage = Stage()) {
        // Without a stage record the timer keeps its value.
        _inputTimer = static_cast<float>(stage->waitCD);
    }
    _props->Remove();
}

void GameManager::StartRightTurn()
{
    constexpr float kBalloonTurn = 3;
    _taken->SpendSniperShot(true);
    _taken->CountInvisibility(false);
    // No animal shoots for the right side here: the balloons fly on and the turn is over after a
    // fixed time.
    if (HasBalloons()) {
        SetGameState(GameState::WaitingForRightInput);
        _balloons->FlyOn();
        _balloons->CheckHasBalloonInBattle();
        Start(IEClientTurnOver(kBalloonTurn));
        return;
    }
    if (CheckCanAttack(_rightAnimalList)) {
        LetRightPlay();
        AnnounceLastAnimals(false);
    } else if (GameConfige::stageID == GameDefines::PeakFightStageId && turns == 3) {
        TellDialog(false);
        // Reached only when nobody on the right can attack. Unlike the last branch, it doesn't
        // start the routine that ends the turn.
        SetGameState(GameState::Null);
    } else {
        Start(IEClientTurnOver(kSkippedTurn));
    }
}

void GameManager::LetRightPlay()
{
    if (!IsLocalLeft()) {
        // A dialog takes the place of the "your turn" notice, as in `StartLeftTurn`.
        if (HasDialog(turns)) {
            TellDialog(true);
        } else {
            Tell(EID_PlayYourTurn);
        }
        SetGameState(GameState::WaitingForRightInput);
        return;
    }
    constexpr int kLastBossMove = 18;
    // The boss moves up to and including turn 18; after that the right side gets an ordinary turn.
    if (GameConfige::_gameType == GameType::Stage_Boss && turns <= kLastBossMove) {
        _bossStage->StartMove();
    } else {
        SetGameState(GameState::WaitingForRightInput);
    }
    if (HasDialog(turns)) {
        TellDialog(false);
    }
    TellAboutTalk(turns, 3);
}

void GameManager::StartLeftTurn()
{
    _taken->SpendSniperShot(false);
    if (CheckCanAttack(_leftAnimalList)) {
        // On this turn of the second tutorial stage all notices are left out, but the left side
        // still gets its input state.
        const bool lessonEnds = GameConfige::stageID == GameDefines::_newbeeStageStartID + 1 && turns == 20;
        // The order decides which single notice is shown: the talk hint for a player on the right,
        // then the magic of one special stage, then a dialog, and "your turn" only when none of
        // these applies.
        if (!lessonEnds && !IsLocalLeft()) {
            TellAboutTalk(turns, 2);
        } else if (!lessonEnds && GameConfige::stageID == GameDefines::PeakFightStageId && turns == 2) {
            Tell(EID_FightingMagic);
        } else if (!lessonEnds && HasDialog(turns)) {
            TellDialog(true);
        } else if (!lessonEnds) {
            Tell(EID_PlayYourTurn);
        }
        SetGameState(GameState::WaitingForLeftInput);
        AnnounceLastAnimals(true);
    } else {
        Start(IEClientTurnOver(kSkippedTurn));
    }
    _taken->CountInvisibility(true);
}

void GameManager::AnnounceLastAnimals(bool left)
{
    const int first = left ? currentGameLeftMinAniCount : currentGameRightMinAniCount;
    // Only the right side adds `_stageInitDeathAnimal`: one alive and one from the start count as
    // two and give the banner for two.
    const int rest = left ? LeftAliveAnimalCount : RightAliveAnimalCount + _stageInitDeathAnimal;
    constexpr int kFull = 6; // bosses and small stages begin with fewer
    if (first >= kFull && (rest == 1 || rest == 2)) {
        constexpr int kTwoGlow = 144, kOneGlows = 145; // effects
        TellBanner(rest == 2 ? kTwoLeft : kOneLeft);
        CheckSaiYaEff(Animals(left), rest == 2 ? kTwoGlow : kOneGlows);
    }
}

/// The side that plays next knows who shot last.
void GameManager::HandOnWeapons()
{
    const Maybe<AnimalATKAndDamage> attacker = _lastAttacker ? _lastAttacker->Get<AnimalATKAndDamage>() : nullptr;
    // Without an attacker the loop has nothing to do, but the handover below still takes place.
    for (const Ref<Node>& node : attacker ? Animals(IsLeftToMove()) : NodeList()) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (!animal) {
            continue;
        }
        if (Animals::Of(animal->GetObjTypeID(false)) == Species::Chinchilla) { // uses the last weapon it saw
            animal->SetWeaponID(_lastWeaponID);
            ++animal->升星特性触发次数;
        }
        animal->WeaponTarget = attacker->GetBodyTrans();
    }
    // Copied before it is cleared. When nobody has shot, the empty value is passed on too, and
    // `IdOf` then makes 0 of it.
    _lastLastAttacker = _lastAttacker;
    _lastAttacker = nullptr;
}
