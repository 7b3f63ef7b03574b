/*
 * Holds what a list's row shows against what a tap on it really pays. BeforeTap notes the row's
 * goods and the server's counts; AfterTap then reads the pop-up, and Compare weighs its goods
 * against those notes and the new counts. The notes stay in the object, so the two calls belong
 * around one tap, in that order.
 */
#include "tests/journey/tour/Promises.h"

#include "engine/widget/Label.h"
#include "standin/Rewards.h"
#include "tables/room/ItemTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/Sight.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/goods/Costs.h"
#include "util/text/Language.h"

namespace {

bool IsRow(const Node& node)
{
    const std::string& name = node.Name();
    return !name.empty() && std::ranges::all_of(name, [](char c) { return c >= '0' && c <= '9'; });
}

std::string ListOf(const Node& row)
{
    Maybe<Node> list = row.Parent();
    // Unnamed nodes, grids and scroll views are mere wrapping, so the climb goes on to the first
    // ancestor with another name. Without one the name stays empty.
    while (list && (list->Name().empty() || list->Name() == "grid" || list->Name() == "Scrollview")) {
        list = list->Parent();
    }
    return list ? list->Name() : "";
}

int64_t OwnedBy(Journey& journey, int item)
{
    int64_t count = 0;
    journey.OnServer([&](Player& him) { count = Rewards::Count(him, item); });
    return count;
}

int64_t GainedBy(Journey& journey)
{
    int64_t gained = 0;
    journey.OnServer([&](Player& him) { gained = him.Total(Deeds::kGained); });
    return gained;
}

}

std::vector<Promises::Good> Promises::GoodsBelow(Node& node)
{
    std::vector<Good> goods;
    for (const Ref<FloatGoodsItemInstance>& cell : node.AllBelow<FloatGoodsItemInstance>(false)) {
        for (const Ref<Label>& label : Sight::Labels(cell->GetNode())) {
            const std::string words = Sight::Words(*label);
            if (words.starts_with('x') || words.starts_with('X')) {
                // Numbers from row and pop-up pass through the same conversion, so that Compare
                // can match them as text. What doesn't parse keeps its wording after the x.
                const auto whole = ParseNumber<int64_t>(words.substr(1));
                goods.push_back({ cell->Item(), "x" + (whole ? Util::PetMoneyConvert(*whole) : words.substr(1)) });
            }
        }
    }
    return goods;
}

/// A payment's box belongs to the row that has opened it.
void Promises::BeforeTap(Node& button)
{
    Maybe<Node> row = &button;
    while (row && !IsRow(*row)) {
        row = row->Parent();
    }
    // In the payment's box no row is found above the button, yet the promises of the row tapped
    // before must stay. Elsewhere a button outside a row clears them.
    if (row || !Text::Contains(Sight::PathOf(button), "FR_PaySheet")) {
        _promised = row ? GoodsBelow(*row) : std::vector<Good>();
        _list = row ? ListOf(*row) : "";
    }
    // Promises that were kept are counted anew too, so that Compare measures this tap alone.
    for (Good& good : _promised) {
        good.owned = OwnedBy(_journey, good.item);
    }
    _gained = _promised.empty() ? 0 : GainedBy(_journey);
}

std::vector<std::string> Promises::AfterTap()
{
    std::vector<std::string> broken;
    const auto popUp = Sight::Find("UI_Get"); // maybe of an earlier tap, whose show has just ended
    // A pop-up alone proves nothing; the server's total must have risen since BeforeTap.
    if (!_promised.empty() && !popUp.empty() && GainedBy(_journey) > _gained) {
        _journey.Wait(1); // its goods come one by one
        for (const Good& told : GoodsBelow(*popUp[0])) {
            Compare(told, broken);
        }
    }
    return broken;
}

void Promises::Compare(const Good& told, std::vector<std::string>& broken) const
{
    const std::string start = Format("A row of {0} pays \"{1}\" {2}", _list,
        Util::GetLanguageStr(TableItem::Instance()[static_cast<uint32_t>(told.item)]->itemName_id), told.shown);
    const auto isTold = [&](const Good& good) { return good.item == told.item && good.shown == told.shown; };
    const auto promised = std::ranges::find_if(_promised, isTold);
    // With 40 owned before and 140 now, 100 have arrived, and their converted text must equal the
    // pop-up's. A present count of 0 skips this check.
    if (promised == _promised.end()) {
        broken.push_back(start + ", but doesn't show that");
    } else if (const int64_t owned = OwnedBy(_journey, told.item);
        owned > 0 && "x" + Util::PetMoneyConvert(owned - promised->owned) != told.shown) {
        broken.push_back(Format("{0}, but {1} arrive", start, owned - promised->owned));
    }
}
