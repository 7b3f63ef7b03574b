/*
 * Builds a hanging formation out of templates and keeps it balanced as parts fall. HangBoard works
 * down from the top board through kSlots and lists the pieces in _pieces, so that a piece's place
 * is higher than that of what it hangs on. Drop, HangsBelow and Balance depend on that order. A
 * drop starts a countdown in OnFixedStep, after which the counterweights are set anew from what
 * still hangs. ArmPush and RopePicture work on their own, tilting an arm and bending a rope's
 * picture.
 */
#include "demo/Formation.h"

#include "demo/Face.h"
#include "engine/object/Layers.h"
#include "engine/object/Template.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

#include <array>

namespace Demo {

namespace {

    constexpr float kWorldSize = 0.15f; // world units of one field unit
    constexpr float kRopeLength = 3.9f; // of the template
    constexpr std::array kRopeLengths { 4.5f, 5.5f, 5.2f }; // by floor
    constexpr std::array kBoardLengths { 20.f, 10.5f, 6.5f };
    constexpr float kKnotScale = 4.5f;
    constexpr Vec2 kHangingPoint { 1, -2.1f }; // from a board's end
    constexpr float kOneSidedShare = 0.6f;
    constexpr int kBalanceDelay = 30; // steps

    struct BoardSlot {
        int board;
        int rope;
        int left;
        int right;
    };
    // A child that is itself listed as a board continues the tree, and any other child must be in
    // kAnimals, as the searches count on a match. From board 16 down this makes three floors, one
    // for each of the lengths above.
    constexpr BoardSlot kSlots[] = {
        { .board = 3, .rope = 4, .left = 1, .right = 2 },
        { .board = 7, .rope = 6, .left = 5, .right = 3 },
        { .board = 11, .rope = 10, .left = 9, .right = 8 },
        { .board = 14, .rope = 13, .left = 12, .right = 11 },
        { .board = 16, .rope = 15, .left = 7, .right = 14 },
    };

    struct AnimalSlot {
        int position;
        std::string_view species;
    };
    constexpr AnimalSlot kAnimals[] = {
        { 1, "turtle" },
        { 2, "piglet" },
        { 5, "koala" },
        { 8, "lion" },
        { 9, "sheep" },
        { 12, "shiba" },
    };

    const std::vector<Vec2> kBoardOutline { { 0, -2.3f }, { 9.4f, -2.2f }, { 10, -1.9f }, { 10, -1.5f },
        { 9.4f, -1.2f }, { 0, -1.1f } };

    Node& BuildAt(std::string_view name, Vec2 position)
    {
        Node& node = Build(*TemplateLibrary::Instance().Get(name));
        node.SetPosition(position);
        return node;
    }

    /// What hangs on a joint, counting lighter what gravity pulls less.
    float Weight(const Node& node)
    {
        float weight = 0;
        for (const Ref<Body>& body : node.AllBelow<Body>(false)) {
            weight += body->Mass() * body->GravityScale();
        }
        return weight;
    }

}

void SetUpLayers()
{
    Physics::SetLayerMeetsOnly("Left", { "RightStone" });
    Physics::SetLayerMeetsOnly("Right", { "LeftStone" });
    Physics::SetLayerMeetsOnly("LeftStone", { "Right", "LeftStone", "RightStone", "Default" });
    Physics::SetLayerMeetsOnly("RightStone", { "Left", "LeftStone", "RightStone", "Default" });
    // These meet nothing, so hanging arms, dropped pieces and a stone still in the hand pass
    // through everything.
    for (const std::string_view layer : { "ArmHang", "Death", "CannotSee" }) {
        Physics::SetLayerMeetsOnly(layer, {});
    }
}

// --- building

Formation& Formation::Hang(Vec2 at, bool left)
{
    Node& root = Node::Make(left ? "LeftRoot" : "RightRoot");
    root.SetPosition(at);
    root.Add<Body>().SetType(Body::Type::Static);
    Hinge& hinge = root.Add<Hinge>();
    Formation& formation = root.Add<Formation>();
    formation._left = left;
    formation.HangBoard(16, 0, at, hinge, -1, false);
    const int side = Layers::Number(left ? "Left" : "Right");
    const int arms = Layers::Number("ArmHang");
    for (const Piece& piece : formation._pieces) {
        piece.node->Walk([=](Node& node) { node.SetLayer(node.Layer() == arms ? arms : side); });
        piece.node->SetParent(&root);
    }
    // Set after the pieces were built and joined in field units and put below the root, so that
    // one scale shrinks them all, and its negative x mirrors the right side.
    root.SetScale({ left ? kWorldSize : -kWorldSize, kWorldSize });
    formation.Balance();
    return formation;
}

int Formation::Keep(const Piece& piece)
{
    _pieces.push_back(piece);
    return static_cast<int>(_pieces.size()) - 1;
}

// Keeps the rope, then the board, then the left and the right end with all that hangs there, and
// returns the board's place. From board 16 the places begin with rope 15 at 0, board 16 at 1, rope
// 6 at 2, board 7 at 3 and animal 5 at 4.
int Formation::HangBoard(int position, int floor, Vec2 at, Joint& holder, int above, bool onLeftHalf)
{
    const BoardSlot& slot
        = *std::find_if(std::begin(kSlots), std::end(kSlots), [=](const BoardSlot& s) { return s.board == position; });
    const float ropeLength = kRopeLengths.at(static_cast<size_t>(floor));
    const float boardLength = kBoardLengths.at(static_cast<size_t>(floor));
    const float stretch = boardLength / kBoardLengths[0];

    Node& rope = BuildAt("Prefabs/Rope/RopePrefab", at);
    rope.SetScale(ropeLength / kRopeLength);
    Build(*TemplateLibrary::Instance().Get("RopeDisplayPrefab"), &rope).Add<RopePicture>();
    holder.Connect(rope.Find("up")->Get<Body>().Get());
    const int ropePlace = Keep({ PieceKind::Rope, slot.rope, rope, holder, above, onLeftHalf });

    const Vec2 middle = at - Vec2 { 0, ropeLength };
    Node& board = BuildAt("Prefabs/Boards/Board", middle);
    board.SetScale(stretch);
    for (const std::string_view name : { "woodR", "woodL" }) {
        Node& half = *board.Find(name);
        half.SetScale({ half.Scale().x, half.Scale().y / stretch }); // as thick as ever
        half.Get<Outline>()->SetPoints(kBoardOutline);
        half.Get<Hinge>()->SetAnchor({ kBoardLengths[0] / 2 - kHangingPoint.x, kHangingPoint.y });
    }
    Node& knot = *board.Find("woodM");
    knot.SetScale(kKnotScale / stretch);
    knot.Get<Hinge>()->Connect(rope.Find("down")->Get<Body>().Get());
    const int place = Keep({ PieceKind::Board, position, board, *knot.Get<Hinge>(), ropePlace, false });

    // Has to match the hinge anchors set above: on the middle floor 10.5 / 2 - 1 * 0.525 = 4.725,
    // which is the anchor's 9 times the stretch of 0.525. The y below isn't stretched, because the
    // halves undo the stretch in that direction.
    const float reach = boardLength / 2 - kHangingPoint.x * stretch;
    for (const bool left : { true, false }) {
        const int child = left ? slot.left : slot.right;
        const Vec2 end = middle + Vec2 { left ? -reach : reach, kHangingPoint.y };
        Hinge& hinge = *board.Find(left ? "woodL" : "woodR")->Get<Hinge>();
        const bool isBoard
            = std::any_of(std::begin(kSlots), std::end(kSlots), [=](const BoardSlot& s) { return s.board == child; });
        if (isBoard) {
            HangBoard(child, floor + 1, end, hinge, place, left);
        } else {
            HangAnimal(child, end, hinge, place, left);
        }
    }
    return place;
}

void Formation::HangAnimal(int position, Vec2 at, Joint& holder, int above, bool onLeftHalf)
{
    const AnimalSlot& slot = *std::find_if(
        std::begin(kAnimals), std::end(kAnimals), [=](const AnimalSlot& s) { return s.position == position; });
    Node& animal = BuildAt("Prefabs/Animals/Animal", at);
    holder.Connect(animal.Find("arm_hang")->Get<Body>().Get());
    animal.Find("arm_shot")->Add<ArmPush>().angle = _left ? -25 : 25;
    Face::Make(*animal.Find("pelkoBody"), slot.species, !_left);
    Keep({ PieceKind::Animal, position, animal, holder, above, onLeftHalf });
}

// --- pieces

Maybe<Piece> Formation::At(int position)
{
    const auto found
        = std::find_if(_pieces.begin(), _pieces.end(), [=](const Piece& piece) { return piece.position == position; });
    return found == _pieces.end() ? nullptr : &*found;
}

Maybe<Piece> Formation::PieceOf(const Node& node)
{
    const auto found = std::find_if(
        _pieces.begin(), _pieces.end(), [&](const Piece& piece) { return piece.node && node.IsBelow(*piece.node); });
    return found == _pieces.end() ? nullptr : &*found;
}

// The piece must be an element of _pieces and not a copy, since its place is worked out from its
// address.
void Formation::Drop(Piece& piece)
{
    if (piece.falling || !piece.holder) {
        return;
    }
    piece.holder->SetEnabled(false);
    const int dropped = static_cast<int>(&piece - _pieces.data());
    // One pass is enough, as a holder is marked before what hangs on it. Dropping rope 6 at place
    // 2 takes places 3 to 8 along; rope 13 at place 9 stays, because it hangs on board 16 at place
    // 1, which comes before the dropped one.
    for (int i = dropped; i < static_cast<int>(_pieces.size()); ++i) { // whatever hangs lower comes later
        Piece& lower = _pieces[static_cast<size_t>(i)];
        if (i == dropped || (lower.above >= dropped && _pieces[static_cast<size_t>(lower.above)].falling)) {
            lower.falling = true;
            lower.node->SetLayer(Layers::Number("Death"), true);
            if (const Maybe<Face> face = lower.node->GetBelow<Face>()) {
                face->SetMood(Face::Mood::Hurt);
            }
        }
    }
    // Another drop starts the delay again, so a quick series of cuts is balanced once, 30 steps
    // after the last.
    _stepsToBalance = kBalanceDelay;
}

// --- balance

void Formation::OnFixedStep()
{
    if (_stepsToBalance > 0 && --_stepsToBalance == 0) {
        Balance();
    }
}

void Formation::Balance()
{
    // A lower board's counterweights are part of the weight on the boards above it, so they must
    // be set first.
    for (int i = static_cast<int>(_pieces.size()) - 1; i >= 0; --i) { // the lowest first
        if (_pieces[static_cast<size_t>(i)].kind == PieceKind::Board) {
            BalanceBoard(i);
        }
    }
}

// Climbs from holder to holder until it meets the board, and reads the half there. Places shrink
// with each step, so getting past the board means that the piece hangs elsewhere. The lion at
// place 15 leads to board 11 at 13 and rope 10 at 12, which hangs on the right half of board 14 at
// 10.
bool Formation::HangsBelow(int piece, int board, bool leftHalf) const
{
    while (piece > board) {
        const Piece& at = _pieces[static_cast<size_t>(piece)];
        if (at.above == board) {
            return at.onLeftHalf == leftHalf;
        }
        piece = at.above;
    }
    return false;
}

void Formation::BalanceBoard(int board)
{
    float weight[2] = {}; // right, left
    bool animals[2] = {};
    // Starting behind the board leaves its own earlier counterweights out of the sum, so balancing
    // again doesn't pile them up.
    for (int i = board + 1; i < static_cast<int>(_pieces.size()); ++i) {
        const Piece& piece = _pieces[static_cast<size_t>(i)];
        for (const bool left : { false, true }) {
            if (!piece.falling && HangsBelow(i, board, left)) {
                weight[left] += Weight(*piece.node);
                animals[left] |= piece.kind == PieceKind::Animal;
            }
        }
    }
    // With animals on one side only, that side may weigh more by a fixed ratio.
    float counterweight[2] = {};
    // With animals on both sides, weights of 5 and 8 get 3 and 0. With animals only on a side of
    // 10 against 4, the other side gets 10 * 0.6 - 4 = 2; against 9, the animals' side gets 9 /
    // 0.6 - 10 = 5. Without animals both get 0.
    for (const bool left : { false, true }) {
        const float own = weight[left];
        const float other = weight[!left];
        if (animals[left] && animals[!left]) {
            counterweight[left] = std::max(other - own, 0.f);
        } else if (animals[left]) {
            counterweight[left] = own * kOneSidedShare > other ? 0 : other / kOneSidedShare - own;
        } else if (animals[!left]) {
            counterweight[left] = std::max(other * kOneSidedShare - own, 0.f);
        }
    }
    const Node& node = *_pieces[static_cast<size_t>(board)].node;
    node.Find("massR")->Get<Body>()->SetMass(counterweight[0]);
    node.Find("massL")->Get<Body>()->SetMass(counterweight[1]);
}

// --- arms and ropes

void ArmPush::OnFirstFrame()
{
    // Gravity cut to the cosine and a side force with the sine add up to the full weight, tilted
    // by the angle: at 25 degrees they are about 0.906 and 0.423 of it. This waits for the first
    // frame because HangAnimal sets the angle only after adding the component.
    Body& body = *GetNode().Get<Body>();
    body.SetGravityScale(std::cos(angle * kRadians));
    _force = -body.Mass() * Physics::Gravity().y * std::sin(angle * kRadians);
}

void ArmPush::OnFixedStep() { GetNode().Get<Body>()->AddForce({ _force, 0 }); }

void RopePicture::OnCreate()
{
    const Node& rope = *GetNode().Parent();
    for (size_t i = 0; i < rope.ChildCount(); ++i) {
        for (const std::string_view name : { "bonePosFlag", "bonePosFlag1" }) {
            if (const Maybe<Node> marker = rope.Child(i)->Find(name)) {
                _markers.push_back(*marker);
            }
        }
    }
    for (Maybe<Node> bone = GetNode().Find("RopePrefab/Global_CTRL/bone_1"); bone; bone = bone->Child(0)) {
        _bones.push_back(*bone);
    }
}

void RopePicture::OnLateFrame()
{
    GetNode().SetWorldPosition(_markers.at(0)->WorldPosition());
    // Goes from the first bone on, because each later bone's parent is the bone before it, whose
    // new angle must already be in the matrix. Each bone spans two neighbouring markers, so bones
    // beyond the last pair keep their angle.
    for (size_t i = 0; i < _bones.size() && i + 1 < _markers.size(); ++i) {
        const Vec2 down = _markers[i + 1]->WorldPosition() - _markers[i]->WorldPosition();
        const Vec2 local = _bones[i]->Parent()->Matrix().Inverse().Direction(down);
        _bones[i]->SetAngle(std::atan2(-local.x, local.y) * kDegrees); // a bone grows along its y
    }
}

}
