/*
 * Registers the engine's component classes and gives the world the function that draws a frame.
 * That function draws in layers: cameras, then the interface, then the overlay, each above the one
 * before.
 */
#include "engine/host/Engine.h"

#include "engine/audio/AudioSource.h"
#include "engine/effect/Effects.h"
#include "engine/input/InputComponents.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/render/Drawables.h"
#include "engine/render/Pictures.h"
#include "engine/widget/Interface.h"
#include "engine/widget/WidgetComponents.h"

namespace {

Callback<> overlay;

}

void DrawFrame()
{
    constexpr Color kBackground = Color::Hex(0x8FD3F4);
    Device& device = Device::Instance();
    device.BeginFrame(kBackground);
    Guarded("Cameras", &Camera::DrawAll);
    Guarded("Interface", &Interface::Draw);
    overlay();
    // Asked only after the drawing, which is what requests pictures by name.
    if (Pictures::Instance().ReadyToShow()) { // else the display keeps its last frame
        device.EndFrame();
    }
}

void InstallEngine()
{
    InstallDrawables();
    AddWidgetComponents();
    AddInputComponents();
    AddEffectComponents();
    AddAudioComponents();
    Physics::Install();
    World::Instance().SetDrawing(&DrawFrame);
}

// There is room for one overlay: a new one replaces the last.
void SetOverlay(Callback<> draw) { overlay = std::move(draw); }
