#pragma once

#include "screens/role/profile/ProfilePart.h"

/// Who the player is. On one's own profile it is edited here; it changes when the server has answered.
class ProfileIdentity final : public ProfilePage {
public:
    void RefreshPlayerIcon();

private:
    void Initialize() override;

    void StopRenameHint();
    void SubmitRename(const std::string& name);
    void Rename(const std::string& name);
    void OnClickChangeIcon();
    void OnPressUserHead(bool pressed);
    void OnClickFriend();
    void OpenGuildCard();
};

/// Chooses one's head and its frame.
class ProfileIconChooser final : public RoleBox {
public:
    void Refresh() override;

private:
    void OnShow() override;
    void OnHide() override;

    void ShowSelectIcon();
    void SubmitChangeIcon(std::string_view icon);
    void ClickedHeadFrame(int frame);

    // The phone's picker
    void OnClickLocalIcon();
    void OnImageLoad();
    static void OnImageSelect(const std::string& path);
    static void OnVideoSelect(const std::string& path);
    static void OnError(const std::string& message);
    static void OnCancel(const std::string&);

    std::vector<std::pair<std::string_view, Callback<const std::string&>>> _pickerListeners;
};
