#include "ui/widgets/AnimalFaces.h"
#include "app/AudioManager.h"
#include "app/GameConfige.h"
#include "battle/BattleEvents.h"
#include "core/EventManager.h"
#include "engine/object/Clock.h"
#include "engine/widget/Sprite.h"
#include "tables/UnitTables.h"
#include "util/ItemLook.h"
#include "util/Random.h"

namespace {

constexpr float kMood = 2; // seconds of a scare or laugh
constexpr const char* kAsleep = "face-asleep";
constexpr const char* kAngry = "face-angry";

std::string NameOf(const StringLists& cell) { return cell.empty() || cell[0].empty() ? "" : cell[0][0]; }

}

void AnimalFaces::SetMood(Mood mood, const std::string& head, float pupils)
{
    curstate = mood;
    Util::SetAniamlFaceIcon(At(Head), head);
    At(Head).MakePixelPerfect();
    for (const Part eye : { LeftEye, RightEye }) {
        At(eye).GetNode().SetScale(pupils);
    }
}

/// Some animals take it ill when they were hurt.
void AnimalFaces::Normal()
{
    const bool angry = face_data->can_be_angry && blood_percent < 1;
    _blinks = false;
    _blinkTime = static_cast<float>(Util::RandomRange(3, 10));
    SetMood(Mood::Normal, currentSleep ? kAsleep : angry ? kAngry : NameOf(face_data->face_normal), 1);
    IsEnemy(b_is_enemy);
}

void AnimalFaces::Scare()
{
    constexpr float kFright = 0.75f;
    if (!currentSleep) {
        SetMood(Mood::Scared, "face-scared", kFright);
        _moodTime = kMood;
    }
}

void AnimalFaces::Laugh(int LaughAudioID)
{
    if (!At(Frozen).GetNode().Active() && blood_percent > 0 && !currentSleep) {
        Start(DelayedLaugh(LaughAudioID));
    }
}

/// They don't all laugh at once.
Routine AnimalFaces::DelayedLaugh(int sound)
{
    co_await Seconds(static_cast<float>(Util::RandomRange(20)) / 20);
    SetMood(Mood::Laughing, NameOf(face_data->face_laugth), 1);
    _moodTime = kMood;
    AudioManager::Instance().play(sound);
}

void AnimalFaces::UpdateMood()
{
    constexpr float kClosed = 0.1f; // seconds
    constexpr float kBob = 4.5f, kBobSpeed = 100; // to each side; units a second
    if (!face_data || currentSleep) {
        return;
    }
    if (curstate == Mood::Normal) {
        _head->SetPosition(Vec2::Lerp(_head->Position(), {}, Clock::Delta()));
        _blinkTime -= Clock::Delta();
        if (_blinkTime <= 0 && _blinks) {
            Normal();
        } else if (_blinkTime <= 0) {
            _blinks = true;
            _blinkTime = kClosed;
            Util::SetAniamlFaceIcon(At(Head), kAsleep);
        }
        return;
    }
    _moodTime -= Clock::Delta();
    if (curstate == Mood::Laughing) {
        const float way = std::fmod((kMood - _moodTime) * kBobSpeed, 4 * kBob); // down, up and back
        _head->SetPosition({ 0, std::abs(way - 2 * kBob) - kBob });
    }
    if (_moodTime <= 0) {
        _head->SetPosition({});
        Normal();
    }
}

void AnimalFaces::LookAt(Node& target)
{
    look_target = target;
    cur_lookat_time = lookat_time;
}

void AnimalFaces::UpdateEyes()
{
    constexpr float kFarthest = 6;
    if (!face_data || face_data->eye_originPos.size() < 2 || cur_lookat_time <= 0) {
        return;
    }
    cur_lookat_time = look_target && !currentSleep ? cur_lookat_time - Clock::Delta() : 0;
    Vec2 way;
    if (cur_lookat_time > 0 && pos_target) {
        way = pos_target->ToLocal(look_target->WorldPosition());
        way = way.Length() > 0 ? way * (kFarthest / way.Length()) : way;
    }
    for (const size_t eye : { 0, 1 }) {
        At(eye == 0 ? LeftEye : RightEye).GetNode().Parent()->SetPosition(face_data->eye_originPos[eye] + way);
    }
}

void AnimalFaces::ShowLeftHand(bool show, bool pushBack)
{
    Show(LeftHand, show);
    if (!pushBack && !_isShowPushBack) {
        return;
    }
    _isShowPushBack = true;
    const bool plays = GameConfige::_isPVP() && GameConfige::_isPlayWithAI;
    auto param = MakePtr<EventParamShowPushBack>();
    param->isShow = pushBack;
    param->isLeft = plays ? GameConfige::_isPlayWithAIAtLeft : GameConfige::_isClient;
    param->followTarget = GetNode();
    EventManager::Instance().SendEvent(EID_ShowPushBack, param);
}
