/*
 * Dresses item cells, badges and stars by quality, and greys widgets out and back. Qualities index
 * their tables through an unsigned difference, so a value below the first wraps to a huge number
 * and fails the same bound check as one that is too high. Greying goes through `Tint`, which keeps
 * the first colour in a component on the widget's own node; `Recover` puts that colour back and
 * drops the component. Several tints can therefore follow each other, and one recovery undoes them
 * together on the widgets it visits.
 */
#include "util/goods/ItemLook.h"

#include "engine/layout/Layout.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "settings/GameDefines.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Items.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/goods/Costs.h"
#include "util/text/Colors.h"

#include <typeinfo>

namespace {

constexpr int kFirstOwnFrame = 7; // from this quality on frames have a picture of their own

void SetQualityPicture(Sprite& sprite, std::string_view name, int quality)
{
    // Quality 7 takes the name with 7 appended, in the default colour; quality 6 takes the shared
    // picture and tints it.
    const bool own = quality >= kFirstOwnFrame;
    sprite.SetSpriteName(own ? std::string(name) + ToText(quality) : name);
    sprite.SetColor(own ? Color() : Util::GetQualityColor(quality));
}

/// The colour that a widget had before it was tinted. Copies of the widget get it too.
class OriginalColor : public Component {
public:
    Color color;
    void Describe(Settings& settings) override { settings("color", color); }
};

void Tint(Widget& widget, Color tint)
{
    // Saved only the first time, or a second tint would store the first one as the original.
    if (!widget.GetNode().Get<OriginalColor>()) {
        widget.GetNode().Add<OriginalColor>().color = widget.GetColor();
    }
    widget.SetColor(tint);
}

void Recover(Widget& widget)
{
    if (const auto original = widget.GetNode().Get<OriginalColor>()) {
        widget.SetColor(original->color);
        // Dropped so that the next tint saves the colour the widget has by then.
        original->Remove();
    }
}

/// Visits every active widget that is exactly a `T`.
template <class T, class F> void VisitPlain(Node& go, F visit)
{
    for (const Ref<T>& widget : go.AllBelow<T>(false)) {
        // A widget of a class derived from `T` fails this test and keeps its colour.
        if (typeid(*widget) == typeid(T)) {
            visit(*widget);
        }
    }
}

}

namespace Util {

Color GetQualityColor(int quality)
{
    const auto place = static_cast<size_t>(quality - 1);
    return place < GameDefines::QualityDefColor.size() ? GameDefines::QualityDefColor[place] : Color();
}

std::string GetQualitySpriteName(int quality)
{
    constexpr int kFirst = 3;
    const auto place = static_cast<size_t>(quality - kFirst);
    return place < GameDefines::QualitySpriteName.size() ? std::string(GameDefines::QualitySpriteName[place]) : "";
}

int GetItemColor(int itemid)
{
    const auto item = TableItem::Instance()[static_cast<uint32_t>(itemid)];
    return item ? item->itemColor : 0;
}

void SetItemIcon(Sprite& uiSprite, std::string_view icon) { uiSprite.SetSpriteName(icon); }
void SetAniamlFaceIcon(Sprite& sp, std::string_view icon) { sp.SetSpriteName(icon); }
void SetFreamByQuality(Sprite& bg, int quality) { SetQualityPicture(bg, "UI_Item_CommonFrame", quality); }
void SetBgByQuality(Sprite& bg, int quality) { SetQualityPicture(bg, "UI_Item_CommonBg", quality); }

bool SetRare(Sprite& sprite, const DataItem& data)
{
    static constexpr const char* kBadges[]
        = { "Unit_R", "Unit_SR", "Unit_SSR", "Unit_XR", "Unit_XR+", "Unit_XXR", "Unit_XXR+" };
    constexpr int kFirst = 3;
    // Quality 3 gives Unit_R, 5 Unit_SSR and 9 Unit_XXR+; outside 3 to 9 the sprite keeps the
    // picture it had.
    const auto place = static_cast<size_t>(data.itemColor - kFirst);
    if (place >= std::size(kBadges)) {
        return false;
    }
    SetItemIcon(sprite, kBadges[place]);
    return true;
}

void SetItem(Node& obj, const DataItem& data, int count)
{
    Kit::ShowIcon(obj, data.icon_little, data.itemColor);
    if (const auto tip = obj.Get<FloatGoodsItemInstance>()) {
        tip->InitGoods(static_cast<int>(data.id));
    }
    UIHelp::UpdateLabelText(obj, "LB_Num", "x" + PetMoneyConvert(count));
}

std::vector<TableItem::Reward> GetRewards(const IntLists& awardList)
{
    std::vector<TableItem::Reward> rewards;
    for (const Ints& award : awardList) {
        const auto item = TableItem::Instance()[static_cast<uint32_t>(award.at(0))];
        if (!item) {
            continue;
        }
        // Equal ids lead to the same table row, so comparing rows is enough. For known items,
        // [5,2], [7,1], [5,3] become five of item 5, then one of item 7.
        const auto known = std::find_if(
            rewards.begin(), rewards.end(), [&](const TableItem::Reward& reward) { return reward.item == item; });
        if (known != rewards.end()) {
            known->num += award.at(1);
        } else {
            rewards.push_back({ item, award.at(1) });
        }
    }
    return rewards;
}

void ShowItems(Node& parent, const std::vector<TableItem::Reward>& rewards, Callback<Node&> onItemUpdate)
{
    UIHelp::FillGrid(parent, rewards, [&](Node& cell, const TableItem::Reward& reward) {
        // Has to come before `SetItem`, which fills a tip only if the cell already has one. The
        // callback runs last and may change the finished cell.
        cell.GetOrAdd<FloatGoodsItemInstance>();
        SetItem(cell, *reward.item, reward.num);
        onItemUpdate(cell);
    });
}

bool BStarShow(int star, int index)
{
    constexpr int kMost = 15;
    constexpr int kSlots = 5;
    // Star 7 gives (7 - 1) % 5 = 1, so slots 0 and 1 show; star 5 gives 4 and fills all five.
    // Stars outside 1 to 15 show nothing.
    return star >= 1 && star <= kMost && (star - 1) % kSlots >= index;
}

void SetStarIcon(Sprite& sprite, int star, int index)
{
    static constexpr const char* kStars[]
        = { "UI_NewStyle_Hero_Star", "UI_NewStyle_Hero_StarPlus", "UI_NewStyle_Hero_StarPlusPlus" };
    if (BStarShow(star, index)) {
        // `BStarShow` has already held the star to 1 to 15, so this index stays within 0 to 2:
        // star 7 gives 6 / 5 = 1, the second picture. A slot that doesn't show keeps its old one.
        SetItemIcon(sprite, kStars[(star - 1) / 5]);
    }
}

void RemoveColor(Node& go, Color target)
{
    constexpr Color kGreyLabel { 0.5f, 0.5f, 0.5f };
    RemoveColorOnlySprite(go, target);
    // Labels get this fixed grey whatever `target` is; the colour asked for reaches sprites only.
    VisitPlain<Label>(go, [&](Label& label) { Tint(label, kGreyLabel); });
}

void RemoveColorOnlySprite(Node& go, Color target)
{
    // All zeros is the default argument and means that no colour was given, so fully transparent
    // black can't be asked for.
    const Color tint = target == Color { 0, 0, 0, 0 } ? ColorGray : target;
    VisitPlain<Sprite>(go, [&](Sprite& sprite) { Tint(sprite, tint); });
}

void RemoveAlpha(Node& go)
{
    // Starts from the current colour, so a widget that is grey already becomes half transparent
    // grey and still recovers to its first colour.
    const auto fade = [](Widget& widget) { Tint(widget, widget.GetColor().WithAlpha(0.5f)); };
    VisitPlain<Sprite>(go, fade);
    VisitPlain<Label>(go, fade);
}

void RecoverColor(Node& go)
{
    RecoverColorNolySprite(go);
    VisitPlain<Label>(go, Recover);
}

void RecoverColorNolySprite(Node& go) { VisitPlain<Sprite>(go, Recover); }

}
