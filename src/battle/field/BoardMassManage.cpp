/*
 * Balances a board by giving mass to one of two counterweights. SetMass first releases the joints
 * of fallen parts, then weighs what lives on each half, and Balance turns the two weights and the
 * animal flags into counterweights. A weight includes the counterweights of boards further down,
 * which is why those have to be settled first. Apart from this, the fixed step calms all bodies at
 * the start of a turn in beginner stages.
 */
#include "battle/field/BoardMassManage.h"

#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/flow/PartLists.h"
#include "battle/rigging/FormationBuilder.h"
#include "engine/object/Layers.h"
#include "engine/physics/Joint.h"
#include "settings/GameConfige.h"

using PartLists::PartOf;

namespace {

/// What its joints carry, counting lighter what gravity pulls less.
float Pull(const Node& node)
{
    // A body of mass 2 with gravity scale 0.5 counts as 1.
    float pull = 0;
    for (const Ref<Body>& body : node.AllBelow<Body>(false)) {
        pull += body->Mass() * body->GravityScale();
    }
    return pull;
}

// Counts the node's own body only, not those below it; a missing node or body weighs 0.
float PullOf(const Maybe<Node>& node)
{
    const Maybe<Body> body = node ? node->Get<Body>() : nullptr;
    return body ? body->Mass() * body->GravityScale() : 0;
}

/// It died by itself, so its own joints let go; what died with something above keeps them.
bool Fell(const Maybe<ATKAndDamage>& atk) { return atk && atk->Hp <= 0 && atk->_directDeath; }

void SetCounterweight(const Ref<Node>& node, float mass)
{
    if (const Maybe<Body> body = node ? node->Get<Body>() : nullptr) {
        body->SetMass(mass);
    }
}

}

void BoardMassManage::OnCreate()
{
    _left = GetNode().Find("woodL").Get();
    _right = GetNode().Find("woodR").Get();
    _mid = GetNode().Find("woodM").Get();
    _leftmassObj = GetNode().Find("massL").Get();
    _rightmassObj = GetNode().Find("massR").Get();
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        // The builder's list holds this component until OnDestroy takes it out again.
        battle->Builder().allBoardMassManageList_.push_back(this);
    }
}

void BoardMassManage::OnDestroy()
{
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        std::erase(battle->Builder().allBoardMassManageList_, Ref<BoardMassManage>(this));
    }
}

float BoardMassManage::Weigh(const Node& half, bool& hasAnimal) const
{
    const Maybe<ATKAndDamage> atk = half.Get<ATKAndDamage>();
    float weight = 0;
    for (const Ref<Node>& node : atk ? atk->_ChildrenList : std::vector<Ref<Node>>()) {
        const Maybe<ATKAndDamage> child = PartOf(node);
        // The dead weigh nothing, even while their nodes are still in the list.
        if (!child || child->Hp <= 0) {
            continue;
        }
        // The flag is only ever raised here, so the caller has to clear it before weighing.
        hasAnimal |= child.As<AnimalATKAndDamage>() != nullptr;
        weight += Pull(*node);
        // The counterweight of a lower half is looked up from the board above that half, so it is
        // added by name: "massR" for "woodR", "massL" for "woodL".
        const Maybe<Node> board = node->Parent();
        if (board && Text::Contains(node->Name(), "woodR")) {
            weight += PullOf(board->Find("massR"));
        } else if (board && Text::Contains(node->Name(), "woodL")) {
            weight += PullOf(board->Find("massL"));
        }
    }
    return weight;
}

void BoardMassManage::SetMass()
{
    CheckState();
    const Maybe<ATKAndDamage> left = PartOf(_left);
    const Maybe<ATKAndDamage> right = PartOf(_right);
    // Both stay 0 when a half is dead or missing, which also takes away the mass of an earlier
    // call.
    float counterweights[2] = {}; // left, right
    if (left && right && left->Hp > 0 && right->Hp > 0) {
        _hasMonsLeft = false;
        _hasMonsRight = false;
        // Weighing also sets the animal flags that Balance reads, so both calls must come before
        // it.
        const float l = GetLeftMass();
        const float r = GetRightMass();
        Balance(l, r, counterweights);
    }
    SetCounterweight(_leftmassObj, counterweights[0]);
    SetCounterweight(_rightmassObj, counterweights[1]);
}

void BoardMassManage::Balance(float left, float right, float (&counterweights)[2]) const
{
    const float share = _oneSideDoNotHaveAnimalDeltaMassCOE;
    // With animals on both halves the lighter one gets the whole difference: 10 on the left and 6
    // on the right put 4 on the right.
    if (_hasMonsLeft && _hasMonsRight) {
        counterweights[left > right ? 1 : 0] = std::abs(left - right);
    } else if (_hasMonsLeft) {
        // The empty half is brought to 0.6 of the other. Left 10 and right 4 lack 10 * 0.6 - 4 =
        // 2, which goes to the right. With 9 on the right nothing is lacking, so the left gets 9 /
        // 0.6 - 10 = 5, and 9 is again 0.6 of 15.
        const float missing = left * share - right;
        counterweights[missing > 0 ? 1 : 0] = missing > 0 ? missing : right / share - left;
    } else if (_hasMonsRight) {
        const float missing = right * share - left;
        counterweights[missing > 0 ? 0 : 1] = missing > 0 ? missing : left / share - right;
    }
}

void BoardMassManage::CheckState()
{
    for (const Ref<Joint>& joint : GetNode().AllBelow<Joint>(false)) {
        const Maybe<Body> body = joint->ConnectedBody();
        if (!body) {
            continue;
        }
        const Node& node = body->GetNode();
        const std::string& name = node.Name();
        // For these two names the hit points belong to the parent node, while a half carries its
        // own.
        const bool hangs = name == "up" || name == "arm_hang";
        const bool isHalf = name == "woodL" || name == "woodR";
        if ((hangs && node.Parent() && Fell(node.Parent()->Get<ATKAndDamage>()))
            || (isHalf && Fell(node.Get<ATKAndDamage>()))) {
            // These joints are only ever switched off here; the hinge of the middle below is set
            // both ways on each call.
            joint->SetEnabled(false);
        }
    }
    if (_mid) {
        if (const Maybe<Hinge> hinge = _mid->Get<Hinge>()) {
            hinge->SetEnabled(!Fell(PartOf(_mid)));
        }
        // One fallen half is enough to release both counterweights.
        if (Fell(PartOf(_left)) || Fell(PartOf(_right))) {
            LetCounterweightsGo();
        }
        // Unlike Fell, this counts any death, also one caused by something above.
        const auto isDead = [](const Ref<Node>& half) {
            const Maybe<ATKAndDamage> atk = PartOf(half);
            return atk && atk->Hp <= 0;
        };
        if (isDead(_left) && isDead(_right)) {
            _mid->SetLayer(Layers::Number("ArmHang"));
        }
    }
    for (const Ref<Node>& counterweight : { _leftmassObj, _rightmassObj }) {
        if (counterweight) {
            counterweight->SetLayer(Layers::Number("ArmHang"));
        }
    }
}

/// They hang on the knot's first two fixed joints.
void BoardMassManage::LetCounterweightsGo()
{
    int fixed = 0;
    for (const auto& component : _mid->Components()) {
        // The count rises only for fixed joints, as the cast is tested first. Other components
        // don't use up the two, but the order of the fixed joints matters.
        if (auto* joint = dynamic_cast<Fixed*>(component.get()); joint && fixed++ < 2) {
            joint->SetEnabled(false);
        }
    }
}

void BoardMassManage::OnFixedStep()
{
    const Maybe<GameManager> battle = GameManager::Instance();
    if (!battle) {
        return;
    }
    // A new turn starts the damping afresh.
    if (lastTurn != battle->Turns()) {
        lastTurn = battle->Turns();
        count = 0;
    }
    constexpr int kDampedSteps = 30;
    if (GameConfige::_isPVP() || count >= kDampedSteps || !GameConfige::IsNewbeeStage()) {
        return;
    }
    ++count;
    for (const bool left : { false, true }) {
        for (const Ref<Node>& object : battle->Objects(left)) {
            for (const Ref<Body>& body : object ? object->AllBelow<Body>(false) : std::vector<Ref<Body>>()) {
                // Thirty steps at 0.99 leave about 74% of a speed that nothing else changes.
                body->SetVelocity(body->Velocity() * 0.99f);
            }
        }
    }
}
