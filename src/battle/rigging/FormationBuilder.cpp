/*
 * Chooses the formation of each side and turns both into hanging battle objects. InstantiateTree
 * does this in one go and can also rebuild a single side, while DelayInstantiateTree spreads the
 * opening over several frames. Both build the parts, flatten the hierarchy, join the knots, number
 * the parts and list the objects; the order matters because later steps read layers, places and
 * ids set by earlier ones. PlayerBattle holds the chosen formations, and the battle manager holds
 * the lists of parts and objects. Afterwards FinishRebuilding completes a one-sided rebuild over
 * several calls, and CheckMass balances the boards on request.
 */
#include "battle/rigging/FormationBuilder.h"

#include "battle/Shorthand.h"
#include "battle/bosses/BalloonStage.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/modes/P2VEBattleManager.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerUnits.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "features/BeastInfo.h"
#include "features/guild/GVGManager.h"
#include "features/modes/P2VEData.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "features/role/LeadManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "tables/modes/TrialTables.h"
#include "tables/modes/WorldBossTables.h"
#include "tables/stages/StageLayoutTables.h"
#include "tables/stages/StageTables.h"
#include "util/battle/Field.h"
#include "util/room/FormationJson.h"

namespace {

/// What one side brings into the battle.
struct Side {
    Ptr<FormationData> formation;
    int level = 0;
    int clothes = 0;
    int title = 0;
    float inhibit = 0;
    float addHurt = 0;
    float reduceHurt = 0;
};

Side Own()
{
    Side own;
    int team = 1;
    if (GameConfige::_gameType == GameType::GVG) {
        own.formation = GVGManager::Instance().gvgBattleInfo.myFormation;
        team = GVGManager::Instance().gvgBattleInfo.teamId;
    }
    // The bonus lookups below dereference the formation, so this fallback has to come first.
    if (!own.formation) {
        own.formation = PlayerUnits::Instance().GetPlayerBattleFormation();
    }
    own.level = PlayerLevel::Instance().Level;
    own.clothes = LeadManager::Instance().currentClothesId;
    own.title = LeadManager::Instance().currentTitleId;
    own.inhibit = GVGManager::Instance().GetInhibitValue(*own.formation, team);
    const GVGManager::BattleBonus bonus = GVGManager::Instance().GetBattleAddOrReduce(*own.formation);
    own.addHurt = bonus.add;
    own.reduceHurt = bonus.reduce;
    return own;
}

Side Enemy()
{
    const PlayerBattle& player = PlayerBattle::Instance();
    // Filled by position: the values must stay in the order of Side's members, since two swapped
    // ints would still compile.
    return { player.enemyFormation, player.enemyLevel, player.enemyClothesId, player.enemyTitleId,
        player.enemyInhibitValue, player.enemyBattleAddHurt, player.enemyBattleReduceHurt };
}

void SetLeft(const Side& side)
{
    PlayerBattle& player = PlayerBattle::Instance();
    player._leftFormation = side.formation;
    player._leftLevel = side.level;
    player._leftClothesId = side.clothes;
    player._leftTitleId = side.title;
    player._leftInhibitValue = side.inhibit;
    player._leftBattleAddHurt = side.addHurt;
    player._leftBattleReduceHurt = side.reduceHurt;
}

void SetRight(const Side& side)
{
    PlayerBattle& player = PlayerBattle::Instance();
    player._rightFormation = side.formation;
    player._rightLevel = side.level;
    player._rightClothesId = side.clothes;
    player._rightTitleId = side.title;
    player._rightInhibitValue = side.inhibit;
    player._rightBattleAddHurt = side.addHurt;
    player._rightBattleReduceHurt = side.reduceHurt;
}

template <class Row> Maybe<const Row> UnitRowOf(const BaseTableReader<Row>& table, int id)
{
    return table.GetData(static_cast<uint32_t>(id));
}

/// The row of the tree-stage table that a tower's floor or a stage plays.
Maybe<const DataStage_tree> TreeStage()
{
    if (GameConfige::_gameType != GameType::Stage_Trial_Tower) {
        return UnitRowOf(TableStage_tree::Instance(), GameConfige::_analysisStageID);
    }
    // A tower floor goes through two tables: the current battle id finds the trial row, and its
    // monster_ID names the tree stage. A missing row in either gives null.
    const Maybe<const DataTrial> trial
        = UnitRowOf(TableTrial::Instance(), TrialTowerManager::Instance().CurrentBatttleID);
    return trial ? UnitRowOf(TableStage_tree::Instance(), trial->monster_ID) : nullptr;
}

// The animal at place 1 speaks for the whole formation; without one the level is 0.
int FirstAnimalLevel(const FormationData& formation)
{
    const Maybe<const Ptr<NewActorData>> first = formation.actorsDic.Find(1);
    return first ? (*first)->level : 0;
}

/// One animal that was met on the rescue map fights as a hero.
void MakeRescueHero()
{
    constexpr int kHeroEvent = 10;
    const RescueModeManager& rescue = RescueModeManager::Instance();
    if (!rescue.currentInfo || rescue.currentInfo->eventId != kHeroEvent) {
        return;
    }
    const std::vector<std::string_view> parts = Text::SplitViews(rescue.currentInfo->extraParam, ';');
    // The position is the second field: "7;3" gives 3. With a single field, or no number in the
    // second, no animal is changed.
    const std::optional<int> position = parts.size() > 1 ? ParseNumber<int>(parts[1]) : std::nullopt;
    for (const auto& [place, animal] : PlayerBattle::Instance().enemyFormation->actorsDic) {
        if (position && animal->posId == *position) {
            // Running this again gives the same type, since the remainder removes the offset
            // before it is added.
            animal->typeId = animal->typeId % kHeroOffset + 2 * kHeroOffset;
            return;
        }
    }
}

/// Beasts fight without what their levels give, or not at all.
void WeakenBeasts(FormationData& formation)
{
    const GameType mode = GameConfige::_gameType;
    const bool friendly = mode == GameType::FriendBattle || mode == GameType::FairBattle;
    // In the two friendly modes an empty treasureSkillList removes the beasts. With a filled one,
    // and in arcade, they stay but drop to level 1. Other modes leave them alone.
    if (friendly && formation.treasureSkillList.empty()) {
        formation.beastSkillDic.Clear();
    } else if (friendly || mode == GameType::Arcade) {
        for (const auto& [slot, beast] : formation.beastSkillDic) {
            beast->level = 1;
        }
    }
}

/// Where the formations hang.
constexpr Vec2 leftInitPos { 3.8927f, 21.02f }, rightInitPos { 52.1872f, 21.02f };

/// Whoever remembers the old animal means the new one from here on.
void Succeed(AnimalATKAndDamage& old, AnimalATKAndDamage& fresh)
{
    const auto pass = [](auto& memory, auto& from, auto& to) {
        if (memory == &from) {
            memory = to;
        }
    };
    GameManager& battle = Battle();
    pass(battle._lastAttacker, old.GetNode(), fresh.GetNode());
    pass(battle._lastLastAttacker, old.GetNode(), fresh.GetNode());
    if (!P2VEBattleManager::IsEmpty()) {
        pass(P2VEBattleManager::Instance().turnAttacker, old.GetNode(), fresh.GetNode());
        pass(P2VEBattleManager::Instance().lastLeftAttacker, old, fresh);
        pass(P2VEBattleManager::Instance().lastRightAttacker, old, fresh);
    }
    // Both sides are searched, as an animal of either may be aiming at the replaced one. These
    // targets are compared with the body, where the attackers above are compared with the node.
    for (const bool left : { true, false }) {
        for (const Ref<Node>& node : battle.Animals(left)) {
            if (const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr) {
                pass(animal->WeaponTarget, old.GetBodyTrans(), fresh.GetBodyTrans());
                pass(animal->ForceAttackTarget, old.GetBodyTrans(), fresh.GetBodyTrans());
            }
        }
    }
}

}

// --- choosing the formations

void FormationBuilder::ChooseFormations()
{
    PlayerBattle& player = PlayerBattle::Instance();
    // The local player can be on either side, so own and enemy data are dealt out by IsLocalLeft.
    SetLeft(GameManager::IsLocalLeft() ? Own() : Enemy());
    SetRight(GameManager::IsLocalLeft() ? Enemy() : Own());
    if (!GameConfige::_isPVP()) {
        ChooseStageFormations();
    }
    player._rePlayBattleDataDic.Clear();
    player._rePlayKey = GameConfige::BattleKey();
    // Comes last so that formations put in by a stage are weakened too. Neither may be null by
    // now.
    for (const Ptr<FormationData>& formation : { player._leftFormation, player._rightFormation }) {
        WeakenBeasts(*formation);
    }
}

// Outside PVP the right side belongs to the stage. It starts as an empty formation with the
// stage's level, or 0 without a row, and each case replaces what its mode needs.
void FormationBuilder::ChooseStageFormations()
{
    PlayerBattle& player = PlayerBattle::Instance();
    const Maybe<const DataStage> stage = UnitRowOf(TableStage::Instance(), GameConfige::stageID);
    player._rightFormation = MakePtr<FormationData>();
    player._rightLevel = stage ? stage->stage_level : 0;
    switch (GameConfige::_gameType) {
    case GameType::Stage_tree:
        player._rightFormation = Util::GetJosnToFormationData(TreeStage()->right_formation);
        stageLevel = FirstAnimalLevel(*player._rightFormation);
        // A playerFormation of "null" keeps the formation chosen before; any other text gives the
        // left side a fixed one.
        if (stage && stage->playerFormation != "null") {
            player._leftFormation = Util::GetJosnToFormationData(stage->playerFormation);
        }
        break;
    case GameType::World_Boss:
        player._rightLevel = PlayerLevel::Instance().Level;
        player._rightFormation = Util::GetJosnToFormationData(
            UnitRowOf(TableWorldBossStage::Instance(), GameConfige::WorldBossStageID)->formation);
        break;
    case GameType::Stage_Trial_Tower:
        player._rightLevel = PlayerLevel::Instance().Level;
        if (const Maybe<const DataStage_tree> floor = TreeStage()) {
            player._rightFormation = Util::GetJosnToFormationData(floor->right_formation);
            stageLevel = FirstAnimalLevel(*player._rightFormation);
        }
        break;
    case GameType::Stage_Rescue:
        player._rightLevel = PlayerLevel::Instance().Level;
        player._leftFormation = RescueModeManager::Instance().GetRescueFormation();
        // Changes enemyFormation in place, and the right side takes that same formation next.
        MakeRescueHero();
        player._rightFormation = player.enemyFormation;
        stageLevel = FirstAnimalLevel(*player._rightFormation);
        break;
    // The formation stays empty here: InstantiateRight builds a guild boss or balloons for these
    // modes.
    case GameType::Stage_Boss:
    case GameType::Stage_Daily:
        player._rightLevel = PlayerLevel::Instance().Level;
        break;
    default:
        break;
    }
}

// --- building

void FormationBuilder::BeginBothSides()
{
    // A replay uses the formations that PlayerBattle already holds.
    if (!GameConfige::isReplay()) {
        ChooseFormations();
    }
    PlayerBattle& player = PlayerBattle::Instance();
    player._leftAverageLevel = -1;
    player._rightAverageLevel = -1;
    Battle().Check英雄乱斗();
    Battle().PartList(true).clear();
    Battle().PartList(false).clear();
    allBoardMassManageList_.clear();
}

// The root goes back to a scale of 1 first, because the layout's lengths are unscaled and a right
// root may still be mirrored from an earlier rebuild. FindParent runs while the parts are still
// nested, before Flatten takes the nesting apart.
void FormationBuilder::BuildSide(bool left, ATKList& parts)
{
    (left ? Battle()._leftRoot : Battle()._rightRoot)->SetScale(1);
    if (left) {
        InstantiateLeft(parts);
    } else {
        InstantiateRight(parts);
    }
    for (const Ref<ATKAndDamage>& atk : parts) {
        atk->FindParent();
    }
}

// BothSides starts a battle; LeftSide or RightSide replaces one side of a running one. A rebuild
// collects its parts in a separate list, so that the old ones stay in the battle's list until
// TakeOver has matched them.
void FormationBuilder::InstantiateTree(int state)
{
    if (state == BothSides) {
        BeginBothSides();
    }
    // Emptied on each call, so that what stood before isn't flattened, numbered or listed again.
    allAnchoredJoint2DList_.clear();
    allObjIndexList_.clear();
    ATKList fresh;
    for (const bool left : { true, false }) {
        if (state != (left ? RightSide : LeftSide)) {
            BuildSide(left, state != BothSides ? fresh : Battle().PartList(left));
        }
    }
    // NumberParts needs the flat hierarchy, TakeOver matches by the ids it gives, and ListObjects
    // appends to lists that TakeOver has first rid of dead entries.
    JoinKnots();
    Flatten();
    NumberParts();
    if (state != BothSides) {
        TakeOver(state == LeftSide, std::move(fresh));
    }
    ListObjects();
    for (const bool left : { true, false }) {
        if (state != (left ? RightSide : LeftSide)) {
            FinishSide(left, state == BothSides);
            Node& root = left ? *Battle()._leftRoot : *Battle()._rightRoot;
            root.SetScale(root.Scale() * GameDefines::WorldSizeCoe);
        }
    }
    CheckMassInFixed = true;
}

// Opens a battle with five frame breaks, so that the work doesn't fall into a single frame.
// OPEN_COMPONENT and READY are set at the very end, once both sides have been initialised.
Routine FormationBuilder::DelayInstantiateTree()
{
    BeginBothSides();
    allAnchoredJoint2DList_.clear();
    allObjIndexList_.clear();
    for (const bool left : { false, true }) {
        ATKList& parts = Battle().PartList(left);
        BuildSide(left, parts);
        // The second pass also meets the right side's objects again, which at most gives them the
        // parent they already have.
        Flatten();
        (left ? Battle()._leftRoot : Battle()._rightRoot)->SetScale(GameDefines::WorldSizeCoe);
        for (const Ref<ATKAndDamage>& atk : parts) {
            atk->InitialHp = atk->_lastHp = atk->Hp; // nothing to notice until `Init`
        }
    }
    JoinKnots();
    co_await NextFrame();
    co_await NextFrame();
    NumberParts();
    co_await NextFrame();
    ListObjects();
    co_await NextFrame();
    FinishSide(true, true);
    co_await NextFrame();
    FinishSide(false, true);
    CheckMassInFixed = true;
    Battle().BeginOpening();
    Battle().OPEN_COMPONENT = true;
    Battle().READY = true;
}

// A P2VE battle with a SubPlayerID below 1 builds nothing here. Balloon, daily and boss stages
// hand over to their own builders and return before the tower rule and the stage buffs.
void FormationBuilder::InstantiateRight(ATKList& atkList)
{
    const GameType mode = GameConfige::_gameType;
    if (mode == GameType::P2VE && P2VEData::Instance().SubPlayerID() < 1) {
        return;
    }
    if (mode == GameType::Stage_balloon || mode == GameType::Stage_Daily) {
        Battle().Balloons().InstantiateBalloons(atkList);
        return;
    }
    if (mode == GameType::Stage_Boss) {
        Battle().GuildBoss().InstantiateGuildBoss(atkList);
        return;
    }
    HangFormation(false, atkList);
    if (mode == GameType::Stage_Trial_Tower) {
        constexpr float kUsual = 3;
        const BattleSpecialType rule = GameConfige::battleSpecialType;
        // For rules in this range battleSpecialParam is a percentage and no damage rate, so they
        // get the usual 3. Outside it a param of 5 gives 5, while 0 or less gives 3. The test
        // relies on the order of the enum's values.
        const bool isPercentage
            = rule >= BattleSpecialType::每回合敌人伤害增加 && rule <= BattleSpecialType::敌人绳子减伤;
        const float own = isPercentage ? 0 : GameConfige::battleSpecialParam;
        GameDefines::TowerModeDamageRate = own > 0 ? own : kUsual;
    }
    if (mode == GameType::Stage_tree || mode == GameType::Stage_Trial_Tower) {
        if (const Maybe<const DataStage_tree> stage = TreeStage()) {
            AddStageBuffs(stage->buffStr, atkList);
        }
    }
}

/// "position,buff,value;…"
void FormationBuilder::AddStageBuffs(std::string_view text, const ATKList& parts)
{
    constexpr int kAlways = std::numeric_limits<int>::max();
    for (const std::string_view entry : Text::SplitViews(text, ';')) {
        const std::vector<std::string_view> cells = Text::SplitViews(entry, ',');
        // Skips incomplete entries, such as an empty one after a closing semicolon.
        if (cells.size() < 3) {
            continue;
        }
        const int value = NumberOr(cells[2]);
        ContinueDamageInfo info;
        info._buffType = static_cast<BuffType>(NumberOr(cells[1]));
        // The value is a count for the first two buffs. For the last two it is the amount, and
        // their count is set to the largest int. Any other buff skips the whole entry, as continue
        // belongs to the loop around the switch.
        switch (info._buffType) {
        case BuffType::反弹:
            info._damageCounts = value;
            info._waitTurns = 1;
            break;
        case BuffType::睡眠:
            info._damageCounts = value;
            break;
        case BuffType::不死:
        case BuffType::修理:
            info._damage = value;
            info._damageCounts = kAlways;
            info._waitTurns = info._buffType == BuffType::修理 ? 1 : 0;
            break;
        default:
            continue;
        }
        for (const Ref<ATKAndDamage>& atk : parts) {
            auto* animal = dynamic_cast<AnimalATKAndDamage*>(atk.Get());
            // The position is compared without the shift of the left side, which fits because
            // InstantiateRight passes only the right side's parts.
            if (animal && animal->GetObjIndex().posID == NumberOr(cells[0])) {
                animal->AddContinueDamage(info);
            }
        }
    }
}

/// A knot carries what both halves of its board carry.
void FormationBuilder::JoinKnots()
{
    for (const Ref<BoardMassManage>& board : allBoardMassManageList_) {
        const auto childrenOf
            = [&](std::string_view name) { return board->GetNode().Find(name)->Get<ATKAndDamage>()->_ChildrenList; };
        // With a and b on the left half and b and c on the right, the knot gets a, b and c. The
        // lambda returns a copy, so the halves keep their own lists.
        NodeList all = childrenOf("woodL");
        for (const Ref<Node>& node : childrenOf("woodR")) {
            if (std::find(all.begin(), all.end(), node) == all.end()) {
                all.push_back(node);
            }
        }
        board->GetNode().Find("woodM")->Get<ATKAndDamage>()->_ChildrenList = std::move(all);
    }
}

/// Ropes, boards and animals hang side by side below their root: only joints hold them from here on.
void FormationBuilder::Flatten()
{
    const GameType mode = GameConfige::_gameType;
    // These modes don't hang a formation on the right, so objects there keep the parent their
    // builder gave them.
    const bool rightStays
        = mode == GameType::Stage_balloon || mode == GameType::Stage_Boss || mode == GameType::Stage_Daily;
    const int leftLayer = Layers::Number("Left");
    for (const Ref<ObjIndex>& index : allObjIndexList_) {
        Node& node = index->GetNode();
        const bool left = node.Layer() == leftLayer;
        if (left || !rightStays) {
            node.SetParent(left ? Battle()._leftRoot.Get() : Battle()._rightRoot.Get());
        }
    }
}

void FormationBuilder::NumberParts()
{
    for (const Ref<ObjIndex>& index : allObjIndexList_) {
        int number = 0;
        for (const Ref<ATKAndDamage>& atk : index->GetNode().AllBelow<ATKAndDamage>(false)) {
            // The first part at place 5 on the left gets 105 * 1000 = 105000, the next 105001; on
            // the right they start at 5000. TakeOver relies on a rebuilt part getting the id of
            // its predecessor. Without Flatten before this, the search below a rope would also
            // reach the board and animals hanging from it.
            atk->ATKID = number++ + index->posID * 1000;
            atk->InitRandom();
            atk->RefreshAbilityCounter();
        }
    }
}

void FormationBuilder::TakeOver(bool left, ATKList fresh)
{
    const ATKList old = Battle().Parts(left);
    for (const Ref<ATKAndDamage>& atk : fresh) {
        const auto former = std::find_if(
            old.begin(), old.end(), [&](const Ref<ATKAndDamage>& o) { return o && o->ATKID == atk->ATKID; });
        if (former != old.end()) {
            // Init runs before CopyATK, so that the state copied from the predecessor has the last
            // word.
            atk->Init();
            atk->CopyATK(**former, *atk);
            auto* before = dynamic_cast<AnimalATKAndDamage*>(former->Get());
            auto* now = dynamic_cast<AnimalATKAndDamage*>(atk.Get());
            if (before && now) {
                Succeed(*before, *now);
            }
        }
    }
    // The old parts go only now, because CopyATK and Succeed still had to read them.
    for (const Ref<ATKAndDamage>& atk : old) {
        if (atk) {
            atk->DestroyItem();
        }
    }
    Battle().PartList(left) = std::move(fresh);
    const auto gone = [](const Ref<Node>& node) { return !node; };
    // Drops entries whose node is gone; ListObjects adds the new ones afterwards.
    std::erase_if(Battle().Objects(left), gone);
    std::erase_if(Battle().Animals(left), gone);
    std::erase(allBoardMassManageList_, nullptr);
    checkNewTreeFreams = 3;
    checkNewTreeRight = !left;
}

void FormationBuilder::ListObjects()
{
    const int rightLayer = Layers::Number("Right");
    for (const Ref<ObjIndex>& index : allObjIndexList_) {
        Node& node = index->GetNode();
        const bool left = node.Layer() != rightLayer;
        Battle().Objects(left).push_back(node);
        if (node.Get<AnimalATKAndDamage>()) {
            Battle().Animals(left).push_back(node);
        }
    }
}

void FormationBuilder::FinishSide(bool left, bool battleStarts)
{
    std::stable_sort(Battle().Objects(left).begin(), Battle().Objects(left).end(), sortGameobjList);
    std::stable_sort(Battle().Animals(left).begin(), Battle().Animals(left).end(), sortGameobjList);
    Node& root = left ? *Battle()._leftRoot : *Battle()._rightRoot;
    // A rebuild leaves the root where it is, and parts with a predecessor were already initialised
    // in TakeOver.
    if (battleStarts) {
        const Vec2 place = left ? leftInitPos : rightInitPos;
        root.SetPosition({ Util::GetPelkoWorldX(place.x), place.y });
        for (const Ref<ATKAndDamage>& atk : Battle().Parts(left)) {
            atk->Init();
        }
    }
}

void FormationBuilder::FinishRebuilding()
{
    constexpr int kFirstFrame = 3;
    if (checkNewTreeFreams <= 0) {
        return;
    }
    // After a rebuild the count goes from 3 to 0 in three calls: the first makes the colliders
    // solid, the second does nothing, and the third mirrors the side if it is the right one.
    if (checkNewTreeFreams-- == kFirstFrame) {
        MakeSolid(checkNewTreeRight ? *Battle()._rightRoot : *Battle()._leftRoot);
    } else if (checkNewTreeFreams == 0 && checkNewTreeRight) {
        MirrorRight();
    }
}

void FormationBuilder::MakeSolid(const Node& root)
{
    for (const Ref<Collider>& collider : root.AllBelow<Collider>()) {
        collider->SetTrigger(false);
    }
}

void FormationBuilder::MirrorRight()
{
    Node& root = *Battle()._rightRoot;
    // A second call would turn the side back, so this runs once per rebuild, after BuildSide has
    // reset the scale.
    root.SetScale(root.Scale() * Vec2 { -1, 1 });
}

// --- balance

void FormationBuilder::CheckMass()
{
    // A timer of 0 or more is running. Passing below 0 raises the flag once, then the timer rests.
    // With steps of 0.02, a timer of 0.03 goes to 0.01, then to -0.01 and fires.
    if (CheckMassTimer >= 0) {
        CheckMassTimer -= Clock::FixedStep();
        CheckMassInFixed |= CheckMassTimer < 0;
    }
    // The flag is taken down before balancing, so several requests since the last call lead to a
    // single Balance.
    if (std::exchange(CheckMassInFixed, false)) {
        Balance();
    }
}

/// The lowest boards first: the upper ones carry them.
void FormationBuilder::Balance()
{
    // Sorts a copy without the boards that are gone, so the shared list keeps its order.
    std::vector<Ref<BoardMassManage>> boards;
    for (const Ref<BoardMassManage>& board : allBoardMassManageList_) {
        if (board) {
            boards.push_back(board);
        }
    }
    std::stable_sort(boards.begin(), boards.end(), [](const Ref<BoardMassManage>& a, const Ref<BoardMassManage>& b) {
        return a->GetNode().WorldPosition().y < b->GetNode().WorldPosition().y;
    });
    for (const Ref<BoardMassManage>& board : boards) {
        board->SetMass();
    }
}
