/*
 * Builds an animal's face from sprites by a row of its table and keeps it on the animal it stands
 * for. InitAnimal must come first: it binds the nodes once, cleans off the former animal, dresses
 * the parts and sets the wounds. From then on OnLateFrame runs the hit timer, follows the target,
 * updates the mood and moves the eyes, in that order. Health comes in through Hurt and
 * RefreshState, which choose the visible parts, while ShowHit swaps them all for one picture. A
 * bomb uses the same face but skips most of this.
 */
#include "ui/widgets/AnimalFaces.h"

#include "battle/bosses/BombItem.h"
#include "battle/camera/CameraManager.h"
#include "battle/camera/CameraViews.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/rigging/QoStringJoint2D.h"
#include "core/player/UnitData.h"
#include "engine/object/Clock.h"
#include "engine/object/Tilt.h"
#include "engine/render/Drawables.h"
#include "engine/render/Pictures.h"
#include "engine/widget/Sprite.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitTables.h"
#include "ui/widgets/AnimalPathDefines.h"
#include "util/Random.h"
#include "util/goods/ItemLook.h"

namespace {

using namespace AnimalPathDefines;

constexpr int kDepthsOfLayer = 10;
constexpr Species kSmallKinds[] = { Species::Giraffe, Species::Snake, Species::Bear, Species::Piglet };
constexpr float kSmall = 0.9f;

bool IsSmall(int kind) { return std::ranges::count(kSmallKinds, Animals::Of(kind)) > 0; }

// Reads two numbers from one group of a cell; UpdateIcon takes the place from group 1 and the size
// factors from group 2. A group that is absent or has fewer than two texts gives the whole
// fallback.
Vec2 PairOf(const StringLists& cell, size_t group, Vec2 fallback)
{
    if (group >= cell.size() || cell[group].size() < 2) {
        return fallback;
    }
    return { NumberOr(cell[group][0], fallback.x), NumberOr(cell[group][1], fallback.y) };
}

Vec2 PlaceOf(const std::vector<Vec2>& places, size_t index) { return index < places.size() ? places[index] : Vec2 {}; }

void Dress(Sprite& sprite, std::string_view picture, Vec2 factors)
{
    Util::SetAniamlFaceIcon(sprite, picture);
    // Back to the picture's own size first, so the factors don't pile up over repeated calls. A
    // width of 55 with a factor of 0.9 becomes 49.
    sprite.MakePixelPerfect();
    sprite.SetSize({ std::trunc(sprite.Width() * factors.x), std::trunc(sprite.Height() * factors.y) });
}

Maybe<Node> Beside(const Node& node, std::string_view path)
{
    return node.Parent() ? node.Parent()->Find(path) : nullptr;
}

template <class T> Maybe<T> OnGrandparent(const Ref<Node>& node)
{
    const Maybe<Node> parent = node ? node->Parent() : nullptr;
    return parent && parent->Parent() ? parent->Parent()->Get<T>() : nullptr;
}

}

std::string AnimalFaces::NameOf(const Cell& cell) { return cell.empty() || cell[0].empty() ? "" : cell[0][0]; }
Sprite& AnimalFaces::At(Part part) const { return *_parts[part]; }
void AnimalFaces::Show(Part part, bool show) const { At(part).GetNode().SetActive(show); }
bool AnimalFaces::Shows(Part part) const { return At(part).GetNode().Active(); }
// The remainder gives a hero the same kind as the plain animal whose id is lower by a multiple of
// kHeroOffset.
int AnimalFaces::Kind() const { return animal_id % kHeroOffset; }

Maybe<PictureDrawable> AnimalFaces::FieldPicture(std::string_view path) const
{
    const Maybe<Node> node = pos_target ? Beside(*pos_target, path) : nullptr;
    return node ? node->Get<PictureDrawable>() : nullptr;
}

// --- build

void AnimalFaces::InitAnimal(int id, int layer, float hpPercent, Node& target, const DataAnimalFace& row,
    float armAngle, Maybe<AnimalATKAndDamage> animal, bool bInBattle)
{
    aniAtk = animal.Get();
    animal_id = id;
    pos_target = target;
    rotatedelta = armAngle;
    // Kept by address, so the row must outlive its use here. It is set before Clean, whose call to
    // Normal already reads it.
    face_data = &row;
    _inBattle = bInBattle;
    t_target_left_hand = Beside(target, "arm_shot").Get();
    t_target_right_hand = Beside(target, "arm_shot2").Get();
    // Only once: Bind notes the depths the parts start with, and after a SetDepth it would take
    // the moved ones for those.
    if (!m_head) {
        Bind();
    }
    // Before Build and with full health, so Normal can't turn angry over the wounds of the animal
    // before.
    Clean();
    if (IsSmall(Kind())) {
        _offset->SetScale(kSmall);
    }
    Build();
    if (bInBattle) {
        PutArms();
    }
    // Layers are 10 apart, so layer 3 starts at 30 and parts with starting depths from 0 to 9 stay
    // below layer 4.
    SetDepth(layer * kDepthsOfLayer);
    InitHeadFrameCount(normal_head_prefix);
    // Set here as well, because RefreshState returns for a bomb before it stores the health.
    blood_percent = hpPercent;
    // After Build, which hides all signs of wounds.
    RefreshState(hpPercent);
    // After Build too, since that shows the hands and dresses the body as an animal's.
    if (IsBomb()) {
        BecomeBomb();
    }
    Follow();
}

// Changes the animal within a face that is already bound; health, depth and running timers stay.
// Without a row, or before InitAnimal, it does nothing.
void AnimalFaces::ResetAnimal(int id, Maybe<const DataAnimalFace> row)
{
    if (!row || !m_head) {
        return;
    }
    animal_id = id;
    face_data = row;
    _offset->SetScale(IsSmall(Kind()) ? kSmall : 1);
    Build();
    // Build has hidden the picture of a hit, so one that is still running is shown again.
    Show(Hit, DisplayHurtTimer > 0);
    Show(HitGlasses, DisplayHurtTimer > 0);
    PutArms();
}

void AnimalFaces::Bind()
{
    // The paths stand in the order of Part, which is the index into _parts; a new part needs its
    // path in the same place.
    static constexpr const char* kPaths[kParts] = { SPRITE_HEAD_PATH, SPRITE_FACE_PATH, SPRITE_BODY_PATH,
        SPRITE_HURT_MOUTH_PATH, SPRITE_BUNDAGE_PATH, SPRITE_TEAR_PATH, SPRITE_GLASS_PATH, SPRITE_HURT_BUMP,
        SPRITE_LEFT_HAND_PATH, SPRITE_RIGHT_HAND_PATH, SPRITE_BGCOLOR_PATH, SPRITE_EYE_LEFT, SPRITE_EYE_RIGHT,
        SPRITE_REBOUND_PATH, SPRITE_WUGUI_REBOUND_PATH, SPRITE_HURT_TOTAL, SPRITE_HURT_TOTAL_GLASS, "frozon" };
    const Node& face = GetNode();
    for (size_t part = 0; part < kParts; ++part) {
        _parts[part] = *face.Find(kPaths[part])->Get<Sprite>();
    }
    // The length of InitDepth decides which parts have their depth noted here and moved by
    // SetDepth.
    for (size_t part = 0; part < InitDepth.size(); ++part) {
        InitDepth[part] = _parts[part]->Depth();
    }
    _offset = *face.Find("offset");
    m_head = *face.Find(TRANSFORM_HEAD);
    m_body = *face.Find(TRANSFORM_BODY);
    m_eye_left = *face.Find(TRANSFORM_EYE_LEFT);
    m_eye_right = *face.Find(TRANSFORM_EYE_RIGHT);
    t_left_hand = *face.Find(TRANSFORM_HAND_LEFT);
    t_right_hand = *face.Find(TRANSFORM_HAND_RIGHT);
}

/// Nothing of the animal before is left.
void AnimalFaces::Clean()
{
    // The twinkle must go first, as the tint methods below refuse to work during one.
    isTwinkle = _needToBeBananaColor = currentSleep = false;
    DisplayHurtTimer = lightningValue = cur_lookat_time = 0;
    blood_percent = 1;
    for (const Part part : { Defence, Turtle, Frozen }) {
        Show(part, false);
    }
    m_head->SetPose({}, 0);
    ShowHit(false);
    // Before TurnDark, whose colour takes its alpha from the value set here.
    SetAlpha(1);
    TurnDark(false);
    TurnLightningColor({});
    Normal();
}

void AnimalFaces::Build()
{
    const DataAnimalFace& row = *face_data;
    // Dresses a part even if it stays hidden, so that RefreshState or ShowHit can later just show
    // it. For the head and the tongue UpdateIcon also notes the prefix of their frames.
    const auto put = [this](Part part, const Cell& cell, bool shown) {
        UpdateIcon(part, cell, part == Head, part == Tongue);
        Show(part, shown);
    };
    At(Turtle).SetSpriteName(animal_id > GameDefines::_infiniteID ? "乌龟护盾_01" : "乌龟护盾");
    _offset->SetPosition(row.center_offset);
    put(Head, row.head_normal, true);
    put(Face, row.face_normal, false);
    put(Body, row.body, true);
    put(Tongue, row.addition_hurt_mouth, false);
    put(Bandage, row.addition_hurt_bundage, false);
    put(Tear, row.addition_tear, false);
    put(Glasses, row.addition_glass_normal, true);
    put(Bump, row.addition_hurt_bump, false);
    put(Hit, row.hurt_total, false);
    put(HitGlasses, row.hurt_total_glass, false);
    put(EyeBg, row.eye_bg_normal, true);
    put(LeftHand, row.left_hand, true);
    put(RightHand, row.right_hand, true);
    for (Idle* idle : { &_tongue, &_blink }) {
        // Each play draws its own pause, so faces don't blink in step; the first one waits for a
        // whole pause too.
        const auto pause = static_cast<float>(Util::RandomRange(3, 10));
        *idle = { .pause = pause, .untilStart = pause };
    }
    increase_blink = true;
    t_left_hand->SetPosition(PlaceOf(row.hand_originPos, 0));
    t_right_hand->SetPosition(PlaceOf(row.hand_originPos, 1));
    PlaceEyes({}, {});
    PutPupils();
}

void AnimalFaces::PutPupils()
{
    const DataAnimalFace& row = *face_data;
    // With fewer than two icons the pupils stay as they are. The x of eye_scale is for the left
    // eye in both directions, the y for the right.
    if (row.eye_icon.size() >= 2) {
        Dress(At(LeftEye), row.eye_icon[0], { row.eye_scale.x, row.eye_scale.x });
        Dress(At(RightEye), row.eye_icon[1], { row.eye_scale.y, row.eye_scale.y });
    }
}

void AnimalFaces::PlaceEyes(Vec2 left, Vec2 right)
{
    // The shift is added to the place from the table, not to the present one, so glances don't add
    // up.
    m_eye_left->SetPosition(PlaceOf(face_data->eye_originPos, 0) + left);
    m_eye_right->SetPosition(PlaceOf(face_data->eye_originPos, 1) + right);
}

void AnimalFaces::PutArms()
{
    const std::string hanging = NameOf(face_data->hang_leg_info);
    if (const Maybe<PictureDrawable> arm = FieldPicture("arm_hang")) {
        arm->SetPictureName(hanging);
    }
    if (const Maybe<PictureDrawable> arm = FieldPicture("pelkoBody/arm_long/arm_long")) {
        // Both arms come from one name: "x_hang" for the hanging arm gives "x_shot" for the long
        // one.
        arm->SetPictureName(Text::Replace(hanging, "hang", "shot"));
    }
}

void AnimalFaces::UpdateIcon(Part part, const Cell& cell, bool isHead, bool isMouth)
{
    std::string name = NameOf(cell);
    // A head "x" keeps "x" as its prefix and shows "x0". An empty name gets no number, and an
    // empty mouth prefix tells the other methods that there is no tongue to play. Scare and laugh
    // leave both flags off, so the prefix for blinking survives them.
    if (isHead || isMouth) {
        (isHead ? normal_head_prefix : mouth_out_prefix) = name;
        name += name.empty() ? "" : "0";
    }
    At(part).GetNode().SetPosition(PairOf(cell, 1, {}));
    Dress(At(part), name, PairOf(cell, 2, { 1, 1 }));
}

void AnimalFaces::SetDepth(int depth)
{
    for (size_t part = 0; part < InitDepth.size(); ++part) {
        // Counted from the starting depths, so calls replace each other and the parts keep their
        // order.
        _parts[part]->SetDepth(depth + InitDepth[part]);
    }
}

void AnimalFaces::InitHeadFrameCount(const std::string& icon_prefix)
{
    constexpr int kMostFrames = 5;
    for (int frame = 0; frame < kMostFrames; ++frame) {
        if (!Pictures::Instance().Exists(icon_prefix + ToText(frame))) {
            // The last frame there is: with 0, 1 and 2 present and 3 absent it is 2. A lone frame
            // gives 0, and then UpdateBlink does nothing.
            blink_index_max = frame - 1;
            return;
        }
    }
}

// Tells whether the face stands for a bomb: in a battle of the boss kinds, with a BombItem on the
// target's grandparent. A guard is none, and neither is one in _leftAnimalList. Most changes of
// looks ask this first, as a bomb has no face to change.
bool AnimalFaces::IsBomb() const
{
    const bool boss = GameConfige::_gameType == GameType::Stage_Boss || GameConfige::_gameType == GameType::P2VE;
    if (!_inBattle || !boss || !OnGrandparent<BombItem>(pos_target)) {
        return false;
    }
    if (const Maybe<BombItem_2VE> item = OnGrandparent<BombItem_2VE>(pos_target)) {
        if (item->bombType == BombType::guard) {
            return false;
        }
    }
    const NodeList& own = GameManager::Instance()->_leftAnimalList;
    return std::find(own.begin(), own.end(), pos_target->Parent().Get()) == own.end();
}

void AnimalFaces::BecomeBomb()
{
    constexpr Vec2 kSize { 100, 100 }; // in the nearest view
    const Maybe<BombItem_2VE> item = OnGrandparent<BombItem_2VE>(pos_target);
    m_head->SetActive(false);
    Show(LeftHand, false);
    Show(RightHand, false);
    At(Body).SetSpriteName(item && item->bombType == BombType::food ? "UnionMonster_Food" : "UnionMonster_Bomb");
    // Dividing by the parent's scale cancels it: at 0.5 the sprite is 200 wide and shows as 100.
    // The absolute value keeps the size positive under a mirrored parent.
    At(Body).SetSize(kSize / std::abs(GetNode().Parent()->WorldScale().y));
    if (const Maybe<PictureDrawable> arm = FieldPicture("arm_hang")) {
        arm->SetEnabled(false);
    }
}

// --- looks

void AnimalFaces::ChangeScale(float scale)
{
    for (const char* path : { "offset", "frozon", SPRITE_REBOUND_PATH, SPRITE_WUGUI_REBOUND_PATH }) {
        // Sets the scale afresh from initScale, so calling it twice with 1.2 doesn't enlarge
        // twice.
        GetNode().Find(path)->SetScale(scale * initScale);
    }
}

void AnimalFaces::IsEnemy(bool bIsEnemy)
{
    // Remembered, because Normal and Angry dress the eyes anew and then call this with the same
    // value.
    b_is_enemy = bIsEnemy;
    At(EyeBg).SetColor((bIsEnemy ? Color { 1, 0, 0 } : Color {}).WithAlpha(_needToBeAlpha));
    Show(LeftEye, !bIsEnemy);
    Show(RightEye, !bIsEnemy);
}

void AnimalFaces::SetDefence(bool isDefence, bool isWugui)
{
    Show(isWugui ? Turtle : Defence, isDefence);
    // One shield replaces the other when it goes on; taking one off leaves the other alone.
    if (isDefence) {
        Show(isWugui ? Defence : Turtle, false);
    }
}

void AnimalFaces::SetDefenceScale(float scale) { At(Turtle).GetNode().SetScale(scale); }

// --- wounds

void AnimalFaces::RefreshState(float blood)
{
    if (IsBomb()) {
        return;
    }
    blood_percent = blood;
    const DataAnimalFace& row = *face_data;
    // Each comparison counts as 0 or 1: health of 0.4 gives 2, and exactly 0.5 gives 1. The sum is
    // also the index into glasses, so it must stay from 0 to 3.
    const int quartersLost = (blood < 0.75f) + (blood < 0.5f) + (blood < 0.25f);
    const Cell* glasses[] = { &row.addition_glass_normal, &row.addition_glass_hurt_1, &row.addition_glass_hurt_2,
        &row.addition_glass_hurt_3 };
    // The signs add up: tears and tongue from the first quarter lost, the swollen face and bump
    // from the second, the bandage from the third.
    Show(Tear, quartersLost >= 1);
    Show(Face, quartersLost >= 2);
    Show(Bump, quartersLost >= 2);
    Show(Bandage, quartersLost >= 3);
    if (quartersLost >= 1 && !mouth_out_prefix.empty()) {
        Util::SetAniamlFaceIcon(At(Tongue), mouth_out_prefix + "1");
        Show(Tongue, true);
    }
    UpdateIcon(Glasses, *glasses[quartersLost]);
    Show(Glasses, true);
    constexpr uint32_t kFirstBoss = 10101, kLastBoss = 10104; // their wounded face is a whole head
    Show(Head, quartersLost < 2 || row.id < kFirstBoss || row.id > kLastBoss);
    // The hit's picture goes back in front of the parts that were changed above.
    if (DisplayHurtTimer > 0) {
        ShowHit(true);
    }
}

void AnimalFaces::Hurt(float hp_percent, float displayTime)
{
    const bool eats = Animals::Of(animal_id) == Species::Piglet && !Shows(Frozen);
    // While asleep, or as a piglet that isn't frozen, an animal reacts only to the blow that kills
    // it.
    if (IsBomb() || (hp_percent > 0 && (currentSleep || eats))) {
        return;
    }
    // Compared before RefreshState overwrites the old health. Equal or higher health is no hit and
    // only refreshes the looks.
    if (hp_percent < blood_percent) {
        DisplayHurtTimer = displayTime;
        ShowHit(true);
        // The wanted alpha itself goes back to 1, so a faded animal is seen when hit and stays so.
        SetAlpha(1);
        if (hp_percent > 0 && !IsStained()) {
            Start(BeHurt());
        }
    }
    RefreshState(hp_percent);
}

void AnimalFaces::SetFrozen(bool isFrozen)
{
    constexpr float kForEver = 2147483648.f, kUntilNextFrame = 0.01f;
    if (IsBomb()) {
        return;
    }
    Show(Frozen, isFrozen);
    if (isFrozen) {
        ShowHit(true);
    }
    // A float this large doesn't change when a frame's time is taken off, so the ice lasts until
    // it is lifted. The thaw leaves a small rest and not 0, because OnLateFrame ends a hit only on
    // the way down from a positive timer.
    DisplayHurtTimer = isFrozen ? kForEver : kUntilNextFrame;
}

void AnimalFaces::DisableOnHit()
{
    ShowHit(false);
    SetAlpha(_needToBeAlpha);
}

/// The look of a hit is a picture of the whole animal, in place of its parts.
void AnimalFaces::ShowHit(bool hit)
{
    // A bomb has its body back after a hit, but its head and hands stay hidden.
    const bool limbs = !hit && !IsBomb();
    Show(Hit, hit);
    Show(HitGlasses, hit);
    Show(LeftHand, limbs);
    Show(RightHand, limbs);
    m_head->SetActive(limbs);
    m_body->SetActive(!hit);
    if (const Maybe<PictureDrawable> arm = FieldPicture("arm_shot")) {
        arm->SetEnabled(hit); // otherwise the left hand is in its place
    }
}

// --- every frame

void AnimalFaces::OnLateFrame()
{
    // Nothing is bound before InitAnimal.
    if (!m_head) {
        return;
    }
    if (DisplayHurtTimer > 0 && (DisplayHurtTimer -= Clock::Delta()) <= 0) {
        DisableOnHit();
    }
    // Before the eyes, which turn the target's place into the face's coordinates and need the face
    // where it belongs in this frame.
    Follow();
    switch (curstate) {
    case animal_face_stage::normal:
        UpdateNormal();
        break;
    case animal_face_stage::scare:
        UpdateHurt();
        break;
    case animal_face_stage::laugth:
        UpdateLaugth();
        break;
    }
    UpdateEyes();
    UpdateLightning();
    // Our animals are all head: the whites of the eyes are drawn on the ball, so it nods and bobs along.
    At(Body).GetNode().SetPose(PairOf(face_data->body, 1, {}) + m_head->Position(), m_head->Angle());
}

/// Its routines end here, so what they would have ended goes too.
void AnimalFaces::OnDisable()
{
    isTwinkle = false;
    CloseDialog();
}

void AnimalFaces::Follow()
{
    if (!pos_target) {
        return;
    }
    const Maybe<Camera> camera = Camera::Main();
    // With an arm angle given, or outside a battle, the face stays where its layout put it and
    // only the hands turn.
    if (_inBattle && camera && rotatedelta == 0) {
        // A negative determinant means that the target is flipped, and the face is flipped with it
        // by a negative x scale.
        const bool mirrored = pos_target->Matrix().Determinant() < 0;
        // Half as large when the camera sees twice the nearest height.
        const float size = CameraViews::MinSize / camera->HalfHeight();
        GetNode().SetWorldPosition(CameraManager::Instance().GetWorldPosToWguiWorldPos(pos_target->WorldPosition()));
        GetNode().SetAngle(TiltOf(pos_target->Matrix()));
        GetNode().SetScale({ mirrored ? -size : size, size });
        // After the face has moved, since the bubble is placed from the face's own position.
        PlaceDialog(camera->HalfHeight());
    }
    TurnHands();
}

void AnimalFaces::TurnHands()
{
    // Takes the arms' angles relative to the body, because the face already has its tilt and
    // mirroring from Follow.
    const Affine toBody = pos_target->Matrix().Inverse();
    const auto angleOf = [&](const Node& arm) { return TiltOf(toBody * arm.Matrix()); };
    if (t_target_left_hand) {
        const Maybe<QoStringJoint2D> joint = t_target_left_hand->Get<QoStringJoint2D>();
        // Only a negative joint angle counts: -20 turns the hand by -20 more, while 20 adds
        // nothing.
        const float forwards = joint ? std::min(0.f, joint->angle) : 0; // where it would hang over the face
        t_left_hand->SetAngle(angleOf(*t_target_left_hand) + rotatedelta + forwards);
    }
    if (t_target_right_hand) {
        t_right_hand->SetAngle(angleOf(*t_target_right_hand));
    }
}
