#pragma once

#include "engine/object/Node.h"

class DataHeadFrame;
class DataItem;

/// Turns an item's icon into a cell that explains itself: while a finger rests on it, a tip beside it tells the item's
/// name, what it is good for and how many the player has. All cells share one tip.
class FloatGoodsItemInstance : public Component {
public:
    bool Locked = true; // for whoever made the cell
    bool Visible = true; // off while the cell is scrolled out of its list

    static FloatGoodsItemInstance& ILAddComponent(Node& obj, int item_id, bool Locked, float mMaxHeight, int showType);
    /// `type` tells where the tip stands: 0 above, 1 to the right, 2 and 3 to the lower left.
    void InitGoods(int id, int type = 0, bool isLongPress = false);
    /// Explains a head frame, and how long the player still has it.
    void InitHeadFrame(int id, bool enable);

    int Item() const { return item_id; }

    void Describe(Settings& settings) override;
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void OnPressItem(Node& cell, bool pressed);
    void OnPressFrame(Node& cell, bool pressed);
    void OnDragItem(Node& cell, Vec2 delta);
    void ShowPress();
    void FillItemTip();
    void PlaceTip();
    void CheckOutRange();
    static Maybe<Node> Tip();

    int item_id = 0;
    Maybe<const DataItem> itemInfo; // rows outlive all screens
    Maybe<const DataHeadFrame> frameInfo;
    float mMaxHeight = -1; // of the cell; measured when negative
    int showType = 0;
    bool bLongPress = false;
    bool bNeedShowLong = false; // a long press is being timed
    double longPressTime = 0; // when it began
    Vec2 _dragged; // since the tip was filled, in display pixels
    float mStartYScale = 1; // the cell may shrink under the finger
    bool mPressed = false;
};
