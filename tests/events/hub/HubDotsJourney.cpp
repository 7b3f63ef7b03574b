/*
 * Opens the hub's tabs one after another, takes what is free there, and checks that the red dots
 * agree with the table of notices. Taking something on one tab can change the dot of another, so
 * all visible tabs are compared after each visit.
 */
#include "features/home/NoticeTable.h"
#include "screens/events/hub/HubTabs.h"
#include "tests/journey/Journey.h"

class HubDotsJourney : public Journey {
protected:
    static bool Waits(const HubTab& tab)
    {
        // A tab whose notice is start has no row of its own to ask, so it is looked up by its
        // button.
        return tab.notice == NoticeType::start ? NoticeTable::Waits(tab.button)
                                               : NoticeTable::RowOf(tab.notice).Waits();
    }
    void TakeAll()
    {
        for (const char* words : { "免费", "领取", "免费领取", "全部领取", "打开" }) {
            // The limits on taps and pages end the loops even if a button or a display never goes
            // away.
            for (int times = 0; times < 4 && CanTap(words); ++times) {
                Tap(words);
                Wait(1);
                for (int pop = 0; pop < 5 && Shows("UI_Get"); ++pop) {
                    TapAt({ 0, -330 });
                    Wait(0.7f);
                }
            }
        }
    }
};

TEST_F(HubDotsJourney, FollowWhatIsTakenAndTheClock)
{
    StartAsVeteran();
    Open(UIID_Event);
    for (const HubTab& tab : HubTabs::All()) {
        const std::string name(tab.button);
        if (tab.open || !Shows(name)) {
            continue;
        }
        Tap(name);
        TakeAll();
        Wait(2);
        for (const HubTab& each : HubTabs::All()) {
            if (const std::string other(each.button); Shows(other)) {
                EXPECT_EQ(Shows(other + "/red_notice_obj"), Waits(each)) << other << " after " << name;
            }
        }
    }
    // Only the clock moves here; the dot has to light without a tap.
    SetClock("2027-01-04 11:00");
    Wait(3);
    EXPECT_TRUE(Shows("FR_Event_29_MeRiFuLi/red_notice_obj")) << "lunch is served";
}
