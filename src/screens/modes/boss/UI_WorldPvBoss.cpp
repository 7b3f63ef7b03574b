/*
 * Drives the world boss screen: the boss with his life bar, skills and leader's bonus, the players
 * around him and the ways to the ranking and award boxes. Opening settles whether several servers
 * share this boss, and that answer decides the title, the crowds and how names are listed. After
 * that, a tick each second updates life, times and the start button, while events from the boss
 * data redraw the rest. Hiding or closing the screen saves the sweep setting.
 */
#include "screens/modes/UI_WorldPvBoss.h"

#include "core/events/Missions.h"
#include "core/events/Modes.h"
#include "core/events/Player.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "engine/effect/Animator.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "features/modes/boss/WorldBossData.h"
#include "features/social/Event_SimpleInfomation.h"
#include "net/ActionParam.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/modes/ModeScreen.h"
#include "screens/modes/boss/BossRanks.h"
#include "screens/modes/boss/UI_PvBoss_onlinePlayers.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameDefines.h"
#include "tables/modes/WorldBossTables.h"
#include "ui/bases/GradeBadge.h"
#include "ui/kit/Kit.h"
#include "util/LogManager.h"
#include "util/Progress.h"
#include "util/Random.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/room/UnitPower.h"
#include "util/text/TimeText.h"

// Adds the component on first use and finds the same one afterwards, so its pool of figures lasts
// between openings.
static UI_PvBoss_onlinePlayers& CrowdOn(View group) { return group.GetNode().GetOrAdd<UI_PvBoss_onlinePlayers>(); }

void UI_WorldPvBoss::Initialize()
{
    constexpr int kNoLeader = 530528;
    constexpr float kBarSpeed = 0.02f;
    ModeScreen::Bind(*this, Ui("BT_Back"), Ui("BT_Help"), EIntroDes::WorldPvBoss);
    Ui("BT_Room").Click([] { OpenScreen(UIID_MyRoomNew); });
    // _isOtherBoss is read at the click, as it isn't settled until the screen opens.
    Ui("BT_Rank").Click([this] { Kit::PageOf<BossRankBox>(Ui("FR_PopUp"), "WorldBossRanks").StartRank(_isOtherBoss); });
    Ui("BT_Award").Click([this] {
        Kit::PageOf<BossAwardBox>(Ui("FR_PopUp"), "WorldBossAwards").startAward(_isOtherBoss);
    });
    Ui("BT_MultiServerList").Click([this] { ShowServers(); });
    Ui("SP_EmptyRole").Click([] { Kit::Say(Kit::Words(kNoLeader)); });
    Ui("BT_Start").Click([this] { onClickStart(); });
    Ui("FR_Times/BT_Add").Click([this] { onClickBuy(); });
    Ui("BT_Skip").Click([this] { onClickSkip(); });
    // The bar must exist before OnPanelOpen, whose first UpdateTicks already starts it.
    _progressAnimation = ProgressAnimation(*Ui("FR_BossBlood/SP_Value").Get<Sprite>(), kBarSpeed);
}

void UI_WorldPvBoss::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    RefreshSkipSetting(); // closing saves it
    if (!IsShow()) {
        Close();
        return;
    }
    CheckOtherBattleState();
    Listen<&UI_WorldPvBoss::UpdateTicks>(EID_SecondTicking);
    Listen<&UI_WorldPvBoss::EventSimpleInfomation>(EID_SimpleInfomation);
    Listen<&UI_WorldPvBoss::RefreshSkipSetting>(EID_ResetSetting);
    Listen<&UI_WorldPvBoss::RefreshMyWorldBossData>(EID_RefreshMyWorldPvBossData);
    Listen<&UI_WorldPvBoss::ShowAchieveRedPoint>(EID_UpdateWorldPvBossAward);
    Listen<&UI_WorldPvBoss::ShowAchieveRedPoint>(EID_GetWorldPvBossAward);
    RefreshOn({ EID_UpdateWorldFirstData, EID_UpdateWorldPvBossPersonRank, EID_UpdateWorldPvBossClubRank });
    // The default time makes ShowBossHp treat its next call as the first one, so it draws without
    // a pause.
    _BloodCd = {};
    // Draws at once instead of leaving the screen stale until the first second has passed.
    UpdateTicks();
    RefreshGradeIcon(Ui(), ResID());
}

void UI_WorldPvBoss::OnShow()
{
    Screen::OnShow();
    Refresh();
}

// A click on skip changes just the local field, so leaving the screen is when the choice reaches
// the server.
void UI_WorldPvBoss::OnHide()
{
    Screen::OnHide();
    SaveSkip();
}

void UI_WorldPvBoss::OnPanelClose()
{
    Screen::OnPanelClose();
    SaveSkip();
}

void UI_WorldPvBoss::OnFrame()
{
    Screen::OnFrame();
    _progressAnimation.OnUpdate();
}

void UI_WorldPvBoss::Refresh()
{
    const WorldBossData& data = WorldBossData::Instance();
    // The rankings stay readable after the boss has left, as long as either has a line.
    Ui("FR_Left").Show(IsStart() || !data.PersonRankList.empty() || !data.ClubRankList.empty());
    ShowBossHurt();
    ShowAchieveRedPoint();
    UpdateEffect();
    UpdateStartTime();
}

void UI_WorldPvBoss::ShowBossHurt()
{
    constexpr int kBestDamage = 3303011;
    Ui("FR_Hurt").Show(IsStart()).Text(Kit::Words(kBestDamage, PlayerEvents::Instance().WorldPvBossHighHurt));
}

void UI_WorldPvBoss::ShowAchieveRedPoint() { Ui("BT_Rank").Dot(HasAchievementRedPoint()); }

void UI_WorldPvBoss::RefreshMyWorldBossData()
{
    ShowBossHurt();
    UpdateStartTime();
    // Restarts the pause that ShowBossHp measures from this time.
    _BloodCd = Util::GetCurrentDateTime(); // the bar rests a while
}

/// An opening keeps the look of the day on which it began.
void UI_WorldPvBoss::CheckOtherBattleState()
{
    constexpr int kTitle = 3318473, kSharedTitle = 3319168;
    constexpr Vec2 kMiddle { 0, 0 }, kAside { -110, 0 }; // he makes room for those of the other servers
    // Set before the rest, as the short ranks here and ShowPlayers later depend on it.
    _isOtherBoss = OtherWorldBossIsHere();
    Ui("LB_Title").Text(Kit::Words(_isOtherBoss ? kSharedTitle : kTitle));
    Ui("FR_Effect").Show(!_isOtherBoss);
    Ui("BT_MultiServerList").Show(_isOtherBoss);
    Ui("FR_Dwon").GetNode().SetPosition(_isOtherBoss ? kAside : kMiddle);
    Kit::PageOf<BossShortRanks>(Ui(), "FR_Left").Open(_isOtherBoss);
    // All three crowds get their figures, hidden ones too, since ShowPlayers addresses the right
    // one in either case.
    CrowdOn(Ui("FR_Player").Show(!_isOtherBoss)).CreatePlayers();
    CrowdOn(Ui("FR_PlayerLeft").Show(_isOtherBoss)).CreatePlayers();
    CrowdOn(Ui("FR_PlayerRight").Show(_isOtherBoss)).CreatePlayers();
    // Asked for after the crowds are made: with an empty pool the reply would show nobody.
    NetManager::requestWorldPvBossPlayerInfo({ this, [this](Ptr<ActionResult> reply) { ShowPlayers(*reply); } });
}

void UI_WorldPvBoss::ShowPlayers(const ActionResult& reply)
{
    std::vector<PVBossOnlinePlayerInfo> own, others;
    for (const ActionResult& each : reply.GetList("arr")) {
        // When servers share the boss, players of this server stand left and the rest right: with
        // BlockId 3, one from server 5 goes right. Otherwise all count as own.
        const bool foreign = _isOtherBoss && each.Get<int>("serverId") != GameDefines::BlockId;
        (foreign ? others : own)
            .push_back({ each.Get<int>("UserId"), each.Get<std::string>("PlayerName"),
                each.Get<std::string>("ClubName"), each.Get<int>("clothesId"), each.Get<int>("titleId") });
    }
    CrowdOn(Ui(_isOtherBoss ? "FR_PlayerLeft" : "FR_Player")).ShowPlayers(own, true);
    // For an unshared boss this list is empty, which hides the figures on the right.
    CrowdOn(Ui("FR_PlayerRight")).ShowPlayers(others, false);
}

void UI_WorldPvBoss::UpdateTicks()
{
    ShowBossHp();
    Ui("FR_Time").Show(IsStart()).Text(Util::GetTimestr(GetEndTime()));
    ShowBossHurt();
    UpdateStartTime();
    // Stores the new id and compares the old one, so the boss is redrawn just when the week's id
    // changes. An id without a table row is thus logged once, not every second.
    if (const int id = WeekId(); std::exchange(weekId, id) != id) {
        ShowBossInfo(id);
    }
    WorldBossData::Instance().AskForNews();
}

/// His life follows the clock, in uneven steps, as if others were hitting him.
void UI_WorldPvBoss::ShowBossHp()
{
    constexpr int kLeastPause = 5, kMostPause = 9;
    const DateTime now = Util::GetCurrentDateTime();
    const bool here = IsStart();
    // The limit is drawn anew on each call, from 5 to 9 seconds. Below 5 the bar waits; after 6
    // seconds a draw of 5 or 6 lets it move and a higher one doesn't; from 9 on it moves. Before
    // the boss opens there is no pause, and the bar stands at full.
    if (here && (now - _BloodCd).TotalSeconds() < Util::RandomRange(kLeastPause, kMostPause + 1)) {
        return;
    }
    // The stored time is replaced and its old value tested in one step; a default value marks the
    // first drawing after an opening.
    const bool first = std::exchange(_BloodCd, now) == DateTime();
    const float rate = here ? Util::GetWorldBossCurHpRate() : 1;
    _progressAnimation.Start(rate, 0);
    if (first) {
        _progressAnimation.Stop();
    }
    // The rate is a fraction: 0.4567 reads "45.67%".
    Ui("FR_BossBlood").Text(Format("{0:N2}%", rate * 100));
    if (here) {
        Ui("FR_Dwon/FR_Body").Get<Animator>()->SetTrigger("Play");
    }
}

void UI_WorldPvBoss::ShowBossInfo(int id)
{
    const auto boss = TableWorldBossStage::Instance().GetData(static_cast<uint32_t>(id));
    if (!boss) {
        LogManager::LogError("TableWorldBossStage id没有：{0}", id);
        // Leaves the picture, name and skills of the previous boss in place.
        return;
    }
    Ui("SP_BossAvatar").Picture(boss->BossIcon);
    Ui("SP_Boss").Picture(boss->BossPicture);
    Ui("LB_BossName").Text(Kit::Words(boss->Name));
    struct Skill {
        std::string icon, name, text;
    };
    // Turns a fraction into a percentage with at most one decimal: 0.125 gives "12.5%". A table
    // row with too few values gives "0%" instead of reading past the end.
    const auto share
        = [](const Floats& values, size_t i) { return Format("{0:0.#}%", i < values.size() ? values[i] * 100 : 0); };
    // The first skill's text takes no values, the second's takes two, and the third's takes just
    // the second entry of its list.
    const std::vector<Skill> skills = { { boss->Skill1_Icon, boss->skillName_1, Kit::Words(boss->skillDes_1) },
        { boss->Skill2_Icon, boss->skillName_2,
            Kit::Words(boss->skillDes_2, share(boss->skillValue_2, 0), share(boss->skillValue_2, 1)) },
        { boss->Skill3_Icon, boss->skillName_3, Kit::Words(boss->skillDes_3, share(boss->skillValue_3, 1)) } };
    Kit::Fill(Ui("FR_Skills"), skills, [box = Ui("FR_SkillView")](View button, const Skill& skill) {
        button["SP_Icon"].Picture(skill.icon);
        button["LB_Skill"].Text(Kit::Words(skill.name));
        // Copies the skill, because `skills` is gone once this method returns.
        button.Click([box, skill] {
            box["LB_SkillName"].Text(Kit::Words(skill.name));
            box["LB_Detail"].Text(skill.text);
            Kit::Pop(box);
        });
    });
}

void UI_WorldPvBoss::UpdateEffect()
{
    constexpr int kLevel = 530523, kEffect = 530524;
    const PlayerEvents::WorldPvBossFirst& first = *PlayerEvents::Instance().FirstData;
    Ui("FR_Effect/FR_Empty").Show(first.leader < 1);
    if (const View panel = Ui("FR_Effect/FR_Leader"); panel.Show(first.leader > 0).Shown()) {
        // No goal may be found for the damage so far; level and bonus then read 0. A bonus of 0.15
        // reads "15.00%".
        const auto goal = Util::GetConfigByHurt();
        // The title is left out of the list, so it stays at its default of 0.
        UI_PvBoss_onlinePlayers::ShowPlayer(
            panel["PlayerPrefab"], { first.leader, first.leaderName, first.ClubName, first.currentClothesId }, true);
        panel["LB_level"].Text(Kit::Words(kLevel, goal ? goal->Id : 0u));
        panel["LB_effect"].Text(Kit::Words(kEffect, Format("{0:0.00}%", goal ? goal->BuffEffect * 100 : 0.f)));
    }
}

void UI_WorldPvBoss::ShowServers()
{
    const auto show = [this] {
        Kit::Pop(Ui("FR_MultiServerList"));
        Kit::Fill(Ui("Servers"), _serverNameList, [](View row, const std::string& name) { row.Literal(name); });
    };
    // Names are fetched once and kept; an empty reply leaves the list empty, so the next click
    // asks again.
    if (!_serverNameList.empty()) {
        show();
        return;
    }
    const auto keep = [this, show](Ptr<ActionResult> reply) {
        for (const ActionResult& server : reply->GetList("arr")) {
            _serverNameList.push_back(server.Get<std::string>("ServerName"));
        }
        show();
    };
    Send([&] { NetManager::requestWorldBossServer({ this, keep }); });
}

void UI_WorldPvBoss::EventSimpleInfomation(Maybe<EventParam> param)
{
    // Ignores an event of another kind or one without player data, so the tip always has something
    // to show.
    if (const auto card = param.As<Event_SimpleInfomation>(); card && card->info) {
        UI_Tips::Instance()->ShowPlayerSimpleInfomation(*card, nullptr);
    }
}
