/*
 * Works out the price of the next strengthening level, compares it with what the player owns and
 * picks the button to match. From looks only at the table, while Now also applies the player's
 * level, and the button picture follows Now.
 */
#include "screens/room/equipment/StrongCost.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerWallet.h"
#include "features/HowType.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Boxes.h"
#include "util/goods/Costs.h"

std::optional<StrongCost> StrongCost::From(int strongLevel)
{
    const auto row = TableEquipmentUpgrade::Instance().GetData(strongLevel + 1);
    // The row must list exactly two costs, stones first and then money, each with its amount in
    // second place. A row of another shape is treated like the end of the table. Level 4 reads row
    // 5.
    if (!row || row->costList.size() != 2 || row->costList[0].size() < 2 || row->costList[1].size() < 2) {
        return std::nullopt;
    }
    return StrongCost { row->costList[0][1], row->costList[1][1] };
}

std::optional<StrongCost> StrongCost::Now(int strongLevel)
{
    return strongLevel < PlayerLevel::Instance().Level ? From(strongLevel) : std::nullopt;
}

StrongCost StrongCost::Owned() { return { PlayerBag::Instance().StrongStone(), PlayerWallet::Instance().Money }; }

bool StrongCost::CanPay() const
{
    constexpr int kTooFewStones = 530170, kYes = 84, kNo = 1516;
    // Gold is checked first, and a shortage ends the call, so the question about stones comes up
    // only when the gold suffices.
    if (!Util::MoneyEnough(money)) {
        return false;
    }
    if (Owned().stones >= stones) {
        return true;
    }
    const auto guide = [] { OpenHow(HowType::StrongStone); };
    Kit::Ask(Kit::Words(kTooFewStones), guide, Kit::Words(kYes), Kit::Words(kNo));
    return false;
}

std::string_view StrongCost::ButtonPicture(int strongLevel, const StrongCost& owned)
{
    const auto cost = Now(strongLevel);
    if (!cost) {
        return "ui-btn-grey";
    }
    return owned.Covers(*cost) ? "ui-btn" : "ui-btn-teal"; // it leads to more
}
