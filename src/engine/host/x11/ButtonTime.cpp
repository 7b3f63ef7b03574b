/*
 * Digs the X server's own time for a mouse button out of the raw event that SDL passes along; for
 * anything else there is none.
 */
#include "engine/host/x11/ButtonTime.h"

#include <SDL.h>
#include <SDL_syswm.h> // its macros reach nobody else: this folder is compiled alone

std::optional<double> ButtonTime([[maybe_unused]] const SDL_Event& event)
{
#ifdef SDL_VIDEO_DRIVER_X11
    constexpr double kMillisecond = 0.001;
    // Valid only for SDL's system events, since `syswm` is one member of a union.
    const SDL_SysWMmsg* const message = event.syswm.msg;
    if (message && message->subsystem == SDL_SYSWM_X11) {
        const XEvent& original = message->msg.x11.event;
        if (original.type == ButtonPress || original.type == ButtonRelease) {
            return static_cast<double>(original.xbutton.time) * kMillisecond;
        }
    }
#endif
    return std::nullopt;
}
