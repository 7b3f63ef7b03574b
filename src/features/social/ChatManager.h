#pragma once

#include "core/PlayerManager.h"
#include "features/social/chat/ChatCache.h"
#include "ui/framework/EUIResID.h"

#include <array>
#include <set>

class NetReader;
class ChatOverlay;

/// The public chat's channels and their lines. It lays the overlay over those screens that have a chat.
class ChatManager : public PlayerManager<ChatManager> {
public:
    /// Takes in the lines of a push, as far as they can be read, and returns them.
    ChatLines Receive(NetReader& reader);
    /// A line that the player believes to have said in the selected channel.
    void ShowUnsent(std::string_view text);
    void Clear(EChatChannel channel);
    /// They count as seen from now on.
    const ChatLines& GetChats(EChatChannel channel);
    bool RedPoint(EChatChannel channel);
    /// Whether he can use it now; with `toast` he is told when a locked one opens.
    bool CheckChannel(EChatChannel channel, bool toast) const;

    /// To which all that is shared goes: the selected one, unless it is that of a team or guild that he has left.
    EChatChannel SharingChannel() const;

    /// The list stays where the player has scrolled it. A preference.
    static bool Locked();
    static void SetLocked(bool locked);

    void OnPanelHide(EUIResID screen);
    /// Before all screens go.
    void HideUI();
    void Update() override;
    void Release() override;

    EChatChannel Channel = EChatChannel::Local; // the selected one
    std::set<int> openedPackets;
    Ref<ChatOverlay> UI; // made when a screen first needs it

private:
    Maybe<ChatCache> CacheOf(EChatChannel channel);
    void MakeUI();

    std::array<ChatCache, static_cast<size_t>(EChatChannel::Arena) + 1> _caches;
    EUIResID LastResID = UIID_Begin;
};
