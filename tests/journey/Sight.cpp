/*
 * Turns an address into nodes, finds the point where a touch would land on them, and reads the
 * words on the screen. An address is split at its slashes and resolved step by step, by node names
 * first and by visible words where no name fits. Whether a node can be touched is asked of
 * Input::HitAt, the hit test for a point, so what lies on top counts. All of it is computed from
 * the live tree under Interface::Root() on each call; only the words of the layouts are kept.
 */
#include "tests/journey/Sight.h"

#include "engine/controls/ScrollView.h"
#include "engine/input/ClickListener.h"
#include "engine/input/DragMove.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/storage/Files.h"
#include "engine/text/Markup.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "ui/framework/UIFactory.h"

#include <set>

namespace {

using Nodes = std::vector<Ref<Node>>;
using Steps = std::span<const std::string_view>;

constexpr float kFadedOut = 0.01f;

/// "Item[2]" is "Item" and 2.
std::pair<std::string_view, std::optional<size_t>> SplitPlace(std::string_view step)
{
    // In "Item[2]" the bracket is at 4 and the length is 7, so one character from 5 on is parsed.
    // What isn't a number, as in "Item[x]", leaves the whole step as the name.
    const size_t open = step.rfind('[');
    if (open == step.npos || !step.ends_with(']')) {
        return { step, std::nullopt };
    }
    const auto place = ParseNumber<size_t>(step.substr(open + 1, step.size() - open - 2));
    return { place ? step.substr(0, open) : step, place };
}

/// A frame that is made when it is needed goes by the name of its layout.
bool HasName(const Node& node, std::string_view name)
{
    // "Item" fits "Item" and "Item(Clone)", but not "Item2".
    constexpr std::string_view kMade = "(Clone)";
    const std::string_view own = node.Name();
    return own.starts_with(name) && (own.size() == name.size() || own.substr(name.size()) == kMade);
}

/// The empty name stands for the children.
Nodes Named(Node& scope, std::string_view name)
{
    Nodes found;
    scope.Walk(
        [&](Node& node) {
            // The scope itself never fits, so "A/A" asks for one A inside another.
            if (&node != &scope && (name.empty() ? node.Parent().Get() == &scope : HasName(node, name))) {
                found.push_back(node);
            }
        },
        false);
    return found;
}

bool CanBeRead(const Label& label)
{
    return !label.Text().empty() && label.Running() && label.FinalAlpha() >= kFadedOut;
}

/// Whoever waits for something asks in every frame, so the texts are compared first.
Nodes Worded(Node& scope, std::string_view words)
{
    Nodes found;
    scope.Walk(
        [&](Node& node) {
            const Maybe<Label> label = node.Get<Label>();
            // A text that differs from the words can still match once its markup is gone, and
            // markup needs a '['. Other labels are ruled out without the dearer checks.
            if (label && (label->Text() == words || label->Text().find('[') != std::string::npos) && CanBeRead(*label)
                && Sight::Words(*label) == words) {
                found.push_back(node);
            }
        },
        false);
    return found;
}

int ScreenDepth(const Node& node)
{
    // Climbs to the ancestor right below the root, whose depth group places the whole screen. A
    // screen without one counts as 0.
    const Node* screen = &node;
    while (screen->Parent() && screen->Parent().Get() != &Interface::Root()) {
        screen = screen->Parent().Get();
    }
    const Maybe<DepthGroup> group = screen->Get<DepthGroup>();
    return group ? group->Depth() : 0;
}

void TopmostFirst(Nodes& nodes)
{
    // Stable, so nodes of the same depth keep the order of the tree and a place like "[1]" means
    // the same node each time.
    std::ranges::stable_sort(nodes, std::greater(), [](const Ref<Node>& node) { return ScreenDepth(*node); });
}

/// All that stands between quotes in the layouts, the names among it.
std::set<std::string, std::less<>> WordsOfLayouts()
{
    // The transparent comparison lets a string_view be looked up without making a string of it.
    std::set<std::string, std::less<>> words;
    for (const char* folder : { "layouts", "templates", "scenes" }) {
        for (const std::string& file : Files::ListContent(folder)) {
            const std::string text = *Files::ReadContent(file);
            for (const std::string_view word : Text::SplitViews(text, '"')) {
                words.emplace(word);
            }
        }
    }
    return words;
}

bool LooksLikeName(std::string_view step)
{
    // The parameter is an unsigned char because the functions of cctype are undefined for negative
    // values, which the bytes of UTF-8 can be.
    const auto isLetter = [](unsigned char c) { return std::isalpha(c) != 0; };
    const auto fits = [](unsigned char c) { return std::isalnum(c) != 0 || c == '_'; };
    // "BT_Start" passes. "10" has no letter and "WinP!" has a sign that names don't use, so both
    // are taken for words.
    return std::ranges::any_of(step, isLetter) && std::ranges::all_of(step, fits);
}

// Resolves the first step and calls itself for the rest within each node that fits; with no steps
// left the scope is the result. Words are tried only if no name fits.
Nodes Resolve(Node& scope, Steps steps)
{
    if (steps.empty()) {
        return { scope };
    }
    const auto [name, place] = SplitPlace(steps.front());
    Nodes fitting = Named(scope, name);
    const bool byWords = fitting.empty();
    if (byWords) {
        fitting = Worded(scope, name);
    }
    TopmostFirst(fitting);
    // The place is counted before the later steps are looked at: "Item[1]/BT_Buy" means the second
    // Item, even if the first has no BT_Buy. A place beyond the end finds nothing.
    if (place) {
        fitting = *place < fitting.size() ? Nodes { fitting[*place] } : Nodes();
    }
    Nodes found;
    for (const Ref<Node>& each : fitting) {
        Nodes rest = Resolve(*each, steps.subspan(1));
        // A label seldom holds what the next step names, so the search widens by one parent at a
        // time, up to and including the scope. The nearest surroundings that have the rest win.
        for (Node* around = each.Get(); byWords && rest.empty() && around != &scope;) {
            around = around->Parent().Get();
            rest = Resolve(*around, steps.subspan(1));
        }
        found.insert(found.end(), rest.begin(), rest.end());
    }
    return found;
}

Maybe<TouchArea> AreaOf(Node& node)
{
    // A label without an area of its own gives none, so that it is judged by its own box. For
    // other nodes an area further down will do.
    return node.Get<Label>() && !node.Get<TouchArea>() ? nullptr : node.GetBelow<TouchArea>(false);
}

Vec2 ToDesign(const Node& node, Vec2 local) { return Interface::Root().ToLocal(node.ToWorld(local)); }

// A node with a touch area is reached if the hit is the node or something below it. For one
// without, the hit has to be something it lies on or something under the same parent, and the
// point must be within the visible box of its group.
bool Reaches(Node& node, Vec2 point)
{
    const Maybe<Node> hit = Rect::Around({}, Interface::Size()).Contains(point) ? Input::HitAt(point) : nullptr;
    const Maybe<DepthGroup> group = node.GetAbove<DepthGroup>();
    if (!hit || AreaOf(node)) {
        return hit && hit->IsBelow(node);
    }
    // Words and pictures count as a part of the button that they lie on, or lie beside in their row.
    return (!group || group->VisibleBox().Contains(point)) && (node.IsBelow(*hit) || hit->IsBelow(*node.Parent()));
}

std::string AllWords(Node& node)
{
    std::string all;
    for (const Ref<Label>& label : Sight::Labels(node)) {
        all += Format(" \"{0}\"", Sight::Words(*label));
    }
    return all;
}

}

std::vector<Ref<Node>> Sight::Find(std::string_view address)
{
    Node& root = Interface::Root();
    // A full path needs no search. If its node is inactive, the search still goes on for one that
    // shows.
    if (const Maybe<Node> exact = root.Find(address); exact && exact->ActiveInTree()) {
        return { *exact };
    }
    const Nodes found = Resolve(root, Text::SplitViews(address, '/'));
    return found.empty() && Text::Contains(address, "/") ? Worded(root, address) : found; // "3/10"
}

std::string Sight::UnknownName(std::string_view address)
{
    // Read from the files on the first call only.
    static const auto kWords = WordsOfLayouts();
    for (const std::string_view step : Text::SplitViews(address, '/')) {
        const std::string_view name = SplitPlace(step).first;
        // Nodes made in code appear in no layout, so the live tree is asked before a name is
        // called unknown.
        if (LooksLikeName(name) && !kWords.contains(name) && !Interface::Root().FindDeep(name)) {
            return std::string(name);
        }
    }
    return {};
}

Vec2 Sight::Middle(Node& node)
{
    if (const Maybe<TouchArea> area = AreaOf(node)) {
        return ToDesign(area->GetNode(), area->Box().Center());
    }
    const Maybe<Widget> widget = node.Get<Widget>();
    // A node without area and widget is taken at its origin.
    return ToDesign(node, widget ? widget->LocalBox().Center() : Vec2());
}

std::optional<Vec2> Sight::TouchPoint(Node& node)
{
    constexpr float kSpeck = 0.05f; // the scale of what has just begun to grow: no finger finds it
    // Compared with the root's scale, as that is in every world scale; abs lets mirrored nodes
    // pass.
    if (std::abs(node.WorldScale().x) < kSpeck * Interface::Root().WorldScale().x) {
        return std::nullopt;
    }
    if (const Vec2 middle = Middle(node); Reaches(node, middle)) {
        return middle;
    }
    // Of a backdrop only the rim is free.
    constexpr float kOut = 0.45f;
    // Sides first, then corners, each as a direction from the middle. With a box 1000 wide the
    // point is 450 from its middle, then clamped to 49% of the screen's size to stay on it.
    constexpr Vec2 kRim[] = { { 0, -1 }, { 0, 1 }, { -1, 0 }, { 1, 0 }, { -1, -1 }, { 1, -1 }, { -1, 1 }, { 1, 1 } };
    const Maybe<TouchArea> area = node.Get<TouchArea>();
    for (const Vec2 side : area ? kRim : std::span<const Vec2>()) {
        const Rect box = area->Box();
        const Vec2 far = ToDesign(node, box.Center() + box.Size() * side * kOut), edge = Interface::Size() * 0.49f;
        const Vec2 point { std::clamp(far.x, -edge.x, edge.x), std::clamp(far.y, -edge.y, edge.y) };
        // Here the hit must be the node itself: a window that is its child would take the touch.
        if (Input::HitAt(point).Get() == &node) {
            return point;
        }
    }
    return std::nullopt;
}

bool Sight::BringIntoView(Node& node)
{
    bool moved = false;
    if (const Maybe<Node> fold = node.Scale().x == 0 ? node.Parent()->Find("BT_SwitchOpen") : nullptr) {
        fold->Get<ClickListener>()->onClick(*fold); // a folded tag of the home screen's events
        moved = true;
    }
    // Goes from the innermost list outwards, as a list may itself be out of view in another. A
    // shift of up to 1 doesn't count as moved.
    for (Maybe<Node> around = node.Parent(); around; around = around->Parent()) {
        if (const Maybe<ScrollView> list = around->Get<ScrollView>(); list && list->Scrollable()) {
            const Vec2 before = around->Position();
            list->CenterOn(node, true);
            moved |= Vec2::Distance(before, around->Position()) > 1;
        }
    }
    return moved;
}

Maybe<Node> Sight::MovedWith(const Node& node)
{
    if (const Maybe<ScrollView> list = node.GetAbove<ScrollView>()) {
        return list->GetNode();
    }
    for (const Ref<DragMove>& handle : Interface::Root().AllBelow<DragMove>(false)) {
        // A handle may move another node than its own, so the target is what has to contain the
        // node.
        if (Node& moved = handle->target ? *handle->target : handle->GetNode(); node.IsBelow(moved)) {
            return moved;
        }
    }
    return nullptr;
}

std::string Sight::Words(const Label& label)
{
    if (!label.Style().tags || !Text::Contains(label.Text(), "[")) {
        return label.Text();
    }
    // Letters are given by their UTF-16 unit, so the text is cut in that form. A sign beyond
    // U+FFFF has two units: for U+1F600 the first is D83D, the mask makes it D800, and both are
    // taken.
    const std::u16string text = Text::ToUtf16(label.Text());
    std::u16string words;
    for (const MarkedLetter& letter : ReadMarkup(label.Text(), true).letters) {
        const bool isPair = (text[letter.unit] & 0xFC00) == 0xD800;
        words += text.substr(letter.unit, isPair ? 2 : 1);
    }
    return Text::FromUtf16(words);
}

std::vector<Ref<Label>> Sight::Labels(Node& node)
{
    std::vector<Ref<Label>> labels = node.AllBelow<Label>(false);
    std::erase_if(labels, [](const Ref<Label>& label) { return !CanBeRead(*label); });
    return labels;
}

std::string Sight::PathOf(const Node& node)
{
    const std::string path = node.Path();
    // "Root/UI_Main/BT_New" becomes "UI_Main/BT_New". Without a slash find gives npos, which wraps
    // to 0 with the 1 added, and the path stays whole.
    return path.substr(path.find('/') + 1);
}

std::string Sight::Describe()
{
    constexpr size_t kMostButtons = 40;
    std::string text = "Open:";
    for (const UIPanelViewData& screen : UIFactory::Instance().Stack()) {
        text += Format(" {0}", UIConfig::ScreenName(screen._resID));
    }
    text += "\nCan be touched:\n";
    size_t buttons = 0;
    for (const Ref<TouchArea>& area : Interface::Root().AllBelow<TouchArea>(false)) {
        // The counter comes last in the condition, so only areas that a touch really hits use up
        // the 40 places.
        if (area->Running() && Input::HitAt(Middle(area->GetNode())).Get() == &area->GetNode()
            && ++buttons <= kMostButtons) {
            text += Format("  {0}\n", PathOf(area->GetNode()));
        }
    }
    text += "Can be read:\n";
    for (const Ref<Node>& screen : Named(Interface::Root(), {})) {
        if (const std::string words = AllWords(*screen); !words.empty()) {
            text += Format("  {0}:{1}\n", screen->Name(), words);
        }
    }
    return text;
}
