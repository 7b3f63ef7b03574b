#pragma once

#include "engine/object/Node.h"

#include <string>
#include <string_view>

/// What a plain message of a player may do in the world chat, and how it looks there.
class NormalTalkAttribute {
public:
    static bool CanTalk();
    /// Whether the message ends here: the player may not talk yet, or it has the letters of a blocked word. Then only
    /// its sender sees it, as if it had been sent.
    static bool SendWorldTalk(
        std::string_view content, std::string_view key, int type, std::string_view talk_bg_icon, bool isSystem);
    static void RefreshTalkLabel(Node& talkGameObject);
};
