/*
 * Shows the three blessings with their terms, uses left and buttons, and sends the requests to
 * buy, open or close one. The state is read afresh from the player's gemWishList on each call, and
 * the page redraws on EID_GemWishInfoUpdate. The static queries work without a page and give
 * GemMake the blessing in force and its bonus.
 */
#include "screens/items/bag/GemWishPanel.h"

#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "net/requests/UnitRequests.h"
#include "screens/items/tip/EquipLook.h"
#include "settings/EquipmentSettings.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kWishKinds = 3;

const GameDefines::GemWishParamInfo& WishTerms(int kind)
{
    // Whatever is neither 1 nor 2 gets the highest terms, so callers must rule out 0 first.
    return kind == 1 ? GameDefines::LowWishParam
        : kind == 2  ? GameDefines::MiddleWishParam
                     : GameDefines::HighWishParam;
}

std::string WishName(int kind)
{
    return kind == 1 ? Kit::Words("普通祝福") : kind == 2 ? Kit::Words("中等祝福") : Kit::Words("高级祝福");
}

GemWishInfo WishState(int kind)
{
    const auto& wishes = PlayerEvents::Instance().gemWishList;
    // Kinds count from 1 and the list from 0. A kind beyond the list's end gets a default state.
    return kind <= std::ssize(wishes) ? *wishes[static_cast<size_t>(kind - 1)] : GemWishInfo();
}

}

int GemWishPanel::GetOpenWishType()
{
    for (int kind = 1; kind <= kWishKinds; ++kind) {
        // A blessing that is on but has no uses left doesn't count as open.
        if (const GemWishInfo wish = WishState(kind); wish.isOpen && wish.remainNum > 0) {
            return kind;
        }
    }
    return 0;
}

float GemWishPanel::GetRatioAddByGemGrade(int wishType, int grade)
{
    // The test for 0 must come first, or no blessing would be read as the highest. A ratio of 0.05
    // gives 5 for the grades in limitLevel, and other grades get 0.
    const bool helps = wishType > 0 && std::ranges::count(WishTerms(wishType).limitLevel, grade) > 0;
    return helps ? EquipLook::Tenths(WishTerms(wishType).addRatio * 100) : 0;
}

void GemWishPanel::Initialize()
{
    Ui("SP_Close").Click([this] { Hide(); });
    Ui("SP_BgMask").Click([this] { Hide(); });
}

void GemWishPanel::Refresh()
{
    Kit::FillRows(Ui("ItemList"), kWishKinds, [this](View row, int index) { ShowWish(row, index + 1); });
}

void GemWishPanel::ShowWish(View row, int kind)
{
    const GameDefines::GemWishParamInfo& terms = WishTerms(kind);
    const GemWishInfo wish = WishState(kind);
    row["LB_Name"].Text(WishName(kind));
    // The sentence names three grades. The first stands for all of them in the bonus, which is the
    // same for every listed grade.
    if (const Ints& grades = terms.limitLevel; grades.size() >= 3) {
        row["LB_Des"].Text(Kit::Words("合成{0}级,{1}级,{2}级的宝石时，成功率提高{3}%", grades[0], grades[1], grades[2],
            GetRatioAddByGemGrade(kind, grades[0])));
    }
    row["LB_Count"].Text(Kit::Words("维持次数：{0}", wish.remainNum));
    if (const View buy = row["BT_Cost"].Show(wish.remainNum < 1 && terms.payCost.size() > 1); buy.Shown()) {
        Kit::ShowPrice(buy, { terms.payCost[0], terms.payCost[1] }, [this, kind] { Ask(kind, WishType::Cost); });
    }
    // Buying needs no uses left, while opening and closing need some and exclude each other, so at
    // most one of the three buttons shows.
    row["BT_Open"].Show(wish.remainNum > 0 && !wish.isOpen).Click([this, kind] { GemWishOpenClick(kind); });
    row["BT_Close"].Show(wish.remainNum > 0 && wish.isOpen).Click([this, kind] { Ask(kind, WishType::Close); });
}

void GemWishPanel::GemWishOpenClick(int kind)
{
    if (const int open = GetOpenWishType(); open != 0) {
        // Switching asks first, then sends only the request to open the new one; no separate
        // request closes the old.
        Kit::Ask(Kit::Words("是否要关闭{0}状态，开启{1}状态", WishName(open), WishName(kind)),
            { this, [this, kind] { Ask(kind, WishType::Open); } });
    } else {
        Ask(kind, WishType::Open);
    }
}

void GemWishPanel::Ask(int kind, WishType wish)
{
    Send([=] { NetManager::RequestGemWishChange(kind, static_cast<int>(wish)); });
}
