/*
 * Plays tweens frame by frame and compares the node's x with values worked out by hand. Make
 * builds a linear second from 100 to 200, so x - 100 is the percentage done. Time moves only
 * through Frame, and the first frame after a start shows the start value without counting its
 * length, which is why the tests run one before they measure.
 */
#include "engine/widget/Tween.h"
#include "engine/object/Clock.h"
#include "engine/object/World.h"
#include "engine/render/Pictures.h"

#include <gtest/gtest.h>

namespace {

class TweenTest : public testing::Test {
protected:
    void TearDown() override { World::Instance().Reset(); }
    static void Frame(double seconds) { World::Instance().RunFrame(seconds); }
    /// Moves x from 100 to 200 in a second.
    static TweenPosition& Make()
    {
        Node& node = Node::Make("Node");
        // Neither end of the movement, so an x of 100 or 200 shows that the tween has set it.
        node.SetPosition({ 7, 0 });
        TweenPosition& tween = node.Add<TweenPosition>();
        tween.from = { 100, 0 };
        tween.to = { 200, 0 };
        tween.SetDuration(1);
        // Switched off before the first frame, so that nothing moves until a test starts it.
        tween.SetEnabled(false);
        Frame(0);
        return tween;
    }
    static float X(const Tween& tween) { return tween.GetNode().Position().x; }
};

}

TEST_F(TweenTest, EasingsAndStylesGiveTheirValuesAtEachTime)
{
    using enum Tween::Ease;
    using enum Tween::Style;
    const struct {
        Tween::Ease ease;
        Tween::Style style;
        bool forward;
        float values[6]; // after 0, 0.25, 0.5, 0.75, 1 and 1.25 s
    } cases[] = {
        { Linear, Once, true, { 100, 125, 150, 175, 200, 200 } },
        { Linear, Once, false, { 200, 175, 150, 125, 100, 100 } },
        { Linear, Loop, true, { 100, 125, 150, 175, 100, 125 } },
        { Linear, PingPong, true, { 100, 125, 150, 175, 200, 175 } },
        { In, Once, true, { 100, 106.25f, 125, 156.25f, 200, 200 } },
        { Out, Once, true, { 100, 143.75f, 175, 193.75f, 200, 200 } },
        { InOut, Once, true, { 100, 115.625f, 150, 184.375f, 200, 200 } },
        { BounceOut, Once, true, { 100, 147.265f, 176.5625f, 197.265f, 200, 200 } },
        { Back, Once, true, { 100, 181.719f, 208.75f, 206.406f, 200, 200 } },
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        TweenPosition& tween = Make();
        tween.SetEase(c.ease);
        tween.SetStyle(c.style);
        // The direction comes before ResetToStart, since the start of a backward run is 200.
        tween.Play(c.forward);
        tween.ResetToStart();
        Frame(5); // a long frame before the first one shown doesn't count
        for (const float value : c.values) {
            // Checked before the frame runs, so the first value is the one at 0 s.
            EXPECT_NEAR(X(tween), value, 0.05f);
            Frame(0.25);
        }
        // Only Once comes to an end and switches the tween off; the other styles go on.
        EXPECT_EQ(tween.Enabled(), c.style != Once);
    }
}

TEST_F(TweenTest, ItStandsStillWhileTheDisplayWaitsForPictures)
{
    TweenPosition& tween = Make();
    tween.Restart();
    Frame(0);
    Pictures& pictures = Pictures::Instance();
    {
        // The display waits as long as this pointer lives, hence the inner block.
        const std::shared_ptr<const void> drawing = pictures.Await();
        pictures.ReadyToShow();
        Frame(0.5);
        EXPECT_EQ(X(tween), 100);
    }
    pictures.ReadyToShow();
    Frame(0.25);
    // The half second spent waiting isn't made up for: x is 125, not 175.
    EXPECT_NEAR(X(tween), 125, 0.05f);
}

TEST_F(TweenTest, HandlersRunAtTheEndAndMayPlayItAgain)
{
    TweenPosition& tween = Make();
    std::string log;
    tween.onFinished.Add([&] { log += "always;"; });
    tween.onFinished.AddOnce([&] {
        log += "once;";
        // Restarting from inside the handler must survive the end of the run that called it.
        tween.PlayBackward();
    });
    tween.SetDelay(0.5f);
    tween.PlayForward();
    // This frame only starts the run. After 0.4 s the delay of 0.5 still holds, after 0.7 s the
    // tween has moved for 0.2 s and stands at 120.
    Frame(0.1);
    Frame(0.4);
    EXPECT_EQ(X(tween), 100);
    Frame(0.3);
    EXPECT_NEAR(X(tween), 120, 1e-3);
    Frame(0.9);
    EXPECT_EQ(log, "always;once;");
    EXPECT_EQ(X(tween), 200);
    Frame(1); // half of it is the delay
    EXPECT_NEAR(X(tween), 150, 1e-3);
    tween.Toggle();
    // From the middle either end is half a second away, and the delay isn't waited for again. The
    // handler added with AddOnce is gone by now.
    Frame(0.5);
    EXPECT_EQ(log, "always;once;always;");
    EXPECT_FALSE(tween.Enabled());
}

TEST_F(TweenTest, GameTimeCountsOnlyWhenAskedFor)
{
    Clock::SetScale(0.5f);
    TweenPosition& tween = Make();
    for (const float expected : { 150.f, 125.f }) {
        tween.Restart();
        Frame(0.1);
        Frame(0.25);
        Frame(0.25);
        // Two frames of 0.25 s count. The first pass ignores the scale and reaches 150; the
        // second, with scaled time switched on below, gets half of that.
        EXPECT_NEAR(X(tween), expected, 1e-3);
        tween.SetScaledTime(true);
    }
}

TEST_F(TweenTest, ATemplateSetsKeysOfItsOwnCurve)
{
    TweenRotation tween;
    struct Keys : Settings {
        void Visit(std::string_view name, SettingField field) override
        {
            // Four numbers make a key, beginning with its time and value: 0 at 0, 2 at 0.5 and 1
            // at 1. std::get throws if the field is of another type.
            if (name == "keys") {
                *std::get<std::vector<float>*>(field) = { 0, 0, 0, 0, 0.5f, 2, 0, 0, 1, 1, 0, 0 };
            }
        }
    } keys;
    tween.Describe(keys);
    tween.OnSettings();
    EXPECT_EQ(tween.Eased(0.5f), 2);
    EXPECT_EQ(tween.Eased(0.25f), 1);
    // Past the last key the curve holds its last value.
    EXPECT_EQ(tween.Eased(3), 1);
}
