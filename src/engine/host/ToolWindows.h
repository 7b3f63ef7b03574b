#pragma once

#include "engine/object/Node.h"
#include "engine/render/DrawList.h"

union SDL_Event;
struct ImDrawData;

/// Dear ImGui's windows above everything else, for developers. What they take of pointer and keys doesn't reach the
/// game. One at a time; a program that derives nothing from this doesn't contain the library.
class ToolWindows : public Component {
public:
    void OnCreate() override;
    void OnDestroy() override;

protected:
    /// Once a frame: the calls to ImGui.
    virtual void OnGUI() = 0;

private:
    bool TakeEvent(const SDL_Event& event);
    void Draw();
    void BeginFrame();
    void Submit(const ImDrawData& data);

    DrawList _list;
    TextureId _font = 0;
    uint32_t _fontGeneration = 0; // of the device that has it
    bool _held = false;
    bool _pressed = false; // since the last frame, however briefly
    bool _typing = false;
};
