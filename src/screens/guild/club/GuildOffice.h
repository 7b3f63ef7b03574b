#pragma once

#include "core/events/Guild.h"
#include "screens/guild/club/GuildParts.h"

// The windows in which officers run the guild.

class GuildApplicantBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildApplicantBox";
    static constexpr int kMost = 20;
    void OnClickApplyList();

private:
    void OnShow() override { RefreshOn({ EID_GuildDetailApplyListUpdated }); }
    void Refresh() override;
    void Decide(int userId, bool accept);
};

/// Titles and terms of joining. They are changed in a copy, and sent when the window is closed.
class GuildSettingsBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildSettingsBox";
    void OnClickGuildSetting();

private:
    void Initialize() override;
    void OnShow() override { RefreshOn({ EID_GuildInfoChanged }); }
    void Refresh() override;
    void Dismiss() override;
    void OnSubmitPositionName(int position, const std::string& typed);
    View TitleRow(int position) const;
    void RefreshApplyGradeUI();
    void OnClickToNextGrade() { SetTerms(tempMinApplyGrade + 1, tempAutoApprove > 0); }
    void OnClickToLastGrade() { SetTerms(tempMinApplyGrade - 1, tempAutoApprove > 0); }
    void SetTerms(int leastGrade, bool approves);
    void OnClickOpenChangeMedal();
    void FollowGuild();

    PlayerGuild::GuildData _known; // as the guild was last seen here
    std::vector<std::string> tempPosNameList;
    int tempMinApplyGrade = 1;
    int tempAutoApprove = 0;
};

class GuildMedalBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildMedalBox";

private:
    void Refresh() override;
    void Choose(int medalId, int neededLevel);
};

/// The guild's card for the chat, with a motto that this device keeps.
class GuildShareBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildShareBox";
    void OnClickOpenShare();

private:
    void Initialize() override;
    void OnChangeShareStr(const std::string& text);
    void OnClickShard();
};
