/*
 * Shows the three doors of the guild's combat page and decides what a click on each leads to.
 * Refresh redraws them from the shared managers on each second's tick, so plates and countdowns
 * follow the clock without state of their own. The boss opens directly, the guild war first asks
 * the server for its group, and the city war may first need the player's teams. In that last case
 * EnterCityWar sets _awaitsTeams, and EventOpenGVG enters the scene once the teams arrive.
 */
#include "screens/guild/club/GuildCombatPage.h"

#include "app/GuildScenes.h"
#include "core/events/Guild.h"
#include "features/UnLockType.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/missions/Unlocking.h"
#include "net/ActionParam.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/GuildWarRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/guild/club/GuildParts.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "settings/PlayerSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/guild/GuildBossTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/text/TimeText.h"

namespace {

using WarStatus = GuildWarManager::BattleStatus;

/// Of the plates in a door's "FR_State" the named one shows, or none.
void ShowDoorState(View door, std::string_view name)
{
    // Each plate is set on every call, so the former one goes dark by itself. An empty name
    // matches no named plate and hides them.
    const Node& states = door["FR_State"].GetNode();
    for (size_t i = 0; i < states.ChildCount(); ++i) {
        states.Child(i)->SetActive(states.Child(i)->Name() == name);
    }
}

// While enrolling, an award still to be collected comes before the enrolment plates. After that
// the guild's own enrolment is tested before the player's: FR_SignInAll means that the guild isn't
// enrolled, FR_SignIn that only the player is missing.
std::string_view GuildWarState(const GuildWarManager& war)
{
    switch (war.battleType) {
    case WarStatus::Enrolling:
        if (war.guildWarGetAward.guildBattleJewels > 0) {
            return "FR_Reward";
        }
        if (!war.CheckGuildIsApply(MyGuild::Id())) {
            return "FR_SignInAll";
        }
        return war.CheckMyIsApply() ? "FR_SignFinish" : "FR_SignIn";
    case WarStatus::Preparing:
        return "FR_Wait";
    case WarStatus::Fighting:
        return "FR_Battle";
    // In other phases the empty name leaves the door without a plate.
    default:
        return {};
    }
}

/// How many must still enrol, in a guild that is large enough.
std::string GuildWarTip(const GuildWarManager& war)
{
    constexpr int kFewest = GuildWarManager::kFewestEnrolled;
    const int enrolled = war.GetMyGuildApplyCount();
    // The hint shows only during enrolment and vanishes as soon as kFewest is reached. An empty
    // string makes the caller hide the label.
    return war.battleType == WarStatus::Enrolling && !war.HasTooFewMembers() && enrolled < kFewest
        ? Kit::Words("至少需要有[ff0000]{0}/{1}[-]名成员报名才能参战", enrolled, kFewest)
        : "";
}

// What the door shows at a given time: state names a plate under FR_State, and caption takes the
// time left until end as its {0}.
struct CityWarHour {
    const char* state;
    const char* caption;
    DateTime end;
};

CityWarHour CityWarHourAt(DateTime now)
{
    constexpr int kOpens = 10, kDecisive = 21, kCloses = 22;
    const int hour = now.Hour();
    if (hour < kOpens || hour >= kCloses) {
        // Sunday 23:00 and Monday 09:00 both shift to Sunday and show FR_Close, while Sunday 09:00
        // shifts to Saturday 23:00 and shows FR_Wait.
        const DayOfWeek evening = now.AddHours(-kOpens).DayOfWeek(); // the night belongs to the day before
        // Before 10:00 the war opens later the same day, from 22:00 on it opens the next day. At
        // 23:00 that leaves 11 hours, at 09:00 one hour.
        return { evening == DayOfWeek::Sunday ? "FR_Close" : "FR_Wait", "[ffd800]距离开战还有：[-]{0}",
            now.Date().AddDays(hour < kOpens ? 0 : 1).AddHours(kOpens) };
    }
    // Here the hour lies between 10 and 21: up to 20 the countdown runs to 21:00, and in hour 21
    // it runs to 22:00.
    return hour < kDecisive
        ? CityWarHour { "FR_Open", "[ffd800]距离决战时刻还有：[-]{0}", now.Date().AddHours(kDecisive) }
        : CityWarHour { "FR_MultiScore", "[ffd800]距离休战期还有：[-]{0}", now.Date().AddHours(kCloses) };
}

}

void GuildCombatPage::Initialize()
{
    Ui("BT_Mode_1").Click([] { OpenScreen(UIID_UnionMonster); });
    Ui("BT_Mode_2").Click([this] {
        // The click sends a request first, because OnOpenGuildBattle decides by IsLeftOut, which
        // has to reflect the server's answer.
        Send([this] { NetManager::RequestGuildWarGroup({ this, [this] { OnOpenGuildBattle(); } }); });
    });
    Ui("BT_Mode_3").Click([this] { EnterCityWar(); });
}

void GuildCombatPage::OnShow()
{
    // A wait left over from an earlier showing is dropped, so that a late team update doesn't pull
    // the player into the city war.
    _awaitsTeams = false;
    RefreshOn({ EID_SecondTicking });
    Listen(EID_GVGMyTeamUpdate, EventCallBack::Of<&GuildCombatPage::EventOpenGVG>(this));
    // The request to go on to the boss is used up here, so it works once. Its value is captured
    // because the global is already cleared when the answer comes.
    const bool toBoss = std::exchange(GameConfige::toOpenGuildBossBattle, false);
    NetManager::RequestBossBattleInfo(MyGuild::Id(), { this, [this, toBoss] {
                                                          Refresh();
                                                          if (toBoss) {
                                                              OpenScreen(UIID_UnionMonster);
                                                          }
                                                      } });
}

void GuildCombatPage::Refresh()
{
    ShowBoss();
    ShowGuildWarStateUI();
    UpdateGVGUI();
}

void GuildCombatPage::ShowBoss()
{
    constexpr int kProgress = 20653;
    const auto guild = MyGuild::Get();
    const auto boss = TableGuildBoss::Instance().GetData(static_cast<uint32_t>(guild->CurBossStageID));
    // The door is open, and has its dot, as long as today's battle count is 0.
    const bool open = guild->todayBossStageBattleCounts == 0;
    const View door = Ui("BT_Mode_1").Dot(open);
    ShowDoorState(door, open ? "FR_Open" : "FR_Close");
    // The label's visibility doubles as the null check: without a table row for the stage it is
    // hidden, and boss isn't dereferenced.
    if (door["LB_Progress"].Show(bool(boss)).Shown()) {
        door["SP_Boss"].Picture(boss->BossIcon);
        door["LB_Progress"].Text(Kit::Words(
            kProgress, guild->CurBossStageID, GuildLook::Percent(guild->CurBossHp, static_cast<double>(boss->BaseHp))));
    }
}

void GuildCombatPage::ShowGuildWarStateUI()
{
    // Indexed by battleType, where 0 means no countdown. A phase outside the table also gets 0,
    // including a negative one, which becomes a huge index in the cast.
    constexpr int kCountdowns[] = { 0, 450531, 0, 450532, 450533 }; // by phase
    constexpr int kAttacksLeft = 450530;
    const GuildWarManager& war = GuildWarManager::Instance();
    const View door = Ui("BT_Mode_2").Dot(war.RefreshGuildWarNotice());
    const auto phase = static_cast<size_t>(war.battleType);
    const int countdown = phase < std::size(kCountdowns) ? kCountdowns[phase] : 0;
    ShowDoorState(door, GuildWarState(war));
    const bool enrolled = war.GetMyJoinWar();
    // Me() is read only for a player who has joined; the others see 0 of 0 attacks.
    door["FR_Battle/LB_Open"].Text(
        Kit::Words(kAttacksLeft, enrolled ? war.Me()->fightNum : 0, enrolled ? GameDefines::guildWarMaxFightNum : 0));
    door["LB_Time"].Text(
        countdown == 0 ? "" : Kit::Words(countdown, Util::GetTime07Simple03(war.GetRemainTime(war.battleType))));
    const std::string tip = GuildWarTip(war);
    door["LB_Tip"].Show(!tip.empty()).Text(tip);
}

void GuildCombatPage::UpdateGVGUI()
{
    const View door = Ui("BT_Mode_3");
    const DateTime now = Util::GetCurrentDateTime();
    const bool ofLevel = Util::IsUnlockFunction(UnLockType::GVG);
    // Two locks apply, the player's level and the server's opening time. If both hold, the text
    // below names the level, since that is what the player can work on.
    const bool locked = !ofLevel || GVGManager::Instance().GetUnlockTime() > now;
    door.Dot(!locked && GVGManager::Instance().Notice());
    if (locked) {
        const auto rule = TableUnlockLevel::Instance().GetData(UnLockType::GVG);
        ShowDoorState(door, "FR_Locked");
        door["LB_Time"].Text(ofLevel ? Kit::Words("服务器开服[ffd800]第{0}天[-]解锁", GameDefines::GVGUnlockDay)
                                     : Kit::Words("玩家等级达到[ffd800]{0}级[-]解锁", rule ? rule->unlockParam : 0));
        // A locked door stops here, so the hours of the war don't overwrite its plate and text.
        return;
    }
    const CityWarHour hour = CityWarHourAt(now);
    ShowDoorState(door, hour.state);
    door["LB_Time"].Text(Kit::Words(hour.caption, Util::GetTime07Simple03(ToInt((hour.end - now).TotalSeconds()))));
}

void GuildCombatPage::OnOpenGuildBattle()
{
    constexpr int kLeftOut = 450500;
    // Evaluated after the group request has been answered. A guild that is left out gets a message
    // instead of the battle scene.
    if (GuildWarManager::Instance().IsLeftOut()) {
        Kit::Say(Kit::Words(kLeftOut));
    } else {
        MakePtr<GuildBattleScene>()->Load();
    }
}

void GuildCombatPage::EnterCityWar()
{
    if (!Util::IsUnlockFunctionAndTips(UnLockType::GVG, false)) {
        return;
    }
    // Reported once the level check has passed, so it also counts clicks that end in the waiting
    // message below.
    QoDataAnalyticsManager::Instance().OnTAEvent("gvg_enter", {});
    GVGManager& war = GVGManager::Instance();
    if (const TimeSpan wait = war.GetUnlockTime() - Util::GetCurrentDateTime(); wait > TimeSpan()) {
        Kit::Say(Kit::Words("{0}后可加入varo的新赛季", Util::GetTime07Simple02(ToInt(wait.TotalSeconds()))));
    } else if (war.myTeamInfoDic.Empty()) {
        // The scene isn't loaded without teams. The flag is set before the request goes out, so
        // the answer finds it ready, and EventOpenGVG then does the loading.
        _awaitsTeams = true;
        Send([] { NetManager::RequestGVGTeamChange(0, "", "", ""); });
    } else {
        MakePtr<GVGModeScene>()->Load();
    }
}

void GuildCombatPage::EventOpenGVG(Maybe<EventParam> param)
{
    // The exchange stands last on purpose: an event without team data or with a syncType of 1 or
    // more leaves the flag set, and the wait goes on. The event that fits clears it, so later team
    // updates don't load the scene again.
    if (const auto teams = param.As<EventGVGTeamParam>();
        teams && teams->syncType < 1 && std::exchange(_awaitsTeams, false)) {
        MakePtr<GVGModeScene>()->Load();
    }
}
