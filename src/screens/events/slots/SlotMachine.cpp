/*
 * Moves three reels along endless strips of numbered places and plays the sounds, lamps and
 * motions that go with them. SetSymbols puts the reels at rest, Start gives them a new goal, Run
 * places them for the time left, and Finish sets them on the goal. No clock is kept here: the
 * owner passes in the seconds left, and positions follow from that alone. The few cells of a strip
 * are reused as it moves.
 */
#include "screens/events/slots/SlotMachine.h"

#include "engine/effect/Animator.h"
#include "services/AudioManager.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "util/goods/Costs.h"

#include <cmath>

namespace {

constexpr int kLeverSound = 203, kReelTickSound = 6, kReelStopSound = 24, kJackpotSound = 72;
constexpr float kSymbolPitch = 104;
// The last stop and its bounce end at 2.62 seconds, within the 3 of kShowSeconds. Changing either
// needs a look at the other.
constexpr float kReelStops[] = { 1.3f, 1.85f, 2.4f }; // seconds after the pull
constexpr int kSymbolsPassed[] = { 11, 17, 22 };
constexpr std::string_view kRockingParts[] = { "SP_Bg", "Arrow_Left", "Arrow_Right" };

/// How many symbols a reel has passed. It slows down, is caught at its stop, and bounces once.
float ReelTravel(int reel, float seconds)
{
    constexpr float kBraking = 0.65f, kBounceSeconds = 0.22f, kBounce = 0.2f;
    const auto all = static_cast<float>(kSymbolsPassed[reel]);
    if (const float progress = seconds / kReelStops[reel]; progress < 1) {
        // Speed falls evenly from 1.65 to 0.35 times the average. Halfway through its time a reel
        // has done 66% of its way, and it is still moving when it is caught.
        return all * progress * (1 + kBraking * (1 - progress));
    }
    const float bounce = std::min((seconds - kReelStops[reel]) / kBounceSeconds, 1.f);
    // A parabola that peaks 0.2 symbols past the stop after 0.11 seconds and is back at exactly
    // zero from 0.22 on.
    return all + kBounce * 4 * bounce * (1 - bounce);
}

void PlayMotion(View part, std::string_view motion) { part.Get<Animator>()->Play(motion); }

}

void SlotMachine::SetSymbols(std::vector<Symbol> symbols)
{
    _symbols = std::move(symbols);
    for (int index = 0; index < kReels && !_symbols.empty(); ++index) {
        // The reels rest on places 1, 3 and 5, so that neighbours differ when there are enough
        // symbols.
        const int place = 1 + index * 2;
        const Symbol symbol = _symbols[static_cast<size_t>(place) % _symbols.size()];
        _reels[index] = { place, place, symbol, symbol };
        MoveReel(index, static_cast<float>(place));
    }
}

SlotMachine::Symbol SlotMachine::SymbolAt(const Reel& reel, int place) const
{
    // The goal is tested first so that the prize stands there whatever the cycle would give. With
    // no symbols the prize fills the whole strip, which also avoids a modulo by zero.
    if (place == reel.to || _symbols.empty()) {
        return reel.last;
    }
    return place == reel.from ? reel.first : _symbols[static_cast<size_t>(std::abs(place)) % _symbols.size()];
}

void SlotMachine::MoveReel(int index, float place)
{
    Reel& reel = _reels[index];
    reel.place = place;
    const Node& strip = _frame["Grid_quick"][ToText(index)].GetNode();
    const int nearest = ToInt(std::round(place));
    for (size_t i = 0; i < strip.ChildCount(); ++i) {
        // At place 7.3 the children show 6, 7 and 8 and so on, at -135.2, -31.2 and 72.8. Only the
        // offsets and pictures change; no cells are created.
        const int shown = nearest - 1 + static_cast<int>(i);
        const Symbol symbol = SymbolAt(reel, shown);
        const auto item = TableItem::Instance().GetData(symbol.item);
        const View cell = *strip.Child(i);
        cell.GetNode().SetPosition({ 0, (static_cast<float>(shown) - place) * kSymbolPitch });
        if (cell.Show(item != nullptr).Shown()) {
            cell["SP_Icon"].Picture(item->icon_little);
            cell["LB_Num"].Text(symbol.count > 1 ? Util::PetMoneyConvert(symbol.count) : "");
        }
    }
}

void SlotMachine::Start(Symbol prize)
{
    for (int index = 0; index < kReels; ++index) {
        Reel& reel = _reels[index];
        // The old goal becomes the new start, so the picture doesn't jump. Places just keep
        // growing: the first reel goes from 1 to 12, then to 23.
        reel = { reel.to, reel.to + kSymbolsPassed[index], reel.last, prize, reel.place };
    }
    AudioManager::Instance().play(kLeverSound);
    PlayMotion(_frame["trigger"], "pull");
    for (const std::string_view part : kRockingParts) {
        PlayMotion(_frame[part], part == "SP_Bg" ? "rumble" : "flutter");
    }
    _frame["title"].Tint("sky-light");
    _frame["SP_Mood"].Picture("face-scared");
}

void SlotMachine::Run(float secondsLeft)
{
    for (int index = 0; index < kReels; ++index) {
        // A copy, since MoveReel overwrites the place and the sounds below compare the old one
        // with the new.
        const Reel reel = _reels[index];
        const auto end = static_cast<float>(reel.to);
        const float place = static_cast<float>(reel.from) + ReelTravel(index, kShowSeconds - secondsLeft);
        // Holds once the bounce is over, so a resting reel is neither redrawn nor heard.
        if (place == reel.place) {
            continue;
        }
        MoveReel(index, place);
        // True in a single frame per show, because the bounce never falls back below the goal.
        if (reel.place < end && place >= end) {
            AudioManager::Instance().play(index == kReels - 1 ? kJackpotSound : kReelStopSound);
        } else if (index == kReels - 1 && std::floor(place) > std::floor(reel.place)) {
            AudioManager::Instance().play(kReelTickSound);
        }
    }
    _checkLight(secondsLeft);
}

void SlotMachine::_checkLight(float timer) const
{
    constexpr float kBeat = 0.5f;
    constexpr struct {
        bool red, green;
    } kLamps[]
        = { { false, false }, { false, true }, { true, true }, { false, true }, { false, false }, { false, true } };
    // The table is read backwards as time runs out: 3 seconds left gives the last entry, 1.2 the
    // third, and 0 is clamped to the first, with both lamps off.
    const int beat = std::clamp(ToInt(std::ceil(timer / kBeat)) - 1, 0, static_cast<int>(std::size(kLamps)) - 1);
    _frame["FR_Light/red"].Show(kLamps[beat].red);
    _frame["FR_Light/green"].Show(kLamps[beat].green);
}

void SlotMachine::Finish()
{
    constexpr float kBurstSize = 110;
    // The show may be cut short while the lever can still be heard.
    AudioManager::Instance().stop(kLeverSound);
    for (int index = 0; index < kReels; ++index) {
        MoveReel(index, static_cast<float>(_reels[index].to));
    }
    for (const std::string_view part : kRockingParts) {
        PlayMotion(_frame[part], "rest");
    }
    _checkLight(0);
    _frame["title"].Tint(Color());
    _frame["SP_Mood"].Picture("face-happy");
    _frame["Particle_Laohuji_Show"].Get<UIParticleDisplay>()->PlayOnce("Effect/confetti", kBurstSize);
}
