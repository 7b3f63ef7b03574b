#include "ui/widgets/Stroll.h"

#include "engine/effect/Puppet.h"
#include "engine/object/Clock.h"
#include "util/Random.h"

namespace {

constexpr int kShortRest = 2, kLongRest = 9; // seconds

void Play(Node& node, std::string_view motion)
{
    if (const Maybe<Puppet> puppet = node.GetBelow<Puppet>()) {
        puppet->SetAnimation(0, motion, true);
    }
}

}

void Stroll::Describe(Settings& settings)
{
    settings("reach", _reach);
    settings("speed", _speed);
}

void Stroll::OnFrame()
{
    if (!_walks) {
        _rest -= Clock::Delta();
        if (_rest <= 0) {
            Walk();
        }
        return;
    }
    const Vec2 at = GetNode().Position();
    const float step = _speed * Clock::Delta();
    if (std::abs(_target - at.x) <= step) {
        Stand();
        return;
    }
    GetNode().SetPosition({ at.x + (_target > at.x ? step : -step), at.y });
}

void Stroll::Walk()
{
    const int reach = static_cast<int>(_reach);
    _target = static_cast<float>(Util::RandomRange(-reach, reach + 1));
    _walks = true;
    if (const Maybe<Puppet> puppet = GetNode().GetBelow<Puppet>()) { // figures look to the right
        const Vec2 scale = puppet->GetNode().Scale();
        const bool right = _target > GetNode().Position().x;
        puppet->GetNode().SetScale({ right ? std::abs(scale.x) : -std::abs(scale.x), scale.y });
    }
    Play(GetNode(), "animal_walk");
}

void Stroll::Stand()
{
    _walks = false;
    _rest = static_cast<float>(Util::RandomRange(kShortRest, kLongRest));
    Play(GetNode(), "animal_idle");
}
