/*
 * Lets a figure alternate between standing and walking. _walker doubles as the state: while it is
 * empty _rest counts down, and while it is set OnFrame moves the node. Walk chooses a target and
 * Rest begins the next wait.
 */
#include "ui/widgets/Stroll.h"

#include "engine/effect/Puppet.h"
#include "engine/object/Clock.h"
#include "util/Random.h"

namespace {

constexpr int kShortRest = 2, kLongRest = 9; // seconds
constexpr std::string_view kIdle = "animal_idle", kWalk = "animal_walk";

}

void Stroll::Describe(Settings& settings)
{
    settings("reach", _reach);
    settings("speed", _speed);
}

void Stroll::OnFirstFrame()
{
    _home = GetNode().Position().x;
    Rest();
}

void Stroll::OnFrame()
{
    if (!_walker) {
        _rest -= Clock::Delta();
        if (_rest <= 0) {
            Walk();
        }
        return;
    }
    const Vec2 at = GetNode().Position();
    const float step = _speed * Clock::Delta();
    // Somebody else has changed the animation, so the walk ends without touching theirs.
    if (_walker->Current() != kWalk) {
        Rest();
    } else if (std::abs(_target - at.x) <= step) {
        _walker->SetAnimation(0, kIdle, true);
        Rest();
    } else {
        GetNode().SetPosition({ at.x + (_target > at.x ? step : -step), at.y });
    }
}

void Stroll::Walk()
{
    const Maybe<Puppet> figure = GetNode().GetBelow<Puppet>();
    if (!figure || figure->Current() != kIdle) {
        Rest();
        return;
    }
    const int reach = static_cast<int>(_reach);
    // Measured from _home, not from the present place, so walks don't add up to a drift: home 100
    // and reach 70 keep targets around 30 to 170.
    _target = _home + static_cast<float>(Util::RandomRange(-reach, reach + 1));
    const Vec2 scale = figure->GetNode().Scale();
    const bool right = _target > GetNode().Position().x; // as figures are drawn
    // The absolute value keeps the figure's size and makes the direction independent of how it
    // faced before.
    figure->GetNode().SetScale({ right ? std::abs(scale.x) : -std::abs(scale.x), scale.y });
    figure->SetAnimation(0, kWalk, true);
    _walker = *figure;
}

void Stroll::Rest()
{
    _walker = {};
    _rest = static_cast<float>(Util::RandomRange(kShortRest, kLongRest));
}
