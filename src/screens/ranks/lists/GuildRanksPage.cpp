/*
 * Lists guilds either by power or by their progress against the boss, with the player's own guild
 * in a row apart. The chosen order is kept in `UI_Rank::curGuildRankType`, outside the page, and
 * is read again by the list and by each row. A tab stores it, asks for guilds, draws those already
 * held and scrolls; a changed guild list redraws in the same order.
 */
#include "screens/ranks/lists/RankPages.h"

#include "core/events/Guild.h"
#include "core/player/PlayerGuild.h"
#include "screens/ranks/RankLook.h"
#include "screens/ranks/UI_Rank.h"
#include "screens/ranks/lists/RankRows.h"
#include "ui/kit/Kit.h"

namespace {

void ShowRankedGuild(View row, const RankLook::Guild& guild, int place)
{
    constexpr int kBossLeft = 20655; // language text
    // Rounded to tenths of a percent in whole numbers: 0.4567 of the life left gives 457, printed
    // as 45.7%.
    const int tenths = ToInt(RankLook::BossLifeLeft(guild) * 1000 + 0.5f);
    const std::string value = UI_Rank::curGuildRankType == RankLook::kGuildsByPower
        ? ToText(guild.power)
        : Kit::Words(kBossLeft, guild.bossStageID, Format("{0}.{1}%", tenths / 10, tenths % 10));
    Kit::ShowRank(row, { place, {}, guild.name, RankRows::LevelAnd(guild.level, ""), value });
    const auto& mine = PlayerGuild::Instance().myGuildData;
    // Marks the player's own guild in the long list as well as in its separate row. Without a
    // guild no row is marked.
    row.Tint(mine && mine->id == guild.id ? "honey-light" : "paper-light");
    row["FR_Head"].Hide();
    row["SP_Medal"].Picture(RankLook::MedalOf(guild));
    // The guild is captured by value, because the tap comes long after the caller's list is gone.
    row.Click([guild] { RankLook::OpenGuildCard(guild); });
}

}

void GuildRanksPage::Initialize()
{
    const View buttons = Ui("left_buttons");
    Tabs& lists = Tabs::On(Ui("Ranks"));
    lists.Add(buttons["1"], [this] { ClickGuildRankExp(); });
    lists.Add(buttons["2"], [this] { ClickGuildBossRank(); });
    lists.BeginAnewOnTap();
    // These two buttons are not added as tabs, so a tap only says that they are not open yet
    // (暂未开放) and leaves the list alone.
    for (const char* toCome : { "3", "4" }) {
        buttons[toCome].Click([] { Kit::Say(Kit::Words("暂未开放！")); });
    }
}

void GuildRanksPage::OnShow() { RefreshOn({ EID_GuildListChanged }); }

/// The tab opens on the list by power.
void GuildRanksPage::OnClickGuildRank() { Tabs::On(Ui("Ranks")).Select(0); }

void GuildRanksPage::ClickGuildRankExp() { Choose(RankLook::kGuildsByPower); }

void GuildRanksPage::ClickGuildBossRank() { Choose(RankLook::kGuildsByBoss); }

void GuildRanksPage::Choose(int type)
{
    // Stored before the redraw, which takes its heading, order and values from it.
    UI_Rank::curGuildRankType = type;
    RankLook::AskForGuilds(type, _guilds);
    UpdateGuildRank();
    Kit::ScrollTo(Ui("Ranks"));
}

void GuildRanksPage::UpdateGuildRank()
{
    constexpr int kByPower = 20621, kByBoss = 20654; // language texts
    const bool byPower = UI_Rank::curGuildRankType == RankLook::kGuildsByPower;
    Ui("Label_Des").Text(Kit::Words(byPower ? kByPower : kByBoss));
    std::vector<RankLook::Guild> guilds = RankLook::ListedGuilds();
    // Sorted before `OwnGuildAmong` looks for the own place, and that lookup comes before the list
    // is moved away below. Guilds that compare equal keep the order in which they were listed.
    std::ranges::stable_sort(guilds, byPower ? RankLook::sortByGuildPower : RankLook::sortByGuildBossHp);
    if (auto own = RankLook::OwnGuildAmong(guilds); Ui("FR_MyRank").Show(own.has_value()).Shown()) {
        if (own->second == 0) { // unlisted, it tells its experience
            own->first.power = PlayerGuild::Instance().myGuildData->exp;
        }
        ShowRankedGuild(Ui("FR_MyRank"), own->first, own->second);
    }
    Kit::FillLong(Ui("Ranks"), std::move(guilds),
        [](View row, const RankLook::Guild& guild, int index) { ShowRankedGuild(row, guild, index + 1); });
}
