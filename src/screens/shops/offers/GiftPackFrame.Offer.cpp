/*
 * Decides whether a gift pack may pop up now, and if so fills and shows its frame. Offer takes a
 * position in the player's pack list and passes it through several gates: the day's ignore mark,
 * the pack's own flag, the list of packs already displayed and a stored record of today's packs.
 * Open then wires the buttons; buying first reports the choice to the server and starts the
 * payment only after its consent.
 */
#include "screens/shops/GiftPackFrame.h"

#include "base/Json.h"
#include "core/player/PlayerShops.h"
#include "engine/storage/Preferences.h"
#include "features/Giftpack.h"
#include "net/ActionParam.h"
#include "net/requests/PurchaseRequests.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "tables/room/UnitChestTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/ServerText.h"
#include "util/text/TimeText.h"

#include <nlohmann/json.hpp>

namespace {

// Holds the day of the year on which BT_Ignore was last clicked. While it equals today, Offer
// shows no pack at all.
constexpr std::string_view kIgnoredDayKey = "LastClickIgnoreGiftPackageDay";

/// Notes that an offer shows today. False when it has before.
bool NoteShownToday(const std::string& contents, int today)
{
    constexpr std::string_view kKey = "ShowGiftPackInfoJson";
    // Anything stored that isn't an object counts as no record for today.
    const auto stored = ReadJson<nlohmann::json>(Preferences::GetString(kKey));
    const bool isOfToday = stored.is_object() && stored.value("dayOfYear", 0) == today;
    const std::string packs = isOfToday ? stored.value("packs", "") : "";
    if (isOfToday && Text::Contains(packs, contents)) {
        return false;
    }
    // Packs of one day are joined by semicolons: after "A", offering B on the same day stores
    // "A;B". On another day the record starts over with B alone.
    const nlohmann::json record { { "dayOfYear", today }, { "packs", isOfToday ? packs + ";" + contents : contents } };
    Preferences::SetString(kKey, record.dump());
    return true;
}

// The entry must hold two numbers, an id and an amount. Ids from 10000 up are items, lower ones
// are looked up as chests, and an unknown chest hides its cell.
void ShowPackEntry(const View& cell, const std::vector<int>& entry)
{
    constexpr int kFirstItem = 10000, kChestQuality = 5;
    if (entry[0] >= kFirstItem) {
        Kit::ShowItem(cell, entry[0], entry[1]);
    } else if (const auto chest = TableUnitChest::Instance().GetData(entry[0])) {
        Kit::ShowIcon(cell, chest->icon, kChestQuality);
        cell["LB_Num"].Show().Text(Format("x{0}", entry[1]));
    } else {
        cell.Hide();
    }
}

}

void GiftPackFrame::Offer(int index)
{
    PlayerShops& player = PlayerShops::Instance();
    if (index < 0 || index >= std::ssize(player.giftPackList)) {
        return;
    }
    const Giftpack& pack = *player.giftPackList[static_cast<size_t>(index)];
    // Sent ahead of the gates, so it also counts offers that end up not being shown.
    QoDataAnalyticsManager::Instance().OnEvent(Format("Purchase_Diamon_Get_{0}", pack._价格RMB));
    const int today = Util::GetCurrentDateTime().DayOfYear();
    if (Preferences::GetInt(kIgnoredDayKey) == today || pack._有DontShow按钮
        || std::ranges::count(player.HasDisplayedPackList, pack._礼包内容) > 0) {
        return;
    }
    // Noted even if the stored record then turns the pack down, so the next call stops at the gate
    // above.
    player.HasDisplayedPackList.push_back(pack._礼包内容);
    if (NoteShownToday(pack._礼包内容, today)) {
        Get<GiftPackFrame>().Open(pack, index);
    }
}

void GiftPackFrame::Open(const Giftpack& pack, int index)
{
    constexpr int kDiscount = 20541;
    const View frame = GetNode();
    giftPackRestTime = DateTime(pack._限时);
    // The empty action means that nothing happens when the time runs out; the frame stays open.
    Kit::Countdown(frame["FR_Time"], giftPackRestTime, {}, Util::GetTime);
    frame["LB_Cut"].Text(Kit::Words(kDiscount, pack._显示折扣));
    frame["LB_Title"].Text(Kit::Words(pack._标题));
    frame["LB_Des"].Text(Kit::Words(pack._描述));
    // Split into groups of two, the pairs that ShowPackEntry reads.
    Kit::Fill(frame["Grid"], ServerText::Entries(pack._礼包内容, 2), ShowPackEntry);
    frame["BT_Ignore"].Click([this] {
        Hide();
        Preferences::SetInt(kIgnoredDayKey, Util::GetCurrentDateTime().DayOfYear());
    });
    // The product id is copied into the callback because the reply comes after Open has returned.
    // A reply other than SUCCESS leaves the frame open and starts no payment.
    const ActionCallback chosen(this, [this, product = pack.purchaseID](const Ptr<ActionResult>& reply) {
        if (reply->Get<std::string>("RESULT") == "SUCCESS") {
            Hide();
            PurchaseManager::Instance().Purchase(product);
        }
    });
    frame["BT_Buy"].Text(Format("{0}￥", pack._价格RMB)).Click([index, chosen] {
        // The server is told the position in giftPackList, so the index must be the one Offer was
        // called with.
        NetManager::RequestSelectPackageIndex(index, chosen);
    });
    Kit::Pop(frame);
}
