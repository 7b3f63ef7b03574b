#pragma once

#include "core/player/PlayerGuild.h"
#include "features/guild/club/MyGuild.h"
#include "ui/kit/Page.h"

#include <optional>

/// A window over the guild's screens. "SP_Close" and the mask dismiss it.
class GuildPopUp : public Page {
public:
    /// The one of a layout, on the screen that `inside` belongs to. It isn't shown yet.
    template <class P> static P& Of(const Component& inside) { return Kit::PageOf<P>(HolderFor(inside), P::kLayout); }
    static void HideAll(const Component& inside);

protected:
    void Initialize() override;
    virtual void Dismiss() { Hide(); }

private:
    static View HolderFor(const Component& inside);
};

/// What the guild's pages share.
namespace GuildLook {

/// Whether the player's position has a right; if not, he is told.
bool May(int32_t DataGuildPosionPower::* right);
void SayNotAllowed();
/// What the player typed, unless it has markup or a `forbidden` sign or is wider than `widest`; then he is told.
std::optional<std::string> Checked(std::string_view typed, int widest, std::string_view forbidden = {});
/// Hands a guild's name on once it has passed the word filter and the same checks.
void CanUseName(const std::string& typed, const Callback<const std::string&>& use);
/// Brackets in a player's words become harmless within a text that has markup.
std::string Plain(std::string_view words);

/// A <GuildCrest>.
void ShowCrest(View crest);
/// A <GuildGrade>.
void ShowGrade(View grade, int score);
/// A <GuildWho>; `job` names the label of his position.
void ShowMember(View who, const PlayerGuild::GuildMemberData& member, std::string_view job = "LB_Job");
std::string Ago(DateTime time);
/// "85.3%"
std::string Percent(double part, double whole);

}
