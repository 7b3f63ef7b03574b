/*
 * Applies equipment replies to the pieces in the player's bag and sends events about wearing,
 * washing, breaking through and gems. The helpers share the bag's goodList: FindGood looks a piece
 * up by uid, RemoveGoods takes out those that were spent. Action2305 does the main work: it
 * updates a held piece or fills a new one, then scores and sorts the bag and sends its event. Base
 * properties are put in subId order on arrival, because locks and replacement values are matched
 * to them by position.
 */
#include "families/EquipmentMessages.h"
#include "core/events/Player.h"
#include "core/events/Room.h"
#include "core/player/GoodData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "features/NewbeeFlagBit.h"
#include "features/home/MainFastShowManager.h"
#include "net/requests/ProfileRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tutorial/NewBeeFingerManager.h"
#include "ui/widgets/FloatWord.h"
#include "util/room/DataUtil.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"
#include "util/text/TextTools.h"

namespace {

// Gives back a Ptr and not an iterator, which an erase or a sort of goodList would spoil. The
// result is null when no piece has the uid, so callers check it.
Ptr<GoodData> FindGood(int uid)
{
    const auto& goods = PlayerBag::Instance().goodList;
    const auto found = std::find_if(goods.begin(), goods.end(), [&](const auto& good) { return good->uid == uid; });
    return found == goods.end() ? nullptr : *found;
}

void RemoveGoods(const std::string& uids)
{
    for (const int uid : FieldCodec::Numbers(uids)) {
        if (const auto good = FindGood(uid)) {
            auto& goods = PlayerBag::Instance().goodList;
            // Erasing needs an iterator, so the piece is searched again by pointer. FindGood has
            // just taken it from this list, so the search can't come to end().
            goods.erase(std::find(goods.begin(), goods.end(), good));
        }
    }
}

enum class Owned { Now, Before }; // a piece that he had before may come with more than the three numbers

/// "attribute,value,place;…"; what doesn't have three numbers is left out.
std::vector<PropertyData> Properties(const std::string& text, Owned owned)
{
    std::vector<PropertyData> properties;
    for (const std::string& entry : Text::Split(text, ";", true)) {
        const auto parts = Text::Split(entry, ",", true);
        // "1,20,3" gives id 1, value 20 and subId 3, while "1,20" is dropped. "1,20,3,9" is kept
        // for Owned::Before, with the 9 ignored, and dropped for Owned::Now.
        if (parts.size() == 3 || (parts.size() > 3 && owned == Owned::Before)) {
            properties.push_back({ .id = ToInt(NumberOr<double>(parts[0])),
                .value = NumberOr<float>(parts[1]),
                .subId = ToInt(NumberOr<double>(parts[2])) });
        }
    }
    return properties;
}

std::vector<PropertyData> SortedProperties(const std::string& text, Owned owned)
{
    auto properties = Properties(text, owned);
    // Places 3, 1, 2 become 1, 2, 3, and entries with equal places keep the server's order.
    // ReplaceBase and Begin go by index and depend on this.
    std::stable_sort(properties.begin(), properties.end(),
        [](const PropertyData& a, const PropertyData& b) { return a.subId < b.subId; });
    return properties;
}

/// What a unit wears has changed; the server tells the new state with the unit.
struct Action2304 final : Message<Action2304, 2304> {
    static constexpr Field Request[] = { { "typeID", Int32 }, { "equipStr", String } };
    void Apply(const ActionResult&) override { SendEvent(EID_EquipWearUpdate); }
};

/// Pieces of equipment as they are now.
struct Action2305 final : Message<Action2305, 2305> {
    // Tells what Change has to touch on a held piece. With a value not listed, base, wash and gems
    // stay as they are; the two levels have been set by Apply before that.
    enum Change { NewWash = 1, BaseReplaced = 2, WashDropped = 4, GemsReplaced = 6 };
    static constexpr Field Piece[] = { { "uid", Int32 }, { "itemId", Int32 }, { "strongLevel", Int32 },
        { "breakLevel", Int32 }, { "attrType", Int32 }, { "base", String }, { "wash", String }, { "locks", String },
        { "gems", String }, { "10", Int32 }, { "11", Int32 } };
    static constexpr Field Request[] = { { "keyID", Int32 }, { "actionType", Int32 }, { "washCostType", Int32 },
        { "washStr", String }, { "isGuiding", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Piece } };

    void Apply(const ActionResult& reply) override
    {
        for (const ActionResult& record : reply.GetList()) {
            const auto held = FindGood(record.Get<int>("uid"));
            // A held piece is changed in place, so whoever shares its Ptr sees the new values. An
            // unknown uid gets a new object, which enters the bag once Begin has filled it.
            const auto piece = held ? held : MakePtr<GoodData>();
            piece->isEquipWash = true;
            piece->uid = record.Get<int>("uid");
            piece->itemId = record.Get<int>("itemId");
            piece->strongLevel = record.Get<int>("strongLevel");
            piece->breakLevel = record.Get<int>("breakLevel");
            if (held) {
                Change(*piece, record);
            } else {
                Begin(*piece, record);
                PlayerBag::Instance().goodList.push_back(piece);
            }
        }
        // Levels may have changed and pieces may have come, so the order is made anew, once for
        // the whole list.
        SortBag();
        SendEvent(EID_UpdateGoodData);
    }

private:
    static void Change(GoodData& piece, const ActionResult& record)
    {
        switch (record.Get<int>("attrType")) {
        case NewWash:
            piece.proWashProperty = Properties(record.Get<std::string>("wash"), Owned::Before);
            NewBeeFingerManager::Instance().CloseFingerTrigger(900000);
            break;
        case BaseReplaced:
            piece.proWashProperty.clear();
            ReplaceBase(piece, SortedProperties(record.Get<std::string>("base"), Owned::Before));
            break;
        case WashDropped:
            piece.proWashProperty.clear();
            break;
        case GemsReplaced:
            piece.gemList = FieldCodec::Numbers(record.Get<std::string>("gems"));
            break;
        }
    }

    /// The locks stay where they are.
    static void ReplaceBase(GoodData& piece, const std::vector<PropertyData>& fresh)
    {
        // A shorter list would be read past its end, so the base is left as it was. A longer one
        // is cut: with 3 held and 4 fresh, the first 3 by subId are taken.
        if (fresh.size() < piece.baseProperty.size()) {
            return;
        }
        for (size_t i = 0; i < piece.baseProperty.size(); ++i) {
            // Saved first because the next line overwrites the whole entry, and Properties sets no
            // locks. A lock belongs to the position: if the second entry was locked, the second
            // stays locked whatever attribute it now holds.
            const bool isLock = piece.baseProperty[i].isLock;
            piece.baseProperty[i] = fresh[i];
            piece.baseProperty[i].isLock = isLock;
        }
    }

    // The attrType isn't looked at here: a new piece takes gems, base, wash and locks from its
    // record together.
    static void Begin(GoodData& piece, const ActionResult& record)
    {
        constexpr int kRed = 6;
        piece.count = 1;
        piece.gemList = FieldCodec::Numbers(record.Get<std::string>("gems"));
        piece.baseProperty = SortedProperties(record.Get<std::string>("base"), Owned::Now);
        piece.proWashProperty = Properties(record.Get<std::string>("wash"), Owned::Now);
        const auto locks = Text::Split(record.Get<std::string>("locks"), ",");
        // "1,0,1" locks the first and third of three properties. The index counts in subId order,
        // so the base must be sorted and stored before this. With more locks than properties none
        // is applied, as the index would run past the end; with fewer, the rest keep their
        // default.
        for (size_t i = 0; i < locks.size() && locks.size() <= piece.baseProperty.size(); ++i) {
            piece.baseProperty[i].isLock = locks[i] == "1";
        }
        NetManager::RequestNewbeeFlagBit(NewbeeFlagBit::GetedEquip);
        if (piece.Quality() == kRed) {
            MainFastShowManager::Instance().SetOwnRedEquip();
        }
    }

    /// Equipment first, the strongest before the others.
    static void SortBag()
    {
        auto& goods = PlayerBag::Instance().goodList;
        // Scores are worked out for the whole bag before sorting, so the comparison just reads a
        // stored number. What isn't equipment gets 0.
        for (const auto& good : goods) {
            good->score = good->type() == GameDefines::DataEquipType ? DataUtil::GetIntEquipPower(*good, true) : 0;
        }
        // Tuples compare from left to right: (500, 5, 10, 0) goes before (500, 5, 8, 3), since 10
        // against 8 decides before the last number is reached.
        const auto key = [](const GoodData& good) {
            return std::tuple(good.score, good.Quality(), good.strongLevel, good.breakLevel);
        };
        // Greater-than puts the highest key first, and equal pieces keep their present order.
        // Positions in goodList change here, so an index kept from earlier may point to another
        // piece.
        std::stable_sort(goods.begin(), goods.end(), [&](const auto& a, const auto& b) { return key(*a) > key(*b); });
    }
};

struct Action2406 final : Message<Action2406, 2406> {
    static constexpr Field Request[] = { { "lockStr", String } };
};
struct Action2632 final : Message<Action2632, 2632> {
    static constexpr Field Request[] = { { "newPower", Int32 }, { "changePower", Int32 } };
};

struct Action2624 final : Message<Action2624, 2624> {
    static constexpr Field Uid[] = { { "uid", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Uid } };
    void Apply(const ActionResult& reply) override
    {
        auto param = MakePtr<EventEquipStrongUid>();
        // The uids are gathered into one event, which is sent even when the list is empty.
        for (const ActionResult& record : reply.GetList()) {
            param->uidList.push_back(record.Get<int>("uid"));
        }
        SendEvent(EID_EquipStrongUid, param);
    }
};

// Breaking through, which costs other pieces

template <class Event> Ptr<Event> BreakEvent(const ActionResult& reply)
{
    // Works for an Event with breakUid and returnStrongStone; the reply must declare uid and
    // stones, as both break messages below do.
    auto param = MakePtr<Event>();
    param->breakUid = reply.Get<int>("uid");
    param->returnStrongStone = reply.Get<int>("stones");
    return param;
}

struct Action2621 final : Message<Action2621, 2621> {
    static constexpr Field Request[] = { { "part", Int32 }, { "equipUid", Int32 } };
    static constexpr Field Reply[] = { { "uid", Int32 }, { "costUids", String }, { "stones", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The spent pieces leave the bag before the event, so a listener no longer finds them
        // there.
        RemoveGoods(reply.Get<std::string>("costUids"));
        SendEvent(EID_EquipBreak, BreakEvent<EventEquipBreak>(reply));
    }
};

struct Action2685 final : Message<Action2685, 2685> {
    static constexpr Field Request[] = { { "typeId", Int32 }, { "breakUidList", String }, { "costUidList", String } };
    static constexpr Field Reply[] = { { "uid", Int32 }, { "costUids", String }, { "stones", Int32 }, { "kind", Int32 },
        { "announceUids", String } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kSet = 2, kEverything = 3;
        RemoveGoods(reply.Get<std::string>("costUids"));
        const int kind = reply.Get<int>("kind");
        if (kind == kSet || kind == kEverything) {
            for (const int uid : FieldCodec::Numbers(reply.Get<std::string>("announceUids"))) {
                // Looked up after the removal, so a uid that was just spent gives null, which
                // Announce passes over.
                Announce(FindGood(uid));
            }
        }
        SendEvent(EID_EquipBreakNew, BreakEvent<EventEquipBreakNew>(reply));
    }

private:
    static void Announce(const Ptr<GoodData>& piece)
    {
        const auto equipment = piece ? piece->Equipment() : nullptr;
        if (equipment) {
            // A piece named Sword with breakLevel 3 reads "Sword+3". The level is the one the
            // piece in the bag has at this moment, as this reply brings none.
            const std::string name = Format("{0}+{1}", Util::WordsOf(equipment->name), piece->breakLevel);
            FloatWord::text(Format(Util::GetLanguageStr(3319106), Util::GetColorStrByQuality(piece->Quality(), name)));
        }
    }
};

// Gems

struct Action2437 final : Message<Action2437, 2437> {
    static constexpr Field Request[] = { { "equipUid", Int32 }, { "wearType", Int32 }, { "firstGemId", Int32 },
        { "secondGemId", Int32 }, { "index", Int32 } };
};
struct Action2440 final : Message<Action2440, 2440> {
    static constexpr Field Request[] = { { "wishType", Int32 }, { "subType", Int32 } };
};
struct Action2479 final : Message<Action2479, 2479> {
    static constexpr Field Request[] = { { "equipUid", Int32 }, { "replaceEquipUid", Int32 } };
};

struct Action2438 final : Message<Action2438, 2438> {
    static constexpr Field Request[] = { { "itemId", Int32 }, { "makeType", Int32 }, { "equipUId", Int32 } };
    static constexpr Field Reply[] = { { "succeedNum", Int32 }, { "failNum", Int32 }, { "itemId", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        auto param = MakePtr<Event_GemMake>();
        param->succeedNum = reply.Get<int>("succeedNum");
        param->failNum = reply.Get<int>("failNum");
        param->itemId = reply.Get<int>("itemId");
        SendEvent(EID_GemMake, param);
    }
};

struct Action2439 final : Message<Action2439, 2439> {
    static constexpr Field Reply[] = { { "wishes", String } };
    void Apply(const ActionResult& reply) override
    {
        // Stored before the event, which carries no data, so listeners can read the new wishes
        // from PlayerEvents.
        PlayerEvents::Instance().UpdateGemWish(reply.Get<std::string>("wishes"));
        SendEvent(EID_GemWishInfoUpdate);
    }
};

}

// A struct from the unnamed namespace above has to be listed here to reach the factory.
void AddEquipmentMessages(ActionFactory& factory)
{
    factory.Add<Action2304, Action2305, Action2406, Action2632, Action2624, Action2621, Action2685, Action2437,
        Action2440, Action2479, Action2438, Action2439>();
}
