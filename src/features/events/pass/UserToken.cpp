/*
 * Reads the texts that say where a mission is played into screen ids, and finds the experience
 * that the next level needs. Names that match no screen are passed over.
 */
#include "features/events/pass/UserToken.h"

#include "features/guild/club/MyGuild.h"
#include "tables/events/TokenTables.h"
#include "util/Jumps.h"

namespace {

/// `UIID_Begin` for a name that no screen has.
EUIResID ScreenNamed(std::string_view name)
{
    constexpr std::string_view kPrefix = "UI_";
    EUIResID screen = UIID_Begin;
    if (name.size() > kPrefix.size()) {
        const std::string_view screenName = name.substr(kPrefix.size());
        if (!Util::TryConvertResID(Format("UIID_{0}", screenName), screen)) {
            Util::TryConvertResID(Format("UUID_{0}", screenName), screen); // some are called so
        }
    }
    return screen;
}

EUIResID ListUnlessInGuild(EUIResID screen)
{
    return screen == UIID_Guild && !MyGuild::Exists() ? UIID_GuildList : screen;
}

}

void UserTokenWeeklyMission::Skip(std::string_view text)
{
    SkipMode = { UIID_Begin, {} };
    for (const std::string& entry : Text::Split(text, ";", true)) {
        const std::vector<std::string> parts = Text::Split(entry, ",");
        const EUIResID screen = ScreenNamed(parts.front());
        // UIID_Begin means that nothing is chosen yet, so the first known screen is taken and
        // later ones must have a lower id.
        if (screen != UIID_Begin && (SkipMode.first == UIID_Begin || screen < SkipMode.first)) {
            SkipMode = { screen, { parts.begin() + 1, parts.end() } };
        }
    }
    // Swapped only after the choice, so that the ids compared are those of the text.
    SkipMode.first = ListUnlessInGuild(SkipMode.first);
}

void UserTokenUltimateMission::Skip(std::string_view text)
{
    // Without a comma, find gives npos and substr keeps the whole text.
    SkipMode = ListUnlessInGuild(ScreenNamed(text.substr(0, text.find(','))));
}

int UserToken::TokenUpgradeExp() const
{
    constexpr int kOutOfReach = 999'999'999;
    const auto next = TableTokenLevelReward::Instance().FindByLevel(TokenLevel + 1);
    return next ? next->ExpSum : kOutOfReach;
}
