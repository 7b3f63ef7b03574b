/*
 * Runs the tourist through the screens in three rounds, Chinese, English and with requests
 * refused, and fails with whatever he has found. Further tests guard the tour itself: that the
 * list of screens is complete, that names are looked up rightly, and that a screen spoiled on
 * purpose yields the expected findings. The environment variable TOUR narrows the list, through
 * the default argument of TourHint::Screens.
 */
#include "engine/input/ClickListener.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "net/Net.h"
#include "tests/journey/tour/Tourist.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIConfig.h"
#include "util/text/Language.h"

#include <gmock/gmock.h>

namespace {

template <class T> T& AddOnTop(Node& parent, std::string_view name, Vec2 size)
{
    constexpr int kTopmost = 999;
    T& widget = Node::Make(name, &parent).Add<T>();
    widget.SetSize(size);
    widget.SetDepth(kTopmost);
    return widget;
}

/// The settings, with one fault of each kind.
void OpenSpoiledScreen(Journey& journey)
{
    journey.Open(UIID_Setting);
    Node& screen = journey.At("UI_Setting");
    Node& covered = journey.At("BT_CDkey");
    // This comes before the sticker is added, whose own handler must not be replaced. With the old
    // handlers gone, no button closes the screen any more.
    for (const Ref<ClickListener>& button : screen.AllBelow<ClickListener>()) {
        button->onClick.Set([] { Log::Error("a fault: {0}", Util::GetLanguageStr(987654321)); });
    }
    Sprite& cover = AddOnTop<Sprite>(*covered.Parent(), "Sticker", { 200, 200 });
    cover.SetSpriteName("never-drawn");
    // The position counts from the parent, so the sticker must be a sibling of the button to lie
    // right on it.
    cover.GetNode().SetPosition(covered.Position());
    // Being clickable, the sticker takes the taps meant for the button. The request it starts is
    // never ended here, so the mask stays.
    ClickListener::On(cover.GetNode()).onClick.Set([] { Net::Instance().RequestDelegate(Net::Status::eStartRequest); });
    AddOnTop<Label>(screen, "LB_Narrow", { 60, 24 }).SetText("Far too many words for so small a box");
    AddOnTop<Label>(screen, "LB_Foreign", { 200, 40 }).SetText("没有英文");
    Label& edge = AddOnTop<Label>(screen, "LB_Edge", { 200, 40 });
    edge.SetText("Half of this is out of sight");
    // The label's middle comes to lie on the screen's edge: of its width of 200, 100 are outside.
    edge.GetNode().SetPosition({ Interface::Size().x / 2, 0 });
    AddOnTop<Label>(screen, "LB_Dotted", { 200, 40 }).SetText("News");
    // Neither the dot nor the label before it is given a position, so they lie on each other.
    AddOnTop<Sprite>(screen, "SP_Dot", { 36, 36 }).SetSpriteName("ui-dot");
    Node& noticed = journey.At("BT_FeedBack");
    Sprite& notice = AddOnTop<Sprite>(*noticed.Parent(), "FR_PowerUp", { 100, 60 });
    notice.SetSpriteName("ui-pill");
    notice.GetNode().SetPosition(noticed.Position());
}

// Googletest wants one fixture class for all tests of a suite, so this test can't join the suite
// Tour, which has none.
class TourOfFaults : public Journey { };

class Screen : public Journey, public testing::WithParamInterface<EUIResID> {
protected:
    void Tour(Tourist::Round round)
    {
        Tourist tourist(*this, GetParam(), TourHint::Of(GetParam()), round);
        // A walk that throws fails the test but doesn't end it, so what he has found until then is
        // still reported.
        EXPECT_NO_THROW(tourist.Walk());
        if (const std::string findings = tourist.Findings(); !findings.empty()) {
            ADD_FAILURE() << findings;
        }
        if (round == Tourist::Round::Chinese) {
            std::printf("%s: %d taps\n", UIConfig::ScreenName(GetParam()).data(), tourist.Taps());
        }
    }
};

}

TEST_P(Screen, InChinese) { Tour(Tourist::Round::Chinese); }
TEST_P(Screen, InEnglish) { Tour(Tourist::Round::English); }
TEST_P(Screen, WithEveryRequestRefused) { Tour(Tourist::Round::Refused); }

// The names of the screens become names of tests, which googletest wants to be unique.
INSTANTIATE_TEST_SUITE_P(Tour, Screen, testing::ValuesIn(TourHint::Screens()),
    [](const testing::TestParamInfo<EUIResID>& screen) { return std::string(UIConfig::ScreenName(screen.param)); });

TEST(Tour, LeavesOutNoScreen)
{
    // With TOUR set, the list is a mere choice and would seem to lack the other screens.
    if (std::getenv("TOUR")) {
        GTEST_SKIP();
    }
    const std::vector<EUIResID> toured = TourHint::Screens();
    for (const UIPanelConfig& screen : TourHint::RegisteredScreens()) {
        if (screen._resID != UIID_Loading) {
            // A count of 0 means that the layout is missing, 2 that the screen is registered
            // twice.
            EXPECT_EQ(std::ranges::count(toured, screen._resID), 1) << screen._res_name << " has no layout";
        }
    }
}

TEST(Tour, KnowsItsScreensByName)
{
    EXPECT_THAT(TourHint::Screens("UI_Setting,UI_Mail"), testing::ElementsAre(UIID_Setting, UIID_Mail));
    // The two swapped letters make a distance of 2, near enough for the right name to be among the
    // suggestions.
    EXPECT_THAT([] { TourHint::Screens("UI_Setting,UI_Mial"); },
        testing::ThrowsMessage<std::invalid_argument>(testing::HasSubstr("UI_Mail")));
}

TEST_F(TourOfFaults, FindsEachKind)
{
    // When he must go back to the screen, this function runs again and spoils it anew.
    const TourHint::Facts spoiled { .open = OpenSpoiledScreen };
    Tourist tourist(*this, UIID_Setting, spoiled, Tourist::Round::English);
    tourist.Walk();
    for (const char* finding :
        { "Logged: a fault", "No text 987654321", "has no picture \"never-drawn\"", "BT_CDkey is covered by",
            "LB_Narrow overflows", "LB_Edge runs off", "LB_Foreign has no English", "(ui-dot) lies on \"News\"",
            "(ui-pill) lies on the button", "mask of a request stays", "No tap closes" }) {
        EXPECT_THAT(tourist.Findings(), testing::HasSubstr(finding));
    }
}
