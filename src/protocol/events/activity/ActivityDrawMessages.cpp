/*
 * Handles draws, offers, rankings and win notices of the activities. Most list replies are full
 * snapshots: ReplaceRecords empties the stored list and fills it anew, and an event then tells
 * listeners to read it. The ranking differs, since its rows can also be added to those held and it
 * decodes its own package. The result of a slot machine pull is not stored at all but travels in
 * its event.
 */
#include "families/ActivityDrawMessages.h"
#include "core/events/Events.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "core/player/RankRecords.h"
#include "features/events/activity/ActivityParams.h"
#include "net/NetReader.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/Message.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/Language.h"

namespace {

using ActivityRecords = PlayerEvents::EventActivityData;

// The pointer is followed unchecked, so eventActivityData has to exist before a reply that uses it
// is applied.
ActivityRecords& OwnActivities() { return *PlayerEvents::Instance().eventActivityData; }

// Makes a new record for each entry, with the caller's function turning fields into values. An
// empty reply leaves an empty list, and records that others still point to are not altered.
template <class Record, class Read>
void ReplaceRecords(std::vector<Ptr<Record>>& records, const ActionResult::List& entries, Read read)
{
    records.clear();
    for (const ActionResult& entry : entries) {
        *records.emplace_back(MakePtr<Record>()) = read(entry);
    }
}

/// A pull of the slot machine.
struct Action5025 final : Message<Action5025, 5025> {
    static constexpr Field Request[] = { { "typeId", Int32 }, { "isTen", Int32 } };
    static constexpr Field Prize[] = { { "id", Int32 }, { "num", Int32 } };
    static constexpr Field Reply[] = { { "success", Int32 }, { "type", Int32 }, { "Children_1", List, Prize } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kDrawFailed = 1235456;
        const auto won = MakePtr<Eventparam_LaohujiReward>();
        won->type = reply.Get<int>("type");
        // A failed pull shows its text and then goes on: the event is still sent, with whatever
        // prizes the reply lists, so it does not by itself mean success.
        if (reply.Get<int>("success") <= 0) {
            FloatWord::text(Util::GetLanguageStr(kDrawFailed));
        }
        for (const ActionResult& prize : reply.GetList("Children_1")) {
            won->rewards.push_back({ prize.Get<int>("id"), prize.Get<int>("num") });
        }
        SendEvent(EID_UpdateGainRewards_Laohuji, won);
    }
};

/// How often each offer was bought.
template <int Id, auto Counts, EventID Event> struct OfferCounts final : Message<OfferCounts<Id, Counts, Event>, Id> {
    // The base class depends on the template's Id, so the compiler does not look into it for plain
    // names; hence Wire:: here and this-> below.
    static constexpr Wire::Field Entry[]
        = { { "Id", Wire::Int32 }, { "TypeId", Wire::Int32 }, { "limitCount", Wire::Int32 } };
    static constexpr Wire::Field Reply[] = { { "list", Wire::PlainList, Entry } };
    void Apply(const ActionResult& reply) override
    {
        // Counts is a pointer to a member and picks the list to fill: 5029 replaces
        // PurchasesActivity and 5030 replaces DiamondActivity by the same code. The last member of
        // LimitData stays empty, as these entries carry nothing for it.
        ReplaceRecords(OwnActivities().*Counts, reply.GetList("list"), [](const ActionResult& entry) {
            return PlayerEvents::LimitData { entry.Get<int>("Id"), entry.Get<int>("TypeId"),
                entry.Get<int>("limitCount"), {} };
        });
        this->SendEvent(Event);
        this->SendEvent(EID_refreshEventActivity);
    }
};
using Action5029 = OfferCounts<5029, &ActivityRecords::PurchasesActivity, EID_UpdateCostPurchase>;
using Action5030 = OfferCounts<5030, &ActivityRecords::DiamondActivity, EID_UpdateCostDiamond>;

/// The spins made in each pool of the slot machine.
struct Action5031 final : Message<Action5031, 5031> {
    static constexpr Field Entry[] = { { "TypeId", Int32 }, { "Count", Int32 }, { "IsNormal", Int32 } };
    static constexpr Field Reply[] = { { "list", PlainList, Entry } };
    void Apply(const ActionResult& reply) override
    {
        ReplaceRecords(OwnActivities().TreasurehuntList, reply.GetList("list"), [](const ActionResult& entry) {
            return PlayerEvents::ChestData { entry.Get<int>("TypeId"), entry.Get<int>("Count"),
                entry.Get<int>("IsNormal") };
        });
        // The specific event goes first and the general refresh second; both find the list already
        // replaced.
        SendEvent(EID_UpdateChest);
        SendEvent(EID_refreshEventActivity);
    }
};

/// Opens the limited hero's chest; the new counts are pushed.
struct Action5034 final : Message<Action5034, 5034> {
    static constexpr Field Request[] = { { "typeId", Int32 }, { "chestType", Int32 }, { "isTen", Int32 } };
};

// Brings the counts of the limited hero's chests as a complete list, so a chest that is absent
// from the reply has no record afterwards.
struct Action5035 final : Message<Action5035, 5035> {
    static constexpr Field Entry[] = { { "TypeId", Int32 }, { "ChestType", Int32 }, { "Count", Int32 } };
    static constexpr Field Reply[] = { { "list", PlainList, Entry } };
    void Apply(const ActionResult& reply) override
    {
        ReplaceRecords(OwnActivities().LimitHeroChestList, reply.GetList("list"), [](const ActionResult& entry) {
            return PlayerEvents::LimitHeroChestData { entry.Get<int>("TypeId"), entry.Get<int>("ChestType"),
                entry.Get<int>("Count") };
        });
        SendEvent(EID_UpdateLimitHeroChest);
    }
};

/// An activity's ranking.
struct Action5036 final : Message<Action5036, 5036> {
    static constexpr Field Request[] = { { "typeId", Int32 }, { "subType", Int32 }, { "onlyMe", Int32 } };
    static constexpr Field Row[] = { { "UserId", Int32 }, { "BlockId", Int32 }, { "TypeId", Int32 },
        { "SubType", Int32 }, { "Score", Int32 }, { "RankId", Int32 }, { "Name", String } };
    // The player's own row follows a flag, which the stand-in writes as a list's count.
    static constexpr Field Reply[] = { { "onlyMe", Int32 }, { "rows", PlainList, Row }, { "mine", PlainList, Row } };

    // Decodes by hand because the last part is optional. The first two of the three Reply fields
    // are read as usual, then a number; above 0, one more Row follows and is kept as a list of
    // one. "mine" must stay the last field of Reply, since the last one is what gets cut off.
    void DecodePackage(NetReader& reader) override
    {
        actionResult = MakePtr<ActionResult>(FieldCodec::Read(reader, Fields(Reply).first(std::size(Reply) - 1)));
        if (reader.getInt() > 0) {
            actionResult->Set("mine", ActionResult::List { FieldCodec::Read(reader, Row) });
        }
    }
    static Ptr<PlayerEvents::RankActivityData> Read(const ActionResult& row)
    {
        // The values are assigned by position, in the record's order and not that of the wire:
        // RankId is sixth in Row but second here. Swapping two of the numbers would still compile.
        const auto record = MakePtr<PlayerEvents::RankActivityData>();
        *record = { row.Get<int>("UserId"), row.Get<int>("RankId"), row.Get<int>("Score"), row.Get<int>("TypeId"),
            row.Get<int>("SubType"), row.Get<int>("BlockId"), row.Get<std::string>("Name") };
        return record;
    }
    void Apply(const ActionResult& reply) override
    {
        const auto param = MakePtr<RankParam>();
        param->onlyme = reply.Get<int>("onlyMe") > 0;
        // A full ranking replaces the held rows, while an onlyMe reply leaves them and adds any it
        // brings. With 10 rows held, a full reply of 20 leaves 20, and an onlyMe reply without
        // rows leaves the 10.
        if (!param->onlyme) {
            PlayerEvents::Instance().RankActivityDataList.clear();
        }
        std::ranges::transform(
            reply.GetList("rows"), std::back_inserter(PlayerEvents::Instance().RankActivityDataList), Read);
        // Without an own row in the reply, the one stored earlier is kept.
        if (const auto& mine = reply.GetList("mine"); !mine.empty()) {
            PlayerEvents::Instance().MyRankActivityData = Read(mine.front());
        }
        SendEvent(EID_UpdateRankActivityList, param);
    }
};

/// Who has won what of late, in all activities.
struct Action5041 final : Message<Action5041, 5041> {
    static constexpr Field Notice[]
        = { { "UserId", Int32 }, { "RoleName", String }, { "ItemName", String }, { "LastUpdateTime", UnixTime },
              { "BlockId", Int32 }, { "TypeId", Int32 }, { "SubType", Int32 }, { "ItemNum", Int32 } };
    static constexpr Field Reply[] = { { "noticeList", PlainList, Notice } };
    void Apply(const ActionResult& reply) override
    {
        auto& notices = OwnActivities().NoticeList;
        ReplaceRecords(notices, reply.GetList("noticeList"), [](const ActionResult& entry) {
            return PlayerEvents::NoticeData { entry.Get<int>("UserId"), entry.Get<std::string>("RoleName"),
                entry.Get<std::string>("ItemName"), entry.Get<DateTime>("LastUpdateTime"), entry.Get<int>("BlockId"),
                entry.Get<int>("TypeId"), entry.Get<int>("SubType"), entry.Get<int>("ItemNum") };
        });
        // Newest first, by the ticks of the update time. Notices with the same time stay in the
        // order of the reply.
        std::ranges::stable_sort(
            notices, std::greater(), [](const auto& notice) { return notice->LastUpdateTime.Ticks(); });
        SendEvent(EID_UpdateChestNoticeMessage);
    }
};

}

void AddActivityDrawMessages(ActionFactory& all)
{
    all.Add<Action5025, Action5029, Action5030, Action5031, Action5034, Action5035, Action5036, Action5041>();
}
