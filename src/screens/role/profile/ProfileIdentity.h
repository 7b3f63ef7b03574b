#pragma once

#include "screens/role/profile/ProfilePart.h"

/// Who the player is. On one's own profile it is edited here; it changes when the server has answered.
class ProfileIdentity final : public ProfilePage {
public:
    void RefreshPlayerIcon();

private:
    void Initialize() override;

    void SubmitRename(const std::string& name);
    void Rename(const std::string& name);
    void OnClickFriend();
    void OpenGuildCard();
};

/// Chooses one's head and its frame.
class ProfileIconChooser final : public RoleBox {
public:
    void Refresh() override;

private:
    void OnClickLocalIcon();
    void Choose(std::string_view icon, int frame);
};
