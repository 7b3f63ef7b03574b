#pragma once

#include "base/Maybe.h"
#include "engine/object/Curve.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// What a channel changes. Places and angles are added to the rest pose, sizes and opacity multiply it.
enum class MotionValue : uint8_t { X, Y, Angle, ScaleX, ScaleY, Alpha, Shown, Picture };

/// One value of one target over time.
struct MotionChannel {
    std::string target; // a puppet's part, or a node by its path
    int part = -1; // the same among the file's parts
    MotionValue value = MotionValue::X;
    Curve curve;
    std::vector<std::string> pictures; // for `Picture` the curve gives a place in here

    const std::string& PictureAt(float time) const;
};

/// A named animation: what its targets do over a length of time.
struct Motion {
    std::string name;
    float length = 1; // seconds
    bool loop = false;
    std::shared_ptr<const std::vector<MotionChannel>> channels; // names for the same motion share them

    /// Seconds into its course after `time` seconds: round and round, or at the end.
    float Within(double time, bool looping) const;
};

/// A picture of a puppet, or without one a joint that others hang on. Places are in the figure's units from its feet.
struct PuppetPart {
    std::string name;
    int parent = -1; // always earlier in the list
    std::string picture;
    Vec2 center;
    Vec2 size;
    Vec2 pivot; // what it turns and grows round
};

/// A file of content/animations: motions, and for a puppet its parts from back to front.
///
///     box X Y SCALE                       where the feet are in the pictures' box, and how much of it is one unit
///     part NAME [on PARENT] [picture PICTURE [X Y WIDTH HEIGHT]] [pivot X Y]        in the pictures' box, y down
///     motion NAME[,NAME...] SECONDS [loop]
///     TARGET VALUE TIME:AMOUNT[EASE] ...                                            y up
///
/// Values are x, y, angle, scale, scalex, scaley, alpha, shown and picture. A key goes softly into the next; "/" after
/// it makes the way straight, "|" a jump, "^" lets it swing over. '#' starts a remark.
struct MotionFile {
    float unit = 1; // of the box
    std::vector<PuppetPart> parts;
    std::vector<Motion> motions;

    Maybe<const Motion> Find(std::string_view name) const;
    int PartAt(std::string_view name) const; // -1: none

    /// Kept by name; a missing or broken file gives an empty one and a single log line.
    static Ptr<const MotionFile> Load(std::string_view name);
    static std::optional<MotionFile> Parse(std::string_view text, std::string_view source);
};
