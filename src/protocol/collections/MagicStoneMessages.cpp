/*
 * Keeps the player's magic stones and hero souls in step with the replies. Stone plans are
 * replaced whole, whereas owned stones and soul chips are merged by id into what PlayerBag already
 * holds, so entries missing from a reply survive. The stone list is sorted again after each merge,
 * and listeners are told once the data is in place; the plans are stored without an event.
 */
#include "families/MagicStoneMessages.h"
#include "core/events/Collections.h"
#include "core/player/PlayerBag.h"
#include "core/player/PropRecords.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/Message.h"
#include "tables/battle/WeaponTables.h"
#include "ui/framework/Overlays.h"

namespace {

/// Which magic stones go into battle, in three plans.
struct Action2180 final : Message<Action2180, 2180> {
    static constexpr Field Request[]
        = { { "map_id", Int32 }, { "map1", String }, { "map2", String }, { "map3", String } };
    // The reply spells its first field "mapID" and the request "map_id"; Apply has to use the
    // reply's spelling.
    static constexpr Field Reply[] = { { "mapID", Int32 }, { "map1", String }, { "map2", String }, { "map3", String } };
    void Apply(const ActionResult& reply) override
    {
        std::vector<std::vector<int>> plans; // all are read before any is kept
        for (const char* map : { "map1", "map2", "map3" }) {
            plans.push_back(FieldCodec::Numbers(reply.Get<std::string>(map)));
        }
        PlayerBag::Instance().myPropData->curMapID = reply.Get<int>("mapID");
        // The order of the names above fixes the index: map1 is plan 0, map2 is plan 1 and map3 is
        // plan 2.
        PlayerBag::Instance().myPropData->Map = std::move(plans);
    }
};

struct Action2181 final : Message<Action2181, 2181> {
    static constexpr Field Prop[] = { { "propId", Int32 }, { "stars", Int32 }, { "level", Int32 } };
    static constexpr Field Request[] = { { "propId", Int32 }, { "type", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Prop } };

    void Apply(const ActionResult& reply) override
    {
        auto& props = *PlayerBag::Instance().myPropData;
        for (const ActionResult& record : reply.GetList()) {
            // A new stone gets its propId at once, since the sort below looks up its table row by
            // that id.
            Ptr<PropInfo> prop = props.propInfo(record.Get<int>("propId"));
            if (!prop) {
                prop = props.ownPropList.emplace_back(MakePtr<PropInfo>());
                prop->propId = record.Get<int>("propId");
            }
            prop->stars = record.Get<int>("stars");
            prop->level = record.Get<int>("level");
        }
        // The whole list is sorted, as new stars can move a stone that was already held. Being
        // stable, the sort leaves stones of equal rank in their former order.
        std::stable_sort(props.ownPropList.begin(), props.ownPropList.end(),
            [](const auto& a, const auto& b) { return Rank(*a) > Rank(*b); });
        SendEvent(EID_PropRefreshList);
    }

private:
    /// The best ones come first.
    static std::tuple<int, int, int> Rank(const PropInfo& prop)
    {
        // Tuples compare from the left, so 3 stars with quality 1 beat 2 stars with quality 5. A
        // stone without a table row counts as 0 in the last two places.
        const auto row = TableProps::Instance().GetData(prop.propId);
        return { prop.stars, row ? row->quality : 0, row ? row->a : 0 };
    }
};

// Hero souls

struct Action2705 final : Message<Action2705, 2705> {
    static constexpr Field Chip[] = { { "Id", Int32 }, { "Count", Int32 }, { "Level", Int32 }, { "State", Int32 } };
    static constexpr Field Reply[] = { { "chips", PlainList, Chip }, { "awards", String }, { "isShow", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        auto& souls = *PlayerBag::Instance().majorData;
        souls.AwardActors = reply.Get<std::string>("awards");
        Ptr<PlayerBag::ChipItem> changed; // the last one
        for (const ActionResult& record : reply.GetList("chips")) {
            auto chip = MakePtr<PlayerBag::ChipItem>();
            chip->Id = record.Get<int>("Id");
            chip->Count = record.Get<int>("Count");
            chip->Level = record.Get<int>("Level");
            chip->State = record.Get<int>("State");
            // A known chip has its pointer replaced, not its contents, so a pointer taken earlier
            // still shows the old record.
            const auto held = std::find_if(souls.ClipItems.begin(), souls.ClipItems.end(),
                [&](const auto& known) { return known->Id == chip->Id; });
            if (held == souls.ClipItems.end()) {
                souls.ClipItems.push_back(chip);
                changed = chip;
            } else {
                // The counts must be compared before the new chip takes the old one's place. Any
                // difference in Count qualifies, but a new Level or State alone does not: if chip
                // 1 goes from 5 to 7 and chip 2 only gains a level, chip 1 is the one shown.
                changed = (*held)->Count != chip->Count ? chip : changed;
                *held = chip;
            }
        }
        SendEvent(EID_MajorRefresh);
        if (reply.Get<int>("isShow") > 0 && changed) {
            // The notice is skipped when there is no PlayerNews to show it; the chips are stored
            // by then in either case.
            if (const auto tips = PlayerNews::Instance()) {
                tips->ShowMajorChipItem(changed->Id, changed->Count);
            }
        }
    }
};

struct Action2706 final : Message<Action2706, 2706> {
    static constexpr Field Request[] = { { "handleType", Int32 }, { "cost", Int32 }, { "id", Int32 },
        { "awardId", Int32 }, { "awardCount", Int32 } };
    static constexpr Field Reply[] = { { "1", Bool }, { "2", Bool }, { "3", Bool } };
};

}

void AddMagicStoneMessages(ActionFactory& factory) { factory.Add<Action2180, Action2181, Action2705, Action2706>(); }
