#pragma once

#include "base/Maybe.h"
#include "engine/effect/Curve.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// What a channel of a motion changes. Places and angles are added to the rest pose, sizes and opacity multiply it.
enum class MotionValue : uint8_t { X, Y, Angle, ScaleX, ScaleY, Alpha, Shown, Picture };

/// One value of one target over time.
struct MotionChannel {
    std::string target; // a puppet's part, or a node by its path
    MotionValue value = MotionValue::X;
    Curve curve;
    std::vector<std::string> pictures; // for `Picture` the curve gives a place in here
};

/// A named animation: what its targets do over a length of time.
struct Motion {
    std::string name;
    float length = 1; // seconds
    bool loop = false;
    std::vector<MotionChannel> channels;
};

/// A puppet's part: a picture that hangs on another part.
struct PuppetPart {
    std::string name;
    int parent = -1; // comes earlier in the list
    std::string picture; // {skin} stands for the puppet's skin; empty: only a joint
    Vec2 size; // how large the picture is drawn
    Vec2 pivot; // the point it turns round, in the figure's own coordinates
    Vec2 center; // of the picture, likewise
};

/// A file of content/animations: motions, and for a puppet its parts from back to front.
///
///     part NAME [on PARENT] [picture NAME X Y WIDTH HEIGHT] [pivot X Y]
///     motion NAME[,NAME...] SECONDS [loop]
///     TARGET VALUE TIME:AMOUNT[EASE] ...
///
/// Values are x, y, angle, scale, scalex, scaley, alpha, shown and picture. A key eases into the next one; "/" after it
/// makes the way straight, "|" a jump, "^" lets it swing over. '#' starts a remark.
struct MotionFile {
    std::vector<PuppetPart> parts;
    std::vector<Motion> motions;

    Maybe<const Motion> Find(std::string_view name) const;

    /// Kept by name; a missing or broken file gives an empty one and a single log line.
    static Ptr<const MotionFile> Load(std::string_view name);
    static std::optional<MotionFile> Parse(std::string_view text, std::string_view source);
    static void ClearCache();
};
