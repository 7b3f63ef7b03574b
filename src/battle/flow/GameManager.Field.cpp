/*
 * Chooses and builds the battle's background, draws the random numbers that a replay has to
 * repeat, and runs the hero brawl, in which animals turn into heroes for a while. Repeatable draws
 * go through SeededRandom, with a different offset added to the seed for each purpose. In the
 * brawl, Check英雄乱斗 first keeps a snapshot of both formations; CheckAnimation_英雄乱斗 then changes up
 * to three animals of a side, and later uses the snapshot to turn the last attacker back. Without
 * that snapshot nobody is turned back.
 */
#include "battle/flow/GameManager.h"
#include "battle/camera/BackgroundScale.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/HPBar.h"
#include "battle/flow/BattleSeed.h"
#include "battle/modes/GameModes.h"
#include "battle/rigging/FormationBuilder.h"
#include "core/player/PlayerBattle.h"
#include "engine/object/World.h"
#include "engine/render/Drawables.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "services/ResourceManager.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/room/UnitTables.h"
#include "tables/stages/StageTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/Random.h"

namespace {

// The row may be absent, which callers have to allow for: BackgroundID falls back to 1 and
// ReSetAnimalType to weapon 0.
template <class Row> Maybe<const Row> RowOf(const BaseTableReader<Row>& table, int id)
{
    return table.GetData(static_cast<uint32_t>(id));
}

/// For draws that must not depend on who plays alone.
int SharedSeed()
{
    // A replay takes the key stored with it instead of the current battle's, so the same numbers
    // come out again.
    return BattleSeed::FromKey(
        GameConfige::isReplay() ? PlayerBattle::Instance()._rePlayKey : GameConfige::BattleKey());
}

struct SpecialBackground {
    GameType mode;
    SpecialGameType special;
    int background;
};
// Searched from the top and the first match wins, so order matters when a battle has several
// special types at once.
constexpr SpecialBackground kSpecialBackgrounds[] = {
    { GameType::Rank, SpecialGameType::普通道具, 2 },
    { GameType::Relex, SpecialGameType::普通道具, 1 },
    { GameType::Arcade, SpecialGameType::道具狂欢, 5 },
    { GameType::Arcade, SpecialGameType::普通道具, 5 },
    { GameType::Arcade, SpecialGameType::月亮, 9 },
    { GameType::Arcade, SpecialGameType::黑夜, 10 },
    { GameType::Arcade, SpecialGameType::燃烧, 7 },
    { GameType::Arcade, SpecialGameType::冰块, 6 },
    { GameType::Arcade, SpecialGameType::昏睡, 8 },
    { GameType::FriendBattle, SpecialGameType::普通道具, 1 },
    { GameType::FairBattle, SpecialGameType::Null, 3 },
    { GameType::Duel, SpecialGameType::普通道具, 2 },
};

int VersusBackground()
{
    // Tested before the table, so the drawn background wins over any row that would match as well.
    if (GameConfige::HasSpecialType(SpecialGameType::英雄乱斗)) {
        return SeededRandom(SharedSeed() + 2).Next(1, 11);
    }
    // Invited arcade battles have no rows of their own and borrow those of Arcade.
    const GameType mode = GameConfige::_gameType == GameType::Arcade_Invite ? GameType::Arcade : GameConfige::_gameType;
    for (const SpecialBackground& special : kSpecialBackgrounds) {
        if (special.mode == mode && GameConfige::HasSpecialType(special.special)) {
            return special.background;
        }
    }
    return 1;
}

int BackgroundID()
{
    const GameMode& mode = GameModes::Current();
    // The mode's own choice comes first, then the versus rules, then the stage's row.
    if (mode.background) {
        return mode.background();
    }
    if (mode.versus) {
        return VersusBackground();
    }
    const Maybe<const DataStage> stage = RowOf(TableStage::Instance(), GameConfige::stageID);
    return stage ? stage->bgID : 1;
}

}

// --- background

void GameManager::CheckBackGround()
{
    const int id = BackgroundID();
    if (_gBackground) {
        // A repeated call with an unchanged id ends here, which also keeps the grass effects below
        // from being created twice.
        if (id == _bgID) {
            return;
        }
        _gBackground->Destroy();
        if (_bg_cameraChild) {
            _bg_cameraChild->Destroy();
        }
    }
    _bgID = id;
    const auto show = [id](std::string_view name, Node& parent, Vec2 place) {
        const Maybe<Node> made = ResourceManager::Instance().GetResource<Node>(Format(name, id), true);
        // An empty node stands in for a missing prefab, so _gBackground is set in either case and
        // the layer search below needs no test.
        Node& shown = made ? *made : Node::Make("NoBackground"); // the duel can do without
        shown.SetParent(&parent, false);
        shown.SetPosition(place);
        shown.SetActive(true);
        return Ref<Node>(shown);
    };
    _gBackground = show("Prefabs/Bgs/bg_{0}", *_backgroundParent, { -7.8f, 21.3f });
    for (const std::string_view name : { "2", "3" }) {
        // A background may lack these layers; those it has get the scaling component.
        if (const Maybe<Node> layer = _gBackground->FindDeep(name)) {
            layer->Add<BackgroundScale>();
        }
    }
    _bg_cameraChild = show("Prefabs/Bgs/bg_{0}_CameraChild", GetNode(), {});
    if (id == 4 || id == 9 || id == 10) {
        constexpr int kGrass = 141;
        for (const Vec2 place : { leftGrassPoint, rightGrassPoint }) {
            ParticleManager::Instance().CreateParticleEffect(place, 0, kGrass, true, false, false);
        }
    }
    const Maybe<Node> green = GameDefines::GreenScreenBuild ? World::Instance().Find("greenBg") : nullptr;
    if (green) {
        green->SetScale(1000);
        if (const Maybe<PictureDrawable> picture = green->Get<PictureDrawable>()) {
            picture->SetEnabled(true);
        }
    }
}

// --- draws that both sides and a replay share

void GameManager::GetHaiYangStr()
{
    // One generator serves both sides in turn, so the order of the draws is part of the result: an
    // added or swapped call shifts all later numbers. The loop follows the left array's size, and
    // the right one must be at least as long.
    SeededRandom random(BattleSeed::Next() + 2);
    for (size_t i = 0; i < _leftHaiYangStr.size(); ++i) {
        // The left side's first value has a range of its own; the remaining ones share theirs with
        // the right side.
        _leftHaiYangStr[i] = i == 0 ? random.Next(1, 3) : random.Next(2, 4);
        _rightHaiYangStr[i] = random.Next(2, 4);
    }
}

void GameManager::GetLaoShuSeed()
{
    // The three methods of this group add 2, 3 and 4 to their seeds, so that they don't repeat one
    // another's sequence.
    SeededRandom random(BattleSeed::Next() + 3);
    for (int& value : _laoShuStr) {
        value = random.Next(0, 100);
    }
}

void GameManager::GetShanYangSeed()
{
    SeededRandom random(BattleSeed::Next() + 4);
    for (int& value : _shanYangStr) {
        value = random.Next(0, 20);
    }
}

// --- hero brawl

void GameManager::Check英雄乱斗()
{
    if (!GameConfige::HasSpecialType(SpecialGameType::英雄乱斗)) {
        return;
    }
    const auto snapshot = [](const FormationData& from) {
        auto copy = MakePtr<FormationData>();
        copy->actorsDic = from.actorsDic;
        copy->boardsDic = from.boardsDic;
        return copy;
    };
    const PlayerBattle& player = PlayerBattle::Instance();
    // Has to happen before any animal is changed, because these copies are what tells an
    // attacker's former type later.
    leftInitFormationForHeroArcade = snapshot(*player._leftFormation);
    rightInitFormationForHeroArcade = snapshot(*player._rightFormation);
    player._leftFormation->otherAttributeDic.Clear();
    player._leftFormation->friendAttributeDic.Clear();
    player._leftFormation->abilityUnitLevelDic.Clear();
}

void GameManager::CheckAnimation_英雄乱斗(bool bLeft, bool bInit)
{
    if (!GameConfige::HasSpecialType(SpecialGameType::英雄乱斗)) {
        return;
    }
    if (!bInit) {
        const Maybe<AnimalATKAndDamage> animal = _lastAttacker ? _lastAttacker->Get<AnimalATKAndDamage>() : nullptr;
        const Ptr<FormationData>& before = bLeft ? leftInitFormationForHeroArcade : rightInitFormationForHeroArcade;
        if (animal && animal->bChangedByHeroArcadeMode && before) {
            for (const auto& [place, data] : before->actorsDic) {
                // Position ids are compared by their last two digits, so 103 and 203 both mean
                // place 3.
                if (data->posId % 100 == animal->GetObjIndex().posID % 100) {
                    ReSetAnimalType(*_lastAttacker, data->typeId, false);
                }
            }
        }
        return;
    }
    // Before the first turn both sides are set up under turn number 0; 100 and 101 give them
    // different draws.
    const int turn = turns != 0 ? turns : bLeft ? 100 : 101;
    // Seeding anew makes the picks depend on the key and the turn, not on how many numbers were
    // drawn earlier.
    英雄乱斗seed.emplace(SharedSeed() + turn + 13);
    std::vector<size_t> candidates { 0, 1, 2, 3, 4, 5 };
    for (int pick = 0; pick < 3; ++pick) {
        // A draw of 14 among six candidates gives index 2 and place 2. Once that is erased,
        // another 14 gives index 4 of { 0, 1, 3, 4, 5 }, which is place 5. From then on index and
        // place differ, so the erasure below goes by index.
        const size_t drawn = static_cast<size_t>(英雄乱斗seed->Next()) % candidates.size();
        const size_t place = candidates[drawn];
        // A place beyond the side's animals uses up the pick without a retry, so a side with four
        // animals may see fewer than three changes.
        if (place < Animals(bLeft).size()) {
            ReSetAnimalType(*Animals(bLeft)[place], Animals::HeroType(Species { 英雄乱斗seed->Next(1, 29) }), true);
            candidates.erase(candidates.begin() + static_cast<std::ptrdiff_t>(drawn));
        }
    }
}

void GameManager::ReSetAnimalType(Node& obj, int typeID, bool bChangeToHero)
{
    constexpr int kHeroStars = 5;
    constexpr int kChange = 996;
    constexpr int kLeg01 = 119;
    // The node must carry an AnimalATKAndDamage; it is used without a test.
    AnimalATKAndDamage& animal = *obj.Get<AnimalATKAndDamage>();
    const Maybe<const DataAnimals> row = RowOf(TableAnimals::Instance(), typeID);
    animal.GetObjIndex().typeID = typeID;
    animal.SetWeaponID(row ? row->weapon_id : 0);
    animal.Stars = bChangeToHero ? kHeroStars : 0;
    if (_HPBar) {
        _HPBar->CloseHpBar(animal);
    }
    NewActorData unit;
    unit.typeId = typeID;
    animal.Level
        = FormationBuilder::GetActorBattleLevel(unit, animal._IsLeft()); // a brawl gives everybody the fair one
    // Marks who can be turned back: CheckAnimation_英雄乱斗 passes over an attacker without this flag.
    animal.bChangedByHeroArcadeMode = bChangeToHero;
    if (animal._face) {
        animal._face->ResetAnimal(typeID, RowOf(TableAnimalFace::Instance(), typeID));
    }
    if (const Maybe<ATKAndDamage> attacker = _lastAttacker ? _lastAttacker->Get<ATKAndDamage>() : nullptr) {
        animal.WeaponTarget = attacker->GetBodyTrans();
    }
    ParticleManager::Instance().CreateParticleEffect(animal.GetBodyTrans(), kChange, false, false, true);
    AudioManager::Instance().play(kLeg01);
}
