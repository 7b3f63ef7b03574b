#pragma once

#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UI_BasicObj.h"

/// Shows one step of a guide above all screens, keeps touches from all but its target, and tells the guide when the
/// player has done it: `NewbeeGuidePanel`.
class GuidePanel : public UI_BasicObj {
public:
    virtual void SetShowData(const DataNewbee2& row) = 0; // it is laid out in the next frame
    /// Only a frame round something that the player has to wait for.
    virtual void ShowMask(bool blocks, const std::string& buttonPath) = 0;
    virtual void Hide() = 0;
    /// The elephant leaves the yard to stand before the player, and goes back.
    virtual void SpecialShow() = 0;
    virtual void SpecialHide() = 0;

    virtual const NewbeeGuide::GuideTarget& Target() const = 0;
    virtual bool HasLostTarget() const = 0;
    virtual void FlashFinger() = 0;
};
