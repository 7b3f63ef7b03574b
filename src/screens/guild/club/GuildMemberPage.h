#pragma once

#include "core/player/PlayerGuild.h"
#include "screens/guild/club/GuildParts.h"

/// The guild's card and its members.
class GuildMemberPage final : public Page {
    enum SortType { kByContribution, kByGrade, kByPower, kByLevel, kSortTypes };

    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ShowCard();
    void RefreshApplyUI();
    void OnClickChangeSort();
    void SortMembers();
    void SetMemberValue(View row, const PlayerGuild::GuildMemberData& member) const;
    void Pick(int userId);

    void CommitNotice(const std::string& typed);
    void SubmitRename(const std::string& typed);
    void AskToRename(const std::string& name);
    /// Asks whether to leave the guild.
    void OnClickLevel();

    int memberSortType = kByContribution;
    RequestGuard _members;
};

/// What can be done with a member: look at him, appoint him, remove him.
class GuildMemberBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildMemberBox";
    int CurSelectPlayerID = 0;

private:
    void Initialize() override;
    void Refresh() override;
    void OnClickSetMemberPosition();
    void OnClickRemoveMember();
};

class GuildPositionBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildPositionBox";
    int CurSelectPlayerID = 0;

private:
    void Refresh() override;
    void Choose(int position);
};
