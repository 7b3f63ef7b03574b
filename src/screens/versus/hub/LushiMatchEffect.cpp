/*
 * Animates a drum of name plates while a match is sought. StartRotate deals shuffled names to the
 * plates and sets the drum turning, OnFrame advances the angle, and PlacePlates turns that angle
 * into each plate's place and height. The slowing calls change only the swing of the two pointers;
 * the drum itself keeps its speed until StopRotate or Matched.
 */
#include "screens/versus/hub/LushiMatchEffect.h"

#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/ModeSettings.h"
#include "tables/modes/RescueTables.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/Random.h"

#include <numbers>

namespace {

constexpr float kFullTurn = 360;

std::string PlateName(const Strings& names, size_t plate)
{
    // Plates beyond the names start over: with 3 names, plate 4 shows the second one.
    return names.empty() ? "?" : Kit::Words(names[plate % names.size()]);
}

void SwingPointers(View drum, float seconds, Tween::Style style)
{
    for (const char* pointer : { "r1", "r2" }) {
        TweenRotation& swing = *drum[pointer].Get<TweenRotation>();
        swing.SetDuration(seconds);
        swing.SetStyle(style);
        swing.Restart();
    }
}

}

void LushiMatchEffect::StartRotate()
{
    constexpr int kTodayIs = 20664;
    const View drum = GetNode();
    _turning = true;
    SwingPointers(drum, 0.05f, Tween::Style::PingPong);
    // The shuffle works on a copy, because Matched takes the first name of the shared list.
    Strings names = GameDefines::BananaModeEnemyNameArr;
    Util::Shuffle(1, names);
    const Node& plates = drum["offset"].GetNode();
    for (size_t i = 0; i < plates.ChildCount(); ++i) {
        View(*plates.Child(i)).Text(PlateName(names, i));
    }
    if (const Maybe<const DataBananaMode> mode = Util::GetTodayGameType()) {
        drum["LB_Ttile"].Text(Kit::Words(mode->name_id));
        drum["LB_Tip"].Text(Kit::Words(kTodayIs, Kit::Words(mode->name_id)) + Kit::Words(mode->des_id));
    }
}

void LushiMatchEffect::SlowDown1() { SwingPointers(GetNode(), 0.1f, Tween::Style::PingPong); }

void LushiMatchEffect::SlowDown2() { SwingPointers(GetNode(), 0.1f, Tween::Style::Once); }

void LushiMatchEffect::StopRotate()
{
    _turning = false;
    // At angle 0 the first plate faces the front, wherever the drum was.
    _angle = 0;
    PlacePlates();
}

void LushiMatchEffect::Matched(int targetId)
{
    const View drum = GetNode();
    SlowDown2();
    StopRotate();
    Pop(drum["center"].GetNode());
    drum["target"].Text(PlateName(GameDefines::BananaModeEnemyNameArr, 0));
    const Maybe<const DataBananaMode> mode = TableBananaMode::Instance().GetDataByTypeId(targetId);
    drum["LB_Des"].Text(mode ? Kit::Words(mode->des_id) : "");
    Start(SoundTheEnd());
}

Routine LushiMatchEffect::SoundTheEnd()
{
    co_await Seconds(2);
    AudioManager::Instance().play(AudioFile::Game_Fail);
}

void LushiMatchEffect::OnFrame()
{
    if (!_turning) {
        return;
    }
    // One turn a second. The sound plays as a turn completes, and the remainder carries over: 365
    // degrees go on as 5.
    _angle += kFullTurn * Clock::Delta();
    if (_angle >= kFullTurn) {
        _angle = std::fmod(_angle, kFullTurn);
        AudioManager::Instance().play(AudioFile::deathClipOfMonster0);
    }
    PlacePlates();
}

/// As seen from the front: plates grow flat towards the rim, and those behind it don't show.
void LushiMatchEffect::PlacePlates()
{
    constexpr float kRadius = 110;
    const Node& plates = View(GetNode())["offset"].GetNode();
    for (size_t i = 0; i < plates.ChildCount(); ++i) {
        // Each plate is offset by its share of the circle. Of 8 plates at angle 0, plate 1 stands
        // at 45 degrees, about 78 below the middle and at 0.71 of its height; plate 2 stands at 90
        // degrees and is hidden.
        const float turn = _angle / kFullTurn + static_cast<float>(i) / static_cast<float>(plates.ChildCount());
        const float radians = 2 * std::numbers::pi_v<float> * turn;
        Node& plate = *plates.Child(i);
        plate.SetActive(std::cos(radians) > 0.05f);
        plate.SetPosition({ 0, -kRadius * std::sin(radians) });
        plate.SetScale({ 1, std::cos(radians) });
    }
}
