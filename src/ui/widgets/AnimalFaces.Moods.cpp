/*
 * Gives an animal's face its moods, and its looking, eating and talking. Normal, Scare and
 * DelayLaugh dress the parts and set curstate, by which OnLateFrame picks the update that runs
 * until the mood's time is up and Normal returns. Looking has its own timer beside the mood, while
 * eating, the delay before a laugh and the closing of a bubble are routines. currentSleep is
 * shared by nearly all of it and holds back or cuts short the livelier moods.
 */
#include "ui/widgets/AnimalFaces.h"

#include "battle/BattleEvents.h"
#include "battle/camera/CameraManager.h"
#include "battle/camera/CameraViews.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/CurveDefines.h"
#include "settings/GameConfige.h"
#include "tables/room/UnitTables.h"
#include "util/Random.h"
#include "util/goods/ItemLook.h"

namespace {

constexpr float kHurtTime = 2, kLaughTime = 2, kLookTime = 3; // seconds
constexpr const char* kAngry = "_cry"; // behind the names of the angry pictures
constexpr int kBurpLeft = 181, kBurpRight = 188; // effects

/// One that nobody uses, or a new one.
Maybe<Node> TakeBubble(const Node& face)
{
    // The bubbles hang under the third ancestor: the parent, then two steps more. A shorter chain
    // gives no bubble.
    Maybe<Node> above = face.Parent();
    for (int level = 1; level < 3 && above; ++level) {
        above = above->Parent();
    }
    const Maybe<Node> bubbles = above ? above->Find("DialogParent") : nullptr;
    if (!bubbles) {
        return nullptr;
    }
    for (size_t i = 0; i < bubbles->ChildCount(); ++i) {
        // Inactive means free, so CloseDialog gives a bubble back just by switching it off.
        if (!bubbles->Child(i)->Active()) {
            return bubbles->Child(i);
        }
    }
    return &bubbles->Find("DialogPrefab")->Copy(bubbles.Get());
}

}

// --- at ease

void AnimalFaces::Normal()
{
    // Undoes what a scare or a laugh changed: pictures, the size of the pupils and, through
    // IsEnemy, the colour of the eyes. It is also the way back from sleep.
    const DataAnimalFace& row = *face_data;
    curstate = animal_face_stage::normal;
    UpdateIcon(Face, row.face_normal);
    UpdateIcon(Head, row.head_normal, true);
    UpdateIcon(EyeBg, row.eye_bg_normal);
    if (blood_percent < 0.25f) {
        Show(Tongue, true);
    }
    PutPupils();
    At(LeftEye).GetNode().SetScale(1);
    At(RightEye).GetNode().SetScale(1);
    // No frame is due and a whole pause lies ahead, so the tongue doesn't go on in the middle of
    // its play.
    _tongue.untilFrame = 0;
    _tongue.untilStart = _tongue.pause;
    IsEnemy(b_is_enemy);
    // Last, because it replaces the head, eyes and pupils that were just put on.
    if (row.can_be_angry && blood_percent < 1) {
        Angry();
    }
}

// Puts the angry pictures over the normal ones. The blink prefix changes too, so that the lids go
// on with angry frames: a head "x" blinks as "x_cry0", "x_cry1" and so on. As their number may
// differ, the frames are counted anew.
void AnimalFaces::Angry()
{
    if (currentSleep) {
        return;
    }
    const DataAnimalFace& row = *face_data;
    normal_head_prefix = NameOf(row.head_normal) + kAngry;
    At(Head).SetSpriteName(normal_head_prefix + "0");
    At(EyeBg).SetSpriteName(NameOf(row.eye_bg_normal) + kAngry);
    for (size_t eye = 0; eye < 2 && eye < row.eye_icon.size(); ++eye) {
        Sprite& pupil = At(eye == 0 ? LeftEye : RightEye);
        Util::SetAniamlFaceIcon(pupil, row.eye_icon[eye] + kAngry);
        pupil.MakePixelPerfect();
    }
    InitHeadFrameCount(normal_head_prefix);
    IsEnemy(b_is_enemy);
}

void AnimalFaces::SetSleep(bool isSleep)
{
    // Set first: TurnDark takes the waking colour from OwnColor, and Normal may call Angry, and
    // both read this flag.
    currentSleep = isSleep;
    TurnDark(isSleep);
    if (!isSleep) {
        Normal();
    }
}

void AnimalFaces::UpdateNormal()
{
    if (currentSleep) {
        // The sleeping head is frame 2 of the plain pictures, also for an animal that was angry.
        Util::SetAniamlFaceIcon(At(Head), NameOf(face_data->head_normal) + "2");
        return;
    }
    // A laugh can leave the head off its centre; it slides back by a share of the gap in each
    // frame.
    m_head->SetPosition(Vec2::Lerp(m_head->Position(), {}, Clock::Delta()));
    TiltHead(0, 1);
    // Below this RefreshState keeps the tongue out as a sign of wounds, and the idle play would
    // draw it in.
    if (blood_percent > 0.75f) {
        UpdateTongue();
    }
    UpdateBlink();
}

// Tells when the next picture of an idle play is due. untilStart counts the pause and then arms
// untilFrame, which comes due again after each frameTime until the caller sets it to 0. With a
// pause of 5 and a frameTime of 0.1 the first picture is due about 5.1 seconds in.
bool AnimalFaces::Idle::Step(float frameTime)
{
    if ((untilStart -= Clock::Delta()) <= 0) {
        untilStart = pause;
        untilFrame = frameTime;
    }
    if (untilFrame <= 0 || (untilFrame -= Clock::Delta()) > 0) {
        return false;
    }
    untilFrame = frameTime;
    return true;
}

void AnimalFaces::UpdateTongue()
{
    constexpr float kFrameTime = 0.3f;
    if (mouth_out_prefix.empty() || !_tongue.Step(kFrameTime)) {
        return;
    }
    const bool out = _tongue.frame == 0;
    _tongue.frame = out ? 1 : 0;
    // Zero ends the play once the tongue is in again, so it is out for some 0.3 seconds in each
    // pause.
    _tongue.untilFrame = out ? kFrameTime : 0;
    Show(Tongue, out);
    Util::SetAniamlFaceIcon(At(Tongue), mouth_out_prefix + ToText(_tongue.frame));
}

/// The lids go down frame by frame, and up again. A head of one picture doesn't blink.
void AnimalFaces::UpdateBlink()
{
    constexpr float kFrameTime = 0.1f;
    if (blink_index_max < 1 || !_blink.Step(kFrameTime)) {
        return;
    }
    // With a blink_index_max of 2 the frames run 1, 2, 1, 0. The step after that would reach -1,
    // so it stays at 0, stops the play and turns the direction for the next blink.
    if (increase_blink) {
        increase_blink = ++_blink.frame < blink_index_max;
    } else if (--_blink.frame < 0) {
        _blink.frame = 0;
        _blink.untilFrame = 0;
        increase_blink = true;
    }
    Util::SetAniamlFaceIcon(At(Head), normal_head_prefix + ToText(_blink.frame));
}

// --- scared

void AnimalFaces::Scare()
{
    // Smaller pupils make the stare; Normal sets them back to full size.
    constexpr float kPupils = 0.75f;
    if (currentSleep || IsBomb()) {
        return;
    }
    curstate = animal_face_stage::scare;
    UpdateIcon(Face, face_data->face_hurt);
    UpdateIcon(Head, face_data->head_hurt);
    UpdateIcon(EyeBg, face_data->eye_bg_scared);
    At(LeftEye).GetNode().SetScale(kPupils);
    At(RightEye).GetNode().SetScale(kPupils);
    Show(Tongue, false);
    // A new scare starts the whole time again and doesn't add to what was left.
    curHurtTime = kHurtTime;
}

void AnimalFaces::UpdateHurt()
{
    // Sleep uses the time up at once, so Normal ends the scare in this same frame.
    curHurtTime = currentSleep ? 0 : curHurtTime - Clock::Delta();
    // Repeated in each frame, as RefreshState may show the tongue again when a wound comes during
    // the scare.
    Show(Tongue, false);
    if (curHurtTime <= 0) {
        Normal();
    }
}

// --- laughing

void AnimalFaces::Laugh(int LaughAudioID)
{
    if (!Shows(Frozen) && blood_percent > 0 && !currentSleep && !IsBomb()) {
        Start(DelayLaugh(LaughAudioID));
    }
}

Routine AnimalFaces::DelayLaugh(int LaughAudioID)
{
    constexpr int kMoments = 20; // of a second
    // A random wait in steps of 0.05 seconds, so that animals told to laugh together start apart.
    // The cast keeps the division from dropping the fraction.
    co_await Seconds(static_cast<float>(Util::RandomRange(kMoments)) / kMoments);
    curstate = animal_face_stage::laugth;
    increase_laugth = false;
    curFaceY = 0;
    restlaugthTime = kLaughTime;
    UpdateIcon(Face, face_data->face_laugth);
    UpdateIcon(Head, face_data->head_laugth);
    UpdateIcon(EyeBg, face_data->eye_bg_laugth);
    // An enemy's eyes are red and without pupils; for the laugh they are white with pupils, until
    // Normal calls IsEnemy again.
    At(EyeBg).SetColor(Color {}.WithAlpha(_needToBeAlpha));
    Show(Tongue, false);
    Show(LeftEye, true);
    Show(RightEye, true);
    if (LaughAudioID != 0) {
        AudioManager::Instance().play(LaughAudioID);
    }
}

void AnimalFaces::UpdateLaugth()
{
    constexpr float kBob = 4.5f, kSpeed = 100; // units to each side; units a second
    if (currentSleep || IsBomb()) {
        return;
    }
    if ((restlaugthTime -= Clock::Delta()) <= 0) {
        increase_laugth = false;
        Normal();
    }
    curFaceY = std::clamp(curFaceY + (increase_laugth ? kSpeed : -kSpeed) * Clock::Delta(), -kBob, kBob);
    // Comparing exactly is enough, because clamp returns the bound itself. The head turns at each
    // end, and the 9 units between them take 0.09 seconds.
    if (std::abs(curFaceY) == kBob) {
        increase_laugth = curFaceY < 0;
    }
    m_head->SetPosition({ 0, curFaceY });
}

// --- looking

void AnimalFaces::LookAt(Node& target)
{
    look_target = target;
    cur_lookat_time = kLookTime;
}

void AnimalFaces::UpdateEyes()
{
    constexpr float kFarthest = 6, kSteepest = 30, kTurnSpeed = 2; // units, degrees
    if (cur_lookat_time <= 0) {
        return;
    }
    cur_lookat_time -= Clock::Delta();
    // The look ends when the target is gone, hidden by its layer, or the time is up, and also in
    // sleep. Zeroing the time makes this run once; in the normal mood UpdateNormal turns the head
    // the rest of the way.
    if (!look_target || currentSleep || cur_lookat_time <= 0 || look_target->Layer() == Layers::Number("CannotSee")) {
        cur_lookat_time = 0;
        look_target = nullptr;
        PlaceEyes({}, {});
        TiltHead(0, kTurnSpeed);
        return;
    }
    // In the face's own coordinates ahead is always to the right, also for the mirrored side.
    const Vec2 target = CameraManager::Instance().GetWorldPosToWguiWorldPos(look_target->WorldPosition());
    // A pupil moves towards the target but no farther than kFarthest: for one 40 units away by 6,
    // for one 4 away by 4.
    const auto glance = [&, inHead = m_head->ToLocal(target)](const Node& eye) {
        const Vec2 way = inHead - eye.Position();
        return way.Normalized() * std::min(way.Length(), kFarthest);
    };
    PlaceEyes(glance(*m_eye_left), glance(*m_eye_right) * CurveDefines::EYE_MOVE_RANGE_COE);
    // Measured from the offset node, not from the head: the head's own tilt would otherwise change
    // the angle it is turning to.
    const Vec2 way = _offset->ToLocal(target);
    TiltHead(std::clamp(std::atan2(way.y, way.x) * kDegrees, -kSteepest, kSteepest), kTurnSpeed);
}

void AnimalFaces::TiltHead(float degrees, float speed)
{
    const float angle = m_head->Angle();
    // Covers a share of what is left, so the turn slows towards its end; the cap of 1 stops a long
    // frame from swinging past it.
    m_head->SetAngle(angle + (degrees - angle) * std::min(speed * Clock::Delta(), 1.f));
}

// --- eating

void AnimalFaces::PigEat(bool isHero, bool isLeft) { Start(Eat(isHero ? "01_pig_" : "pig_", isLeft)); }

// The name is taken by value, because the routine runs on after PigEat has returned.
Routine AnimalFaces::Eat(std::string pictures, bool isLeft)
{
    constexpr int kBites = 32, kPictures = 4, kBitesOfSound = 15; // a bite lasts two frames
    // 32 bites of two frames make 64 frames. The pictures go round from 0 to 3, and the sound
    // comes at bites 0, 15 and 30.
    for (int bite = 0; bite < kBites; ++bite) {
        if (currentSleep) {
            // Falling asleep drops the rest of the meal, with its last picture, sound and effect.
            co_return;
        }
        Util::SetAniamlFaceIcon(At(Head), Format("{0}eat{1}", pictures, bite % kPictures));
        if (bite % kBitesOfSound == 0) {
            AudioManager::Instance().play(AudioFile::Area_4_BGM);
        }
        co_await NextFrame();
        co_await NextFrame();
    }
    At(Head).SetSpriteName(pictures + "normal0");
    AudioManager::Instance().play(AudioFile::Area_5_BGM);
    if (pos_target) {
        const int effect = isLeft ? kBurpLeft : kBurpRight;
        ParticleManager::Instance().CreateParticleEffect(*pos_target, effect, true, false, true);
    }
}

// --- talking

void AnimalFaces::Talk(const std::string& content, float duration)
{
    if (content.empty() || IsBomb()) {
        return;
    }
    // An animal that is still talking keeps its bubble and only changes the words.
    if (!tDialog) {
        tDialog = TakeBubble(GetNode()).Get();
    }
    if (tDialog) {
        tDialog->SetActive(false); // other words appear whole too
        tDialog->FindDeep("LB_Dialog")->Get<Label>()->SetText(content);
        tDialog->SetActive(true);
        Start(DelayCloseTalk(tDialog, duration));
    }
}

/// By then the bubble may be another animal's.
Routine AnimalFaces::DelayCloseTalk(Ref<Node> bubble, float seconds)
{
    // Waits for at least one frame end, and on until the bubble's DepthGroup lacks nothing, so the
    // seconds count from then.
    do {
        co_await EndOfFrame();
    } while (bubble && bubble->Get<DepthGroup>()->Lacks());
    co_await Seconds(seconds);
    if (bubble == tDialog) {
        CloseDialog();
    }
}

void AnimalFaces::CloseDialog()
{
    // The bubble is let go before it is switched off, so a second call finds none and does
    // nothing.
    if (const Ref<Node> bubble = std::exchange(tDialog, nullptr)) {
        bubble->SetActive(false);
    }
}

/// The farther the camera, the lower and smaller the bubble. At the display's edge its words move aside, and for an
/// animal that is half outside the whole bubble. Of one out of view nobody sees who speaks, so it has none.
void AnimalFaces::PlaceDialog(float cameraSize)
{
    constexpr float kLift = 178.f / 1440; // of the screen's height
    constexpr float kHalfWidth = 146, kHeight = 78, kMostAside = 100, kMostMoved = 70, kHalfAnimal = 50;
    if (!tDialog) {
        return;
    }
    const Vec2 edge = Interface::Size() / 2;
    const Vec2 speaker = Interface::Root().ToLocal(GetNode().WorldPosition());
    const bool inView = std::abs(speaker.x) < edge.x + kHalfAnimal && std::abs(speaker.y) < edge.y + kHalfAnimal;
    // 0 in the nearest view and 1 in the widest, where the scale is down to 0.8.
    const float far = (cameraSize - CameraViews::MinSize) / (CameraViews::MaxSize - CameraViews::MinSize);
    const float scale = 1 - far / 5;
    // Scaled to nothing instead of switched off, as an inactive bubble would count as free for
    // another animal.
    tDialog->SetScale(inView ? scale : 0);
    // In the bubble's own units, hence the division by its scale. With an edge.x of 640 and a
    // scale of 1, most is 494: a speaker at 600 wants -106, of which the words take -100 and the
    // whole bubble the other -6.
    const float most = std::max(edge.x / scale - kHalfWidth, 0.f), x = speaker.x / scale;
    const float wanted = std::clamp(x, -most, most) - x, aside = std::clamp(wanted, -kMostAside, kMostAside);
    Node& words = *tDialog->Find("Words");
    words.SetPosition({ aside, words.Position().y });
    const float moved = std::clamp(wanted - aside, -kMostMoved, kMostMoved);
    // On an interface 720 high the lift is 89 in the nearest view and 44.5 in the widest. The
    // smaller of this and the top edge less the bubble's height is used.
    const float lifted = speaker.y + (1 - far / 2) * Interface::Size().y * kLift;
    tDialog->SetWorldPosition(
        Interface::Root().ToWorld({ speaker.x + moved * scale, std::min(lifted, edge.y - kHeight * scale) }));
}

void AnimalFaces::ShowLeftHand(bool bShow, bool showPushBack)
{
    // The long arm is drawn in the foreground, over the neighbours; its owner stays in front of it.
    constexpr int kBeforeForeground = 10000;
    // The difference is the depth last given to SetDepth, and the remainder drops an earlier
    // 10000, so calls don't add up: from 30, hiding the hand twice gives 10030 both times.
    SetDepth((At(Head).Depth() - InitDepth[Head]) % kBeforeForeground + (bShow ? 0 : kBeforeForeground));
    Show(LeftHand, bShow);
    // Before the first push back there is nothing to take away, so a call without one sends no
    // event.
    if (!showPushBack && !_isShowPushBack) {
        return;
    }
    _isShowPushBack = true;
    const bool againstAI = GameConfige::_isPVP() && GameConfige::_isPlayWithAI;
    auto param = MakePtr<EventParamShowPushBack>();
    param->isShow = showPushBack;
    param->isLeft = againstAI ? GameConfige::_isPlayWithAIAtLeft : GameConfige::_isClient;
    param->followTarget = GetNode();
    EventManager::Instance().SendEvent(EID_ShowPushBack, param);
}
