#pragma once

#include "base/Dict.h"
#include "engine/render/DrawList.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

/// A picture ready to draw: where it lies on its texture, and its size in design pixels.
struct Picture {
    TextureId texture = 0;
    Rect uv { { 0, 0 }, { 1, 1 } }; // min is the upper left corner
    Vec2 size { 100, 100 };
    float corner = 0; // what a stretched picture leaves as it is at the left and right edge
    float cornerTop = 0;
    float cornerBottom = 0;
    bool missing = false;
};

/// The pictures of content/pictures (SVG or PNG), by name without folder and ending. They are drawn into shared
/// textures at the size in which they are shown; a disk cache keeps the drawn ones. A missing name gives a neat shape
/// in the house palette and one log line. Main thread only.
class Pictures {
public:
    static Pictures& Instance();

    /// `shownWidth` in design pixels picks the sharpness; 0: the picture's own size. Grey ones are for what is switched
    /// off. The reference stays good until the textures are made again (see `Version`).
    const Picture& Get(std::string_view name, float shownWidth = 0, bool grey = false);
    /// Its own size and corners, without drawing it: the texture is 0.
    const Picture& Measure(std::string_view name);
    bool Exists(std::string_view name);
    /// A picture that came from elsewhere (a download, a capture). Putting a name again replaces it.
    void Put(std::string_view name, const struct Image& image);
    void Remove(std::string_view name);
    /// Output pixels for one design pixel. A change redraws everything: at once, or with an allowance when the window
    /// rests, as it may be dragged larger step by step. Until then the sizes that are there show.
    void SetPixelScale(float scale);
    float PixelScale() const { return _pixelScale; }
    /// While set, no frame waits for a new picture or letter. It is drawn beside the frames and comes with a later
    /// `Version`; until then another size of it shows, or nothing.
    void SetHurried(bool hurried) { _hurried = hurried; }
    /// A frame is hurried once it has spent so many seconds on new pictures and letters, and never waits for one that
    /// takes long. Without an allowance it waits for all.
    void SetAllowance(std::optional<double> seconds) { _allowance = seconds; }
    /// Something opens: what is asked for from now on shows when it is whole, also in a hurry.
    void ShowWhole();
    /// This frame may spend so much more: where much is new at once, one long frame disturbs less than gaps.
    void AllowMore(double seconds) { _spent -= seconds; }
    bool Hurried() const { return _hurried || (_allowance && _spent > *_allowance); }
    /// Draws something new within the frame, out of its allowance.
    void Spend(const std::function<void()>& draw);
    /// This frame moves under a finger: what it lacks is no reason to stand still.
    void KeepMoving() { _moving = true; }
    /// For what is drawn beside the frames: while somebody holds one, they lack something. Null when that may come
    /// late.
    std::shared_ptr<const void> Await() const { return (_hurried || _moving) && !_opening ? nullptr : _lack; }
    /// How often something came out empty, because it is still being drawn beside the frames.
    uint64_t Gaps() const { return _gaps; }
    void NoteGap() { ++_gaps; }
    /// Once a frame, when it is drawn: whether to show it. What is new appears whole: one that lacks something isn't
    /// shown, unless that takes long.
    bool ReadyToShow();
    /// Whether the display still shows an older frame.
    bool Waiting() const { return _waiting; }
    /// Grows whenever pictures moved: what was built from them must be built again. Ask before building, not between
    /// building and drawing.
    uint32_t Version();
    /// What the textures of all pictures take, and from where on those that nobody draws are dropped.
    size_t Bytes() const;
    size_t Budget() const;
    /// After each frame that was drawn. Over the budget it lets everybody ask again, and a frame later drops what
    /// nobody has asked for.
    void Tidy();

private:
    struct Drawn;
    struct Entry;

    Pictures();
    ~Pictures();
    Entry& Find(std::string_view name);
    const Picture& Counted(const Picture& picture); // as a gap, if it is one
    const Picture& DrawAside(std::string_view name, int width, bool grey);
    void Arrive(std::string_view name, const struct Image& image, int width, bool grey);
    const Picture& Add(Entry& entry, const struct Image& image, int width, bool grey);
    void DropIdle();
    void TakeScale();
    void Forget();

    Dict<std::string, std::unique_ptr<Entry>> _entries;
    std::unique_ptr<class Atlas> _atlas;
    float _pixelScale = 1;
    float _nextScale = 1;
    int _restless = 0; // frames until it is taken over
    uint32_t _version = 1;
    bool _hurried = false;
    std::optional<double> _allowance;
    double _spent = 0; // of it, in this frame
    bool _moving = false;
    bool _opening = false; // until a frame lacks nothing
    float _waited = 0; // seconds, for what a frame lacked
    bool _waiting = false;
    std::shared_ptr<const void> _lack = std::make_shared<int>();
    uint64_t _gaps = 0;
    bool _counting = false; // who still asks for what
    uint32_t _count = 0; // number of the last such count
    size_t _needed = 0; // bytes that stayed after it
    size_t _photoBytes = 0;
};
