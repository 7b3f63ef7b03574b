/*
 * Receives the badge messages of action 3413 and passes them to BadgeManager. The Field tables
 * describe what each function's reply contains, and Replies ties them to the function numbers, so
 * that Response finds the values by name. Response then picks the Take method for the function,
 * which builds a full collection and hands it over in one call. Where the interface has to react,
 * an event is sent after the data has been stored.
 */
#include "families/BadgeMessages.h"
#include "core/EventParam.h"
#include "core/events/Collections.h"
#include "features/collections/BadgeManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Service.h"
#include "tables/collections/BadgeTables.h"
#include "util/goods/ItemLook.h"
#include "util/text/FixedText.h"

namespace {

struct Action3413 final : Service<Action3413, 3413> {
    // The numbers follow from the position: Info is 0, SyncBadges 10 and Settings 11. They select
    // both layout and case, so an entry put in the middle would shift those behind it.
    enum Functions { Info, Random, Wear, Buy, WorldMsg, Coins, UpLevel, UpStars, Revert, Break, SyncBadges, Settings };
    static constexpr Field Id[] = { { "id", Int32 } };
    // A list within a list: each row has a key and its own list of ids. Id must be declared before
    // this line, as Worn refers to it.
    static constexpr Field Worn[] = { { "key", Int32 }, { "ids", PlainList, Id } };
    static constexpr Field ShopItem[] = { { "id", Int32 }, { "count", Int32 } };
    static constexpr Field Record[]
        = { { "ID", Int32 }, { "TableID", Int32 }, { "LevelExp", Int32 }, { "Stars", Int32 } };
    // The reply to Info combines what Random, Wear, Buy and Settings send singly, which is why
    // TakeWorn and TakeShop can serve both.
    static constexpr Field All[] = { { "RandPoolCount", Int32 }, { "UpLevelSetting", Int32 },
        { "worn", PlainList, Worn }, { "shop", PlainList, ShopItem } };
    static constexpr Field Drawn[] = { { "RandPoolCount", Int32 }, { "result", String } };
    static constexpr Field WornList[] = { { "worn", PlainList, Worn } };
    static constexpr Field ShopList[] = { { "shop", PlainList, ShopItem } };
    static constexpr Field News[] = { { "name", String }, { "TableID", Int32 } };
    static constexpr Field Badges[] = { { "badges", PlainList, Record } };
    static constexpr Field Setting[] = { { "UpLevelSetting", Int32 } };
    // Seven functions have a layout, and the same seven have a case in Response. A new one needs
    // both, with matching field names.
    static constexpr Answer Replies[] = { { Info, All }, { Random, Drawn }, { Wear, WornList }, { Buy, ShopList },
        { WorldMsg, News }, { SyncBadges, Badges }, { Settings, Setting } };

    // Stores the values first and sends the event afterwards, so that a listener finds the new
    // state.
    Ptr<ActionResult> Response() override
    {
        const ActionResult& reply = *actionResult;
        switch (function) {
        // The full state, stored without sending an event, unlike the single updates below.
        case Info:
            BadgeManager::RandPoolCount = reply.Get<int>("RandPoolCount");
            BadgeManager::UpLevelSetting = reply.Get<int>("UpLevelSetting");
            TakeWorn(reply);
            TakeShop(reply);
            break;
        case Random:
            BadgeManager::RandPoolCount = reply.Get<int>("RandPoolCount");
            // The result isn't parsed here but travels to the listeners inside the event.
            SendEvent(EID_SyncRandomResult, EventParam::Create(reply.Get<std::string>("result")));
            break;
        case Wear:
            TakeWorn(reply);
            SendEvent(EID_SyncBadges);
            break;
        case Buy:
            TakeShop(reply);
            SendEvent(EID_SyncBadgeShop);
            break;
        case WorldMsg:
            TakeNews(reply.Get<std::string>("name"), reply.Get<int>("TableID"));
            break;
        case SyncBadges:
            TakeBadges(reply);
            SendEvent(EID_SyncBadges);
            break;
        case Settings:
            BadgeManager::UpLevelSetting = reply.Get<int>("UpLevelSetting");
            break;
        }
        return nullptr;
    }

    // Builds the whole map of wearers before handing it over. A row with no ids still gets an
    // entry, with an empty list.
    static void TakeWorn(const ActionResult& reply)
    {
        BadgeManager::Worn worn;
        for (const ActionResult& animal : reply.GetList("worn")) {
            std::vector<int> ids;
            for (const ActionResult& badge : animal.GetList("ids")) {
                ids.push_back(badge.Get<int>("id"));
            }
            worn.Set(animal.Get<int>("key"), std::move(ids));
        }
        BadgeManager::UpdateWornBadges(worn);
    }

    // Maps each offer's id to its count. An empty list in the reply still reaches AddShopItem, as
    // an empty map.
    static void TakeShop(const ActionResult& reply)
    {
        Dict<int, int> bought;
        for (const ActionResult& offer : reply.GetList("shop")) {
            bought.Set(offer.Get<int>("id"), offer.Get<int>("count"));
        }
        BadgeManager::AddShopItem(std::move(bought));
    }

    // Makes a new Badge object for each row, so pointers to earlier badges don't follow this
    // update.
    static void TakeBadges(const ActionResult& reply)
    {
        BadgeList badges;
        for (const ActionResult& badge : reply.GetList("badges")) {
            badges.push_back(MakePtr<Badge>(
                badge.Get<int>("ID"), badge.Get<int>("TableID"), badge.Get<int>("LevelExp"), badge.Get<int>("Stars")));
        }
        BadgeManager::UpdateBadges(badges);
    }

    // Announces another player's find. The name is taken by value because it is changed below.
    static void TakeNews(std::string player, int tableId)
    {
        const DataBadgeInfo& row = *TableBadgeInfo::Instance().GetData(tableId);
        // Only the two highest-ranked announcements, legendary and mythic, go on. Other qualities
        // leave here with no text and no event.
        if (row.Quality != Badge::kLegendary && row.Quality != Badge::kMythic) {
            return;
        }
        // Square brackets open colour codes in these texts. Without its opening bracket a code is
        // plain text: "[b]Tom" becomes "b]Tom".
        std::erase(player, '['); // a name is no markup
        const Color color = Util::GetQualityColor(row.Quality);
        // Turns a channel from 0 to 1 into 0 to 255: 0.5 gives 127.5, which rounds to 128, or 80
        // in hex.
        const auto byte = [](float channel) { return ToInt(std::round(channel * 255)); };
        // X2 keeps two digits even for 0, as the code needs six in all. Channels 1, 0.5 and 0 give
        // "[FF8000]", then the name, then "[-]" to end the colour.
        const std::string badge = Format(
            "[{0:X2}{1:X2}{2:X2}]{3}[-]", byte(color.r), byte(color.g), byte(color.b), Util::FixedText(row.Name));
        // The text from FixedText is itself the format, so a translation has to keep {0} for the
        // player and {1} for the coloured badge.
        BadgeManager::AddText(Format(row.Quality == Badge::kLegendary
                ? Util::FixedText("[F77574]{0}[-]的意志感动了喵神，获得了[ff8000]传说徽章传说徽章[-]：{1}")
                : Util::FixedText("[F77574]{0}[-]的意志感动了喵神，获得了[ff0000]传说徽章传说徽章[-]：{1}"),
            player, badge));
        SendEvent(EID_SyncBadgeWorldMsg);
    }
};

}

// The only name visible outside, since the action itself sits in the unnamed namespace. Until this
// is called, the factory has no 3413 from here.
void AddBadgeMessages(ActionFactory& factory) { factory.Add<Action3413>(); }
