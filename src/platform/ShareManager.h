#pragma once

#include "base/Callback.h"
#include "core/Manager.h"

#include <string_view>

/// Hands pictures and links to other apps. The follow-up of a share runs once the phone reports it done.
class ShareManager : public SystemBasis<ShareManager> {
public:
    void SetShareAfterAction(Callback<> action) { shareAction = std::move(action); }
    void OpenSharePanel();
    /// With one of the share texts and the player's link.
    void OpenSharePanelPic(std::string_view picturePath, Callback<> after);
    void Share() { OpenSharePanelPic("", shareAction); }
    void OnShareBack();

private:
    static void NativeShare(std::string_view text, std::string_view picture, std::string_view address);

    Callback<> shareAction;
};
