/*
 * Puts a notice, a label and a button on the screen and checks where the notice goes while its own
 * place is taken, once it is free, and when it is taken again.
 */
#include "engine/layout/LayoutLibrary.h"
#include "engine/object/Operations.h"
#include "engine/widget/Interface.h"
#include "tests/ui/TestClient.h"

namespace {

class PassingNoticeTest : public TestClient {
protected:
    // Returns the first element of `xml` only.
    static Node& Make(std::string_view xml)
    {
        return *Build(
            LayoutLibrary::Instance().Read(Format("<screen name='S'>{0}</screen>", xml), "test"), &Interface::Root())
                    .Child(0);
    }
};

}

TEST_F(PassingNoticeTest, KeepsClearOfWordsAndButtonsAndOtherwiseStaysAtItsPlace)
{
    Node& notice = Make("<frame size='200x40' at='0,100'><PassingNotice size='200,40'/></frame>");
    Node& words = Make("<label text='Title' font='title' size='160x60' at='0,100'/>");
    Node& button = Make("<frame size='300x60' at='0,40'><ClickListener/></frame>");
    const auto at = [&](float wait) {
        Step(wait);
        return notice.Position();
    };
    // The label's box reaches from 70 to 130 and the button from 10 to 70. With half the notice's
    // height, 20, the nearest clear middles are 150 above and -10 below.
    const Vec2 beside = at(0.5f);
    EXPECT_GT(beside.y, 100 + 20) << "below are the words and the button";
    EXPECT_LT(beside.y, 100 + 70) << "there is a nearer place";

    words.SetActive(false);
    EXPECT_EQ(at(0.5f), beside) << "it doesn't wander about while it shows";
    // Hiding and showing it makes it choose its place anew.
    notice.SetActive(false);
    notice.SetActive(true);
    EXPECT_EQ(at(0.5f), Vec2(0, 100));

    button.SetPosition({ 0, 100 });
    EXPECT_NE(at(0.5f), Vec2(0, 100)) << "a button has come under it";
}
