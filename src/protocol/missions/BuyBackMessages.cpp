/*
 * Decodes the list of missed activities that can be bought back, fills ResourceBackManager from it
 * and announces the result. The reply comes in two parts: DecodePackage lets the base class read
 * the declared fields and then reads the rest, whose length depends on the first part. Apply
 * clears the manager, adds the daily snapshots and calls Store for each activity with the records
 * at the same index. Action2704 sends the purchase, and its reply just triggers the same event.
 */
#include "families/BuyBackMessages.h"
#include "core/events/Missions.h"
#include "features/missions/ResourceBackManager.h"
#include "net/NetReader.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/Message.h"
#include "protocol/missions/BuyBackFields.h"

namespace {

/// All that can be bought back.
struct Action2703 final : Message<Action2703, 2703> {
    static constexpr Field Activity[] = { { "TypeID", Int32 }, { "DiamondBuyCount", Int32 },
        { "DiamondLastBuyTime", UnixTime }, { "YesterDayProgress", String }, { "TodayProgress", String },
        { "GoldBuyCount", Int32 }, { "GoldLastBuyTime", PlainList, BuyBackFields::Time } };
    static constexpr Field Reply[] = { { "list", PlainList, Activity },
        { "yesterdayLevels", PlainList, BuyBackFields::Dated }, { "todayLevels", PlainList, BuyBackFields::Dated },
        { "floors", PlainList, BuyBackFields::Dated }, { "stamina", PlainList, BuyBackFields::Dated } };

    void DecodePackage(NetReader& reader) override
    {
        // Has to run first: the number of activities, which the tail doesn't repeat, is known only
        // after the declared fields are read.
        Message::DecodePackage(reader);
        const auto readForEach = [&](Fields fields) {
            // Reads as many records as there are activities. With 3 activities, the tail is read
            // as 3 of one kind and then 3 of the other.
            ActionResult::List all(actionResult->GetList("list").size());
            std::ranges::generate(all, [&] { return FieldCodec::Read(reader, fields); });
            return all;
        };
        // Each call moves the reader on, so these two lines must keep the order of the wire.
        // Swapped, they would read logs as purchase times.
        actionResult->Set("earlier", readForEach(BuyBackFields::Earlier));
        actionResult->Set("logs", readForEach(BuyBackFields::Logs));
    }

    static ResourceBackBase::Times TimesOf(const ActionResult::List& records)
    {
        ResourceBackBase::Times times;
        for (const ActionResult& record : records) {
            times.push_back(record.Get<DateTime>("time"));
        }
        return times;
    }

    static void Store(const ActionResult& activity, const ActionResult& earlier, const ActionResult& logs)
    {
        const auto type = static_cast<ActivityType>(activity.Get<int>("TypeID"));
        const Maybe<ResourceBackBase> kind = ResourceBackManager::Instance().Kind(type);
        // A type that the manager doesn't know is skipped. Its records have already been read, so
        // the next activities still line up.
        if (!kind) {
            return;
        }
        ResourceBackBase::Times withDiamonds = TimesOf(earlier.GetList("times"));
        // The latest purchase comes in a field of its own and is put behind the earlier ones, so 2
        // earlier times give a list of 3.
        withDiamonds.push_back(activity.Get<DateTime>("DiamondLastBuyTime"));
        kind->SetDiamondLastBuyDateTime(std::move(withDiamonds));
        kind->DiamondBuyCount = activity.Get<int>("DiamondBuyCount");
        kind->SetGoldLastBuyDateTime(TimesOf(activity.GetList("GoldLastBuyTime")));
        kind->GoldBuyCount = activity.Get<int>("GoldBuyCount");
        for (const auto log : { ResourceBackType::YesterDay, ResourceBackType::Today }) {
            // The enum value serves as index into Logs, so YesterDay has to be 0 and Today 1, in
            // the order of that table.
            for (const ActionResult& entry : logs.GetList(BuyBackFields::Logs[static_cast<int>(log)].name)) {
                kind->AddResourceItem({ entry.Get<int>("Value"), entry.Get<DateTime>("RecordTime"), type, log });
            }
        }
    }

    void Apply(const ActionResult& reply) override
    {
        ResourceBackManager& missed = ResourceBackManager::Instance();
        // The member pointer lets one loop serve four lists. Only Value is passed on; RecordTime
        // is not used for the snapshots.
        const auto add = [&](std::string_view list, void (ResourceBackManager::*snapshot)(int)) {
            for (const ActionResult& day : reply.GetList(list)) {
                (missed.*snapshot)(day.Get<int>("Value"));
            }
        };
        // Must come before the additions, or a second reply would add its entries to those of the
        // first.
        missed.Clear();
        add("yesterdayLevels", &ResourceBackManager::AddYesterDay);
        add("todayLevels", &ResourceBackManager::AddToDay);
        add("floors", &ResourceBackManager::AddYesterDayTowerHistoryPass);
        add("stamina", &ResourceBackManager::AddYesterDayPhysical);
        // One index serves all three lists. This holds because DecodePackage gave earlier and logs
        // exactly as many records as list has.
        for (size_t i = 0; i < reply.GetList("list").size(); ++i) {
            Store(reply.GetList("list")[i], reply.GetList("earlier")[i], reply.GetList("logs")[i]);
        }
        SendEvent(EID_ResourceBack);
    }
};

struct Action2704 final : Message<Action2704, 2704> {
    static constexpr Field Request[]
        = { { "isAll", Int32 }, { "ActivityType", Int32 }, { "costType", Int32 }, { "cost", Int32 } };
    void Apply(const ActionResult&) override { SendEvent(EID_ResourceBack); }
};

}

void AddBuyBackMessages(ActionFactory& factory) { factory.Add<Action2703, Action2704>(); }
