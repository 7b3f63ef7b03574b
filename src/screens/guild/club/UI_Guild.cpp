/*
 * Holds the guild's pages together: it picks the first tab, keeps the red dots current and reacts
 * when the guild changes. Opening requests the data behind several dots, and the events that
 * follow, as well as a tick each second, redraw them. The tick also turns refresh flags set on
 * PlayerGuild into requests. A change of the guild either celebrates a higher level or, when the
 * player has no guild any more, closes the screen.
 */
#include "screens/guild/club/UI_Guild.h"

#include "app/GuildScenes.h"
#include "core/events/Guild.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerUnits.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildSkillManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/guild/club/GuildNotices.h"
#include "net/requests/GuildRequests.h"
#include "screens/guild/club/GuildCombatPage.h"
#include "screens/guild/club/GuildGifts.h"
#include "screens/guild/club/GuildMemberPage.h"
#include "screens/guild/club/GuildSkillPage.h"
#include "screens/guild/club/GuildWishPage.h"
#include "screens/guild/club/GuildWorkPages.h"
#include "settings/GameConfige.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"

namespace {

/// 0 for a guild that was just joined: its level comes later, together with its power.
int ToldLevel() { return MyGuild::Get()->power > 0 ? MyGuild::Get()->level : 0; }

}

void UI_Guild::Initialize()
{
    // The pages must be added in the order of the Tab enum, since Select passes its value on as
    // the position.
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.Add<GuildMemberPage>(Ui("BT_Member"), "GuildMemberPage");
    tabs.Add<GuildWishPage>(Ui("BT_Pray"), "GuildWishPage");
    tabs.Add<GuildBuildPage>(Ui("BT_Build"), "GuildBuildPage");
    tabs.Add<GuildTaskPage>(Ui("BT_Quest"), "GuildTaskPage");
    tabs.Add<GuildCombatPage>(Ui("BT_Battle"), "GuildCombatPage");
    tabs.Add<GuildShopPage>(Ui("BT_Shop"), "GuildShopPage");
    tabs.Add<GuildSkillPage>(Ui("BT_Skill"), "GuildSkillPage");
    tabs.BeginAnewOnTap();
}

void UI_Guild::Select(Tab tab) { Tabs::On(Ui("FR_Pages")).Select(tab); }

void UI_Guild::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    const auto wish = param.As<OpenGuildParam>();
    // Coming back from a battle outranks the tab that was asked for. The battle tag is cleared as
    // it is read, so it works for one opening; the boss flag is just read here.
    if (GameConfige::toOpenGuildBossBattle || std::exchange(GameConfige::toOpenGuildBattleTag, false)) {
        Select(kCombat);
    } else {
        // Types count from 1: 1 opens the members and 6 the shop. Anything outside 1 to 6, or no
        // parameter, opens the members.
        Select(wish && wish->type >= 1 && wish->type <= kShop + 1 ? static_cast<Tab>(wish->type - 1) : kMembers);
    }
    NetManager::RequestGuildBuildData(MyGuild::Id());
    NetManager::RequestGuildTaskData(MyGuild::Id());
    NetManager::RequestGuildGiftList(MyGuild::Id());
    RequestCityWar();

    // Lets new gifts pop up once more for this opening.
    _isCheck = false;
    // Taken before listening starts, so a level gained while the screen was closed isn't
    // celebrated as new.
    _knownLevel = ToldLevel();
    Listen<&UI_Guild::SecoundTick>(EID_SecondTicking);
    Listen<&UI_Guild::RefreshMembers>(EID_GuildInfoChanged);
    RefreshOn({ EID_GuildBuildDataUpdated, EID_GuildTaskDataUpdated, EID_GuildPrayListUpdated, EID_UpdateGuildSkill });
    Screen::OnPanelOpen(param);
}

void UI_Guild::OnPanelClose()
{
    Screen::OnPanelClose();
    GuildPopUp::HideAll(*this);
    PlayerUnits::Instance().SendFormationToServer(true);
}

void UI_Guild::Refresh()
{
    // Needs a guild; the callers that can run without one test for it first.
    const auto guild = MyGuild::Get();
    Ui("FR_Buttons/BT_Pray").Dot(GuildWishPage::Notice());
    Ui("BT_Build").Dot(!guild->PlayerBuildGuildToday);
    Ui("BT_Quest").Dot(Util::IsGuildTaskRed());
    Ui("BT_Skill").Dot(GuildSkillManager::Instance().IsCanMoneyStudy());
    Ui("BT_Battle")
        .Dot(guild->todayBossStageBattleCounts == 0 || GuildWarManager::Instance().RefreshGuildWarNotice()
            || GVGManager::Instance().Notice());
}

void UI_Guild::SecoundTick()
{
    PlayerGuild& player = PlayerGuild::Instance();
    // Leaves the flags set while there is no guild, as the requests need its ID.
    if (!MyGuild::Exists()) {
        return;
    }
    // Reading clears the flag, so one request goes out for each time it was raised instead of one
    // per second.
    if (std::exchange(player.NeedRefreshGuildInfo, false)) {
        NetManager::RequsetGuildMemberInfo(MyGuild::Id());
    }
    if (std::exchange(player.NeedRefreshApplyList, false)) {
        NetManager::RequsetGuildApplyListSimple(MyGuild::Id());
    }
    Refresh();
}

void UI_Guild::ShowNewGifts()
{
    // The mark is set even when there is no news, so gifts that arrive later during the same
    // opening don't interrupt the player.
    if (!std::exchange(_isCheck, true) && GuildGiftBox::HasNews()) {
        GuildPopUp::Of<GuildGiftBox>(*this).Show();
    }
}

void UI_Guild::RefreshMembers()
{
    constexpr float kAfterRewards = 1.5f; // seconds
    if (MyGuild::Exists()) {
        const int level = ToldLevel();
        // A step from 0 to 5 is the server telling the level for the first time and stays silent;
        // 5 to 6 is celebrated. A lower level is just remembered.
        if (const int before = std::exchange(_knownLevel, level); before > 0 && level > before) {
            StartRoutine(DelayShowLevel(kAfterRewards, before, level));
        }
        Refresh();
        return;
    }
    Close();
    NetManager::RequestGuildRank(1);
    // The guild list asks again only when this time is old enough, so the ranking requested here
    // isn't requested twice.
    PlayerGuild::Instance().lastRefreshWorldGuildListDateTime = Util::GetCurrentDateTime();
}

Routine UI_Guild::DelayShowLevel(float time, int lastLevel, int newLevel)
{
    constexpr int kGuildLevel = 9;
    // The routine is static and holds plain numbers, so nothing of the screen is needed after the
    // wait.
    co_await Seconds(time);
    const auto show = MakePtr<LevelUpOpenParam>();
    show->showType = kGuildLevel;
    show->grade_before = lastLevel;
    show->grade_after = newLevel;
    OpenScreen(UIID_LevelUp, show);
}
