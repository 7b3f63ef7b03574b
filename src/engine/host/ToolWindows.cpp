/*
 * Feeds Dear ImGui from SDL and draws its output through the engine's own device. Between frames
 * `TakeEvent` writes pointer, wheel, keys and text into ImGui's input state and answers whether
 * the game should miss the event. `Draw` then opens a frame with that input, runs `OnGUI` and
 * turns the resulting triangles into a draw list. ImGui's context is global, so it must exist
 * before the event filter is set and outlast it.
 */
#include "engine/host/ToolWindows.h"

#include "engine/host/Engine.h"
#include "engine/host/Host.h"
#include "engine/object/Clock.h"
#include "engine/render/Device.h"

#include <SDL.h>
#include <imgui.h>

namespace {

// ImGui looks its own keys up in `KeysDown` through this map; the entries are scancodes because
// `TakeEvent` stores keys by scancode.
constexpr std::pair<ImGuiKey, SDL_Scancode> kKeys[] = {
    { ImGuiKey_LeftArrow, SDL_SCANCODE_LEFT },
    { ImGuiKey_RightArrow, SDL_SCANCODE_RIGHT },
    { ImGuiKey_Home, SDL_SCANCODE_HOME },
    { ImGuiKey_End, SDL_SCANCODE_END },
    { ImGuiKey_Delete, SDL_SCANCODE_DELETE },
    { ImGuiKey_Backspace, SDL_SCANCODE_BACKSPACE },
    { ImGuiKey_Enter, SDL_SCANCODE_RETURN },
    { ImGuiKey_Escape, SDL_SCANCODE_ESCAPE },
};

/// The window counts in points, which on dense displays are several pixels.
ImVec2 ToPixel(uint32_t window, int x, int y)
{
    int width = 0;
    SDL_GetWindowSize(SDL_GetWindowFromID(window), &width, nullptr);
    // A window 800 points wide on a device of 1600 pixels gives 2, so the point 100, 50 becomes
    // 200, 100. An unknown window leaves the width at 0 and the scale at 1.
    const float scale = width > 0 ? Device::Instance().Size().x / static_cast<float>(width) : 1;
    return { static_cast<float>(x) * scale, static_cast<float>(y) * scale };
}

Image FontPicture()
{
    Image image;
    uint8_t* pixels = nullptr;
    ImGui::GetIO().Fonts->GetTexDataAsRGBA32(&pixels, &image.width, &image.height);
    image.pixels.assign(pixels, pixels + image.width * image.height * 4);
    return image;
}

}

void ToolWindows::OnCreate()
{
    constexpr float kFontSize = 20;
    ImGui::CreateContext();
    ImGuiIO& io = ImGui::GetIO();
    // Without a name ImGui neither reads nor writes a settings file.
    io.IniFilename = nullptr;
    for (const auto& [key, code] : kKeys) {
        io.KeyMap[key] = code;
    }
    ImFontConfig font;
    font.SizePixels = kFontSize;
    io.Fonts->AddFontDefault(&font);
    Host::Instance().SetEventFilter([this](const SDL_Event& event) { return TakeEvent(event); });
    SetOverlay(Callback<>::Of<&ToolWindows::Draw>(this));
}

void ToolWindows::OnDestroy()
{
    // The filter holds `this` and uses the context, so it goes first.
    Host::Instance().SetEventFilter(nullptr);
    Device::Instance().FreeTexture(_font);
    ImGui::DestroyContext();
}

bool ToolWindows::TakeEvent(const SDL_Event& event)
{
    ImGuiIO& io = ImGui::GetIO();
    switch (event.type) {
    case SDL_MOUSEMOTION:
        io.MousePos = ToPixel(event.motion.windowID, event.motion.x, event.motion.y);
        return false;
    case SDL_MOUSEBUTTONDOWN:
        _held = _pressed = true;
        // ImGui's answer stems from its last frame, not from this press.
        return io.WantCaptureMouse;
    case SDL_MOUSEBUTTONUP:
        _held = false;
        return false; // the game may hold the press
    case SDL_MOUSEWHEEL:
        io.MouseWheel += event.wheel.preciseY;
        return io.WantCaptureMouse;
    case SDL_KEYDOWN:
        io.KeysDown[event.key.keysym.scancode] = true;
        return io.WantTextInput;
    case SDL_TEXTINPUT:
        io.AddInputCharactersUTF8(event.text.text);
        return io.WantTextInput;
    default:
        return false;
    }
}

void ToolWindows::Draw()
{
    BeginFrame();
    Guarded("Tool windows", [this] { OnGUI(); });
    ImGui::Render();
    Submit(*ImGui::GetDrawData());

    ImGuiIO& io = ImGui::GetIO();
    std::ranges::fill(io.KeysDown, false); // a key that is held comes again by itself
    if (std::exchange(_typing, io.WantTextInput) != io.WantTextInput) {
        (_typing ? SDL_StartTextInput : SDL_StopTextInput)();
    }
}

void ToolWindows::BeginFrame()
{
    Device& device = Device::Instance();
    // A new generation of the device needs its own texture, so the picture is uploaded again.
    if (std::exchange(_fontGeneration, device.Generation()) != device.Generation()) {
        _font = device.MakeTexture(FontPicture());
    }
    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = { device.Size().x, device.Size().y };
    // ImGui wants a time above 0 even when the clock stands still.
    io.DeltaTime = std::max(Clock::UnscaledDelta(), 1e-4f);
    // A press and release between two frames still counts as down for this one; the next sees it
    // released.
    io.MouseDown[0] = std::exchange(_pressed, false) || _held;
    ImGui::NewFrame();
}

void ToolWindows::Submit(const ImDrawData& data)
{
    _list.Clear();
    for (int i = 0; i < data.CmdListsCount; ++i) {
        const ImDrawList* window = data.CmdLists[i];
        std::vector<Vertex> vertices;
        for (const ImDrawVert& vertex : window->VtxBuffer) {
            vertices.push_back({ { vertex.pos.x, vertex.pos.y }, { vertex.uv.x, vertex.uv.y }, vertex.col });
        }
        for (const ImDrawCmd& command : window->CmdBuffer) {
            // Indices count from the window's first vertex, so each command passes all its
            // vertices.
            const ImDrawIdx* first = window->IdxBuffer.Data + command.IdxOffset;
            const ImVec4 clip = command.ClipRect;
            // ImGui's rectangle holds two corners, not a corner and a size.
            _list.SetClip({ { clip.x, clip.y }, { clip.z, clip.w } });
            _list.AddTriangles(_font, vertices, std::vector<uint32_t>(first, first + command.ElemCount));
        }
    }
    Device::Instance().Draw(_list);
}
