/*
 * Tests small moving parts of the interface by stepping time in a test client and looking at the
 * result: a pulsing flash, a movie handed to the phone, a clip of picture frames, a noted node
 * path and an object made on demand. The tests hold a Ref where a node is expected to disappear,
 * since it turns false once the node is gone. The phone and the picture store are shared, so what
 * a test puts there it also takes out.
 */
#include "engine/host/Phone.h"
#include "engine/render/Drawables.h"
#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/widget/Sprite.h"
#include "tests/ui/TestClient.h"
#include "ui/lists/LazyObject.h"
#include "ui/motion/BoardAlphaChanging.h"
#include "ui/motion/DebugPath.h"
#include "ui/motion/MovieCut.h"
#include "ui/motion/Video.h"

class MotionTest : public TestClient {
protected:
    static Node& Below(Node& parent, std::string_view name) { return Node::Make(name, &parent); }
};

TEST_F(MotionTest, AFlashPulsesFadesWithItsBoardAndMayGoAfterOnce)
{
    Node& board = Below(Interface::Root(), "Board");
    Drawable& wood = board.Add<PictureDrawable>();
    const Ref<Node> flash = Below(board, "Flash");
    const Drawable& picture = flash->Add<PictureDrawable>();
    BoardAlphaChanging& pulse = flash->Add<BoardAlphaChanging>();
    // One pulse lasts a second, from 1 down to 0.5 and back, sampled each quarter.
    for (const float alpha : { 0.75f, 0.5f, 0.75f, 1.f }) {
        Step(0.25f);
        EXPECT_NEAR(picture.GetColor().a, alpha, 0.1f);
    }
    // A board that is itself fading overrides the pulse: the flash takes exactly its alpha of 0.2.
    wood.SetColor(wood.GetColor().WithAlpha(0.2f));
    Step(0.1f);
    EXPECT_EQ(picture.GetColor().a, 0.2f);

    // The board has to be opaque again, so that the flash pulses and can finish its single round.
    wood.SetColor(wood.GetColor().WithAlpha(1));
    pulse.once = true;
    Step(1.2f);
    EXPECT_FALSE(flash);
}

TEST_F(MotionTest, AMovieGoesToThePhoneAndTellsItsEndOnce)
{
    Phone::Arguments played;
    // The answer writes into a local variable, which is why the phone is reset before the test
    // ends.
    Phone::Instance().Answer("PlayFullScreenMovie", [&](const Phone::Arguments& given) {
        played = given;
        return "";
    });
    int ends = 0;
    MovieCut& movie = Below(Interface::Root(), "Movie").Add<MovieCut>();
    // An empty callback is allowed, and a second start straight after it must still report its own
    // end.
    movie.StartMovie("nobody-waits.mp4", MovieControlMode::Full, {});
    movie.StartMovie("opening.mp4", MovieControlMode::CancelOnInput, [&] { ++ends; });
    EXPECT_EQ(played, (Phone::Arguments { "opening.mp4", "2" }));
    // The end is told in a later step, not from within StartMovie.
    EXPECT_EQ(ends, 0);
    Step(0.5f);
    EXPECT_EQ(ends, 1);
    Phone::Instance().Reset();
}

TEST_F(MotionTest, AHerosClipRunsAndWithoutOneNothingShows)
{
    const std::string frames[] = { "video-7-1", "video-7-2" };
    for (const std::string& frame : frames) {
        Pictures::Instance().Put(frame, Image::Blank(4, 4));
    }
    Node& screen = Below(Interface::Root(), "Screen");
    Util::VideoPlayHD(7, true, screen);
    const Sprite& sprite = *screen.Get<Sprite>();
    std::set<std::string> seen;
    // At most 20 looks of 0.04 s, 0.8 s in all, so a clip that never ends cannot hang the test.
    for (int look = 0; look < 20 && sprite.Enabled(); ++look) {
        Step(0.04f);
        seen.insert(sprite.SpriteName());
    }
    // The set is sorted, so the frame names have to be listed in ascending order.
    EXPECT_TRUE(std::ranges::equal(seen, frames));
    for (const auto& [hero, play, shows] :
        { std::tuple { 7, false, false }, std::tuple { 7, true, true }, std::tuple { 8, true, false } }) {
        Util::VideoPlayHD(hero, play, screen);
        EXPECT_EQ(sprite.Enabled(), shows) << hero << play;
    }
    for (const std::string& frame : frames) {
        Pictures::Instance().Remove(frame);
    }
}

TEST_F(MotionTest, ADebugPathIsNotedOnceAndNeverReplaced)
{
    Node& parent = Below(Interface::Root(), "B");
    DebugPath& noted = Below(parent, "C").Add<DebugPath>();
    DebugPath& given = parent.Add<DebugPath>();
    given.path = "mine";
    Step(0.1f);
    // Moving the node after its path was noted must not change the path.
    noted.GetNode().SetParent(&Interface::Root());
    Step(0.1f);
    EXPECT_EQ(noted.path, Interface::Root().Name() + "/B/C");
    EXPECT_EQ(given.path, "mine");
}

TEST_F(MotionTest, ALazyObjectIsMadeOnceAndAFailureIsTriedAgainOnlyAfterRelease)
{
    struct Lazy : LazyObject {
        Node& Instantiate() override
        {
            if (++tries == 1) {
                throw std::runtime_error("no such template");
            }
            return Below(Interface::Root(), "Lazy");
        }
        void OnRelease(Node& node) override { node.Destroy(); }
        int tries = 0;
    } lazy;
    EXPECT_FALSE(lazy.Exists());
    // The exception does not leave Load. The second call gives nothing either and adds no error,
    // so the failure is remembered until Release.
    EXPECT_FALSE(lazy.Load() || lazy.Load());
    EXPECT_EQ(std::exchange(errors, {}).size(), 1u);

    lazy.Release();
    const Ref<Node> made = *lazy.Load();
    // A repeated Load hands out the same node; the two tries are the failure and the one success.
    EXPECT_EQ(lazy.Load().Get(), made.Get());
    EXPECT_EQ(lazy.tries, 2);
    lazy.Release();
    Step(0.1f);
    EXPECT_FALSE(made || lazy.Exists());
}
