/*
 * Compares the client's calendar of events with the server's, so that no clock on the screen
 * promises a time that the server doesn't keep.
 */
#include "standin/events/Activities.h"
#include "tables/events/Calendar.h"
#include "tests/journey/Journey.h"
#include "util/Time.h"

class CalendarJourney : public Journey { };

TEST_F(CalendarJourney, TheWishingWellsClockStartsWithItsEvent)
{
    StartAsVeteran({ .day = 56 });
    EXPECT_FALSE(Shows("BT_Wish"));
    SetClock("2027-01-05 05:01");
    Wait(2);
    EXPECT_FALSE(Read("BT_Wish/LB_Time").empty());
}

/// What the clocks on the events' pages and buttons count to.
TEST_F(CalendarJourney, EachEventEndsForTheServerWhenItsClockSays)
{
    constexpr int kLastType = 200;
    StartAsVeteran();
    int seen = 0;
    for (int type = 1; type <= kLastType; ++type) {
        const bool runs = Calendar::Runs(type);
        OnServer([&](Player& him) {
            const auto run = Activities::Running(him, type);
            EXPECT_EQ(run.has_value(), runs) << "event " << type;
            // Ends are compared only where both sides say that the event runs; a disagreement
            // about that has already failed above.
            if (run && runs) {
                ++seen;
                const TimeSpan apart = run->end - TableMainActivity::Instance().GetCurEventEndTime(type);
                EXPECT_EQ(apart.TotalMinutes(), 0) << "event " << type;
            }
        });
    }
    // Without this the test would also pass if nothing ran at all.
    EXPECT_GT(seen, 20);
}
