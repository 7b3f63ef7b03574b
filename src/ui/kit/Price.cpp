/*
 * Answers how much the player owns, whether a price can be paid, and how the price looks.
 * `kCurrencies` links an item id to its counter and its guide; items without a counter are counted
 * in the bag. `ShowPrice` draws the tag and leaves a `PriceColor` on its label, which compares
 * `Owned` with the price every frame. The button variant checks again through `CanPay` when
 * tapped, so the amount at that moment decides and not the one at drawing.
 */
#include "ui/kit/Price.h"

#include "core/player/PlayerEvents.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerWallet.h"
#include "engine/widget/Label.h"
#include "features/HowType.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Items.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"

namespace {

/// What is counted outside the bag, or has a guide to getting more.
struct Currency {
    int item = 0;
    int64_t (*owned)() = nullptr; // none: it lies in the bag
    int how = 0; // a `HowType`
};

template <class Part> int64_t Read(auto Part::* field) { return Part::Instance().*field; }
// Each field makes a plain function of its own, which fits the `owned` pointer and lets the table
// be `constexpr`. `Read` works out from the member pointer whose `Instance` to ask.
template <auto Field> int64_t PlayerHas() { return Read(Field); }

// The first row with an item's id wins, so an id belongs here once. A row without `owned` is there
// only for its guide, and the bag still does the counting.
constexpr Currency kCurrencies[] = {
    { .item = Kit::kFestivalMoney, .owned = PlayerHas<&PlayerWallet::festivalMoney> },
    { .item = Kit::kGold, .owned = PlayerHas<&PlayerWallet::Money> },
    { .item = Kit::kStamina, .owned = PlayerHas<&PlayerHome::vitCount> },
    { .item = Kit::kFreeDiamonds, .owned = PlayerHas<&PlayerWallet::Diamond> },
    { .item = Kit::kDiamonds, .owned = PlayerHas<&PlayerWallet::RmbDiamond> },
    { .item = Kit::kGuildMedals, .owned = PlayerHas<&PlayerWallet::GuildMedalCounts>, .how = HowType::GuildCoin },
    { .item = 78001, .owned = PlayerHas<&PlayerWallet::TalentCoin>, .how = HowType::RoleTalent },
    { .item = 84001, .owned = []() -> int64_t { return PlayerEvents::Instance().WeaponXunBao.Tickets; } },
    { .item = 623401, .owned = PlayerHas<&PlayerWallet::HoodleCoin> },
    { .item = 81135, .owned = PlayerHas<&PlayerWallet::LuckyCoin1> },
    { .item = 81136, .owned = PlayerHas<&PlayerWallet::LuckyCoin2> },
    { .item = 81137, .owned = PlayerHas<&PlayerWallet::LuckyCoin3> },
    { .item = 81142, .owned = PlayerHas<&PlayerWallet::GVGGold>, .how = HowType::GVGGold },
    { .item = 80057, .owned = PlayerHas<&PlayerWallet::AchieveCoin>, .how = HowType::AchieveCoin },
    { .item = 112001, .owned = PlayerHas<&PlayerWallet::BadgeMoonCoins>, .how = HowType::BadgeMoon },
    { .item = 113001, .owned = PlayerHas<&PlayerWallet::BadgeSunCoins>, .how = HowType::BadgeSun },
    { .item = 80020, .owned = PlayerHas<&PlayerWallet::TrialTowerCoin>, .how = HowType::TrialCoin },
    { .item = 622001, .owned = PlayerHas<&PlayerWallet::Seed>, .how = HowType::Seed },
    { .item = 622002, .owned = PlayerHas<&PlayerWallet::PrayCoin>, .how = HowType::PrayCoin },
    { .item = 81194, .how = HowType::WishShopStone },
    { .item = 81160, .owned = PlayerHas<&PlayerWallet::MissionCoins> },
    { .item = 81180, .owned = PlayerHas<&PlayerWallet::ExchangeBox> },
    { .item = GameDefines::BoneId, .how = HowType::Bone },
    { .item = GameDefines::BreakStoneId, .how = HowType::BreakStone },
    { .item = GameDefines::SoulItemId, .how = HowType::Soul },
    { .item = GameDefines::HeroCallItemId, .how = HowType::HeroChestTicket },
};

Currency CurrencyOf(int itemId)
{
    // An id that isn't listed yields the default `Currency`: no counter, so the bag is asked, and
    // no guide.
    const auto found = std::ranges::find(kCurrencies, itemId, &Currency::item);
    return found == std::end(kCurrencies) ? Currency() : *found;
}

void GuideToMore(int itemId)
{
    Kit::Say(Format(Util::FixedText("{0}不足"), Kit::ItemName(itemId)));
    // The message above comes in any case; the guide opens only for items that have one, and not
    // while `APPLE_AUDIT` is set.
    if (const int how = CurrencyOf(itemId).how; how != 0 && !GameDefines::APPLE_AUDIT) {
        OpenHow(how);
    }
}

/// Keeps a price's label red while the player has too little.
class PriceColor : public Component {
public:
    void Watch(Kit::Price price)
    {
        _price = price;
        // Colours the label at once instead of a frame later.
        OnFrame();
    }

    void OnFrame() override
    {
        const bool tooDear = Kit::Owned(_price.item) < _price.count;
        // Goes on only when the answer flips. With a price of 80, falling from 90 to 70 turns it
        // red, a further drop to 60 does nothing, and reaching 80 restores the colour. This also
        // keeps `_plain` from being overwritten with the red.
        if (tooDear == std::exchange(_red, tooDear)) {
            return;
        }
        Label& label = *GetNode().Get<Label>();
        if (tooDear) {
            _plain = label.GetColor();
            View(GetNode()).Tint(label.Style().outlined ? "coral" : "coral-shade");
        } else {
            label.SetColor(_plain);
        }
    }

private:
    Kit::Price _price;
    Color _plain;
    bool _red = false;
};

}

int64_t Kit::Owned(int itemId)
{
    const auto owned = CurrencyOf(itemId).owned;
    return owned ? owned() : Util::GetGoodCountByItemId(itemId);
}

bool Kit::CanPay(Price price)
{
    if (Owned(price.item) >= price.count) {
        return true;
    }
    // The cases that take an `int` get at most INT32_MAX, as a larger count would wrap when
    // narrowed; gold is passed `price.count` itself.
    const auto count = static_cast<int>(std::min<int64_t>(price.count, INT32_MAX));
    // Reached only when the player has too little. For the four money cases the helper's answer is
    // returned, while stamina and all other items end in false.
    switch (price.item) {
    case kGold:
        return Util::MoneyEnough(price.count);
    case kFreeDiamonds:
        return Util::DiamondEnough(count);
    case kDiamonds:
        return Util::RMBDiamondEnough(count);
    case kFestivalMoney:
        return Util::FestivalMoneyEnough(count);
    case kStamina:
        Util::CheckAndBuyVit();
        return false;
    default:
        GuideToMore(price.item);
        return false;
    }
}

void Kit::ShowPrice(View tag, Price price)
{
    const Maybe<const DataItem> item = TableItem::Instance().GetData(static_cast<uint32_t>(price.item));
    const View icon = tag["SP_Icon"];
    // Read before `Show` changes it, since the label moves only when the icon appears or goes.
    const bool hadIcon = icon.Shown();
    // The icon can be shown only when `item` was found, which is what makes reading `icon_little`
    // below valid.
    if (icon.Show(item && price.count > 0).Shown()) {
        icon.Picture(item->icon_little);
    }
    if (const View label = tag["LB_Price"]) {
        label.Text(price.count > 0 ? Util::PetMoneyConvert(price.count) : Util::FixedText("免费"));
        if (const Maybe<Widget> room = icon.Get<Widget>(); room && hadIcon != icon.Shown()) { // it stays in the middle
            // With an icon 40 wide, hiding it moves the label 20 to the left and showing it again
            // 20 to the right, so repeated calls don't make it drift.
            label.GetNode().SetPosition(
                label.GetNode().Position() + Vec2 { room->Width() / (hadIcon ? -2.f : 2.f), 0 });
        }
        // One watcher for each label: drawing the tag again hands it the new price instead of
        // adding a second.
        label.GetNode().GetOrAdd<PriceColor>().Watch(price);
    }
}

void Kit::ShowPrice(View button, Price price, Callback<> buy)
{
    ShowPrice(button, price);
    button.Click([price, buy = std::move(buy)] {
        if (CanPay(price)) {
            buy();
        }
    });
}
