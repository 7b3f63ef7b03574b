/*
 * Builds the hanging tree of one side from its formation: a rope from the root, a board on the
 * rope, and at each end of the board either a further rope with its board or an animal.
 * HangFormation starts the tree, then InstantiateBoardGetString and InstantiteBoardChild call each
 * other down it, one floor deeper each time. Damage parts are appended to the caller's ATKList as
 * they are made, and hinges connect the bodies. Levels, stars and resource paths depend on the
 * tables and the game mode. Two orderings for finished nodes stand at the end.
 */
#include "battle/rigging/FormationBuilder.h"

#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/BoardATKAndDamage.h"
#include "battle/field/StringATKAndDamage.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/rigging/DisplayRopeObj.h"
#include "battle/rigging/FormationLayout.h"
#include "core/player/PlayerBattle.h"
#include "engine/object/Layers.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "services/MaterialManager.h"
#include "services/ResourceManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitTables.h"
#include "util/LogManager.h"
#include "util/room/FormationRules.h"

namespace {

// The inverse of 3.9: a rope 3.9 long gets a scale of 1, one 7.8 long a scale of 2.
constexpr float kRopeScale = 0.25641024f; // of one unit of length
constexpr float kKnotScale = 4.5f;
constexpr int kLeftPosition = 100; // is added to the places of the left side

// The length at which a board has a scale of 1: the first floor of formation 1, or 1 when that row
// is missing or empty.
float ReferenceBoard()
{
    const Maybe<const DataFormation> row = TableFormation::Instance().GetData(1);
    return row && !row->board_length.empty() ? row->board_length[0] : 1;
}

/// A copy of a template. Throws when there is none: a formation can't be built without it.
Node& Copy(const std::string& path, Vec2 place)
{
    Node& node = *ResourceManager::Instance().GetResource<Node>(path, true);
    node.SetPosition(place);
    return node;
}

ObjIndex& Mark(Node& node, int posID, bool isLeft, int typeID)
{
    ObjIndex& index = node.GetOrAdd<ObjIndex>();
    // The shift keeps the sides apart: place 5 is 105 on the left and 5 on the right.
    index.posID = posID + (isLeft ? kLeftPosition : 0);
    index.typeID = typeID;
    return index;
}

void SetUnit(ATKAndDamage& atk, const NewUnitData& unit, int level)
{
    atk.Level = level;
    atk.Stars = FormationBuilder::GetBattleStar(unit.star);
    atk.equipList = *unit.equipList;
}

Body& BodyAt(Node& node, std::string_view path) { return *node.Find(path)->Get<Body>(); }

/// In friendly matches everybody's units are equally strong: the better ones start lower.
int FairLevel(int quality)
{
    constexpr int kLevels[] = { 7, 5, 3, 1 }; // of the qualities 3 to 6
    // Quality 4 gives index 1 and level 5. A quality of 0, which callers pass for a missing row,
    // is clamped to index 0 and level 7.
    return kLevels[std::clamp(quality - 3, 0, 3)];
}

Ptr<FormationData> FormationOf(bool isLeft)
{
    const PlayerBattle& player = PlayerBattle::Instance();
    return isLeft ? player._leftFormation : player._rightFormation;
}

}

// --- levels and ids

int FormationBuilder::GetBattleBoardTypeID(int typeID)
{
    if (!GameConfige::HasSpecialType(SpecialGameType::英雄乱斗)) {
        return typeID;
    }
    constexpr int kPlainHero = 20010; // doesn't exist
    // The remainder drops an offset that the type may already have, so a hero's type isn't raised
    // twice.
    const int hero = typeID % kHeroOffset + 2 * kHeroOffset;
    return hero == kPlainHero ? 20001 : hero;
}

// In the listed modes the level depends on quality alone, read from the row of the type after the
// hero conversion. In a rescue stage the right side is lowered, but not below 1.
int FormationBuilder::GetBoardBalttLevel(const NewBoardData& data, bool isLeft)
{
    const GameType mode = GameConfige::_gameType;
    if (mode == GameType::Arcade || mode == GameType::FairBattle || mode == GameType::Arcade_Invite
        || GameConfige::HasSpecialType(SpecialGameType::英雄乱斗)) {
        const Maybe<const DataBoards> row
            = TableBoards::Instance().GetData(static_cast<uint32_t>(GetBattleBoardTypeID(data.typeId)));
        return FairLevel(row ? row->quality : 0);
    }
    return mode == GameType::Stage_Rescue && !isLeft ? std::max(1, data.level - GameDefines::RescueDecraseLevel)
                                                     : data.level;
}

// Asks AddAbilityValueInBattle where boards go by a list of modes. When it is off, GetBattleStar
// gives 0 as well.
int FormationBuilder::GetActorBattleLevel(const NewActorData& data, bool isLeft)
{
    if (!GameConfige::AddAbilityValueInBattle()) {
        const Maybe<const DataAnimals> row = TableAnimals::Instance().GetData(static_cast<uint32_t>(data.typeId));
        return FairLevel(row ? row->quality : 0);
    }
    return GameConfige::_gameType == GameType::Stage_Rescue && !isLeft
        ? std::max(1, data.level - GameDefines::RescueDecraseLevel)
        : data.level;
}

int FormationBuilder::GetBattleStar(int Star) { return GameConfige::AddAbilityValueInBattle() ? Star : 0; }

std::string FormationBuilder::GetPathByType(int id, BeReplacedType beReplacedType, bool isString)
{
    if (beReplacedType == BeReplacedType::Animal) {
        const Maybe<const DataAnimals> row = TableAnimals::Instance().GetData(static_cast<uint32_t>(id));
        return row ? row->path : std::string();
    }
    if (isString) {
        return "Prefabs/Rope/RopePrefab";
    }
    const Maybe<const DataBoards> row = TableBoards::Instance().GetData(static_cast<uint32_t>(id));
    return row ? row->path : std::string();
}

// For an unknown place the three results keep what the caller put there, so the caller sets them
// to 0 first.
void FormationBuilder::SetID(int& _stringId, int& _leftObjId, int& _rightId, int id, bool isLeft)
{
    const Ptr<FormationData> formation = FormationOf(isLeft);
    const Maybe<const FormationLayout::Slot> slot = FormationLayout::Find(formation->formationID, id);
    if (!slot) {
        LogManager::LogError(
            FormationLayout::Exists(formation->formationID) ? Format("{0} :This ID is not a board !", id) : "!");
        return;
    }
    _stringId = slot->rope;
    _leftObjId = slot->left;
    _rightId = slot->right;
}

void FormationBuilder::SetLenth(float& _ropeLength, float& _boardLength, int floor, bool isLeft)
{
    const int layout = FormationOf(isLeft)->formationID;
    const Maybe<const DataFormation> row = TableFormation::Instance().GetData(static_cast<uint32_t>(layout));
    // Floors count from 1, the table's entries from 0. Floor 0 would wrap to a huge index and fail
    // the size checks below, which gives zeros and a log entry, not a read out of range.
    const size_t place = static_cast<size_t>(floor - 1);
    _ropeLength = row && place < row->rope_length.size() ? row->rope_length[place] : 0;
    _boardLength = row && place < row->board_length.size() ? row->board_length[place] : 0;
    if (_ropeLength == 0 || _boardLength == 0) {
        LogManager::LogError(Format("type: {0} floor Run Out, floor = {1}", layout, floor));
    }
}

// --- one side

void FormationBuilder::InstantiateLeft(ATKList& atkList) { HangFormation(true, atkList); }

// The top board must have a place and a type other than 0, because the returned rope is used
// without a check.
void FormationBuilder::HangFormation(bool isLeft, ATKList& atkList)
{
    Node& root = isLeft ? *Battle()._leftRoot : *Battle()._rightRoot;
    const NewBoardData& top = **FormationOf(isLeft)->boardsDic.Find(FormationLayout::kTopBoard);
    Node& rope = *InstantiateBoardGetString(top, root.WorldPosition(), 1, isLeft, atkList);
    root.Get<Hinge>()->Connect(&BodyAt(rope, "up"));
    StringATKAndDamage& atk = *rope.Get<StringATKAndDamage>();
    atk._hangTrans = root;
    // A rope gets the level and stars of the board it carries. InstantiateBoardGetString leaves
    // this to whoever hangs the rope, so InstantiteBoardChild does the same for the deeper ones.
    SetUnit(atk, top, GetBoardBalttLevel(top, isLeft));
    const int side = Layers::Number(isLeft ? "Left" : "Right");
    const int hidden = Layers::Number("CannotSee");
    const int arms = Layers::Number("ArmHang");
    // Comes after the whole tree is hung, since the walk has to reach everything below the top
    // rope. Flatten and ListObjects tell the sides apart by this layer.
    rope.Walk([=](Node& node) {
        if (node.Layer() != hidden && node.Layer() != arms) {
            node.SetLayer(side);
        }
    });
}

// The id is the type of the board below, which also picks the rope's texture; stringId is the
// rope's own place in the formation.
Node& FormationBuilder::InstantiateRope(int id, Vec2 pos, bool isLeft, int stringId, ATKList& atkList)
{
    Node& rope = Copy(GetPathByType(id, BeReplacedType::Board, true), pos);
    Mark(rope, stringId, isLeft, id);
    Node& display = Copy("RopeDisplayPrefab", {});
    display.SetParent(&rope, false);
    display.SetName("0");
    display.GetOrAdd<DisplayRopeObj>().SetMaterial(
        MaterialManager::Instance().GetMaterial(ItemTextureType::rope, id, 0));
    StringATKAndDamage& atk = rope.GetOrAdd<StringATKAndDamage>();
    atk._currentDisplayGameObj = display;
    atkList.push_back(atk);
    return rope;
}

// Makes a rope with its upper end at pos, hangs the board at its lower end and goes on with both
// ends of the board. With pos at height 20 and a rope of 4, the board's middle is at 16. Returns
// null for type 0, an empty place, and for place 0, which is logged as an error.
Maybe<Node> FormationBuilder::InstantiateBoardGetString(
    const NewBoardData& boardData, Vec2 pos, int floor, bool isLeft, ATKList& atkList)
{
    if (boardData.posId == 0) {
        LogManager::LogError("Err");
        return nullptr;
    }
    float ropeLength = 0;
    float boardLength = 0;
    SetLenth(ropeLength, boardLength, floor, isLeft);
    int ropeId = 0;
    int leftId = 0;
    int rightId = 0;
    SetID(ropeId, leftId, rightId, boardData.posId, isLeft);
    if (boardData.typeId == 0) {
        return nullptr;
    }
    const int id = GetBattleBoardTypeID(boardData.typeId);
    Node& rope = InstantiateRope(id, pos, isLeft, ropeId, atkList);
    rope.SetScale(ropeLength * kRopeScale);

    const Vec2 middle = pos - Vec2 { 0, ropeLength };
    const float stretch = boardLength / ReferenceBoard();
    Node& board = Copy(GetPathByType(id, BeReplacedType::Board, false), middle);
    Mark(board, boardData.posId, isLeft, id);
    board.GetOrAdd<BoardMassManage>();
    AddBoardParts(board, rope, boardData, isLeft, atkList);
    board.SetScale(stretch);
    Node& left = *board.Find("woodL");
    Node& right = *board.Find("woodR");
    // The board's stretch is undone in y: at a stretch of 2 a half gets half its height, which
    // comes out unchanged. The knot is divided in both directions and so keeps its size. The left
    // half is the right one mirrored.
    const Vec2 half = right.Scale();
    right.SetScale({ half.x, half.y / stretch }); // as thick as ever
    left.SetScale({ -half.x, half.y / stretch });
    board.Find("woodM")->SetScale(kKnotScale / stretch);
    board.SetParent(&rope);

    const Maybe<const DataBoards> row = TableBoards::Instance().GetData(static_cast<uint32_t>(id));
    const Vec2 joint = row ? row->joint_point : Vec2();
    // For a board of 10 with joint.x at 0.5 and a stretch of 2, the ends hang 5 - 1 = 4 from the
    // middle. joint.y isn't stretched, because the thickness isn't either.
    const Vec2 reach { boardLength / 2 - joint.x * stretch, 0 };
    const Vec2 level = middle + Vec2 { 0, joint.y };
    InstantiteBoardChild(left, leftId, floor + 1, level - reach, isLeft, 0, atkList);
    InstantiteBoardChild(right, rightId, floor + 1, level + reach, isLeft, 0, atkList);
    return rope;
}

// Ties the two halves and the knot to the rope above: each keeps it as _ropeParent, and the rope
// keeps the knot. The rope must already have its StringATKAndDamage. All three are damage parts of
// their own with the same level and stars.
void FormationBuilder::AddBoardParts(
    Node& board, Node& rope, const NewBoardData& boardData, bool isLeft, ATKList& atkList)
{
    StringATKAndDamage& ropeAtk = *rope.Get<StringATKAndDamage>();
    const int level = GetBoardBalttLevel(boardData, isLeft);
    for (const std::string_view name : { "woodR", "woodL" }) {
        BoardATKAndDamage& atk = board.Find(name)->GetOrAdd<BoardATKAndDamage>();
        atk._ropeParent = ropeAtk;
        SetUnit(atk, boardData, level);
        atkList.push_back(atk);
    }
    knotATKAndDamage& knot = board.Find("woodM")->GetOrAdd<knotATKAndDamage>();
    knot._ropeParent = ropeAtk;
    SetUnit(knot, boardData, level);
    atkList.push_back(knot);
    ropeAtk._knot = knot;
    for (const std::string_view name : { "woodL", "woodR", "woodM" }) {
        for (const Ref<Joint>& joint : board.Find(name)->AllBelow<Joint>()) {
            allAnchoredJoint2DList_.push_back(joint);
        }
    }
    knot.GetNode().Get<Hinge>()->Connect(&BodyAt(rope, "down"));
}

// Hangs whatever the layout puts at one end of a board. A board place needs an entry in boardsDic
// even when it is empty (type 0), while an actor may be missing altogether. An end that carries
// nothing gets its hinge switched off, as there is no body to connect.
void FormationBuilder::InstantiteBoardChild(
    Node& boardBody, int PosId, int floor, Vec2 pos, bool isLeft, float boardDelta, ATKList& atkList)
{
    const Ptr<FormationData> formation = FormationOf(isLeft);
    Hinge& hinge = *boardBody.Get<Hinge>();
    if (!FormationLayout::IsAnimal(PosId)) {
        const NewBoardData& data = **formation->boardsDic.Find(PosId);
        const Maybe<Node> rope = InstantiateBoardGetString(data, pos, floor, isLeft, atkList);
        hinge.SetEnabled(rope != nullptr);
        if (rope) {
            hinge.Connect(&BodyAt(*rope, "up"));
            rope->SetParent(&boardBody);
            StringATKAndDamage& atk = *rope->Get<StringATKAndDamage>();
            atk._hangTrans = boardBody;
            SetUnit(atk, data, GetBoardBalttLevel(data, isLeft));
        }
        return;
    }
    const Maybe<Ptr<NewActorData>> data = formation->actorsDic.Find(PosId);
    if (!data || (*data)->typeId == 0) {
        hinge.SetEnabled(false);
        return;
    }
    const NewActorData& actor = **data;
    Node& animal = Copy(GetPathByType(actor.typeId, BeReplacedType::Animal, false), pos - Vec2 { 0, boardDelta });
    Mark(animal, PosId, isLeft, actor.typeId);
    AnimalATKAndDamage& atk = animal.GetOrAdd<AnimalATKAndDamage>();
    atkList.push_back(atk);
    hinge.Connect(&BodyAt(animal, "arm_hang"));
    SetUnit(atk, actor, GetActorBattleLevel(actor, isLeft));
    animal.SetParent(&boardBody);
    atk._hangTrans = boardBody;
}

// --- order

bool FormationBuilder::sortGameobjList(const Ref<Node>& a, const Ref<Node>& b)
{
    return a->WorldPosition().x > b->WorldPosition().x;
}

/// By where they hang, so that both clients agree: the halves of a board swing.
bool FormationBuilder::sortTransList(const Ref<Node>& a, const Ref<Node>& b)
{
    const auto place = [](const Ref<Node>& node) {
        const ATKAndDamage& part = *node->Get<ATKAndDamage>();
        const bool wood = part.Kind() == ObjType::Board || part.Kind() == ObjType::Knot; // below its rope
        // Tuples compare from left to right: the higher _atkLayer first, then boards and knots
        // before the rest, then the lower ATKID, which settles what is still equal.
        return std::tuple(-part._atkLayer, !wood, part.ATKID);
    };
    return place(a) < place(b);
}
