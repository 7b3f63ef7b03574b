/*
 * Turns a picture into a grid of white and other pixels and lays scene nodes over it. `Init` has
 * the map read into `GoMap` first, because marks and tiles both ask `IsWhite`, which looks there.
 * Each mark sits on a pixel, each tile half a cell further right and up, with its shape and turn
 * chosen by `TileAt`.
 */
#include "battle/rigging/TileCreator.h"

#include "base/Format.h"
#include "engine/object/Layers.h"
#include "engine/render/Drawables.h"
#include "engine/render/PictureSource.h"
#include "services/ResourceManager.h"

#include <algorithm>
#include <array>

namespace {

// Marks take it as the scale of a square of size 1, plain squares as the size at a scale of 0.3.
constexpr int kPlainSize = 10; // of marks and plain squares, which are scaled

/// An entry for 1 to 4 white pixels; layouts may leave some out.
const std::string& EntryOf(const std::vector<std::string>& names, int kind)
{
    // Static, because the function returns a reference. A kind of 0 wraps round to a huge index
    // and ends here too.
    static const std::string kNone;
    const size_t index = static_cast<size_t>(kind - 1);
    return index < names.size() ? names[index] : kNone;
}

Node& MakeSquare(Node& parent, const std::string& name, const std::string& picture, float scale, float size)
{
    Node& square = Node::Make(name, &parent);
    square.SetScale(scale);
    PictureDrawable& drawable = square.Add<PictureDrawable>();
    drawable.SetPictureName(picture);
    drawable.SetSize({ size, size });
    return square;
}

}

void TileCreator::Describe(Settings& settings)
{
    settings("width", Width);
    settings("height", Height);
    settings("size", Size);
    settings("standing", isYAix);
    settings("createCube", CreateCube);
    settings("debugNow", debugNow);
    settings("map", Map);
    settings("go", Go);
    settings("stop", Stop);
    settings("gridTypeMaterial", GridTypeMaterial);
    settings("prefabs", Prefabs);
}

template <class F> void TileCreator::ForEachCell(F&& visit) const
{
    for (int column = 0; column < Width; ++column) {
        for (int row = 0; row < Height; ++row) {
            visit(column, row);
        }
    }
}

void TileCreator::Init()
{
    ReadMap();
    if (CreateCube) {
        CreatePoint();
        CreatGrid();
    }
}

void TileCreator::ReadMap()
{
    // Negative sizes become 0 before the cast, which would otherwise make them huge.
    GoMap.assign(static_cast<size_t>(std::max(Width, 0)), std::vector<bool>(static_cast<size_t>(std::max(Height, 0))));
    if (Width <= 0 || Height <= 0) {
        return;
    }
    const Image map = PictureSource(Map).Draw(Width, Height);
    ForEachCell([&](int column, int row) {
        // The picture's rows are counted from the top, the map's from below, with four bytes to a
        // pixel. In a map 4 wide and 3 high, column 1 of row 0 starts at byte (2 * 4 + 1) * 4 =
        // 36.
        const size_t pixel = static_cast<size_t>((Height - 1 - row) * Width + column) * 4;
        // White needs 255 in all four bytes; a pixel past the end of the data counts as black.
        GoMap[static_cast<size_t>(column)][static_cast<size_t>(row)] = pixel + 4 <= map.pixels.size()
            && std::all_of(map.pixels.begin() + static_cast<std::ptrdiff_t>(pixel),
                map.pixels.begin() + static_cast<std::ptrdiff_t>(pixel + 4), [](uint8_t part) { return part == 255; });
    });
}

bool TileCreator::IsWhite(int column, int row) const
{
    // A negative index becomes huge in the cast, so one comparison covers both ends of the map.
    const auto x = static_cast<size_t>(column);
    const auto y = static_cast<size_t>(row);
    return x < GoMap.size() && y < GoMap[x].size() && GoMap[x][y];
}

void TileCreator::CreatePoint()
{
    const int layer = Layers::Number("UI");
    ForEachCell([&](int column, int row) {
        Node& mark
            = MakeSquare(GetNode(), Format("{0}   {1}", column, row), IsWhite(column, row) ? Go : Stop, kPlainSize, 1);
        mark.SetLayer(layer);
        mark.SetWorldPosition(PlaceOf(static_cast<float>(column), static_cast<float>(row)));
    });
}

TileCreator::Tile TileCreator::TileAt(int column, int row) const
{
    enum { LowerLeft, LowerRight, UpperLeft, UpperRight };
    constexpr std::array kTurns { 1, 0, 2, 3 }; // of a corner that fills this quarter
    const std::array white { IsWhite(column, row), IsWhite(column + 1, row), IsWhite(column, row + 1),
        IsWhite(column + 1, row + 1) };
    // Finds the one corner that differs from the other three: the white one for kind 1, the black
    // one for kind 3. If just the upper right pixel is white, the index is 3 and so are the turns.
    // With other kinds the search could miss and run past `kTurns`.
    const auto turnsOf = [&](bool odd) {
        return kTurns[static_cast<size_t>(std::find(white.begin(), white.end(), odd) - white.begin())];
    };

    const int kind = static_cast<int>(std::count(white.begin(), white.end(), true));
    switch (kind) {
    case 1:
        return { kind, turnsOf(true) };
    case 2:
        // White on the left takes one turn, above two, on the right three. The lower pair needs
        // none, and both diagonals fall to 0 as well.
        return { kind,
            white[LowerLeft] && white[UpperLeft]         ? 1
                : white[UpperLeft] && white[UpperRight]  ? 2
                : white[UpperRight] && white[LowerRight] ? 3
                                                         : 0 };
    case 3:
        return { kind, turnsOf(false) };
    default:
        return { kind, 0 };
    }
}

void TileCreator::CreatGrid()
{
    constexpr float kPlainScale = 0.3f;
    ForEachCell([&](int column, int row) {
        const Tile tile = TileAt(column, row);
        if (tile.kind == 0) {
            return;
        }
        Maybe<Node> piece;
        if (debugNow) {
            piece = MakeSquare(GetNode(), "Plane", EntryOf(GridTypeMaterial, tile.kind), kPlainScale, kPlainSize);
        } else {
            piece = ResourceManager::Instance().GetResource<Node>(EntryOf(Prefabs, tile.kind), true);
            // A kind without a template leaves a gap in the field.
            if (!piece) {
                return;
            }
            piece->SetParent(&GetNode(), false);
        }
        // The half steps put the tile in the middle of its four pixels: with a `Size` of 2, column
        // 3 gives x = 7.
        piece->SetWorldPosition(PlaceOf(static_cast<float>(column) + 0.5f, static_cast<float>(row) + 0.5f));
        // A tile with four white pixels has no direction, so it keeps its angle.
        if (isYAix && tile.kind < 4) {
            piece->SetWorldAngle(90.0f * static_cast<float>(tile.quarterTurns));
        }
    });
}
