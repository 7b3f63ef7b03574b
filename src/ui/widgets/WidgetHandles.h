#pragma once

#include "ui/framework/BaseHandle.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/Shortcuts.h"

/// Makes its node a cell that explains an item.
class FloatGoodsItem : public BaseHandle {
public:
    int item_id = 0;
    bool Locked = true;
    float mMaxHeight = -1;
    int showType = 0;

    void Describe(Settings& settings) override
    {
        settings("item_id", item_id);
        settings("Locked", Locked);
        settings("mMaxHeight", mMaxHeight);
        settings("showType", showType);
    }

protected:
    void OnInitialize() override
    {
        FloatGoodsItemInstance::ILAddComponent(GetNode(), item_id, Locked, mMaxHeight, showType);
    }
};

/// Has a finger of the tutorial made for a board that flashes.
class BoardAlphaChangingHandle : public BaseHandle {
public:
    float speed = 1;
    bool once = false;

    void Describe(Settings& settings) override
    {
        settings("speed", speed);
        settings("once", once);
    }

protected:
    void OnInitialize() override { Util::GetFingerRunObj(); }
};
