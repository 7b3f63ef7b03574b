/*
 * Draws through SDL's renderer, into a window or into a surface in memory. BeginFrame empties the
 * gathered list and destroys the textures freed since the last one, Draw appends to the list, and
 * EndFrame sends it to SDL and shows it, unless it draws into memory. The list stays until the
 * next BeginFrame, so Capture and KeepFrame can replay it after EndFrame. Each replay runs the
 * commands through a cutter, with tighter limits for the software renderer. Textures go by id, and
 * a command whose id is no longer in the table is skipped.
 */
#include "engine/render/Device.h"
#include "engine/render/TriangleCutter.h"

#include <SDL.h>
#include <atomic>
#include <unordered_map>

namespace {

// SDL's software renderer counts areas in 32 bits and crashes when it turns or tints a larger piece of a texture.
constexpr float kLargestSoftwarePiece = 512;
// Stands in for the limit above with other renderers, far beyond the side of a real texture.
constexpr float kAnySize = 1e9f;
// A frame of 640 x 360 is drawn at 1280 x 720 for this, so the temporary texture takes four times
// the pixels.
constexpr int kCaptureScale = 2;

struct SdlDelete {
    void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
    void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
template <class T> using SdlPtr = std::unique_ptr<T, SdlDelete>;

/// Gathers a frame and hands it to SDL at its end, so that lists with the same texture are drawn at once and what was
/// freed during the frame still shows in it.
class SdlDevice final : public Device {
public:
    // Needs a renderer that isn't null. The surface is null for a window, and EndFrame tells the
    // two cases apart by it.
    SdlDevice(SdlPtr<SDL_Surface> surface, SdlPtr<SDL_Renderer> renderer)
        : _surface(std::move(surface))
        , _renderer(std::move(renderer))
    {
        SDL_RendererInfo info {};
        SDL_GetRendererInfo(_renderer.get(), &info);
        _software = info.flags & SDL_RENDERER_SOFTWARE;
        // A width of 0 means that the renderer names no limit. Otherwise the smaller side counts,
        // as MakeTexture compares it with the longer side of an image: 8192 x 4096 gives 4096.
        _largestTexture
            = info.max_texture_width > 0 ? std::min(info.max_texture_width, info.max_texture_height) : 16384;
        // SDL keeps the bare pointer, so the device must stay at its address, and the destructor
        // has to take the watch off with the same function and pointer.
        SDL_AddEventWatch(&SdlDevice::OnEvent, this);
        Log::Info("Drawing with SDL's renderer \"{0}\"", info.name ? info.name : "?");
    }
    ~SdlDevice() override { SDL_DelEventWatch(&SdlDevice::OnEvent, this); }

    // SDL answers for the current render target. Capture and KeepFrame therefore ask before they
    // set one, and ReadKept asks afterwards.
    Vec2 Size() const override
    {
        int width = 0;
        int height = 0;
        SDL_GetRendererOutputSize(_renderer.get(), &width, &height);
        return { static_cast<float>(width), static_cast<float>(height) };
    }

    TextureId MakeTexture(const Image& image) override;
    TextureId MakeTexture(int width, int height) override;
    void UpdateTexture(TextureId texture, int x, int y, const Image& part) override;
    // Only queued: the frame being gathered may still use the texture, and Capture may replay it.
    // The id keeps working until the next BeginFrame.
    void FreeTexture(TextureId texture) override { _freed.push_back(texture); }
    TextureUse Textures() const override;
    void SetVSync(bool on) override { SDL_RenderSetVSync(_renderer.get(), on); }
    double Waited() const override { return _waited; }

    void BeginFrame(Color background) override;
    void Draw(const DrawList& list) override { _frame.Append(list); }
    void EndFrame() override;
    Image Capture() override;
    TextureId KeepFrame() override;
    Image ReadKept(TextureId frame) override;
    // Counted as gathered, before the cutter splits anything.
    int Triangles() const override { return static_cast<int>(_frame.Indices().size() / 3); }

private:
    // Just sets the flag, because the textures belong to the drawing thread. BeginFrame does the
    // rest. SDL ignores what a watch returns.
    static int SDLCALL OnEvent(void* device, SDL_Event* event)
    {
        if (event->type == SDL_RENDER_DEVICE_RESET) {
            static_cast<SdlDevice*>(device)->_lost = true;
        }
        return 1;
    }
    void Submit(float scale);
    Image Read(int width, int height);
    void Submit(const DrawCommand& command, std::span<const Vertex> vertices, std::span<const uint32_t> indices);

    // The order of these three matters, as members are destroyed from last to first: textures
    // before the renderer they belong to, and the renderer before the surface it draws into.
    SdlPtr<SDL_Surface> _surface; // only when drawing into memory
    SdlPtr<SDL_Renderer> _renderer;
    std::unordered_map<TextureId, SdlPtr<SDL_Texture>> _textures;
    std::vector<TextureId> _freed; // gone with the next frame
    std::atomic<bool> _lost = false; // the event may come on another thread
    bool _software = false;
    int _largestTexture = 0;
    double _waited = 0;
    DrawList _frame;
    Color _background;
    TriangleCutter _cutter;
};

TextureId SdlDevice::MakeTexture(const Image& image)
{
    if (image.Empty()) {
        return 0;
    }
    const int longest = std::max(image.width, image.height);
    if (longest > _largestTexture) {
        // The product is taken in 64 bits, as a long side times the limit can exceed an int. With
        // a limit of 4096, an image of 8192 x 1 becomes 4096 x 1: the height would come out as 0
        // without the max. The longest side lands exactly on the limit, so the call below doesn't
        // scale again.
        const auto fit = [&](int side) {
            return std::max(1, static_cast<int>(static_cast<int64_t>(side) * _largestTexture / longest));
        };
        return MakeTexture(image.Scaled(fit(image.width), fit(image.height)));
    }
    const TextureId texture = MakeTexture(image.width, image.height);
    UpdateTexture(texture, 0, 0, image);
    return texture;
}

// Gives 0 on failure, which drawing takes as "no texture". The contents are undefined until
// UpdateTexture fills them.
TextureId SdlDevice::MakeTexture(int width, int height)
{
    SdlPtr<SDL_Texture> texture(
        SDL_CreateTexture(_renderer.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height));
    if (!texture) {
        Log::Error("No texture of {0} x {1}: {2}", width, height, SDL_GetError());
        return 0;
    }
    // Capture switches this to nearest for a while and back to linear, so another mode set here
    // would not outlast a capture.
    SDL_SetTextureScaleMode(texture.get(), SDL_ScaleModeLinear);
    const TextureId made = NewTexture();
    _textures[made] = std::move(texture);
    return made;
}

void SdlDevice::UpdateTexture(TextureId texture, int x, int y, const Image& part)
{
    const auto found = _textures.find(texture);
    if (found == _textures.end() || part.Empty()) {
        return;
    }
    // In texture pixels from the upper left corner; the part has to lie within the texture. SDL
    // wants the length of a row in bytes, hence four times the width.
    const SDL_Rect area { x, y, part.width, part.height };
    SDL_UpdateTexture(found->second.get(), &area, part.pixels.data(), part.width * 4);
}

Device::TextureUse SdlDevice::Textures() const
{
    TextureUse use { .count = _textures.size() };
    for (const auto& [id, texture] : _textures) {
        int width = 0;
        int height = 0;
        SDL_QueryTexture(texture.get(), nullptr, nullptr, &width, &height);
        // Both pixel formats used here take 4 bytes: 1024 x 512 counts as 2097152. Freed textures
        // count until the next BeginFrame.
        use.bytes += static_cast<size_t>(width * height) * 4;
    }
    return use;
}

void SdlDevice::BeginFrame(Color background)
{
    _frame.Clear();
    _waited = 0;
    _background = background;
    for (const TextureId texture : _freed) {
        _textures.erase(texture);
    }
    _freed.clear();
    // Reads and clears the flag in one step, so that a reset arriving meanwhile is kept for the
    // next frame. The new generation tells owners that their ids are void; kept frames are gone as
    // well.
    if (_lost.exchange(false)) {
        Log::Info("The display lost its textures: making them again");
        _textures.clear();
        _generation = NewGeneration();
    }
}

void SdlDevice::EndFrame()
{
    if (!_surface) { // a picture in memory is only drawn for somebody who looks
        Submit(1);
        // Times the present alone, where SDL waits for the display with vertical sync: 16 ticks
        // give 0.016 seconds. In memory the value stays at the 0 from BeginFrame.
        const uint64_t start = SDL_GetTicks64();
        SDL_RenderPresent(_renderer.get());
        _waited = static_cast<double>(SDL_GetTicks64() - start) / 1000;
    }
}

/// Draws the frame again, because a window's own picture is gone once it was shown. The software renderer takes the
/// nearest pixel of whatever is turned: there it is drawn larger and scaled down, which makes the edges smooth.
Image SdlDevice::Capture()
{
    const Vec2 size = Size();
    const int width = static_cast<int>(size.x);
    const int height = static_cast<int>(size.y);
    const SdlPtr<SDL_Texture> larger(_software
            ? SDL_CreateTexture(_renderer.get(), SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET,
                  width * kCaptureScale, height * kCaptureScale)
            : nullptr);
    // The null check must come first, since SDL takes a null target as the window itself.
    // Renderers other than the software one always go this way and draw at plain size.
    if (!larger || SDL_SetRenderTarget(_renderer.get(), larger.get()) != 0) {
        Submit(1);
        return Read(width, height);
    }
    for (const auto& texture : _textures) {
        // At double scale each unscaled texel then fills a block of 2 x 2 equal pixels, where
        // linear filtering would blend it with its neighbours.
        SDL_SetTextureScaleMode(texture.second.get(), SDL_ScaleModeNearest); // what isn't scaled stays as it is
    }
    Submit(kCaptureScale);
    const Image image = Read(width * kCaptureScale, height * kCaptureScale);
    for (const auto& texture : _textures) {
        SDL_SetTextureScaleMode(texture.second.get(), SDL_ScaleModeLinear);
    }
    SDL_SetRenderTarget(_renderer.get(), nullptr);
    return image.Scaled(width, height);
}

// Replays the gathered frame into a texture of its own, which can be drawn like others and is
// given back with FreeTexture. Gives 0 on failure.
TextureId SdlDevice::KeepFrame()
{
    const Vec2 size = Size();
    SdlPtr<SDL_Texture> texture(SDL_CreateTexture(
        _renderer.get(), SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, ToInt(size.x), ToInt(size.y)));
    if (!texture || SDL_SetRenderTarget(_renderer.get(), texture.get()) != 0) {
        return 0;
    }
    Submit(1);
    SDL_SetRenderTarget(_renderer.get(), nullptr);
    const TextureId kept = NewTexture();
    _textures[kept] = std::move(texture);
    return kept;
}

// Takes ids from KeepFrame. Those from MakeTexture are no render targets, so SDL refuses them and
// the image comes back empty.
Image SdlDevice::ReadKept(TextureId frame)
{
    const auto found = _textures.find(frame);
    if (found == _textures.end() || SDL_SetRenderTarget(_renderer.get(), found->second.get()) != 0) {
        return {};
    }
    const Vec2 size = Size(); // the target's
    const Image image = Read(ToInt(size.x), ToInt(size.y));
    SDL_SetRenderTarget(_renderer.get(), nullptr);
    return image;
}

// Reads from whatever target is set, so callers must read before they reset it. Alpha, at bytes 3,
// 7, 11 and so on, is made opaque whatever blending left there. A failed read is logged and still
// gives an image of the size asked for.
Image SdlDevice::Read(int width, int height)
{
    Image image = Image::Blank(width, height);
    if (SDL_RenderReadPixels(_renderer.get(), nullptr, SDL_PIXELFORMAT_RGBA32, image.pixels.data(), width * 4) != 0) {
        Log::Error("The display can't be read: {0}", SDL_GetError());
    }
    for (size_t i = 3; i < image.pixels.size(); i += 4) {
        image.pixels[i] = 255;
    }
    return image;
}

void SdlDevice::Submit(float scale)
{
    SDL_RenderSetScale(_renderer.get(), scale, scale);
    const uint32_t background = PackColor(_background);
    SDL_RenderSetClipRect(_renderer.get(), nullptr);
    // The packed colour holds red in its lowest byte: 0xFF302010 gives red 0x10, green 0x20 and
    // blue 0x30. Its alpha is ignored.
    SDL_SetRenderDrawColor(_renderer.get(), background & 255, background >> 8 & 255, background >> 16 & 255, 255);
    SDL_RenderClear(_renderer.get());
    for (const DrawCommand& command : _frame.Commands()) {
        // Both limits are in units of the frame, so they are divided by the scale to mean the same
        // in output pixels: 512 and 1 at scale 1, 256 and 0.5 at scale 2. The cutter's indices
        // belong to its own vertices, so the two go on together.
        _cutter.Cut(_frame.Vertices(), _frame.Indices().subspan(command.firstIndex, command.indexCount),
            _software ? kLargestSoftwarePiece / scale : kAnySize, _software ? 1 / scale : 0);
        Submit(command, _cutter.Vertices(), _cutter.Indices());
    }
}

void SdlDevice::Submit(const DrawCommand& command, std::span<const Vertex> vertices, std::span<const uint32_t> indices)
{
    SDL_Texture* texture = nullptr;
    if (command.texture) {
        const auto found = _textures.find(command.texture);
        if (found == _textures.end()) {
            return; // of a former generation; its owner draws anew in the next frame
        }
        texture = found->second.get();
    }
    // An empty clip means no clipping, not that nothing shows.
    if (command.clip.Empty()) {
        SDL_RenderSetClipRect(_renderer.get(), nullptr);
    } else {
        // Rounds the edges rather than the width, so that neighbouring clips meet without gap or
        // overlap: 10.4 to 20.6 becomes 10 to 21, 11 wide, and one starting at 20.6 starts at 21.
        const int left = ToInt(std::floor(command.clip.min.x + 0.5f));
        const int top = ToInt(std::floor(command.clip.min.y + 0.5f));
        const SDL_Rect clip { left, top, ToInt(std::floor(command.clip.max.x + 0.5f)) - left,
            ToInt(std::floor(command.clip.max.y + 0.5f)) - top };
        SDL_RenderSetClipRect(_renderer.get(), &clip);
    }
    const SDL_BlendMode blend = command.blend == Blend::Add ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
    // SDL blends textured triangles by the texture's mode and plain ones by the renderer's. A
    // texture keeps its mode, so it is set again for each command.
    if (texture) {
        SDL_SetTextureBlendMode(texture, blend);
    }
    SDL_SetRenderDrawBlendMode(_renderer.get(), blend);
    const Vertex* first = vertices.data();
    // SDL reads positions, colours and uv from the same array, a whole Vertex apart. This checks
    // the size for the cast below, but not the order of the colour's bytes, which must be red,
    // green, blue, alpha.
    static_assert(sizeof(SDL_Color) == sizeof(first->color));
    if (SDL_RenderGeometryRaw(_renderer.get(), texture, &first->position.x, sizeof(Vertex),
            reinterpret_cast<const SDL_Color*>(&first->color), sizeof(Vertex), &first->uv.x, sizeof(Vertex),
            static_cast<int>(vertices.size()), indices.data(), static_cast<int>(indices.size()), sizeof(uint32_t))
        != 0) {
        Log::Error("Not drawn: {0}", SDL_GetError());
    }
}

// Callers get a device even when SDL gives no renderer. They come here straight after trying,
// while SDL_GetError still holds the reason.
std::unique_ptr<Device> MakeSdlDevice(SdlPtr<SDL_Surface> surface, SdlPtr<SDL_Renderer> renderer)
{
    if (!renderer) {
        Log::Error("Nothing can be drawn: {0}", SDL_GetError());
        return MakeCountingDevice(1280, 720);
    }
    return std::make_unique<SdlDevice>(std::move(surface), std::move(renderer));
}

}

std::unique_ptr<Device> MakeWindowDevice(SDL_Window* window)
{
    SdlPtr<SDL_Renderer> renderer(SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC));
    if (!renderer) {
        // Without flags SDL may pick any renderer, including the software one.
        renderer.reset(SDL_CreateRenderer(window, -1, 0));
    }
    return MakeSdlDevice(nullptr, std::move(renderer));
}

// A failed surface leaves the renderer null too, which ends in the counting device. Moving the
// surface's pointer leaves the surface in place, so the renderer's hold on it stays valid.
std::unique_ptr<Device> MakeMemoryDevice(int width, int height)
{
    SdlPtr<SDL_Surface> surface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888));
    SdlPtr<SDL_Renderer> renderer(surface ? SDL_CreateSoftwareRenderer(surface.get()) : nullptr);
    return MakeSdlDevice(std::move(surface), std::move(renderer));
}
