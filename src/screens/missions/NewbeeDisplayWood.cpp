/*
 * Shifts the children by speed in unscaled time and adds the row's whole length to an x below
 * minus half of it: with four children the length is 460, and -231 becomes 229.
 */
#include "screens/missions/NewbeeDisplayWood.h"

#include "engine/object/Clock.h"
#include "engine/object/Settings.h"

void NewbeeDisplayWood::Describe(Settings& settings) { settings("speed", speed); }

void NewbeeDisplayWood::OnFrame()
{
    constexpr float kSpacing = 115;
    Node& row = GetNode();
    const float length = kSpacing * static_cast<float>(row.ChildCount());
    for (size_t i = 0; i < row.ChildCount(); ++i) {
        Node& item = *row.Child(i);
        const float x = item.Position().x + speed * Clock::UnscaledDelta();
        item.SetPosition({ x < -length / 2 ? x + length : x, item.Position().y });
    }
}
