/*
 * Finds nodes by name below a view and writes to the widgets on them. Lookups go through
 * NearestWhere and texts through WriteLabel, while the setters return the view so that calls can
 * be chained. An empty view is left as it is without a fault; where a node lacks the widget that a
 * setter requires, Required logs it and the call changes nothing.
 */
#include "ui/kit/View.h"

#include "engine/input/Button.h"
#include "engine/input/ClickListener.h"
#include "engine/layout/Palette.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "ui/framework/LanguageLabels.h"

namespace {

/// Breadth first, so that a page's "LB_Name" comes before those of its rows.
template <class Test> Maybe<Node> NearestWhere(Node& root, Test test)
{
    // The root comes first, so a label on the view itself wins over those below it.
    if (const Maybe<Node> found = test(root)) {
        return found;
    }
    std::vector<Node*> queue { &root };
    // The queue only grows while `next` walks along it, which gives the order by depth. It is read
    // by index because push_back may move its storage.
    for (size_t next = 0; next < queue.size(); ++next) {
        for (size_t i = 0; i < queue[next]->ChildCount(); ++i) {
            queue.push_back(queue[next]->Child(i).Get());
            if (const Maybe<Node> found = test(*queue.back())) {
                return found;
            }
        }
    }
    return nullptr;
}

template <class T> Maybe<T> Required(const View& view, std::string_view what)
{
    const Maybe<T> found = view.Get<T>();
    // An empty view passes in silence: operator[] has already logged the name, or Optional allowed
    // it to be missing.
    if (view && !found) {
        Log::Error("{0} is no {1}", view.GetNode().Path(), what);
    }
    return found;
}

void WriteLabel(const View& view, std::string_view text, bool markup)
{
    if (!view) {
        return;
    }
    const Maybe<Node> node
        = NearestWhere(view.GetNode(), [](Node& each) { return each.Get<Label>() ? &each : nullptr; });
    // Without a label the view itself is passed on, so that the error names its path.
    const Maybe<Label> label = Required<Label>(node ? View(*node) : view, "label");
    if (!label) {
        return;
    }
    if (node->Tag() == LanguageLabels::kLabelTag) {
        node->SetTag({}); // else a number would be taken for the id of a language text
    }
    TextStyle style = label->Style();
    // Written each time, so that a label last filled by Literal reads markup again after Text, and
    // the other way round.
    style.tags = markup;
    label->SetStyle(style);
    label->SetText(text);
}

}

View View::Optional(std::string_view name) const
{
    // Each node is asked for the name as seen from itself, so a path can match at any depth. The
    // result is the node found, not the one asked.
    const Maybe<Node> found = _node ? NearestWhere(*_node, [name](Node& each) { return each.Find(name); }) : nullptr;
    return found ? View(*found) : View();
}

View View::operator[](std::string_view name) const
{
    const View found = Optional(name);
    if (_node && !found) {
        Log::Error("{0}: there is no {1}", _node->Path(), name);
    }
    return found;
}

const View& View::Show(bool shown) const
{
    if (_node) {
        _node->SetActive(shown);
    }
    return *this;
}

const View& View::Text(std::string_view text) const
{
    WriteLabel(*this, text, true);
    return *this;
}

const View& View::Number(int64_t number) const { return Text(ToText(number)); }

const View& View::Literal(std::string_view text) const
{
    WriteLabel(*this, text, false);
    return *this;
}

const View& View::Picture(std::string_view name) const
{
    // On a node with both a button and a sprite, the button gets the picture.
    if (const Maybe<Button> button = Get<Button>()) {
        button->SetPicture(name);
    } else if (const Maybe<Sprite> sprite = Required<Sprite>(*this, "sprite")) {
        sprite->SetSpriteName(name);
    }
    return *this;
}

const View& View::Tint(Color color) const
{
    if (const Maybe<Widget> widget = Required<Widget>(*this, "widget")) {
        widget->SetColor(color);
    }
    return *this;
}

const View& View::Tint(std::string_view name) const
{
    if (const std::optional<uint32_t> color = PaletteColor(name)) {
        return Tint(Color::Hex(*color));
    }
    Log::Error("There is no colour {0}", name);
    return *this;
}

const View& View::Click(Callback<> action) const
{
    // An empty action clears a listener that is there but doesn't make one.
    if (_node && action) {
        ClickListener::On(*_node).onClick.Set([action = std::move(action)] { action(); });
    } else if (const Maybe<ClickListener> listener = Get<ClickListener>()) {
        listener->onClick.Clear();
    }
    return *this;
}

const View& View::Enable(bool enabled) const
{
    if (const Maybe<Button> button = Required<Button>(*this, "button")) {
        button->SetInteractive(enabled);
    }
    return *this;
}

const View& View::Dot(bool shown) const
{
    constexpr std::string_view kName = "SP_RedNotice";
    constexpr Vec2 kSize { 36, 36 }, kInset { 9, 9 };
    if (const Maybe<Node> dot = _node ? _node->Find(kName) : nullptr) {
        // A dot is made only to be shown; hiding one that doesn't exist leaves the tree alone. The
        // new node bears the name sought above, so the next call finds it.
        dot->SetActive(shown);
    } else if (const Maybe<Widget> owner = shown ? Required<Widget>(*this, "widget") : nullptr) {
        Sprite& made = Node::Make(kName, _node.Get()).Add<Sprite>();
        made.SetSpriteName("ui-dot");
        made.SetSize(kSize);
        made.SetDepth(owner->Depth());
        // A box whose max is (100, 40) puts the dot at (91, 31).
        made.GetNode().SetPosition(owner->LocalBox().max - kInset);
    }
    return *this;
}
