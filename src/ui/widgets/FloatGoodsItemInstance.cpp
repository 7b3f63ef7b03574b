/*
 * Lets a pressed cell explain an item or a head frame on a single tip that comes from UIFactory
 * and is shared by the cells. InitGoods and InitHeadFrame look up the row and choose the press
 * handler. An item's press leads to ShowPress, at once or after a hold that OnFrame times, and
 * OnFrame then keeps the tip beside the cell. Release, a long drag or disabling the cell hides it.
 * Because the tip is shared, each showing has to set again whatever the other kind of row may have
 * changed.
 */
#include "ui/widgets/FloatGoodsItemInstance.h"

#include "core/player/EventRecords.h"
#include "core/player/PlayerProfile.h"
#include "engine/input/ClickListener.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Sprite.h"
#include "tables/ClientConfigTables.h"
#include "tables/role/RoleTables.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/framework/UIHelp.h"
#include "util/Time.h"
#include "util/goods/Awards.h"
#include "util/goods/ItemLook.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"
#include "util/text/TextTools.h"
#include "util/text/TimeText.h"

namespace {

// Offsets in the cell's own units, by showType; PlaceOf adds none for a number outside 0 to 3.
constexpr Vec2 kPlaces[] = { { -100, 0 }, { 25, 0 }, { -100, -150 }, { -350, -200 } };

Vec2 PlaceOf(int type) { return type >= 0 && type < static_cast<int>(std::size(kPlaces)) ? kPlaces[type] : Vec2(); }

/// Seconds that the player still has a head frame lent for some days; 0 when it is no such frame.
int TimeLeft(const DataHeadFrame& frame)
{
    constexpr int kLent = 2;
    if (frame.show_type.size() < 2 || frame.show_type[0] != kLent) {
        return 0;
    }
    for (const Ptr<PlayerProfile::HeadFrameData>& owned : PlayerProfile::Instance().headframes) {
        if (owned->ID == static_cast<int>(frame.id)) {
            // The second number counts days from when the frame was got: with 7, two days later
            // 432000 seconds are left. Past the end the result is negative, which OnPressFrame
            // treats like 0.
            const DateTime end = owned->getTime.AddDays(frame.show_type[1]);
            return ToInt((end - Util::GameDay()).TotalSeconds());
        }
    }
    return 0;
}

}

Maybe<Node> FloatGoodsItemInstance::Tip() { return UIFactory::Instance().Floattip.Get(); }

FloatGoodsItemInstance& FloatGoodsItemInstance::ILAddComponent(
    Node& obj, int item_id, bool Locked, float mMaxHeight, int showType)
{
    FloatGoodsItemInstance& cell = obj.Add<FloatGoodsItemInstance>();
    cell.Locked = Locked;
    // A negative height keeps the cell's own value; 0 counts as given.
    cell.mMaxHeight = mMaxHeight >= 0 ? mMaxHeight : cell.mMaxHeight;
    cell.InitGoods(item_id, showType);
    return cell;
}

void FloatGoodsItemInstance::Describe(Settings& settings)
{
    settings("item", item_id);
    settings("height", mMaxHeight);
    settings("place", showType);
    settings("longPress", bLongPress);
}

void FloatGoodsItemInstance::OnCreate()
{
    if (item_id > 0) {
        InitGoods(item_id, showType, bLongPress);
    }
    if (mMaxHeight >= 0) {
        return;
    }
    // Only direct children count, each with its own scale: a sprite 100 high at scale 0.8 gives
    // 80. Without sprites the height stays 0.
    mMaxHeight = 0;
    for (size_t i = 0; i < GetNode().ChildCount(); ++i) {
        const Maybe<Node> child = GetNode().Child(i);
        if (const Maybe<Sprite> sprite = child->Get<Sprite>()) {
            mMaxHeight = std::max(mMaxHeight, sprite->Height() * child->Scale().y);
        }
    }
}

void FloatGoodsItemInstance::InitGoods(int id, int type, bool isLongPress)
{
    showType = type;
    bLongPress = isLongPress;
    longPressTime = 0;
    itemInfo = TableItem::Instance()[static_cast<uint32_t>(id)];
    // An unknown id leaves -1 and a null row, on which OnPressItem returns early.
    item_id = itemInfo ? id : -1;
    if (itemInfo) {
        frameInfo = nullptr;
        ClickListener& listener = ClickListener::On(GetNode());
        listener.onPress.Set(Callback<Node&, bool>::Of<&FloatGoodsItemInstance::OnPressItem>(this));
        listener.onDrag.Set(Callback<Node&, Vec2>::Of<&FloatGoodsItemInstance::OnDragItem>(this));
    }
}

void FloatGoodsItemInstance::InitHeadFrame(int id, bool enable)
{
    const Maybe<const DataHeadFrame> row = TableHeadFrame::Instance()[static_cast<uint32_t>(id)];
    if (!row) {
        return;
    }
    frameInfo = row;
    itemInfo = nullptr;
    ClickListener& listener = ClickListener::On(GetNode());
    if (enable) {
        listener.onPress.Set(Callback<Node&, bool>::Of<&FloatGoodsItemInstance::OnPressFrame>(this));
    } else {
        listener.onPress.Clear();
    }
}

// --- items

void FloatGoodsItemInstance::OnPressItem(Node&, bool pressed)
{
    if (!itemInfo) {
        return;
    }
    mPressed = pressed;
    // A release makes this false as well, so letting go early cancels the wait and goes straight
    // to ShowPress, which hides the tip.
    bNeedShowLong = pressed && bLongPress;
    longPressTime = Clock::UnscaledNow();
    if (!bNeedShowLong) {
        ShowPress();
    }
}

void FloatGoodsItemInstance::OnFrame()
{
    constexpr double kLongPress = 0.25;
    if (!mPressed || frameInfo) { // a frame's tip stays where the finger came down
        return;
    }
    if (bNeedShowLong) {
        if (Clock::UnscaledNow() - longPressTime < kLongPress) {
            return;
        }
        bNeedShowLong = false;
        ShowPress();
    }
    // Set anew in each frame, since the cell may scroll out of its list and back while the finger
    // stays down.
    UIHelp::SetAllChildActive(Tip(), Visible);
    PlaceTip();
}

void FloatGoodsItemInstance::OnDisable()
{
    // Only the cell that is pressed may hide the tip; any other one being disabled would take it
    // from the cell that uses it.
    if (std::exchange(mPressed, false) && Tip()) {
        Tip()->SetActive(false);
    }
}

void FloatGoodsItemInstance::OnDragItem(Node&, Vec2 delta)
{
    constexpr float kShare = 0.1f; // of the display
    // Adds up the path, not the distance: on a display 1000 wide, 60 to the right and 60 back make
    // 120, which is over the limit of 100. Either axis is enough.
    _dragged += { std::abs(delta.x), std::abs(delta.y) };
    const Vec2 most = Interface::Screen() * kShare;
    if (_dragged.x > most.x || _dragged.y > most.y) {
        UIHelp::SetActive(Tip(), false);
    }
}

void FloatGoodsItemInstance::ShowPress()
{
    if (mPressed) {
        FillItemTip();
        _dragged = {};
        // Has to be taken before PlaceTip, which measures the cell as it was at the press.
        mStartYScale = GetNode().Scale().y;
        UIHelp::SetAllChildActive(Tip(), true);
        PlaceTip();
    }
    UIHelp::SetActive(Tip(), mPressed);
}

void FloatGoodsItemInstance::FillItemTip()
{
    constexpr int kOwned = 3317201;
    const Maybe<Node> tip = Tip();
    const int id = static_cast<int>(itemInfo->id);
    UIHelp::UpdateLabelText(
        tip, "LB_Title", Util::GetColorStrByQuality(itemInfo->itemColor, Util::GetLanguageStr(itemInfo->itemName_id)));
    std::string text = Util::ConvertToTimeItemDes(Util::GetLanguageStr(itemInfo->des_id), id, 1);
    if (const int owned = Util::GetGoodCountByItemId(id); owned > 0) {
        // The language text writes its line breaks as a backslash and an n; they become real ones
        // only after the count and description are filled in.
        text = Text::Replace(Format(Util::GetLanguageStr(kOwned), owned, text), "\\n", "\n");
    }
    UIHelp::UpdateLabelText(tip, "LB_Des", text);
    // OnPressFrame switches this icon off on the same tip.
    UIHelp::SetActive(tip, "FR_ItemPrefab/SP_Icon", true);
    Util::SetItemIcon(*UIHelp::GetComponent<Sprite>(tip, "FR_ItemPrefab/SP_Icon"), itemInfo->icon);
    Util::SetBgByQuality(*UIHelp::GetComponent<Sprite>(tip, "FR_ItemPrefab/SP_ItemBg"), itemInfo->itemColor);
    Util::SetFreamByQuality(*UIHelp::GetComponent<Sprite>(tip, "FR_ItemPrefab/SP_Frame"), itemInfo->itemColor);
}

void FloatGoodsItemInstance::PlaceTip()
{
    const Vec2 scale = GetNode().Scale();
    // Undoes the shrinking, because ToWorld applies the present scale: height 100, pressed at
    // scale 1 and now at 0.8, gives 62.5, which is 50 once scaled, as at the press. A scale of 0
    // would divide by zero.
    const float top = scale.y != 0 ? mMaxHeight * mStartYScale / scale.y / 2 : 0;
    Tip()->SetWorldPosition(GetNode().ToWorld(Vec2 { 0, top } + PlaceOf(showType)));
    CheckOutRange();
}

/// Pushes the tip back onto the display. Where it is too large, its right and lower edges count.
void FloatGoodsItemInstance::CheckOutRange()
{
    const Maybe<Sprite> ground = UIHelp::GetComponent<Sprite>(Tip(), "LB_Des/Sprite");
    if (!ground) {
        return;
    }
    Vec2 corners[4]; // the first is the lower left one, the third the upper right one
    ground->WorldCorners(corners);
    const Vec2 edge = Interface::Size() / 2;
    Vec2 shift;
    // World positions have their origin in the middle of the display: at a width of 1280 the edge
    // is 640, so a right corner at 700 shifts the tip by -60.
    if (corners[2].x > edge.x) {
        shift.x = edge.x - corners[2].x;
    } else if (corners[0].x < -edge.x) {
        shift.x = -edge.x - corners[0].x;
    }
    if (corners[0].y < -edge.y) {
        shift.y = -edge.y - corners[0].y;
    } else if (corners[2].y > edge.y) {
        shift.y = edge.y - corners[2].y;
    }
    Tip()->SetWorldPosition(Tip()->WorldPosition() + shift);
}

// --- head frames

void FloatGoodsItemInstance::OnPressFrame(Node&, bool pressed)
{
    constexpr int kMinute = 60;
    constexpr Vec2 kAboveFinger { 0, 50 };
    const Maybe<Node> tip = Tip();
    mPressed = pressed;
    if (pressed) {
        // The row is set whenever this handler is, since InitGoods clears the one and replaces the
        // other together.
        std::string text = Util::GetLanguageStr(frameInfo->des_id);
        if (const int left = TimeLeft(*frameInfo); left >= 1) {
            // Up to 60 seconds read as one minute; from 61 on the time is formatted. A frame that
            // isn't lent gives 0 and gets no such line.
            text += "\n"
                + Format(Util::FixedText("{0}后过期"),
                    left <= kMinute ? Util::FixedText("1分钟") : Util::GetTime07Simple02(left));
        }
        UIHelp::UpdateLabelText(tip, "LB_Title", Util::GetLanguageStr(frameInfo->name_id));
        UIHelp::UpdateLabelText(tip, "LB_Des", text);
        // The frame's picture goes into SP_Frame, so an icon left by an item would show inside it.
        UIHelp::SetActive(tip, "FR_ItemPrefab/SP_Icon", false);
        Util::SetItemIcon(*UIHelp::GetComponent<Sprite>(tip, "FR_ItemPrefab/SP_Frame"), frameInfo->icon);
    }
    tip->SetWorldPosition(Input::LastWorldPosition() + kAboveFinger);
    UIHelp::SetActive(tip, pressed);
}
