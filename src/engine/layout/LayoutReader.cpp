/*
 * Turns a layout's XML into a tree of node templates. ReadChild skips a child, repeats it, expands
 * a slot, adds a component to the parent or has Read make a piece. Read passes a template to
 * ReadTemplate, which calls Read again for the template's root, and other elements to ReadGroup or
 * ReadNode, which read and arrange their own children. Style and scope go down these calls, nodes
 * and boxes come back up. Attributes are taken out as they are understood, so the order matters:
 * leftovers become settings or complaints.
 */
#include "engine/layout/LayoutReader.h"

#include "engine/text/TextLook.h"

#include <climits>

namespace {

constexpr int kDeepest = 32; // templates in templates; one that uses itself would never end
// The room of a screen's own children and of what stands in a region, whatever surrounds that
// region.
constexpr Vec2 kDesign { 1280, 720 };

bool IsElement(const pugi::xml_node& xml) { return xml.type() == pugi::node_element; }

// Searches the whole tree below the element, but not the templates that it uses.
bool HasSlot(const pugi::xml_node& xml)
{
    return std::string_view(xml.name()) == "slot" || std::ranges::any_of(xml.children(), HasSlot);
}

/// Lifts all drawing groups below to the place of what they are in.
void Raise(NodeTemplate& node, int depth)
{
    for (ComponentTemplate& component : node.components) {
        if (depth != 0 && component.className == "DepthGroup") {
            // The depths add up: a group of depth 2 lifted by 5 comes to 7, and one without a
            // depth to 5.
            component.Set("depth", ToText(depth + NumberOr<int>(component.Get("depth").Or("0"), 0)));
        }
    }
    for (NodeTemplate& child : node.children) {
        Raise(child, depth);
    }
}

/// "3..5", or "4" for 1 to 4. What is neither is empty.
std::pair<int, int> ParseRange(std::string_view text)
{
    const size_t dots = text.find("..");
    const int first = dots == text.npos ? 1 : NumberOr<int>(text.substr(0, dots), INT_MAX);
    const int last = NumberOr<int>(dots == text.npos ? text : text.substr(dots + 2));
    // At most a thousand: "3..5000" ends at 1002.
    return { first, std::min(last, first + 999) };
}

bool Waits(const std::vector<LayoutPiece>& pieces) { return std::ranges::any_of(pieces, &LayoutPiece::waits); }

/// What a node's children measure themselves by. The items of a list without a size share the width around it.
std::optional<Vec2> RoomInside(const LayoutNode& made, std::optional<Vec2> size, std::optional<Vec2> around)
{
    if (made.kind == "region") {
        return kDesign;
    }
    // Without a size most kinds have no room to offer, and children with relative lengths wait for
    // a second reading. Lists are the exception.
    if (size || !around || (made.kind != "grid" && made.kind != "table")) {
        return size;
    }
    // In a width of 600 with three to a line an item gets 200. Where "flow" is set, perLine counts
    // downwards, so an item gets the full width; so it does for a perLine of 0.
    const int columns = made.main.Get("flow") ? 1 : NumberOr<int>(made.main.Get("perLine").Or("1"));
    return Vec2 { around->x / static_cast<float>(std::max(columns, 1)), around->y };
}

/// A size by its name, or in pixels.
int ParseFont(std::string_view text) { return TextSize::Named(text).value_or(NumberOr<int>(text)); }

/// The components that an element asks for by attributes; each node of a group gets them.
std::vector<ComponentTemplate> TakeBehaviours(LayoutAttributes& attributes)
{
    std::vector<ComponentTemplate> components;
    // Naming the center is the same as naming no edge.
    if (const Pivot edge = attributes.TakeNamed("edge", kPivotNames, Pivot::Center); edge != Pivot::Center) {
        components.push_back({ "Edge", { { "side", std::string(kPivotNames[static_cast<int>(edge)]) } } });
    }
    if (attributes.TakeFlag("recedes")) {
        components.push_back({ "Recedes", {} });
    }
    return components;
}

}

LayoutSource::LayoutSource(std::string_view sourceName, std::string_view xml)
    : name(sourceName)
    , text(xml)
{
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) {
        // Line uses the name and the text, both of which are set by now.
        error = Format("{0}: {1}", Line(result.offset), result.description());
    }
}

std::string LayoutSource::Line(ptrdiff_t offset) const
{
    const auto end = text.begin() + std::clamp<ptrdiff_t>(offset, 0, static_cast<ptrdiff_t>(text.size()));
    return Format("{0}:{1}", name, std::count(text.begin(), end, '\n') + 1);
}

pugi::xml_node LayoutSource::Template(std::string_view wanted) const
{
    // Looks just at the root's direct children and takes the first of that name. The empty node
    // returned otherwise tests as false.
    for (const pugi::xml_node& entry : document.document_element().children("template")) {
        if (wanted == entry.attribute("name").value()) {
            return entry;
        }
    }
    return {};
}

void LayoutReader::Complain(const pugi::xml_node& where, std::string_view what)
{
    // A node belongs to the file whose document is its root; if that is no shared one, it is the
    // layout itself.
    const auto shared = std::ranges::find_if(_shared, [&](const auto& file) { return where.root() == file->document; });
    const LayoutSource& source = shared != _shared.end() ? **shared : _source;
    std::string line = Format("{0}: {1}", source.Line(where.offset_debug()), what);
    // The same element may be read several times, by repeats, by uses of its template and by the
    // second reading in ReadNode. It is reported once.
    if (std::ranges::find(_complaints, line) == _complaints.end()) {
        Log::Error("{0}", line);
        _complaints.push_back(std::move(line));
    }
}

void LayoutReader::ComplainOfValues(const pugi::xml_node& where, const LayoutAttributes& attributes)
{
    for (const auto& [name, value] : attributes.Wrong()) {
        Complain(where, Format("{0} can't be {1}", name, value));
    }
}

pugi::xml_node LayoutReader::FindTemplate(std::string_view name)
{
    // An empty node is kept too, so a name that is no template isn't searched for again.
    if (const auto known = _templates.Find(name)) {
        return *known;
    }
    // The layout's own templates go before the shared ones, and among those the earlier file wins.
    pugi::xml_node found = _source.Template(name);
    for (size_t i = 0; !found && i < _shared.size(); ++i) {
        found = _shared[i]->Template(name);
    }
    return _templates[name] = found;
}

NodeTemplate LayoutReader::ReadScreen(bool samples)
{
    const pugi::xml_node root = _source.document.document_element();
    const Scope scope;
    // The root doesn't go through Read: here its children count, and of its attributes the name
    // and the depth.
    Children children = ReadChildren({ root, scope, {} }, { .room = kDesign, .samples = samples });
    LayoutFlow().Arrange(children.pieces, kDesign);

    NodeTemplate screen;
    screen.name = root.attribute("name").value();
    screen.components = std::move(children.components);
    // The screen's own group has to be there before Raise, and the children too, so that the depth
    // reaches them all: with 10, the screen's group gets 10 and one of depth 2 below it 12.
    screen.components.emplace(screen.components.begin())->className = "DepthGroup";
    for (LayoutPiece& piece : children.pieces) {
        std::ranges::move(piece.nodes, std::back_inserter(screen.children));
    }
    Raise(screen, root.attribute("depth").as_int());
    return screen;
}

std::string LayoutReader::Scope::Fill(std::string_view text) const
{
    std::string filled;
    for (size_t open = text.find('{'); open != text.npos; open = text.find('{')) {
        const size_t end = std::min(text.find('}', open), text.size() - 1) + 1;
        const std::string_view name = text.substr(open + 1, end - open - 2);
        std::string_view value = text.substr(open, end - open);
        // The innermost scope wins, so the "{}" of an inner repeat hides the outer one. With w as
        // 200, "{w}x40" becomes "200x40". An unknown name stays with its braces, by which
        // ReadAttributes notices it.
        for (const Scope* scope = this; scope; scope = scope->outer) {
            const auto known = std::ranges::find(scope->values, name, &LayoutAttributes::Entry::first);
            if (known != scope->values.end()) {
                value = known->second;
                break;
            }
        }
        filled.append(text.substr(0, open)).append(value);
        // Goes on behind the braces, so braces in a filled-in value are not filled again.
        text.remove_prefix(end);
    }
    return filled.append(text);
}

// --- children

LayoutReader::Children LayoutReader::ReadChildren(const Element& element, const LayoutStyle& style)
{
    Children children;
    for (const pugi::xml_node& child : element.xml.children()) {
        ReadChild(child, element.scope, style, children);
    }
    // Content given to a template without a slot comes after the children of the template's root.
    if (element.more) {
        ReadSlot(*element.more, style, children);
    }
    return children;
}

void LayoutReader::ReadSlot(const Slot& slot, const LayoutStyle& style, Children& children)
{
    for (const pugi::xml_node& child : slot.parent.children()) {
        // The content is read in the scope of whoever wrote it, so its braces mean what they mean
        // there. The style is that of the place where it lands.
        ReadChild(child, slot.scope, style, children);
    }
    // When a template's root is itself a use of another template, the outer content follows the
    // inner one.
    if (slot.more) {
        ReadSlot(*slot.more, style, children);
    }
}

void LayoutReader::ReadChild(
    const pugi::xml_node& xml, const Scope& scope, const LayoutStyle& style, Children& children)
{
    const auto addPiece = [&children](LayoutPiece piece) {
        if (!piece.nodes.empty()) { // what a condition leaves out takes no room
            children.pieces.push_back(std::move(piece));
        }
    };
    const std::string_view name = xml.name();
    // Comments and text are no elements, and a template makes nothing until it is used.
    if (!IsElement(xml) || name == "template") {
        return;
    }
    if (name == "slot") {
        // Outside a template, or where no content can be meant, a slot gives nothing.
        if (scope.slot) {
            ReadSlot(*scope.slot, style, children);
        }
    } else if (const pugi::xml_attribute repeat = xml.attribute("repeat")) {
        const std::string text = scope.Fill(repeat.value());
        const auto [first, last] = ParseRange(text);
        if (last < first) {
            Complain(xml, Format("repeat can't be {0}", text));
        }
        for (int i = first; i <= last; ++i) {
            // The number stands under an empty name, for "{}". The other names are found through
            // the outer scope, and the slot and depth stay as they were.
            const Scope each { { { "", ToText(i) } }, &scope, scope.slot, scope.depth };
            addPiece(Read({ xml, each, {} }, style));
        }
    } else if (LayoutKinds::IsNode(name) || LayoutKinds::IsGroup(name) || FindTemplate(name)) {
        addPiece(Read({ xml, scope, {} }, style));
    } else if (ComponentTable::Instance().Find(name)) {
        // A component belongs to the node around it and takes no room.
        children.components.push_back(ReadComponent(xml, scope));
    } else {
        Complain(xml, Format("there is no element, template or component <{0}>", name));
    }
}

LayoutAttributes LayoutReader::ReadAttributes(const pugi::xml_node& xml, const Scope& scope)
{
    LayoutAttributes attributes;
    for (const pugi::xml_attribute& attribute : xml.attributes()) {
        const std::string value = scope.Fill(attribute.value());
        // Zero when no brace is left. Braces before a letter are an unfilled name and are
        // reported; others, such as "{0}", stay in the text.
        const size_t open = value.find('{') + 1;
        if (open != 0 && open < value.size() && std::isalpha(static_cast<unsigned char>(value[open]))) {
            Complain(xml, Format("nothing is known for the braces in {0}", value));
        }
        attributes.Set(attribute.name(), value);
    }
    return attributes;
}

ComponentTemplate LayoutReader::ReadComponent(const pugi::xml_node& xml, const Scope& scope)
{
    const LayoutAttributes attributes = ReadAttributes(xml, scope);
    ComplainOfValues(xml, attributes);
    ComponentTemplate component { xml.name(), {} };
    AddSettings(xml, attributes, component);
    return component;
}

void LayoutReader::AddSettings(
    const pugi::xml_node& xml, const LayoutAttributes& attributes, ComponentTemplate& component)
{
    // These are what no take has removed, so for a node this has to run after the takes.
    for (const auto& [name, value] : attributes.Left()) {
        component.Set(name, value);
    }
    for (const auto& [name, value] : component.TakeFaults()) {
        Complain(xml, Format("<{0}> can't have {1}=\"{2}\"", xml.name(), name, value));
    }
}

// --- elements

LayoutPiece LayoutReader::Read(const Element& element, LayoutStyle style)
{
    LayoutAttributes attributes = ReadAttributes(element.xml, element.scope);
    // ReadChild has dealt with it; left in, it would end up among the settings.
    attributes.Take("repeat");
    // What the use of a template gives goes over what its root says: a root with "100x40" used
    // with a size of "200x40" gets the latter.
    for (const auto& [name, value] : element.given.Left()) {
        attributes.Set(name, value);
    }
    // Just an empty text leaves the element out; "0" does not. With "{icon}" that happens when the
    // parameter icon is empty. The piece then has no nodes, and ReadChild drops it.
    if (attributes.Take("if", "1").empty()) {
        return {};
    }
    // Done before place, side, font and the like are taken: they pass on to the template's root
    // and take effect there, once. A template also goes before a built-in element of the same
    // name.
    if (const pugi::xml_node from = FindTemplate(element.xml.name())) {
        ComplainOfValues(element.xml, attributes);
        return ReadTemplate(from, element, attributes, style);
    }
    constexpr std::string_view kGrounds[] = { "picture", "paper" };
    // The index serves as the flag, "paper" being 1. The style is a copy, so this reaches what is
    // below but not the neighbours.
    style.paper = attributes.TakeNamed("on", kGrounds, style.paper);
    if (const std::optional<std::string> font = attributes.Take("font"); font && ParseFont(*font) > 0) {
        style.font = ParseFont(*font);
    } else if (font) {
        Complain(element.xml, Format("font can't be {0}", *font));
    }
    // These must be out of the list before the node or group is made, which treats the rest as
    // settings or as a mistake.
    const std::vector<ComponentTemplate> behaviours = TakeBehaviours(attributes);
    const std::string at = attributes.TakeLengths("at", ',');
    const bool hidden = attributes.TakeFlag("hidden");
    std::optional<Pivot> side;
    // A region's own side is one of the screen and is read by BeginRegion. Elsewhere a missing
    // side must stay unset, since even the center would take the piece out of the flow.
    if (attributes.Has("side") && std::string_view(element.xml.name()) != "region") {
        side = attributes.TakeNamed("side", kPivotNames, Pivot::Center);
    }
    LayoutPiece piece = LayoutKinds::IsGroup(element.xml.name()) ? ReadGroup(element, attributes, style)
                                                                 : ReadNode(element, attributes, style);
    // Waits until the piece is made, because values are refused on the way there too.
    ComplainOfValues(element.xml, attributes);
    piece.at = at;
    piece.side = side;
    // A group may bring several nodes. A hidden one is inactive but keeps its room, unlike one
    // left out by "if".
    for (NodeTemplate& node : piece.nodes) {
        node.active = node.active && !hidden;
        node.components.insert(node.components.end(), behaviours.begin(), behaviours.end());
    }
    return piece;
}

LayoutPiece LayoutReader::ReadTemplate(
    const pugi::xml_node& from, const Element& element, LayoutAttributes& attributes, const LayoutStyle& style)
{
    const pugi::xml_node root = from.find_child(IsElement);
    if (!root || element.scope.depth > kDeepest) {
        Complain(from, Format("<{0}> is empty or uses itself", element.xml.name()));
        return {};
    }
    // The slot and the scope live as long as this call and are passed down by pointer, so nothing
    // may keep them.
    const Slot slot { element.xml, element.scope, element.more };
    // No outer scope: a template sees its parameters and its name, not the values around its use.
    Scope inside { {}, nullptr, &slot, element.scope.depth + 1 };
    const std::string name = attributes.Take("name", "");
    inside.values.emplace_back("name", name);
    if (!name.empty() && !LayoutKinds::IsGroup(root.name())) {
        attributes.Set("name", name); // a group has no node; one of its parts takes the name
    }
    // A template's attributes are its parameters with their defaults. If it has text="OK" and is
    // used with text="Go" and a size, "{text}" gives "Go"; the size is no parameter, stays in the
    // list and goes to the root.
    for (const pugi::xml_attribute& parameter : from.attributes()) {
        if (const std::string_view key = parameter.name(); key != "name") {
            inside.values.emplace_back(key, attributes.Take(key, parameter.value()));
        }
    }
    // Without a slot in the template the content goes to its root directly; with one it must not,
    // or it would appear twice.
    return Read({ root, inside, attributes, HasSlot(root) ? nullptr : &slot }, style);
}

/// Rows, columns and piles keep their children together without a node of their own.
LayoutPiece LayoutReader::ReadGroup(const Element& element, LayoutAttributes& attributes, const LayoutStyle& style)
{
    const std::string_view name = element.xml.name();
    LayoutFlow flow;
    flow.direction = name == "row" ? LayoutFlow::Direction::Row
        : name == "col"            ? LayoutFlow::Direction::Column
                                   : LayoutFlow::Direction::Over;
    flow = LayoutKinds::ReadFlow(attributes, flow);
    const LayoutSize size = LayoutSize::Parse(attributes.TakeLengths("size", 'x'), std::nullopt, style.room);
    LayoutStyle inside = style;
    // Unlike a node, a group without a size passes on the room around it, so "50%" in a row means
    // half of what the row stands in.
    inside.room = size.value ? size.value : style.room;
    Children children = ReadChildren(element, inside);
    // There is no node to carry components or settings, so they are reported and dropped.
    if (!children.components.empty() || !attributes.Left().empty()) {
        Complain(element.xml, Format("<{0}> makes no node: it has only a place, size, gap, align, from and pad", name));
    }
    LayoutPiece piece;
    piece.box = flow.Arrange(children.pieces, size.value);
    piece.covers = size.covers;
    // Its children's waiting counts as its own, so that the node above learns of it and reads them
    // again.
    piece.waits = size.waits || Waits(children.pieces);
    bool shown = true;
    for (LayoutPiece& child : children.pieces) {
        for (NodeTemplate& node : child.nodes) {
            // In "alt" the first piece alone stays active, and the others keep their room. A child
            // that was inactive stays so.
            node.active = node.active && shown;
            piece.nodes.push_back(std::move(node));
        }
        shown = shown && name != "alt";
    }
    return piece;
}

namespace {

/// "0.9", or "-1,1" for what is mirrored.
Vec2 TakeScale(LayoutAttributes& attributes)
{
    const std::string text = attributes.Take("scale", "1");
    const size_t comma = text.find(',');
    // Each half goes back into the list so that TakeNumber can check and refuse it: "-1,1" is read
    // as "-1" and then "1", while "0.9" counts for both.
    attributes.Set("scale", text.substr(0, comma));
    const float x = attributes.TakeNumber("scale", 1.f);
    if (comma == text.npos) {
        return { x, x };
    }
    attributes.Set("scale", text.substr(comma + 1));
    return { x, attributes.TakeNumber("scale", 1.f) };
}

}

LayoutPiece LayoutReader::ReadNode(const Element& element, LayoutAttributes& attributes, LayoutStyle style)
{
    LayoutNode made;
    made.kind = element.xml.name();
    made.node.name = attributes.Take("name", "");
    made.node.tag = attributes.Take("tag", "");
    made.node.layer = attributes.Take("layer", "");
    made.node.angle = attributes.TakeNumber("angle", 0.f);
    const Vec2 scale = TakeScale(attributes);
    const int group = attributes.TakeNumber("group", 0);
    const bool whole = attributes.TakeFlag("whole");
    const float alpha = attributes.TakeNumber("alpha", 1.f);
    std::string sizeText = attributes.TakeLengths("size", 'x');
    // "200" would otherwise mean 200x200; as "200x" it leaves the height to the text.
    if (made.kind == "label" && !sizeText.empty() && sizeText.find('x') == sizeText.npos) {
        sizeText += 'x'; // a width; the height is the font's
    }
    // Set before Begin, where a frame chooses its class by it.
    made.sized = !sizeText.empty();
    LayoutKinds::Begin(made, attributes, style);
    const LayoutSize size = LayoutSize::Parse(sizeText, made.natural, style.room, made.kind == "sprite");

    // From here on the room is that of the children; the node's own size has been read.
    style.room = RoomInside(made, size.value, style.room);
    Children children = ReadChildren(element, style);
    Rect box = made.flow.Arrange(children.pieces, size.value);
    // In the first round waiting lengths counted as 0, so the others alone made the box: a text of
    // 300x80 with a background of "*" gives 300x80. The second round gives the background that
    // size. The children are read anew because the first arrangement has moved them and their
    // sizes are fixed.
    if (!size.value && Waits(children.pieces)) {
        style.room = box.Size(); // now that it is known, for those that follow it
        children = ReadChildren(element, style);
        box = made.flow.Arrange(children.pieces, std::nullopt);
    }
    for (LayoutPiece& child : children.pieces) {
        // The nodes leave but the pieces keep their boxes, which End needs for a grid's cells.
        std::ranges::move(child.nodes, std::back_inserter(made.node.children));
    }
    if (group != 0) {
        // Before the node's own group is added, or that would be lifted by its own depth as well.
        Raise(made.node, group);
        made.node.components.push_back(
            { "DepthGroup", { { "depth", ToText(group) }, { "whole", whole ? "1" : "0" } } });
    }
    // After the last take and before End, which moves the component away.
    AddSettings(element.xml, attributes, made.main);
    if (alpha < 1) {
        made.main.className = made.main.className.empty() ? "Box" : made.main.className; // it fades what is below
        const auto byte = ToInt(std::max(alpha, 0.f) * 255);
        // Follows the settings, so it finds the color given there. The first seven characters are
        // "#" and six digits; an opacity already behind them is replaced. With an alpha of 0.2, 51
        // is written as "33" and "#FFF5DC" becomes "#FFF5DC33".
        made.main.Set("color", made.main.Get("color").Or("#FFFFFF").substr(0, 7) + FormatArg(byte).Write("X2"));
    }
    LayoutPiece piece;
    piece.box = LayoutKinds::End(made, box, children.pieces);
    piece.covers = size.covers;
    piece.waits = size.waits;
    // Behind the main component, which End has added.
    std::ranges::move(children.components, std::back_inserter(made.node.components));
    made.node.scale = scale;
    // The box scales round the node's origin. A negative scale swaps its ends, so it is built
    // again from both corners: 0 to 100 with -1 becomes -100 to 0.
    piece.box = Rect { piece.box.min * scale, piece.box.min * scale }.With(piece.box.max * scale);
    piece.nodes.push_back(std::move(made.node));
    return piece;
}
