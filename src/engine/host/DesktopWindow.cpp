/*
 * Opens a window that fits the free part of the first display and gives it the program's name and
 * icon. The name must be set before the video starts, and the display must be found before its
 * bounds can be asked for. On failure the video is ended here, so a caller who gets null has
 * nothing to end.
 */
#include "engine/host/DesktopWindow.h"

#include "base/Bytes.h"
#include "engine/host/Machine.h"
#include "engine/render/Image.h"
#include "engine/storage/Files.h"
#include "engine/storage/ProgramName.h"

#include <SDL.h>
#include <algorithm>

namespace {

SDL_Rect PlaceFor(int width, int height)
{
    constexpr SDL_Point kFrame { 12, 48 }; // nobody tells it before the window shows
    SDL_Rect free {};
    // Past this check the room is positive in both directions, and so is the scale.
    if (SDL_GetDisplayUsableBounds(0, &free) != 0 || free.w <= kFrame.x || free.h <= kFrame.y) {
        return { SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height };
    }
    const SDL_Point room { free.w - kFrame.x, free.h - kFrame.y };
    // At most 1, so a window never grows. With 652 x 768 free the room is 640 x 720: a window of
    // 1280 x 720 gets the scale 0.5, becomes 640 x 360 and sits 180 below the top.
    const double scale = std::min({ 1.0, static_cast<double>(room.x) / width, static_cast<double>(room.y) / height });
    const SDL_Point size { static_cast<int>(width * scale), static_cast<int>(height * scale) };
    return { free.x + (room.x - size.x) / 2, free.y + (room.y - size.y) / 2, size.x, size.y };
}

void ShowFace(SDL_Window* window)
{
    constexpr int kSize = 128;
    const std::string drawing
        = Files::ReadContent(Files::Locate("pictures", "portrait-shiba.svg").value_or("")).value_or("");
    // A drawing that is missing or can't be read just leaves the window without this icon.
    if (std::optional<Image> face = Image::DecodeSvg(AsBytes(drawing), kSize, kSize)) {
        // The surface only borrows the pixels of `face`, which must outlive it. SDL copies them
        // for the icon.
        SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
            face->pixels.data(), kSize, kSize, 32, kSize * 4, SDL_PIXELFORMAT_RGBA32);
        SDL_SetWindowIcon(window, surface);
        SDL_FreeSurface(surface);
    }
}

}

SDL_Window* OpenDesktopWindow(const std::string& title, int width, int height, uint32_t flags)
{
    for (const char* variable : { "SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS" }) {
        // False keeps a value that the user has set.
        SDL_setenv(variable, kProgramName, false); // no hint: SDL reads the variables themselves
    }
    if (!Machine::FindDisplay()) {
        return nullptr;
    }
    const SDL_Rect place = PlaceFor(width, height);
    SDL_Window* window = SDL_CreateWindow(title.c_str(), place.x, place.y, place.w, place.h, flags);
    if (window) {
        ShowFace(window);
    } else {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    return window;
}
