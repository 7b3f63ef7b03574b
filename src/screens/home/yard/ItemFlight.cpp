/*
 * Flies a copy of an item's icon from one node to another. `Fly` finds the icon and does nothing
 * for an unknown item; `Launch` sets up the tween, and `Land` destroys the copy afterwards.
 */
#include "screens/home/yard/ItemFlight.h"

#include "engine/widget/Tween.h"
#include "screens/tips/TipFrame.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/View.h"

namespace {

class ItemFlightFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_ItemFlight";

    void Launch(std::string_view picture, Vec2 from, Vec2 to)
    {
        Show();
        Node& icon = Child("SP_Item").Copy(&GetNode());
        View(icon).Picture(picture).Show();
        TweenPosition& flight = *icon.Get<TweenPosition>();
        // The world positions are turned into the frame's own space, as the copy is its child.
        flight.from = GetNode().ToLocal(from);
        flight.to = GetNode().ToLocal(to);
        flight.SetDuration(ItemFlight::kSeconds);
        flight.Restart();
        Start(Land(icon));
    }

private:
    static Routine Land(Ref<Node> icon)
    {
        // Unscaled, so a changed time scale doesn't stretch the wait.
        co_await UnscaledSeconds(ItemFlight::kSeconds);
        icon->Destroy();
    }
};

}

void ItemFlight::Fly(int itemId, const Node& from, const Node& to)
{
    if (const auto item = TableItem::Instance()[static_cast<uint32_t>(itemId)]) {
        TipFrame::Get<ItemFlightFrame>().Launch(item->icon, from.WorldPosition(), to.WorldPosition());
    }
}
