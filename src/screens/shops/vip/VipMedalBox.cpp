/*
 * Keeps a count owned and a count chosen for each kind of medal, and sends the choice off to
 * become VIP experience. ReadDropItems takes the counts, Refresh draws them, and a tap changes one
 * selectCount and draws again. Rows of kMedals and _dropItems belong together by index, so both
 * must keep the same order and length.
 */
#include "screens/shops/vip/VipMedalBox.h"

#include "core/player/GoodData.h"
#include "engine/widget/Widget.h"
#include "net/requests/GiftRequests.h"
#include "settings/ItemSettings.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/goods/Items.h"

namespace {

// Sorted by exp, smallest first: ReadDropItems takes the first kind owned for the smallest one.
constexpr struct {
    int item, exp;
} kMedals[] = { { 90001, 10 }, { 90002, 60 }, { 90003, 200 }, { 90004, 1000 } };

void ShowWhereMedalsAre()
{
    constexpr int kVipMedals = 22;
    OpenHow(kVipMedals);
}

}

bool VipMedalBox::HasAny()
{
    // Asks the goods themselves, not _dropItems, so it needs no box that has been opened.
    return std::ranges::any_of(
        Util::GetGoodListByType(GameDefines::VIPMedalItemType), [](const auto& good) { return good->count > 0; });
}

void VipMedalBox::Initialize()
{
    for (const std::string_view closer : { "BT_Cancel", "BT_Close", "SP_BgMask" }) {
        Ui(closer).Click([this] { Hide(); });
    }
    Ui("BT_Use").Click([this] { OnClickUseDropItem(); });
}

/// News that leave his medals as they are leave his choice, too.
void VipMedalBox::EventGoods()
{
    // The count in _dropItems is the one last read, so a difference means that medals came or went
    // since.
    const auto hasChanged = [](const DropItem& medal) {
        return medal.GoodData->count != Util::GetGoodCountByItemId(medal.GoodData->itemId);
    };
    if (std::ranges::any_of(_dropItems, hasChanged)) {
        ReadDropItems();
    }
}

/// All of the smallest kind that he has are chosen at first.
void VipMedalBox::ReadDropItems()
{
    _dropItems.clear();
    for (bool anyChosen = false; const auto& medal : kMedals) {
        auto good = MakePtr<GoodData>();
        good->itemId = medal.item;
        good->count = Util::GetGoodCountByItemId(medal.item);
        // Owning 0, 5, 2 and 0 gives a choice of 0, 5, 0 and 0: anyChosen stays false until a kind
        // with a count above zero is met.
        _dropItems.push_back({ good, anyChosen ? 0 : good->count });
        anyChosen = anyChosen || good->count > 0;
    }
    Refresh();
}

void VipMedalBox::Refresh()
{
    // Summed up while the rows are filled, so the label has to come after them. Five medals of 60
    // make 300.
    int64_t exp = 0;
    Kit::FillRows(Ui("grid"), static_cast<int>(_dropItems.size()), [&](View cell, int place) {
        const auto index = static_cast<size_t>(place);
        ShowMedal(cell, index);
        exp += int64_t(kMedals[index].exp) * _dropItems[index].selectCount;
    });
    Ui("LB_Total").Text(Kit::Words("执照经验 +{0}", exp));
}

void VipMedalBox::ShowMedal(View cell, size_t index)
{
    const int item = kMedals[index].item, owned = _dropItems[index].GoodData->count,
              chosen = _dropItems[index].selectCount;
    Kit::ShowItem(cell["Item"], item);
    cell["Item"].Get<FloatGoodsItemInstance>()->InitGoods(item, 0, true); // a short tap chooses it
    cell["LB_Chosen"].Text(owned == 0 ? "" : chosen > 0 ? Format("{0}/{1}", chosen, owned) : Format("x{0}", owned));
    cell["Item"].Get<Widget>()->SetAlpha(owned > 0 ? 1 : 0.5f);
    cell["BT_More"].Show(owned == 0).Click(ShowWhereMedalsAre);
    cell["SP_Add"].Show(owned > 0);
    for (const View& part : { cell, cell["Item"] }) {
        part.Click([this, index, owned] { owned > 0 ? onClickSelectDropItem(index) : ShowWhereMedalsAre(); });
    }
    cell["BT_Minus"].Show(chosen > 0).Click([this, index] {
        _dropItems[index].selectCount = std::max(_dropItems[index].selectCount - 1, 0);
        Refresh();
    });
}

void VipMedalBox::onClickSelectDropItem(size_t index)
{
    constexpr int kNoMore = 530330;
    DropItem& medal = _dropItems[index];
    if (medal.selectCount >= medal.GoodData->count) {
        Kit::Say(Kit::Words(kNoMore));
        return;
    }
    // The first tap takes all, later ones add one. With 5 owned: 0 becomes 5, two taps on minus
    // leave 3, the next tap makes 4.
    medal.selectCount = medal.selectCount == 0 ? medal.GoodData->count : medal.selectCount + 1;
    Refresh();
}

void VipMedalBox::OnClickUseDropItem()
{
    constexpr int kNoneChosen = 530331;
    if (std::ranges::none_of(_dropItems, [](const DropItem& medal) { return medal.selectCount > 0; })) {
        Kit::Say(Kit::Words(kNoneChosen));
        return;
    }
    // The choice is not cleared here; EventGoods reads afresh once the counts have changed.
    Send([this] { NetManager::RequestVipExp(_dropItems); });
}
