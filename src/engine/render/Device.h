#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/Image.h"

#include <memory>

struct SDL_Window;

/// What draws: the window's renderer, one that draws into memory, or one that only counts.
class Device {
public:
    /// The device in use. There always is one; at the start it is the counting one.
    static Device& Instance();
    static void Use(std::unique_ptr<Device> device);

    virtual ~Device() = default;
    /// Size of the output in pixels.
    virtual Vec2 Size() const = 0;
    virtual TextureId MakeTexture(const Image& image) = 0;
    /// To be filled by `UpdateTexture`; until then it may show anything.
    virtual TextureId MakeTexture(int width, int height) = 0;
    /// Replaces a part of a texture; `x` and `y` from its top left.
    virtual void UpdateTexture(TextureId texture, int x, int y, const Image& part) = 0;
    virtual void FreeTexture(TextureId texture) = 0;
    struct TextureUse {
        size_t count = 0;
        size_t bytes = 0;
    };
    virtual TextureUse Textures() const { return {}; }
    /// Whether a frame waits for the display; a window's does at first.
    virtual void SetVSync(bool) { }
    /// Seconds that this frame had to wait until the display took it.
    virtual double Waited() const { return 0; }

    virtual void BeginFrame(Color background) = 0;
    /// Positions are pixels from the top left.
    virtual void Draw(const DrawList& list) = 0;
    virtual void EndFrame() = 0;
    /// What the last frame shows.
    virtual Image Capture() = 0;
    /// Keeps what the last frame shows as a texture, so that no frame waits for its pixels. 0 when it can't.
    virtual TextureId KeepFrame() { return 0; }
    /// The pixels of a kept frame; none when it was lost.
    virtual Image ReadKept(TextureId) { return {}; }
    /// How many triangles the last frame has.
    virtual int Triangles() const = 0;

    /// Grows when all textures were lost and have to be made again.
    uint32_t Generation() const { return _generation; }

protected:
    static uint32_t NewGeneration();
    /// Never given twice, not even by another device: freeing or drawing a lost texture does nothing.
    static TextureId NewTexture();

    uint32_t _generation = NewGeneration();
};

/// Draws into a window of the host, with the graphics card where there is one. The window can't be drawn on by another
/// device at the same time: before making a second one for it, put the counting device in use.
std::unique_ptr<Device> MakeWindowDevice(SDL_Window* window);
/// Counts triangles and forgets them: for tests and measurements without drawing.
std::unique_ptr<Device> MakeCountingDevice(int width, int height);
/// SDL's software renderer on a surface in memory: for pictures of a run without a window.
std::unique_ptr<Device> MakeMemoryDevice(int width, int height);
