/*
 * Moves an animal left and right along an arc in random spells of walking and standing, with a
 * bobbing head and occasional moods. `InitAnimal` dresses it, wires the taps and begins the first
 * move; until it has succeeded, `OnFrame` does nothing. Each frame uses up `fMovingTime`, and when
 * that is gone `ChooseMove` draws the next spell. A tap runs beside this: it shows the speech
 * bubble and the info button, and a routine hides them again.
 */
#include "ui/motion/AnimalMovements.h"

#include "engine/input/ClickListener.h"
#include "engine/object/Clock.h"
#include "engine/widget/FrameAnimation.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "net/requests/FriendRequests.h"
#include "tables/room/UnitTables.h"
#include "tables/social/TalkTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "ui/widgets/AnimalPathDefines.h"
#include "util/Random.h"

namespace {

constexpr float kHillRadius = 1800, kWalkBound = 700, kUnitsPerDegree = 26;
constexpr float kHeadBob = 3, headSpeed = 10; // units to each side; units a second
constexpr int kStandsOnSecondStep = 10001;
constexpr float kTalkSeconds = 3;
constexpr int kMoodChance = 10; // percent, for a laugh and for a scare

}

void AnimalMovements::InitAnimal(int id, int layer, float offsetY, std::string_view body_prefix, Vec2 body_offset,
    Vec2 hand_r_offset, int playerID, float move_speed)
{
    const auto row = TableAnimalFace::Instance().GetData(id);
    // An unknown id leaves `_face` unset, which keeps `OnFrame` idle.
    if (!row) {
        return;
    }
    animal_id = id;
    player_id = playerID;
    fMoveSpeed = move_speed;
    Node& node = GetNode();
    _face = node.GetOrAdd<AnimalFaces>();
    _face->InitAnimal(id, layer, 1, node, *row, 0, nullptr, false);
    // Each part rises by `offsetY` and its own extra: for 10, "offset" goes up 10, "LB_Des" 50 and
    // "TalkFrame" 30.
    for (const auto& [path, above] : { std::pair { "offset", 0.f }, { "LB_Des", 40.f }, { "TalkFrame", 20.f } }) {
        if (const Maybe<Node> part = node.Find(path)) {
            part->SetPosition(part->Position() + Vec2 { 0, offsetY + above });
        }
    }
    _bodyPrefix = body_prefix;
    Node& body = *node.Find(AnimalPathDefines::TRANSFORM_BODY);
    // The body's offset is added to its place in the layout, while the hand's replaces it.
    body.SetPosition(body.Position() + body_offset);
    node.Find(AnimalPathDefines::TRANSFORM_HAND_RIGHT)->SetPosition(hand_r_offset);
    ClickListener::On(node).onClick.Set(Callback<Node&>::Of<&AnimalMovements::ClickedAnimal>(this));
    if (const Maybe<Node> info = node.Find("BT_info/SP_info")) {
        ClickListener::On(*info).onClick.Set(Callback<Node&>::Of<&AnimalMovements::ClickedInfo>(this));
    }
    // Draws from the first two states only, so that the animal begins by walking.
    BeginMove(static_cast<MoveState>(Util::RandomRange(2)));
}

void AnimalMovements::BeginMove(MoveState move)
{
    eMoveState = move;
    // In tenths of a second: a draw of 37 lasts 3.7 seconds. A draw of 0 ends after one frame.
    fMovingTime = static_cast<float>(Util::RandomRange(100)) / 10;
    ShowSteps(move != MoveState::stay);
    if (move != MoveState::stay) {
        Node& drawing = *GetNode().Find("offset");
        // Taken from y, as x may already be negative from an earlier turn to the left. Standing
        // leaves the direction as it was.
        const float size = drawing.Scale().y;
        drawing.SetScale({ move == MoveState::move_left ? -size : size, size });
    }
}

void AnimalMovements::ShowSteps(bool walking)
{
    if (_bodyPrefix.empty()) {
        return;
    }
    Node& body = *GetNode().Find(AnimalPathDefines::SPRITE_BODY_PATH);
    FrameAnimation& steps = body.GetOrAdd<FrameAnimation>();
    steps.SetPrefix(_bodyPrefix + "_");
    steps.SetEnabled(walking);
    // The halted animation could leave any step on show, so a standing picture is set.
    if (!walking) {
        body.Get<Sprite>()->SetSpriteName(_bodyPrefix + (animal_id == kStandsOnSecondStep ? "_02" : "_01"));
    }
}

void AnimalMovements::Bob()
{
    curFaceY = std::clamp(curFaceY + (increase_head ? headSpeed : -headSpeed) * Clock::Delta(), -kHeadBob, kHeadBob);
    // The clamp yields the limit itself, so the exact comparison holds. From -3 to 3 the head
    // takes 0.6 seconds.
    if (std::abs(curFaceY) == kHeadBob) {
        increase_head = curFaceY < 0;
    }
    GetNode().Find(AnimalPathDefines::TRANSFORM_HEAD)->SetPosition({ 0, curFaceY });
}

void AnimalMovements::ChooseMove()
{
    BeginMove(static_cast<MoveState>(Util::RandomRange(3)));
    // One draw decides both: 0 to 9 laughs, 10 to 19 scares, and the rest leaves the face alone.
    if (const int mood = Util::RandomRange(100); mood < kMoodChance) {
        _face->Laugh(0);
    } else if (mood < 2 * kMoodChance) {
        _face->Scare();
    }
}

void AnimalMovements::OnFrame()
{
    if (!_face) {
        return;
    }
    if (fMovingTime <= 0) {
        ChooseMove();
    }
    // In any other stage of the face the bob pauses and leaves the head's position alone.
    if (_face->curstate == AnimalFaces::animal_face_stage::normal) {
        Bob();
    }
    const float direction = eMoveState == MoveState::stay ? 0.f : eMoveState == MoveState::move_left ? -1.f : 1.f;
    const float wanted = GetNode().Position().x + direction * fMoveSpeed * Clock::Delta();
    const float x = std::clamp(wanted, -kWalkBound, kWalkBound);
    // A step cut off at the bound ends the move, so the next frame draws a new one instead of
    // walking on the spot until the time is up.
    fMovingTime = x == wanted ? fMovingTime - Clock::Delta() : 0;
    // Height on a circle whose top is at 0: at x = 700 the animal stands about 142 lower and is
    // turned by about -27 degrees.
    GetNode().SetPose({ x, std::sqrt(kHillRadius * kHillRadius - x * x) - kHillRadius }, -x / kUnitsPerDegree);
}

void AnimalMovements::ClickedAnimal()
{
    if (const Maybe<Node> words = GetNode().Find("TalkFrame/LB_Talk")) {
        words->Get<Label>()->SetText(TableMainUIAnimal::Instance().GetTextByID(animal_id));
    }
    ShowTalk(true);
    // Without this the wait of an earlier tap would hide the new words too soon. After taps at 0
    // and 2 seconds they go at 5, not at 3.
    _Wait2InvokeTalkCoroutine.Stop();
    _Wait2InvokeTalkCoroutine = StartOnApp(this, InvokeTalk());
}

void AnimalMovements::ClickedInfo() { NetManager::RequestWatchOtherPlayerInfo(player_id, "", 1); }

void AnimalMovements::ShowTalk(bool show)
{
    for (const char* path : { "TalkFrame", "BT_info" }) {
        if (const Maybe<Node> part = GetNode().Find(path)) {
            part->SetActive(show);
            if (show) {
                Pop(*part);
            }
        }
    }
}

Routine AnimalMovements::InvokeTalk()
{
    co_await Seconds(kTalkSeconds);
    ShowTalk(false);
}
