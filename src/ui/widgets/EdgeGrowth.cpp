/*
 * Scales its node by the interface's height over 720, held between 1 and 1.15, again whenever the
 * display's version changes.
 */
#include "ui/widgets/EdgeGrowth.h"

#include "engine/widget/Interface.h"

float EdgeGrowth::Factor()
{
    constexpr float kDesign = 720, kMost = 1.15f;
    return std::clamp(Interface::Size().y / kDesign, 1.f, kMost);
}

void EdgeGrowth::OnFrame()
{
    if (_appliedFor != Interface::Version()) {
        Apply();
    }
}

void EdgeGrowth::Apply()
{
    _appliedFor = Interface::Version();
    GetNode().SetScale(Factor());
}
