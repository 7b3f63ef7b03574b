/*
 * Drives the text field, the toggles, the slider and the typewriter with simulated fingers, keys
 * and typed text, and checks their state as well as the order of their callbacks. The callbacks
 * append short marks to one string, which Take hands out and empties, so an expectation covers
 * just what happened since the last Take. Type and Press end with a frame, because input shows its
 * effect only once the frame has stepped it.
 */
#include "InterfaceFixture.h"

#include "engine/controls/InputField.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Label.h"
#include "engine/widget/Typewriter.h"

using Input::Key;

namespace {

class ControlsTest : public InterfaceFixture {
protected:
    // The label is a child of the touchable node and has its text before the field is added; that
    // text is the hint an empty field shows. In the log "=" marks a change and "!" a submit.
    InputField& MakeField()
    {
        Node& node = MakeTouchable("Field", {}, { 300, 60 });
        Node& text = Node::Make("Text", &node);
        text.Add<Label>().SetSize({ 280, 40 });
        text.Get<Label>()->SetText("写点什么");
        InputField& field = node.Add<InputField>();
        field.onChange.Add([this](const std::string& t) { log += "=" + t + ";"; });
        field.onSubmit.Add([this](const std::string& t) { log += "!" + t + ";"; });
        return field;
    }
    static void Type(std::string_view text)
    {
        Input::TextTyped(text);
        Frame();
    }
    static void Press(std::initializer_list<Key> keys)
    {
        // All keys go down within one frame, so this also checks that they are handled in the
        // order given.
        for (const Key key : keys) {
            Input::KeyDown(key);
        }
        Frame();
    }
    std::string Take() { return std::exchange(log, {}); }

    std::string log;
};

}

TEST_F(ControlsTest, ATextFieldTakesWhatFitsItsLimitInUtf16Units)
{
    InputField& field = MakeField();
    const Label& label = *field.GetNode().GetBelow<Label>();
    field.SetLimit(6);
    Type("lost");
    EXPECT_EQ(field.Text(), ""); // it has no focus yet
    EXPECT_EQ(label.Text(), "写点什么");
    bool keyboard = false;
    Input::GetHooks().keyboard = [&](bool open, const Rect&) { keyboard = open; };
    Tap({});
    EXPECT_TRUE(field.Focused() && keyboard);
    EXPECT_EQ(label.Text(), "");
    Input::TextComposed("ni hao");
    Frame();
    EXPECT_EQ(label.Text(), "ni hao"); // the input method's, however long
    EXPECT_EQ(field.Text(), "");
    Type("你好");
    // The caret now stands between the two characters, so the next one lands there and not at the
    // end. With it the text has 3 units; one emoji makes 5, and a second would make 7, over the
    // limit of 6.
    Press({ Key::Left });
    Type("们");
    EXPECT_EQ(field.Text(), "你们好");
    Type("😀😀"); // two units each: only one fits, and none is halved
    EXPECT_EQ(field.Text(), "你们😀好");
    // The caret is behind the emoji: Backspace takes it whole, Delete takes the character after
    // it, and each reports its own change.
    Press({ Key::Backspace, Key::Delete });
    EXPECT_EQ(Take(), "=你好;=你们好;=你们😀好;=你们好;=你们;");
    Press({ Key::Enter });
    EXPECT_EQ(Take(), "!你们;");
    EXPECT_FALSE(field.Focused() || keyboard);
    // Zero doesn't lift the limit: the field still stops at 256 units, with the two already in it
    // counted.
    field.SetLimit(0);
    Tap({});
    Type(std::string(100'000, 'x')); // out of the clipboard
    EXPECT_EQ(Text::Utf16Length(field.Text()), 256u);
}

TEST_F(ControlsTest, ATextFieldChecksSubmitsAndHidesWhatIsWritten)
{
    InputField& field = MakeField();
    field.SetKind(InputField::Kind::Number);
    field.SetValidate([](std::string text) { return NumberOr<int>(text) > 50 ? "50" : text; });
    Tap({});
    // The letter is dropped, which leaves 12. With the 3 it would be 123, so the check turns it
    // into 50, and the listener hears only the checked text.
    Type("1a2");
    Type("3");
    EXPECT_EQ(field.Text(), "50");
    Tap({ 0, 300 }); // elsewhere
    EXPECT_EQ(Take(), "=12;=50;!50;");
    Tap({});
    Tap({ 0, 300 });
    EXPECT_EQ(Take(), ""); // nothing was changed
    field.SetKind(InputField::Kind::Password);
    EXPECT_EQ(field.GetNode().GetBelow<Label>()->Text(), "••");
    Tap({});
    // Text still being composed is hidden too: two dots for "50" and two for "mi".
    Input::TextComposed("mi");
    Frame();
    EXPECT_EQ(field.GetNode().GetBelow<Label>()->Text(), "••••");
    // The field is destroyed while it has the focus, so typing afterwards must find no focus left
    // behind.
    field.GetNode().Destroy();
    Type("1");
    EXPECT_FALSE(Input::Focus());
}

TEST_F(ControlsTest, OneToggleOfAGroupIsOn)
{
    std::vector<Ref<Toggle>> toggles;
    for (int i = 0; i < 3; ++i) {
        toggles.push_back(MakeTouchable(ToText(i), { i * 100.f, 0 }, { 90, 90 }).Add<Toggle>());
        // The first two share group 4. The third has group 0, which ties it to nothing, so a
        // second tap turns it off, while a second tap on a grouped toggle changes nothing.
        toggles[i]->SetGroup(i < 2 ? 4 : 0);
        toggles[i]->onChange.Add([this, i](bool on) { log += ToText(i) + (on ? "+" : "-"); });
    }
    Tap({});
    Tap({ 100, 0 });
    Tap({ 100, 0 });
    Tap({ 200, 0 });
    Tap({ 200, 0 });
    // The toggle that loses its place reports "-" before the new one reports "+".
    EXPECT_EQ(Take(), "0+0-1+2+2-");
    EXPECT_TRUE(toggles[1]->On());
}

TEST_F(ControlsTest, ASliderFollowsTheFingerInSteps)
{
    ComponentTable::Instance().Add<Slider>("Slider");
    ComponentTable::Instance().Add<Box>("Box");
    const auto from = NodeTemplate::Parse(R"(<node name="S"><Box size="200,40"/><Slider fill="Fill" thumb="Thumb"/>
        <node name="Fill"><Box size="200,20"/></node><node name="Thumb"/></node>)",
        "test");
    Slider& slider = *Build(*from, &Interface::Root()).Get<Slider>();
    slider.SetSteps(4);
    slider.onChange.Add([this](float value) { log += ToText(value) + ";"; });
    const Node& fill = *slider.GetNode().Find("Fill");
    // The box runs from -100 to 100, so the finger goes from 0.275 to 0.8 of its width. With four
    // steps that gives 0.25 up to 0.75, and frames that stay on the same step report nothing.
    Pull({ -45, 0 }, { 60, 0 }, 4);
    EXPECT_EQ(Take(), "0.25;0.5;0.75;");
    EXPECT_EQ(fill.Get<Box>()->Width(), 150);
    // The left edge stays at -100: a fill 150 wide has its middle at -100 + 75 = -25, and the
    // thumb sits at its right end, -100 + 150 = 50.
    EXPECT_EQ(fill.Position().x, -25);
    EXPECT_EQ(slider.GetNode().Find("Thumb")->Position().x, 50);
}

TEST_F(ControlsTest, ATypewriterShowsLetterByLetter)
{
    Node& node = Node::Make("Text", &Interface::Root());
    Label& label = node.Add<Label>();
    label.SetText("[FF0000]你好[-]!");
    Typewriter& typewriter = node.Add<Typewriter>();
    typewriter.SetSpeed(10);
    typewriter.onFinished.Add([this] { log += "done;"; });
    // Only the three visible characters count, not the colour marks, so at 10 a second typing
    // takes 0.3 s: unfinished after 0.24 s, done after 0.34 s.
    Frames(0.24);
    EXPECT_TRUE(typewriter.Typing());
    Frames(0.1);
    EXPECT_EQ(Take(), "done;");
    // Changing the label is enough to start over; the typewriter itself isn't told.
    label.SetText("再见");
    Frame();
    EXPECT_TRUE(typewriter.Typing());
}
