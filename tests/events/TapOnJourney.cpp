/*
 * Makes sure that tapping on through the result of a draw doesn't send the draw again. For each
 * kind of draw a veteran starts anew, finds the way to its screen, presses the button once and
 * waits until the request has gone out. From then on the number of requests with that action must
 * stand still, while the places that lead on are tapped all over until none shows any more. What
 * was won plays no part.
 */
#include "engine/object/Node.h"
#include "engine/widget/Bounds.h"
#include "engine/widget/Interface.h"
#include "tests/journey/Journey.h"
#include "tests/journey/Sight.h"
#include "ui/framework/OpenParams.h"

class TapOnJourney : public Journey {
protected:
    /// Taps ten times in each place that leads on, wherever that leads. What was drawn must not be drawn again.
    void TapOnThroughTheResult(int action)
    {
        // Taken after the draw's own request, which WaitUntil has seen, so any rise from here on
        // is a second draw.
        const int asked = Asked(action);
        // The order matters when several show at once: the first in the list is tapped.
        constexpr std::string_view kOnward[]
            = { "UI_ChestGet/BT_SkipAnimation", "UI_ChestGet/LB_Tip", "UI_ChestGet/BT_Button", "UI_Get/SP_TapOn",
                  "UI_HeroGet/BT_Skip", "UI_HeroGet/BT_Close", "BT_QuickPlay", "FR_Treasureget/BT_Ok" };
        constexpr int kTaps = 12;
        constexpr float kRim = 0.45f; // of its size
        // Ends after about eight seconds in which none of the places showed; one that turns up
        // starts the count anew.
        for (float idle = 0; idle < 8; idle += 0.5f) {
            const auto next = std::ranges::find_if(kOnward, [this](std::string_view what) { return Shows(what); });
            if (next == std::end(kOnward)) {
                Wait(0.5f);
                continue;
            }
            const Node& place = *Sight::Find(*next).front();
            // Measured once, before the taps. The first of them may close the window, and the
            // others then land on the same points of whatever came up instead. The node may be
            // gone by then, so it isn't used after this line.
            const Rect area = Bounds::Of(*place.GetBelow<Widget>(), Interface::Root());
            for (int tap = 0; tap < kTaps; ++tap) {
                // The column changes with each tap and the row with every third, so nine taps
                // cover a grid and the last three repeat its first row. In a place 200 wide with
                // its centre at 100 they fall at 10, 100 and 190.
                const Vec2 point { area.Center().x + static_cast<float>(tap % 3 - 1) * kRim * area.Size().x,
                    area.Center().y + static_cast<float>(tap / 3 % 3 - 1) * kRim * area.Size().y };
                TapAt(point);
                Wait(0.35f);
                // A failure leaves only this method; the test goes on with the next draw.
                ASSERT_EQ(Asked(action), asked) << *next << " at " << point.x << ", " << point.y;
            }
            idle = 0;
        }
    }
};

TEST_F(TapOnJourney, NothingIsDrawnAgain)
{
    const auto shop = [](int tag) {
        auto param = MakePtr<OpenUIShopNewParam>();
        param->tag = tag;
        return param;
    };
    const struct {
        const char* name;
        int day;
        std::function<void()> open;
        const char* button;
        // The number of the request that the button sends, by which it is counted.
        int action;
    } draws[] = {
        { "heroes", 40, [&] { Open(UIID_ShopNew, shop(1)); }, "FR_GiftPerfab/BT_Buy_2", 2771 },
        { "chest", 40,
            [&] {
                Open(UIID_ShopNew, shop(3));
                Tap("FR_ChestPerfab_3");
            },
            "Details/BT_Buy_1", 2133 },
        { "prayers", 40,
            [&] {
                Open(UIID_ShopNew, shop(3));
                Tap("FR_ChestPerfab_5");
                Tap("SP_Add");
                Tap("FR_Heroes/grid/1/LB_PopItemName");
                Tap("FR_ChangeHero/BT_Close");
            },
            "BT_Buy10", 4006 },
        { "wishes", 59,
            [&] {
                Open(UIID_Wish, MakePtr<OpenParamEventPanel>());
                Wait(2);
                Tap("BT_BigAward/Sprite");
                Tap("FR_Select/grid/1/FR_Item");
                // Goes through the choices however many there are, until the last offers no next.
                while (Shows("BT_Next")) {
                    Tap("BT_Next");
                }
                Tap("BT_OK");
            },
            "BT_Ten/Sprite", 4007 },
        { "limited hero", 45, [&] { Tap("BT_LimitHero"); }, "BT_Ten/SP_Button", 5034 },
        { "monster", 40,
            [&] {
                Tap("BT_SpringFestival");
                Tap("BT_NianShou/SP_Bg");
            },
            "BT_One", 2687 },
        { "dice", 52, [&] { Tap("BT_Forest"); }, "BT_Ten", 5046 },
        { "hunt", 40, [&] { Open(UIID_WeaponXunBao); }, "BT_Five", 3407 },
        { "slots", 40,
            [&] {
                Tap("BT_LimitEvent");
                Tap("FR_Events/秘密寻宝");
            },
            "BT_Ten", 5025 },
        { "badges", 40, [&] { Open(UIID_BadgePool); }, "BT_Ten", 3413 },
        { "eggs", 40,
            [&] {
                Open(UIID_Beast);
                Tap("BT_Hatch");
            },
            "FR_Common/FR_Ten/BT_One", 2682 },
        { "ring", 59,
            [&] {
                Open(UIID_Wish);
                Tap("BT_LuckyChest");
            },
            "BT_Start_1/SP_Button", 2146 },
    };
    for (const auto& draw : draws) {
        SCOPED_TRACE(draw.name);
        StartAsVeteran({ .day = draw.day });
        draw.open();
        Wait(1);
        Tap(draw.button);
        // More than none is enough, as no two draws in the table share an action.
        WaitUntil("the draw", [&] { return Asked(draw.action) > 0; });
        TapOnThroughTheResult(draw.action);
    }
}
