/*
 * Pushes messages with ten thousand records to a running client and checks how many interface
 * nodes each push adds. The screens for events, summoned awards and a stranger's profile are
 * covered in turn. The limit lies well below what one row per record would cost, so a screen that
 * builds a full row for every record fails.
 */
#include "engine/widget/Interface.h"
#include "standin/Player.h"
#include "tests/journey/Journey.h"

/// A server that tells of ten thousand things where there are some dozens.
class LongLists : public Journey {
protected:
    static constexpr int kMany = 10'000;

    static ActionParam::List Many(const std::function<ActionParam(int)>& record)
    {
        ActionParam::List all;
        for (int i = 0; i < kMany; ++i) {
            all.push_back(record(i));
        }
        return all;
    }
    static int Nodes()
    {
        int count = 0;
        Interface::Root().Walk([&](Node&) { ++count; });
        return count;
    }
    /// The nodes that the push adds to the interface.
    int NodesAfter(int action, const ActionParam& values)
    {
        // The count is a difference, so whatever stands on the screen before the push doesn't
        // matter. The wait gives the message time to arrive and the screen time to build its rows.
        const int before = Nodes();
        OnServer([&](Player& him) { him.Push(action, values); });
        Wait(2);
        return Nodes() - before;
    }
};

TEST_F(LongLists, MakeNoMoreThanAScreenCanHold)
{
    constexpr int kRescueMap = 2467, kRescueEvents = 2469, kSummoned = 2771, kProfile = 2082;
    // Ten thousand rows of about twenty nodes would make 200,000, ten times this limit.
    constexpr int kMost = 20'000; // a row has about twenty
    StartAsVeteran();
    Open(UIID_RescueMode);
    // Place and sub-number together differ for every record: 139 gives place 140 and sub 0, and
    // 140 gives place 1 and sub 1.
    const auto event = [](int i) {
        return ActionParam { { "eventId", 2 + i % 3 }, { "posId", 1 + i % 140 }, { "subId", i / 140 }, { "state", 1 },
            { "extraParam", "500" } };
    };
    EXPECT_LT(NodesAfter(kRescueMap, { { "events", Many(event) } }), kMost);
    EXPECT_LT(NodesAfter(kRescueEvents, { { "events", Many(event) } }), kMost);
    GoHome();
    const auto award = [](int) { return ActionParam { { "typeID", 10001 }, { "count", 5 }, { "bAnimal", 1 } }; };
    EXPECT_LT(NodesAfter(kSummoned, { { "Children_1", Many(award) } }), kMost);
    GoHome();
    std::string formation;
    OnServer([&](Player& him) { formation = him.Formation(); });
    const ActionParam stranger
        = { { "role_id", 501 }, { "role_name", "Bo" }, { "showType", 1 }, { "role_formation", formation } };
    const struct {
        const char* list;
        ActionParam record;
    } lists[] = { { "Children_1", { { "season_id", 1 }, { "grade", 1 } } }, { "Children_2", { { "clothesId", 1 } } },
        { "Children_3", { { "propId", 1 }, { "propLevel", 1 } } },
        { "Children_4", { { "treasureId", 1001 }, { "treasureLevel", 1 } } },
        { "Children_5", { { "beastId", 1 }, { "beastLevel", 1 } } } };
    for (const auto& each : lists) {
        // A fresh copy for each round, so that one profile carries one long list and a failure
        // names it.
        ActionParam profile = stranger;
        profile.Set(std::string(each.list), Many([&](int) { return each.record; }));
        EXPECT_LT(NodesAfter(kProfile, profile), kMost) << each.list;
        GoHome();
    }
}
