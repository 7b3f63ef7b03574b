#pragma once

#include "base/Geometry.h"
#include "features/social/chat/ChatCache.h"
#include "ui/framework/UI_BasicObj.h"

/// The public chat as its manager knows it: `UI_Chat`.
class ChatOverlay : public UI_BasicObj {
public:
    /// Closed, over a screen of that depth. The button's middle counts from the display's lower left corner; below 0
    /// from its upper one.
    virtual void Show(int screenDepth, Vec2 buttonPlace) = 0;
    virtual void Hide() = 0;
    virtual void Close() = 0;
    virtual bool IsOpen() const = 0;
    /// Offers a line for the button.
    virtual void OnReceiveNewChat(const Ptr<Chat>& chat) = 0;
};
