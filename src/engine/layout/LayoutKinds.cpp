/*
 * Knows the built-in elements and how their sizes are written. Begin looks up the kind and lets
 * its function choose the component class, natural size, pivot and flow, which attributes may then
 * override. The caller works out the size with LayoutSize::Parse, arranges the children and calls
 * End once, which writes the final size into the component and moves the children from the middle
 * to the pivot. Labels share one piece of state, the function that names a longer wording.
 */
#include "engine/layout/LayoutKinds.h"

#include "engine/render/Pictures.h"
#include "engine/text/TextLayout.h"

namespace {

using Direction = LayoutFlow::Direction;

std::string Number(float value) { return ToText(value); }
std::string Pair(Vec2 value) { return Number(value.x) + "," + Number(value.y); }

// --- each kind before its size is known

void BeginFrame(LayoutNode& made, LayoutAttributes&, const LayoutStyle&)
{
    // Without a size a frame has no class, and End then adds no component for it.
    made.main.className = made.sized ? "Box" : "";
    made.flow.direction = Direction::Column;
}

/// Any widget class by name, for those that have no element of their own.
void BeginWidget(LayoutNode& made, LayoutAttributes& attributes, const LayoutStyle&)
{
    made.main.className = attributes.Take("is", "Box");
    made.natural = Vec2 { 100, 100 };
}

void BeginSprite(LayoutNode& made, LayoutAttributes& attributes, const LayoutStyle&)
{
    made.main.className = "Sprite";
    const std::string picture = attributes.Take("picture", "");
    made.natural = Vec2 { 100, 100 };
    // The picture's own size is the natural one; a picture with a corner is drawn sliced.
    if (!picture.empty()) {
        const Picture& shown = Pictures::Instance().Measure(picture);
        made.natural = shown.size;
        made.main.Set("kind", shown.corner > 0 ? "sliced" : "simple");
        made.main.Set("picture", picture);
    }
}

void BeginPicture(LayoutNode& made, LayoutAttributes&, const LayoutStyle&)
{
    made.main.className = "PictureWidget";
    made.natural = Vec2 { 100, 100 };
}

// Null until LeaveRoomFor sets it; it counts for labels begun after that.
LayoutKinds::Wording longerWording = nullptr;

/// "#1540 Start": the language text 1540, in place of which "Start" is measured.
void BeginLabel(LayoutNode& made, LayoutAttributes& attributes, const LayoutStyle& style)
{
    constexpr std::string_view kAligns[] = { "left", "center", "right" };
    made.main.className = "Label";
    std::string text = attributes.Take("text", "");
    std::string sample = text;
    // "#1540 Start" has its space at 6 - 1 = 5: the sample is "Start" and the text "1540". "#1540"
    // alone gives the same text and an empty sample. Without a digit behind it the "#" is part of
    // a plain text.
    if (text.starts_with('#') && text.size() > 1 && text[1] >= '0' && text[1] <= '9') {
        const size_t space = std::min(text.find(' '), text.size());
        sample = text.substr(std::min(space + 1, text.size()));
        text = style.samples && !sample.empty() ? sample : text.substr(1, space - 1);
        made.node.tag = made.node.tag.empty() ? "replacedLabel" : made.node.tag;
    }
    // Taken here, before Begin reads the flow: the flow's own align has other names and would
    // refuse "left" as a text's side if it knew it differently. The names stand in the order of
    // TextAlign, as their index becomes its value.
    const auto align = attributes.TakeNamed("align", kAligns, TextAlign::Center);
    made.pivot = align == TextAlign::Left ? Pivot::Left : align == TextAlign::Right ? Pivot::Right : Pivot::Center;
    made.main.Set("align", std::string(kAligns[static_cast<int>(align)]));
    made.main.Set("text", text);
    made.main.Set("fontSize", ToText(style.font));
    made.main.Set("outlined", style.paper ? "0" : "1");
    made.main.Set("color", style.paper ? "#3B2245" : "#FFF5DC");
    const TextStyle letters { .size = style.font, .outlined = !style.paper };
    // A label whose text is still unknown is measured as "WWW", so that it has some width.
    Vec2 measured = MeasureText(sample.empty() ? "WWW" : sample, letters);
    // Just the width grows for the other wording; the height stays that of the sample.
    if (const std::string_view other = longerWording ? longerWording(text) : ""; !other.empty()) {
        measured.x = std::max(measured.x, MeasureText(other, letters).x);
    }
    // Whole pixels, and at least 1.2 times the font in height: a font of 24 gives 28.8, so 29.
    made.natural
        = Vec2 { std::ceil(measured.x), std::ceil(std::max(measured.y, static_cast<float>(style.font) * 1.2f)) };
}

void BeginGrid(LayoutNode& made, LayoutAttributes& attributes, const LayoutStyle&)
{
    made.main.className = "Grid";
    made.pivot = Pivot::TopLeft;
    // A gap becomes part of the cell in CellOf, so the usual gap of a flow has to be cleared here.
    made.flow.gap = 0;
    if (const std::optional<std::string> rows = attributes.Take("rows")) {
        // With rows given, perLine counts downwards. BlockOf and RoomInside look just at whether
        // "flow" is there, not at its value.
        made.main.Set("perLine", *rows);
        made.main.Set("flow", "down");
    } else {
        made.main.Set("perLine", attributes.Take("columns", "0"));
    }
}

void BeginTable(LayoutNode& made, LayoutAttributes&, const LayoutStyle&)
{
    made.main.className = "Table";
    made.pivot = Pivot::TopLeft;
    made.flow.direction = Direction::Column;
    made.flow.gap = 0;
}

void BeginScroll(LayoutNode& made, LayoutAttributes& attributes, const LayoutStyle&)
{
    const std::string movement = attributes.Take("movement", "vertical");
    made.main.className = "ScrollView";
    made.main.Set("movement", movement);
    // A fixed natural size keeps the view from growing with its content, which starts at the end
    // where scrolling begins.
    made.natural = Vec2 { 400, 400 };
    made.flow.direction = movement == "horizontal" ? Direction::Row : Direction::Column;
    made.flow.from = movement == "horizontal" ? Pivot::Left : Pivot::Top;
}

/// The side of a region by its name: "an_tl", "AN_TOP_LEFT", "an_center".
std::optional<Pivot> SideOf(std::string_view name)
{
    // What follows the first "_" counts, or the whole name if there is none, since npos + 1 is 0.
    // "AN_TOP_LEFT" becomes "top-left", and "an_tl" becomes "tl" for the short list.
    std::string side = Text::ToLower(name.substr(std::min<size_t>(name.find('_') + 1, name.size())));
    side = Text::Replace(Text::Replace(side, "buttom", "bottom"), "_", "-");
    constexpr std::pair<std::string_view, Pivot> kShort[] = { { "tl", Pivot::TopLeft }, { "t", Pivot::Top },
        { "tr", Pivot::TopRight }, { "l", Pivot::Left }, { "r", Pivot::Right }, { "bl", Pivot::BottomLeft },
        { "b", Pivot::Bottom }, { "br", Pivot::BottomRight } };
    for (const auto& [brief, pivot] : kShort) {
        if (side == brief) {
            return pivot;
        }
    }
    const auto named = std::ranges::find(kPivotNames, side);
    // The index is the value, so kPivotNames has to keep the order of Pivot.
    return named == std::end(kPivotNames) ? std::nullopt
                                          : std::optional(static_cast<Pivot>(named - std::begin(kPivotNames)));
}

void BeginRegion(LayoutNode& made, LayoutAttributes& attributes, const LayoutStyle&)
{
    const std::optional<Pivot> named = SideOf(made.node.name);
    // A name that tells no side is refused unless the attribute does. Has leaves the attribute in
    // the list for the take below.
    if (!named && !attributes.Has("side")) {
        attributes.Refuse("name", made.node.name);
    }
    const Pivot side = attributes.TakeNamed("side", kPivotNames, named.value_or(Pivot::Center));
    made.node.components.push_back({ "QoScreenOffset", {} });
    if (side != Pivot::Center) {
        made.node.components.push_back({ "Recedes", {} });
    }
    made.main.className = "Anchor";
    made.main.Set("side", std::string(kPivotNames[static_cast<int>(side)]));
    // A region is a point unless it has a size, and its content grows inwards from there: for a
    // side of -1 and a line of 40, Arrange puts the middle at -1 * (0 - 40) / 2 = 20, so it
    // reaches from 0 to 40.
    made.natural = Vec2();
    made.flow.direction = side == Pivot::Center ? Direction::Over : Direction::Column;
    made.flow.from = side;
}

struct Kind {
    std::string_view name;
    void (*begin)(LayoutNode&, LayoutAttributes&, const LayoutStyle&);
};
// IsNode and Begin both search this table, so a new element needs its function and a row here.
constexpr Kind kKinds[] = {
    { "frame", BeginFrame },
    { "widget", BeginWidget },
    { "sprite", BeginSprite },
    { "picture", BeginPicture },
    { "label", BeginLabel },
    { "grid", BeginGrid },
    { "table", BeginTable },
    { "scroll", BeginScroll },
    { "region", BeginRegion },
};

/// A grid's cell is as large as its largest item.
Vec2 CellOf(const LayoutNode& made, const std::vector<LayoutPiece>& children)
{
    Vec2 cell;
    for (const LayoutPiece& child : children) {
        cell = { std::max(cell.x, child.box.Size().x), std::max(cell.y, child.box.Size().y) };
    }
    // The gap belongs to the cell, also in the last column and line.
    return cell + Vec2 { made.flow.gap, made.flow.gap };
}

Vec2 BlockOf(const LayoutNode& made, Vec2 cell, size_t items)
{
    // No items count as one, which also keeps perLine above zero for the division. Five items with
    // three to a line need (5 + 2) / 3 = 2 lines: cells of 50x40 make 150x80, or 100x120 when they
    // run downwards.
    const auto count = static_cast<int>(std::max<size_t>(items, 1));
    const int given = NumberOr<int>(made.main.Get("perLine").Or("0"));
    const int perLine = given > 0 ? std::min(given, count) : count;
    const auto along = static_cast<float>(perLine);
    const auto lines = static_cast<float>((count + perLine - 1) / perLine);
    return cell * (made.main.Get("flow") ? Vec2 { lines, along } : Vec2 { along, lines });
}

}

void LayoutKinds::LeaveRoomFor(Wording wording) { longerWording = wording; }

// --- sizes

LayoutSize LayoutSize::Parse(
    std::string_view text, std::optional<Vec2> natural, std::optional<Vec2> room, bool keepsShape)
{
    LayoutSize size { natural };
    if (text.empty()) {
        return size;
    }
    const size_t cross = text.find('x');
    // Without an "x" the one text serves as both lengths; "200x" leaves the second part empty.
    const std::string_view parts[] = { text.substr(0, cross), cross == text.npos ? text : text.substr(cross + 1) };
    float lengths[2] = {};
    int relative = 0;
    for (int i = 0; i < 2; ++i) {
        const std::string_view part = parts[i];
        const float whole = !room ? 0 : i == 0 ? room->x : room->y;
        const bool share = part.ends_with('%');
        // In a room of 300, "*" follows the whole, "50%" is 150 and "-40" is 260. Without a room
        // the whole counts as 0 and nothing goes below 0, so such a length has to be read again
        // later.
        if (part == "*" || share || part.starts_with('-')) {
            ++relative;
            const float number = NumberOr<float>(share ? part.substr(0, part.size() - 1) : part);
            lengths[i] = std::max(share ? whole * number / 100 : whole + number, 0.f);
        } else {
            lengths[i] = NumberOr<float>(part);
        }
    }
    const Vec2 own = natural.value_or(Vec2());
    if (parts[0].empty()) {
        // The missing length comes from the natural size. For 100x50 and "200x" that is 50, or 50
        // * 200 / 100 = 100 when the shape is kept. A natural length of 0 can't be divided by and
        // leaves the other as it is.
        lengths[0] = keepsShape && own.y > 0 ? own.x * lengths[1] / own.y : own.x;
    } else if (parts[1].empty()) {
        lengths[1] = keepsShape && own.x > 0 ? own.y * lengths[0] / own.x : own.y;
    }
    size.value = Vec2 { lengths[0], lengths[1] };
    // One relative length is enough to wait, but covering takes both: "*x40" flows with its
    // neighbours.
    size.covers = relative == 2;
    size.waits = relative > 0 && !room;
    return size;
}

// --- nodes

bool LayoutKinds::IsNode(std::string_view name)
{
    return std::ranges::find(kKinds, name, &Kind::name) != std::end(kKinds);
}

bool LayoutKinds::IsGroup(std::string_view name)
{
    return name == "row" || name == "col" || name == "over" || name == "alt";
}

void LayoutKinds::Begin(LayoutNode& made, LayoutAttributes& attributes, const LayoutStyle& style)
{
    // The kind must be one that IsNode accepts, as the result is used unchecked. The kind's
    // function goes first because its pivot and flow are the fallbacks for the attributes read
    // after it.
    std::ranges::find(kKinds, made.kind, &Kind::name)->begin(made, attributes, style);
    made.pivot = attributes.TakeNamed("pivot", kPivotNames, made.pivot);
    made.flow = ReadFlow(attributes, made.flow);
}

LayoutFlow LayoutKinds::ReadFlow(LayoutAttributes& attributes, const LayoutFlow& fallback)
{
    constexpr std::string_view kDirections[] = { "over", "row", "col" };
    LayoutFlow flow = fallback;
    flow.direction = attributes.TakeNamed("flow", kDirections, flow.direction);
    if (const std::string gap = attributes.TakeLengths("gap", ','); !gap.empty()) {
        // "*" spreads the pieces over the room; a number ends the spreading that a fallback may
        // have brought.
        flow.spreads = gap == "*";
        flow.gap = NumberOr<float>(gap);
    }
    flow.align = attributes.TakeNamed("align", kPivotNames, flow.align);
    flow.from = attributes.TakeNamed("from", kPivotNames, flow.from);
    if (const std::string padding = attributes.TakeLengths("pad", ','); !padding.empty()) {
        const std::vector<std::string_view> parts = Text::SplitViews(padding, ',');
        // With a single number front and back are the same part, so "8" pads both directions and
        // "8,4" each its own.
        flow.padding = { NumberOr<float>(parts.front()), NumberOr<float>(parts.back()) };
    }
    return flow;
}

Rect LayoutKinds::End(LayoutNode& made, Rect box, const std::vector<LayoutPiece>& children)
{
    const std::string pivot(kPivotNames[static_cast<int>(made.pivot)]);
    // Stays zero except for grids, whose origin is the middle of their first cell: in a width of
    // 150 with cells of 50 and a side of -1 that is -1 * (150 - 50) / 2 = -50.
    Vec2 cell;
    if (made.kind == "grid") {
        cell = CellOf(made, children);
        // The flow's box says nothing about cells, so a grid without a size takes its block of
        // cells instead.
        box = made.sized ? box : Rect::Around({}, BlockOf(made, cell, children.size()));
        made.main.Set("cell", Pair(cell));
        made.main.Set("pivot", pivot);
    } else if (made.kind == "table") {
        made.main.Set("pivot", pivot);
    } else if (made.kind == "scroll") {
        // A scroll view cuts its content off at its own box.
        ComponentTemplate& group = made.node.components.emplace_back();
        group.className = "DepthGroup";
        group.settings = { { "clips", "1" }, { "clipSize", Pair(box.Size()) } };
    }
    // Classes differ in their settings, so size and pivot go just to those that describe a "size".
    if (HasSetting(made.main.className, "size")) {
        made.main.Set("size", Pair(box.Size()));
        made.main.Set("pivot", pivot);
    }
    // The node stands on its pivot, its children were placed round the middle.
    const Vec2 origin = PivotSide(made.pivot) * (box.Size() - cell) * 0.5f;
    // In a box of 200 with a side of -1 the origin is -100, and a child at -100 comes to stand at
    // 0.
    for (NodeTemplate& child : made.node.children) {
        child.position -= origin;
    }
    const bool placedByMiddle = made.kind == "grid" || made.kind == "table";
    // Grids and tables move the node and keep the box round the middle. For the others the node
    // stays at zero and the box moves the other way.
    made.node.position = placedByMiddle ? origin : Vec2();
    box = placedByMiddle ? box : Rect { box.min - origin, box.max - origin };
    if (!made.main.className.empty()) {
        made.node.components.push_back(std::move(made.main));
    }
    return box;
}
