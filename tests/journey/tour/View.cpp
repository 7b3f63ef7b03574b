/*
 * Walks the interface tree and tells a touring test what can be tapped, how a finger would get
 * there, what marks the place and what looks broken. Targets, Features and Flaws start from
 * Layers, which leaves out the screens buried under the topmost one. GatherTargets gives what it
 * finds an id for following a route again, and a kind that like rows share. AccessTo then sorts
 * one such node by hit tests at its middle, while FlawOf names the first fault of a label. No view
 * is kept between calls, so the nodes must still stand when they are judged.
 */
#include "tests/journey/tour/View.h"

#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/input/ClickListener.h"
#include "engine/input/TouchArea.h"
#include "engine/render/Pictures.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "settings/GameConfige.h"
#include "tests/journey/Sight.h"
#include "tests/journey/tour/Covers.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/FixedText.h"

#include <map>
#include <regex>

namespace {

// Shrinking labels are measured at this size or their own, whichever is smaller; words that do not
// fit even then count as overflowing.
constexpr int kSmallestLetters = 14; // pixels
constexpr float kInvisible = 0.01f;

/// The topmost screen and the overlays.
std::vector<Ref<Node>> Layers()
{
    std::vector<Ref<Node>> layers;
    const Node& root = Interface::Root();
    for (size_t i = 0; i < root.ChildCount(); ++i) {
        Node& layer = *root.Child(i);
        const Maybe<UIBasicPanel> screen = layer.Get<UIBasicPanel>();
        // A child without a UIBasicPanel is an overlay and needs only to be active. A panel must
        // also be the last one pushed, or buttons of the screens below would be mixed in.
        if (layer.Active() && (!screen || screen->ResID() == UIFactory::Instance().GetFinalPushEUIResID())) {
            layers.push_back(layer);
        }
    }
    return layers;
}

// Drops digits and '#', so that rows differing only in number fall together:
// "List/grid/12/BT_Get#1" and "List/grid/3/BT_Get" both become "List/grid//BT_Get".
std::string KindOf(std::string_view path)
{
    std::string kind;
    std::ranges::copy_if(path, std::back_inserter(kind), [](char c) { return c != '#' && (c < '0' || c > '9'); });
    return kind;
}

bool AnswersTaps(const Node& node)
{
    const Maybe<TouchArea> area = node.Get<TouchArea>();
    if (!area || !area->Running() || !area->Listening()) {
        return false;
    }
    const Maybe<ClickListener> listener = node.Get<ClickListener>();
    return (listener && (listener->onClick || listener->onPress)) || node.Get<Toggle>();
}

void GatherTargets(Node& node, const std::string& id, bool inOverlay, std::vector<View::Target>& targets)
{
    if (AnswersTaps(node)) {
        targets.push_back({ node, id, KindOf(id), inOverlay });
    }
    // Hidden children are counted too. Otherwise showing one would renumber its later namesakes,
    // and a remembered id would lead to another button. Three children named "Tab" become "Tab",
    // "Tab#1" and "Tab#2".
    std::map<std::string_view, int> namesakes;
    for (size_t i = 0; i < node.ChildCount(); ++i) {
        Node& child = *node.Child(i);
        const int before = namesakes[child.Name()]++;
        if (child.Active() && (child.ChildCount() > 0 || AnswersTaps(child))) {
            GatherTargets(
                child, id + "/" + child.Name() + (before > 0 ? "#" + ToText(before) : ""), inOverlay, targets);
        }
    }
}

/// A window, or what dims the rest.
bool IsLarge(const Node& node)
{
    constexpr float kShare = 0.2f;
    // The node must have a TouchArea, which is read unchecked. Dividing by the root's scale gives
    // interface units, as Interface::Size() has them.
    const Vec2 size = node.Get<TouchArea>()->Box().Size() * node.WorldScale() / Interface::Root().WorldScale().x;
    // A mirrored node has a negative scale, hence the absolute value. On an interface of 1000x600
    // the limit is 120000, so 500x300 is large and 300x300 is not.
    return std::abs(size.x * size.y) > kShare * Interface::Size().x * Interface::Size().y;
}

bool HasChinese(std::string_view words)
{
    return std::ranges::any_of(Text::ToUtf16(words), [](char16_t unit) { return unit >= 0x4E00 && unit <= 0x9FFF; });
}

/// Names, and what players have written, stay in their language.
bool IsOwnWording(const Label& label)
{
    return label.Style().tags && !Text::Contains(Text::ToLower(label.GetNode().Name()), "name")
        && !label.GetNode().GetAbove<InputField>();
}

/// A rank, a region, a server: names that the game has in English too.
bool HasKnownName(std::string words)
{
    for (const char* sign : { "<", ">", "[", "]", ",", "-", ":" }) {
        words = Text::Replace(words, sign, " ");
    }
    return std::ranges::any_of(Text::Split(words, " ", true),
        [](const std::string& word) { return HasChinese(word) && !Util::FixedEnglish(word).empty(); });
}

/// Words across the display's edge, unless they can be moved into view.
bool RunsOffDisplay(Label& label)
{
    const Maybe<DepthGroup> group = label.Group();
    const float edge = Interface::Size().x / 2;
    if (group && group->VisibleBox().Size().x <= 2 * edge) {
        return false;
    }
    const Rect box = label.LocalBox();
    const float width = label.PrintedSize().x, free = box.Size().x - width;
    const TextAlign align = label.Style().align;
    // Where the printed words begin, which may be outside the box. With a centred label, a box
    // from -100 to 100 and words 260 wide, free is -60: they run from -130 to 130.
    const float start = box.min.x + free * (align == TextAlign::Left ? 0.f : align == TextAlign::Right ? 1.f : 0.5f);
    const auto onDisplay
        = [&](float x) { return Interface::Root().ToLocal(label.GetNode().ToWorld({ x, box.Center().y })).x; };
    const auto [left, right] = std::minmax({ onDisplay(start), onDisplay(start + width) });
    // The words must have an end on either side of an edge. Those wholly outside the display are
    // not reported.
    return ((left < -edge && right > -edge) || (left < edge && right > edge)) && !Sight::MovedWith(label.GetNode());
}

bool Overflows(Label& label)
{
    constexpr float kSlack = 0.5f; // of a line: a box may be as low as its letters
    if (label.Overflow() == TextOverflow::ResizeHeight || label.Overflow() == TextOverflow::ResizeFreely
        || label.GetNode().GetAbove<InputField>()) {
        return false;
    }
    TextStyle style = label.Style();
    style.size = label.Overflow() == TextOverflow::Shrink ? std::min(style.size, kSmallestLetters) : style.size;
    // Half a line too much is let pass: at size 20 in a box 40 high, a text 50 high is still
    // accepted.
    return MeasureText(label.Text(), style, label.Width()).y > label.Height() + kSlack * static_cast<float>(style.size);
}

std::string WithoutFriendsNames(std::string words)
{
    for (const auto& each : PlayerSocial::Instance().server_friends) {
        words = each->name.empty() ? words : Text::Replace(words, each->name, "");
    }
    return words;
}

/// "60.000004%": a sum that was written before it was rounded.
bool HasStrayDecimals(const std::string& words)
{
    // The character before the number must not be a digit, a small letter or a dot, so "v1.20000"
    // passes; "0.125" passes too, having three decimals. Static, because building a regex is slow.
    static const std::regex kStray("(^|[^0-9a-z.])[0-9]+\\.[0-9]{4}");
    return std::regex_search(words, kStray);
}

// Gives the first flaw that applies, or an empty view for none. The results point to string
// literals, so they outlive the local words.
std::string_view FlawOf(Label& label)
{
    const std::string words = Sight::Words(label);
    if (HasStrayDecimals(words)) {
        return "has a number that nobody has rounded";
    }
    if (Text::Contains(words, "{0") || Text::Contains(words, "{1")) {
        return "has a place that nobody has filled";
    }
    // Friends' names are cut out before Chinese is looked for again: an English sentence that
    // mentions a friend with a Chinese name is no flaw.
    if (GameConfige::languageType == LanguageType::ENGLISH && HasChinese(words) && IsOwnWording(label)
        && HasChinese(WithoutFriendsNames(words))) {
        return "has no English";
    }
    // Unlike the test above, this one also takes labels with tags off or with "name" in their
    // node's name, since a rank or region shown there still has its English.
    if (GameConfige::languageType == LanguageType::ENGLISH && HasKnownName(words)
        && !label.GetNode().GetAbove<InputField>()) {
        return "has a name that the game knows in English";
    }
    return RunsOffDisplay(label) ? "runs off the display" : Overflows(label) ? "overflows" : "";
}

/// It darkens most of the display, but not all.
bool IsTornShade(const Sprite& sprite)
{
    constexpr float kFaintest = 0.05f, kMost = 0.7f;
    Vec2 corners[4];
    sprite.WorldCorners(corners);
    const Vec2 first = Interface::Root().ToLocal(corners[0]), last = Interface::Root().ToLocal(corners[2]);
    const Rect display = Rect::Around({}, Interface::Size()), seen = Rect { first, first }.With(last).Cut(display);
    const float alpha = sprite.FinalAlpha();
    // Width and height must each pass the share. On a display of 1000x600 a shade seen at 1000x560
    // is torn, one 600 wide is too narrow to count, and one that falls short by a unit or less is
    // whole.
    const bool most = seen.Size().x > kMost * display.Size().x && seen.Size().y > kMost * display.Size().y;
    return sprite.SpriteName() == "white" && alpha > kFaintest && alpha < 1 && most
        && (display.Size() - seen.Size()).Length() > 1;
}

}

std::vector<View::Target> View::Targets()
{
    std::vector<Target> targets;
    for (const Ref<Node>& layer : Layers()) {
        if (layer != UIFactory::Instance().NetMask) { // no button, and some of those below it can be touched
            GatherTargets(*layer, layer->Name(), !layer->Get<UIBasicPanel>(), targets);
        }
    }
    return targets;
}

// Expects a node with a TouchArea, as those from Targets have, because IsLarge may read it.
View::Access View::AccessTo(Node& node)
{
    const Vec2 middle = Sight::Middle(node);
    const Maybe<DepthGroup> group = node.GetAbove<DepthGroup>();
    const Rect display = Rect::Around({}, Interface::Size());
    if (!display.Contains(middle) || (group && !group->VisibleBox().Contains(middle))) {
        const Maybe<ScrollView> list = node.GetAbove<ScrollView>();
        // An item out of view can be scrolled to if a touch at the middle of its list lands in the
        // list or on something that holds it. If a window takes that touch, the item is Away.
        const Maybe<Node> hit = list ? Input::HitAt(list->Group().VisibleBox().Center()) : nullptr;
        const bool isListFree = hit && (hit->IsBelow(list->GetNode()) || list->GetNode().IsBelow(*hit));
        return isListFree ? Access::Scrolled : !list && Sight::TouchPoint(node) ? Access::Free : Access::Away;
    }
    const std::vector<Ref<Node>> hits = Input::HitsAt(middle);
    const auto own = std::ranges::find(hits, Ref<Node>(node));
    // It is proper to be out of reach if the touch does not meet the node at all, or if something
    // large comes before it in the hits.
    const bool isProper
        = own == hits.end() || std::any_of(hits.begin(), own, [](const Ref<Node>& cover) { return IsLarge(*cover); });
    // A large node, such as a shade behind its window, may have its middle taken and still be free
    // at the side, so a touch point is sought for it. A small node behind something large gets no
    // such search.
    if ((!isProper || IsLarge(node)) && Sight::TouchPoint(node)) {
        return Access::Free;
    }
    return isProper ? Access::Away : Access::Covered;
}

bool View::IsTab(const Node& node)
{
    const Maybe<Toggle> toggle = node.Get<Toggle>();
    // The parent's name counts, so "BT_Goals" in "SideTabs" is a tab. "table" is cut out first, or
    // rows in a "TableList" would pass as tabs. The node must have a parent.
    const std::string name = Text::ToLower(node.Parent()->Name() + node.Name());
    return (toggle && toggle->Group() != 0) || Text::Contains(Text::Replace(name, "table", ""), "tab");
}

bool View::HasFloatingWords()
{
    const Maybe<FloatWord> words = Interface::Root().GetBelow<FloatWord>(false);
    return words && !Sight::Labels(words->GetNode()).empty();
}

std::set<std::string> View::Features()
{
    std::set<std::string> features;
    for (const Ref<Node>& layer : Layers()) {
        for (const Ref<Label>& label : Sight::Labels(*layer)) {
            // A passing message would make a known place look new, so its labels are left out.
            if (!label->GetNode().GetAbove<FloatWord>()) {
                features.insert(KindOf(label->GetNode().Path()));
            }
        }
    }
    for (const Target& target : Targets()) {
        features.insert(target.kind);
    }
    return features;
}

std::vector<std::string> View::Flaws()
{
    std::vector<std::string> flaws = Covers::Find(Layers());
    for (const Ref<Node>& layer : Layers()) {
        for (const Ref<Label>& label : Sight::Labels(*layer)) {
            if (const std::string_view flaw = FlawOf(*label); !flaw.empty()) {
                flaws.push_back(Format("{0} {1}: \"{2}\"", Sight::PathOf(label->GetNode()), flaw, label->Text()));
            }
        }
        for (const Ref<Sprite>& sprite : layer->AllBelow<Sprite>(false)) {
            const std::string& picture = sprite->SpriteName();
            if (!picture.empty() && !Pictures::Instance().Exists(picture) && sprite->FinalAlpha() > kInvisible) {
                flaws.push_back(Format("{0} has no picture \"{1}\"", Sight::PathOf(sprite->GetNode()), picture));
            }
            // Asked apart from the missing picture, so one sprite can give two lines.
            if (IsTornShade(*sprite)) {
                flaws.push_back(Format("{0} darkens only a part of the display", Sight::PathOf(sprite->GetNode())));
            }
        }
    }
    return flaws;
}
