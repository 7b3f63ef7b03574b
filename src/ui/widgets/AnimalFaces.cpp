#include "ui/widgets/AnimalFaces.h"

#include "battle/AnimalATKAndDamage.h"
#include "battle/CameraManager.h"
#include "battle/CameraViews.h"
#include "engine/object/Clock.h"
#include "engine/render/Camera.h"
#include "engine/widget/Sprite.h"
#include "tables/UnitTables.h"
#include "util/Colors.h"
#include "util/ItemLook.h"

#include <limits>

namespace {

constexpr const char* kPaths[] = { "offset/body/SP_Body", "offset/head/bg_color/SP_BgColor",
    "offset/head/eye_left/SP_EyeLeft", "offset/head/eye_right/SP_EyeRight", "offset/head/head/SP_Head",
    "offset/body/hand_left/SP_LeftHand", "offset/SP_Hit", "offset/SP_Hit_Glass", "frozon", "rebound", "rebound_wugui" };
constexpr Color kDark { 0.3f, 0.3f, 0.3f };

/// A cell names a picture, and may say where it lies and how much it is stretched.
void SetPart(Sprite& sprite, const StringLists& cell)
{
    const std::string name = cell.empty() || cell[0].empty() ? "" : cell[0][0];
    Util::SetAniamlFaceIcon(sprite, name);
    if (!name.empty()) {
        sprite.MakePixelPerfect();
    }
}

}

void AnimalFaces::OnCreate()
{
    for (int part = 0; part < kParts; ++part) {
        const Maybe<Node> node = GetNode().Find(kPaths[part]);
        _parts[static_cast<size_t>(part)] = *node->Get<Sprite>();
    }
    _offset = *GetNode().Find("offset");
    _head = *GetNode().Find("offset/head");
}

Sprite& AnimalFaces::At(Part part) const { return *_parts[part]; }
void AnimalFaces::Show(Part part, bool show) const { At(part).GetNode().SetActive(show); }

// --- build

void AnimalFaces::InitAnimal(
    int id, int layer, float hpPercent, Node& target, const DataAnimalFace& row, Maybe<AnimalATKAndDamage> animal)
{
    constexpr int kBehind = -1000; // what else the screen shows
    animal_id = id;
    aniAtk = animal.Get();
    pos_target = target;
    face_data = &row;
    isTwinkle = _needToBeBananaColor = currentSleep = false;
    DisplayHurtTimer = lightningValue = 0;
    for (int part = 0; part < kParts; ++part) {
        At(static_cast<Part>(part)).SetDepth(kBehind + layer * kParts + part);
    }
    for (const Part hidden : { Frozen, Defence, Turtle }) {
        Show(hidden, false);
    }
    Build();
    ShowHit(false);
    SetAlpha(1);
    Tint({ 1, 1, 1 });
    blood_percent = hpPercent;
    Normal();
    Follow();
}

void AnimalFaces::ResetAnimal(int typeID, Maybe<const DataAnimalFace> faceData)
{
    if (faceData) {
        animal_id = typeID;
        face_data = faceData;
        Build();
        Normal();
    }
}

void AnimalFaces::Build()
{
    const DataAnimalFace& row = *face_data;
    _offset->SetPosition(row.center_offset);
    SetPart(At(Body), row.body);
    SetPart(At(EyeBg), row.eye_bg_normal);
    SetPart(At(LeftHand), row.left_hand);
    SetPart(At(Hit), row.body);
    SetPart(At(HitMood), row.face_hurt);
    const auto place = [](Sprite& sprite, const std::vector<Vec2>& places, size_t index) {
        if (index < places.size()) {
            sprite.GetNode().Parent()->SetPosition(places[index]);
        }
    };
    const float sizes[] = { row.eye_scale.x, row.eye_scale.y };
    for (size_t eye = 0; eye < 2 && eye < row.eye_icon.size(); ++eye) {
        Sprite& pupil = At(eye == 0 ? LeftEye : RightEye);
        Util::SetAniamlFaceIcon(pupil, row.eye_icon[eye]);
        pupil.MakePixelPerfect();
        pupil.SetSize(pupil.Size() * sizes[eye]);
        place(pupil, row.eye_originPos, eye);
    }
    place(At(LeftHand), row.hand_originPos, 0);
}

void AnimalFaces::IsEnemy(bool isEnemy)
{
    b_is_enemy = isEnemy;
    At(EyeBg).SetColor((isEnemy ? Color { 1, 0, 0 } : Color { 1, 1, 1 }).WithAlpha(_needToBeAlpha));
    Show(LeftEye, !isEnemy);
    Show(RightEye, !isEnemy);
}

void AnimalFaces::ChangeScale(float scale)
{
    _offset->SetScale(scale * initScale);
    for (const Part part : { Frozen, Defence, Turtle }) {
        At(part).GetNode().SetScale(scale * initScale);
    }
}

// --- colours

void AnimalFaces::Tint(Color color)
{
    for (const Part part : { Body, Head, LeftHand, Hit }) {
        At(part).SetColor(color.WithAlpha(_needToBeAlpha));
    }
}

void AnimalFaces::TurnToColor(Color color)
{
    if (!isTwinkle && _needToBeAlpha > 0) {
        Tint(color);
        _needToBeBananaColor = color == Util::BananaAttackColor;
    }
}

Color AnimalFaces::GetCurrentColor() const { return At(Head).GetColor(); }

void AnimalFaces::SetAlpha(float alpha)
{
    _needToBeAlpha = alpha;
    for (const Ref<Sprite>& part : _parts) {
        part->SetAlpha(alpha);
    }
}

void AnimalFaces::TurnDark(bool isDark)
{
    const Color bright = _needToBeBananaColor ? Util::BananaAttackColor : Color { 1, 1, 1 };
    Tint(isDark || currentSleep ? kDark : bright);
}

void AnimalFaces::SetTwinkle(float seconds) { Start(Twinkle(seconds)); }

Routine AnimalFaces::Twinkle(float seconds)
{
    TurnToColor(Util::ColorTwinkle);
    isTwinkle = true;
    co_await Seconds(seconds);
    isTwinkle = false;
    TurnToColor({ 1, 1, 1 });
}

void AnimalFaces::SetUnderLightning()
{
    lightningValue = 1.5f;
    Tint(Util::ColorBlack);
}

// --- states

void AnimalFaces::SetDefence(bool isDefence, bool isWugui)
{
    Show(isWugui ? Turtle : Defence, isDefence);
    if (isDefence) {
        Show(isWugui ? Defence : Turtle, false);
    }
}

void AnimalFaces::SetSleep(bool isSleep)
{
    currentSleep = isSleep;
    TurnDark(isSleep);
    Normal();
}

void AnimalFaces::SetFrozen(bool isFrozen)
{
    Show(Frozen, isFrozen);
    if (isFrozen) {
        ShowHit(true);
    }
    DisplayHurtTimer = isFrozen ? std::numeric_limits<float>::max() : 0.01f;
}

void AnimalFaces::ShowHit(bool hit)
{
    Show(Hit, hit);
    Show(HitMood, hit);
    At(Body).GetNode().Parent()->SetActive(!hit);
    _head->SetActive(!hit);
}

void AnimalFaces::Hurt(float hp_percent, float displayTime)
{
    if (currentSleep && hp_percent > 0) {
        return;
    }
    if (hp_percent < blood_percent) {
        ShowHit(true);
        DisplayHurtTimer = displayTime;
        SetAlpha(1);
        if (hp_percent > 0 && !_needToBeBananaColor) {
            Start(Flash());
        }
    }
    RefreshState(hp_percent);
}

Routine AnimalFaces::Flash()
{
    constexpr float kFlash = 0.1f;
    TurnToColor(Util::ColorLight);
    co_await Seconds(kFlash);
    if (!_needToBeBananaColor) {
        TurnToColor({ 1, 1, 1 });
    }
}

void AnimalFaces::RefreshState(float blood)
{
    blood_percent = blood;
    if (curstate == Mood::Normal) {
        Normal();
    }
}

// --- every frame

void AnimalFaces::OnLateFrame()
{
    if (DisplayHurtTimer > 0) {
        DisplayHurtTimer -= Clock::Delta();
        if (DisplayHurtTimer <= 0) {
            ShowHit(false);
        }
    }
    Follow();
    UpdateMood();
    UpdateEyes();
    if (lightningValue > 0) {
        constexpr float kFade = 0.1f; // the last part of it
        lightningValue = std::max(lightningValue - Clock::Delta(), 0.f);
        if (lightningValue <= kFade) {
            Tint(Color::Lerp(Util::ColorBlack, { 1, 1, 1 }, 1 - lightningValue / kFade));
        }
    }
}

void AnimalFaces::Follow()
{
    const Maybe<Camera> camera = Camera::Main();
    if (!pos_target || !camera || !aniAtk) {
        return;
    }
    const Vec2 place = pos_target->WorldPosition();
    const Vec2 up = pos_target->ToWorld({ 0, 1 }) - place;
    const Vec2 right = pos_target->ToWorld({ 1, 0 }) - place;
    const bool mirrored = right.x * up.y - right.y * up.x < 0;
    GetNode().SetWorldPose(
        CameraManager::Instance().GetWorldPosToWguiWorldPos(place), std::atan2(-up.x, up.y) * kDegrees);
    const float size = CameraViews::MinSize / camera->HalfHeight();
    GetNode().SetScale({ mirrored ? -size : size, size });
}
