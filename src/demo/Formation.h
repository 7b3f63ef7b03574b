#pragma once

#include "engine/physics/Joint.h"

#include <vector>

namespace Demo {

enum class PieceKind { Rope, Board, Animal };

/// One thing that hangs in a formation.
struct Piece {
    PieceKind kind;
    int position; // 1 to 16
    Ref<Node> node;
    Ref<Joint> holder; // of ropes and animals: what they hang on
    int above = -1; // place of the piece that it hangs on
    bool onLeftHalf = false; // of the board above
    bool falling = false;
    int hits = 0;
};

/// A hanging formation of five boards and six animals, built from the templates of the field below its node.
class Formation : public Component {
public:
    /// Its ropes hang down from `at`. The right one is the mirror image of the left one.
    static Formation& Hang(Vec2 at, bool left);

    bool IsLeft() const { return _left; }
    std::vector<Piece>& Pieces() { return _pieces; }
    Maybe<Piece> At(int position);
    /// The piece to which a node belongs.
    Maybe<Piece> PieceOf(const Node& node);
    /// Lets go of a rope or animal; what hangs below falls with it. The boards are balanced again a little later.
    void Drop(Piece& piece);
    /// Sets the counterweights so that boards with animals on both sides hang level.
    void Balance();

    void OnFixedStep() override;

private:
    struct Slot;

    int HangBoard(int position, int floor, Vec2 at, Joint& holder, int above, bool onLeftHalf);
    void HangAnimal(int position, Vec2 at, Joint& holder, int above, bool onLeftHalf);
    int Keep(const Piece& piece);
    void BalanceBoard(int board);
    bool HangsBelow(int piece, int board, bool leftHalf) const;

    std::vector<Piece> _pieces;
    bool _left = true;
    int _stepsToBalance = 0;
};

/// Numbers and names of the layers that the two sides, their stones and what falls are on.
void SetUpLayers();

/// Pushes an arm aside, so that it hangs at an angle from the vertical.
class ArmPush : public Component {
public:
    float angle = 25; // positive: to the right

    void OnFirstFrame() override;
    void OnFixedStep() override;

private:
    float _force = 0;
};

/// Lays the bones of a rope's picture along the markers of the rope above it.
class RopePicture : public Component {
public:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    std::vector<Ref<Node>> _markers;
    std::vector<Ref<Node>> _bones;
};

}
