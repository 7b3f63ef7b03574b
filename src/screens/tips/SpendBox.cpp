/*
 * Asks before the player spends, and runs the caller's payment on consent. Spend asks for diamonds
 * and can be silenced for the day; AskPrice asks for any currency and names what he owns;
 * SpendOnMany asks only when the sum is large. All three use one SpendBox, whose buttons are set
 * anew with each question.
 */
#include "core/player/PlayerProfile.h"
#include "engine/storage/Preferences.h"
#include "screens/tips/TipFrame.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Items.h"
#include "ui/kit/Spend.h"
#include "util/Time.h"

namespace {

// The player's id is part of the key, so accounts on one device are silenced separately.
std::string SilencedKey() { return Format("SpendUnasked,{0}", PlayerProfile::Instance().ID); }
std::string Today() { return ToText(Util::GameDay().Ticks()); }

/// So much that a slip would hurt.
bool IsMuch(Kit::Price price)
{
    // Both limits must be passed. 150 diamonds are much for someone who owns 1000, as a tenth is
    // 100, but not for an owner of 2000.
    constexpr int64_t kFew = 100, kFewCoins = 5000, kSmallShare = 10;
    return price.count > (price.item == Kit::kGold ? kFewCoins : kFew)
        && price.count > Kit::Owned(price.item) / kSmallShare;
}

class SpendBox final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_Spend";

    /// Where it tells what he owns, no tick can silence it.
    void Ask(std::string_view question, Callback<> yes, std::string_view owned = {})
    {
        // Each question starts unticked. Whether the mark is shown is the only record of the
        // choice, and it is saved only on okay, not on cancel.
        const View tick = Ui("SP_Gou").Hide();
        Ui("LB_Content").Text(question);
        Ui("LB_Owned").Show(!owned.empty()).Text(owned);
        Ui("BT_Tick").Show(owned.empty()).Click([tick] { tick.Show(!tick.Shown()); });
        Ui("BT_Okay").Click([this, tick, yes = std::move(yes)] {
            if (tick.Shown()) {
                Preferences::SetString(SilencedKey(), Today());
            }
            Hide();
            yes();
        });
        Show();
    }

private:
    void OnCreate() override
    {
        for (const auto* way : { "BT_Cancel", "BT_Close", "SP_BgMask" }) {
            Ui(way).Click([this] { Hide(); });
        }
    }
};

}

// True only if the payment ran at once. False can mean that he can't pay or that the question is
// open, in which case `pay` may still run later.
bool Kit::Spend(Price price, Callback<> pay, std::string question)
{
    if (!CanPay(price)) {
        return false;
    }
    const bool diamonds = price.item == kDiamonds || price.item == kFreeDiamonds;
    // Other currencies, a count below 1 and a day already silenced go through without a question.
    if (!diamonds || price.count < 1 || Preferences::GetString(SilencedKey()) == Today()) {
        pay();
        return true;
    }
    TipFrame::Get<SpendBox>().Ask(question.empty() ? Words("花{0}钻石吗？", price.count) : question, std::move(pay));
    return false;
}

void Kit::AskPrice(Price price, Callback<> pay, std::string_view question)
{
    if (CanPay(price)) {
        // Passing what he owns hides the tick, so this question appears even on a silenced day.
        TipFrame::Get<SpendBox>().Ask(question, std::move(pay), Words("你有{0}", Owned(price.item)));
    }
}

void Kit::SpendOnMany(int count, Price total, Callback<> pay, std::string question)
{
    // If he owns too little, no question is asked and `pay` runs directly, so it has to handle the
    // shortage itself.
    if (count > 1 && IsMuch(total) && Owned(total.item) >= total.count) {
        AskPrice(total, std::move(pay),
            question.empty() ? Words("花{0}{1}吗？", total.count, ItemName(total.item)) : question);
    } else {
        pay();
    }
}
