/*
 * Follows the dots of the home screen to see that none of them is lit for nothing. FollowAll
 * collects them by picture, taps the button of each and compares what is on offer before and
 * after, using Sight to find and reach things. A dot passes if something new is offered or if it
 * is out after the return home. Every round has to end at home, as the next one starts from there.
 */
#include "engine/widget/Interface.h"
#include "engine/widget/Sprite.h"
#include "standin/Deeds.h"
#include "standin/Rewards.h"
#include "tests/journey/Journey.h"
#include "tests/journey/Sight.h"
#include "tests/journey/WhyLit.h"

#include <set>

/// Each lit dot of the home screen leads to something that can be taken, or goes out once that has been looked at.
class DotsJourney : public Journey {
protected:
    using Paths = std::set<std::string>;

    /// Dots and the buttons for the one thing to do.
    static Paths Offers(std::initializer_list<std::string_view> pictures)
    {
        Paths offers;
        for (const Ref<Sprite>& sprite : Interface::Root().AllBelow<Sprite>(false)) {
            if (std::ranges::count(pictures, sprite->SpriteName()) > 0) {
                offers.insert(Sight::PathOf(sprite->GetNode()));
            }
        }
        return offers;
    }

    static Paths DotsOfHome()
    {
        Paths dots = Offers({ "ui-dot" });
        std::erase_if(dots, [](const std::string& path) { return !path.starts_with("UI_Main/"); });
        return dots;
    }

    // Of several matches the first is taken. The half second lets the scrolling come to rest
    // before a free point is looked for; false means that the button is absent or covered.
    bool CanReach(const std::string& button)
    {
        const auto found = Sight::Find(button);
        if (found.empty()) {
            return false;
        }
        Sight::BringIntoView(*found[0]);
        Wait(0.5f);
        return Sight::TouchPoint(*found[0]).has_value();
    }

    void FollowAll()
    {
        Restart(); // what is kept on the device and by the server lights them
        Wait(3);
        const Paths dots = DotsOfHome();
        // Without this a home screen with no dots would pass, as the loop would have nothing to
        // check.
        EXPECT_GT(dots.size(), 10u);
        for (const std::string& dot : dots) {
            // Cuts off the dot's own name: UI_Main/BT_Unlock/red_notice_obj would give
            // UI_Main/BT_Unlock, and the message below then asks WhyLit for BT_Unlock.
            const std::string button = dot.substr(0, dot.rfind('/'));
            if (!CanReach(button)) {
                Restart(); // a window of the home screen itself is open
                Wait(3);
                ASSERT_TRUE(CanReach(button)) << button;
            }
            // Taken only after CanReach, which may scroll or start anew and so change what is
            // shown.
            const Paths before = Offers({ "ui-dot", "ui-btn" });
            TapAt(Sight::Middle(At(dot)) - Vec2 { 8, 8 }); // the corner of its button
            Wait(2);
            const Paths after = Offers({ "ui-dot", "ui-btn" });
            // True if after holds at least one path that before lacks; paths that merely vanish
            // don't count. includes needs sorted ranges, which std::set provides.
            const bool offers = !std::ranges::includes(before, after);
            GoHome();
            Wait(3);
            EXPECT_TRUE(offers || !DotsOfHome().contains(dot))
                << button << ": " << WhyLit(button.substr(button.rfind('/') + 1));
        }
    }
};

TEST_F(DotsJourney, LeadAVeteranToSomething)
{
    StartAsVeteran();
    FollowAll();
}

TEST_F(DotsJourney, LightWhileHeStandsAtHome)
{
    constexpr int kLevelTen = 2080;
    StartAsNewcomer();
    OnServer([](Player& him) { Rewards::Give(him, { { Rewards::kExperience, kLevelTen } }); });
    Restart();
    Wait(3);
    // First it is made sure that level ten alone gives no reason for the dot, so that the deeds
    // below must be what lights it.
    EXPECT_EQ(WhyLit("BT_Unlock"), "");
    EXPECT_FALSE(Shows("BT_Unlock/red_notice_obj"));
    // Both deeds happen on the server while he stands at home. No Restart follows, so the dot has
    // to light from what is sent to him.
    OnServer([](Player& him) {
        him.Did(Deeds::kStageWon, 1, 1);
        him.Did(Deeds::kCoinsCollected);
    });
    Wait(3);
    EXPECT_TRUE(Shows("BT_Unlock/red_notice_obj"));
}

TEST_F(DotsJourney, LeadAPlayerOfLevelTenToSomething)
{
    constexpr int kLevelTen = 2080, kStages = 7;
    StartAsNewcomer();
    OnServer([](Player& him) {
        Rewards::Give(him, { { Rewards::kExperience, kLevelTen } });
        for (int stage = 1; stage <= kStages; ++stage) {
            // Written straight into the server's records; the Restart at the beginning of
            // FollowAll brings them to the client.
            him.Records("stages").push_back({ { "stage_id", stage }, { "stars", "1,1,0" } });
        }
    });
    FollowAll();
}
