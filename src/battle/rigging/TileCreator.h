#pragma once

#include "engine/object/Node.h"

#include <string>
#include <vector>

/// Makes a field of tiles from a black and white picture: a tile lies between each four pixels and takes its shape and
/// turn from the white ones among them.
class TileCreator : public Component {
public:
    int Width = 0; // of the map
    int Height = 0;
    float Size = 1; // of a pixel, in the world
    bool isYAix = true; // the map stands; otherwise it lies on the ground, which shows it edge-on
    bool CreateCube = true; // `Init` also makes marks and tiles
    bool debugNow = false; // plain squares instead of tiles
    std::string Map; // picture
    std::string Go; // pictures of the marks on white and black pixels
    std::string Stop;
    std::vector<std::string> GridTypeMaterial; // pictures of the plain squares with 1 to 4 white pixels
    std::vector<std::string> Prefabs; // templates of such tiles
    std::vector<std::vector<bool>> GoMap; // white ones, by column and row from below

    struct Tile {
        int kind = 0; // number of white pixels; 0: no tile
        int quarterTurns = 0;
        bool operator==(const Tile&) const = default;
    };
    /// Between the pixel and its right and upper neighbours. There is nothing white beyond the map.
    Tile TileAt(int column, int row) const;

    void Init();
    void ReadMap();
    void CreatePoint();
    void CreatGrid();

    void Describe(Settings& settings) override;

private:
    bool IsWhite(int column, int row) const;
    Vec2 PlaceOf(float column, float row) const { return { Size * column, isYAix ? Size * row : 0 }; }
    template <class F> void ForEachCell(F&& visit) const;
};
