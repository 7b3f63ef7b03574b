/*
 * Picks the boss's name and health by game type and keeps the health bar and damage label up to
 * date. Open reads the starting values, stores name and full health, and then draws, since
 * ShowHealth needs both. After that, health events go through ShowHealth to ShowShare. The world
 * boss differs: its events set a rate, and each frame moves the bar a little closer to it.
 */
#include "screens/battle/displays/BossBar.h"

#include "battle/BattleEvents.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "core/events/Battle.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerGuild.h"
#include "engine/object/Clock.h"
#include "engine/widget/Edge.h"
#include "settings/GameConfige.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/modes/WorldBossTables.h"
#include "ui/framework/UIHelp.h"
#include "util/Progress.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

constexpr float kSlide = 0.5f; // seconds

/// How wide the bar's picture is; empty, its two ends are left.
float WidthAt(float share)
{
    // An empty bar is 24 wide, a half full one 0.5 * 706 + 24 = 377 and a full one 730. A share
    // above 1 stays at 730.
    constexpr float kEnds = 24, kGrowth = 706;
    return std::min(share, 1.f) * kGrowth + kEnds;
}

struct ShownBoss {
    std::string name;
    float fullHp = 0;
    float hp = 0;
};

ShownBoss BossOfBattle()
{
    if (GameConfige::_gameType == GameType::P2VE) {
        const auto row = P2VEBattleManager::Instance().BattleStageData();
        const float hp = row ? static_cast<float>(row->bossHp) : 0;
        return { row ? Util::GetLanguageStr(row->bossNameID) : "", hp, hp };
    }
    if (GameConfige::_gameType == GameType::World_Boss) {
        const auto row = WorldBossBattleManager::Instance().stageData;
        // Both health values stay 0 here, because the world boss's bar is drawn from a rate and
        // not from hit points.
        return { row ? Util::FixedText(row->Name) : "" };
    }
    const auto& guild = PlayerGuild::Instance().myGuildData;
    const auto row = guild ? TableGuildBoss::Instance()[static_cast<uint32_t>(guild->CurBossStageID)] : nullptr;
    // Health starts from the guild's current value, so with a BaseHp of 1000 and 400 left the bar
    // opens at 40%. Without guild or row, name and health are empty.
    return row ? ShownBoss { Util::FixedText(row->BossName), static_cast<float>(row->BaseHp), guild->CurBossHp }
               : ShownBoss();
}

}

bool BossBar::HasBoss()
{
    const GameType type = GameConfige::_gameType;
    return type == GameType::Stage_Boss || type == GameType::P2VE || type == GameType::World_Boss;
}

void BossBar::Open()
{
    tBossParent = Child("an_top/FR_Monster");
    tBossDamage = Child("an_b/FR_Damage");
    tBossParent->SetActive(HasBoss());
    tBossDamage->SetActive(HasBoss() && GameConfige::_gameType != GameType::P2VE);
    if (!HasBoss()) {
        return;
    }
    MakeRoom();
    const ShownBoss boss = BossOfBattle();
    _name = boss.name;
    BossInitHp = boss.fullHp;
    ShowHealth(boss.hp);
    Listen<&BossBar::EventBossHpChanged>(EID_BossHpChanged);
    if (GameConfige::_gameType == GameType::World_Boss) {
        Listen<&BossBar::EventChangeWorldBossRate>(EID_ChangeWorldBossRate);
        // Called once by hand, so the bar slides from its initial 1 to the present rate without
        // waiting for an event.
        EventChangeWorldBossRate();
    }
}

/// Where other fights have their messages, the bar lies, and what the boss says.
void BossBar::MakeRoom()
{
    constexpr std::pair<std::string_view, Vec2> kPlaces[]
        = { { "an_center/Prop", { 360, 80 } }, { "an_b/ModeTip", { -245, 58 } } };
    for (const auto& [message, place] : kPlaces) {
        Node& node = Child(message);
        node.Get<Edge>()->SetEnabled(false);
        node.SetPosition(place);
    }
}

void BossBar::EventBossHpChanged(Maybe<EventParam> param) { ShowHealth(param.As<Event_BossHpChanged>()->curHp); }

void BossBar::ShowHealth(float curHp)
{
    constexpr int kBeaten = 20652; // language text
    // A stage boss counts as beaten at 1 health or less, and is then shown with 0.
    const bool beaten = GameConfige::_gameType == GameType::Stage_Boss && curHp <= 1;
    const bool world = GameConfige::_gameType == GameType::World_Boss;
    const Maybe<GameManager> battle = GameManager::Instance();
    const float done = world ? WorldBossBattleManager::Instance().SumDamage : battle ? battle->Tally().BossDamage() : 0;
    UIHelp::UpdateLabelText(tBossParent.Get(), "LB_BossName", _name + (beaten ? Util::GetLanguageStr(kBeaten) : ""));
    UIHelp::UpdateLabelText(tBossDamage.Get(), "LB_Damage", Format("{0:0}", std::floor(done)));
    if (!world) {
        const float hp = beaten ? 0 : std::max(0.f, curHp);
        // Health is rounded up, so 0.3 left reads as 1 and not as 0. A full health of 0 gives
        // share 0 instead of a division by zero.
        ShowShare(BossInitHp > 0 ? hp / BossInitHp : 0, Format("{0:0}/{1:0}", std::ceil(hp), BossInitHp));
    }
}

void BossBar::ShowShare(float share, std::string_view amount)
{
    UIHelp::UpdateSpriteWidth(tBossParent.Get(), "FR_HPBar/SP_Value", ToInt(WidthAt(share)));
    UIHelp::UpdateLabelText(tBossParent.Get(), "FR_HPBar/LB_CurrentHP", amount);
    UIHelp::UpdateLabelText(tBossParent.Get(), "FR_HPBar/LB_Prescent", Format("{0:0.00%}", share));
}

void BossBar::EventChangeWorldBossRate()
{
    curWorldBossHpRate = Util::GetWorldBossCurHpRate();
    worldBossHpChangeTimer = kSlide;
}

void BossBar::UpdateWorldBossHpLabel()
{
    if (worldBossHpChangeTimer <= 0) {
        return;
    }
    worldBossHpChangeTimer = std::max(0.f, worldBossHpChangeTimer - Clock::Delta());
    // The timer runs down, so the weight of the old rate falls from 1 to 0: with 0.25 s left the
    // bar stands halfway between both rates.
    ShowShare(std::lerp(curWorldBossHpRate, lastWorldBossHpRate, worldBossHpChangeTimer / kSlide), "");
    // The comparison with 0 is exact because max stops the timer there. The reached rate becomes
    // the start of the next slide.
    if (worldBossHpChangeTimer == 0) {
        lastWorldBossHpRate = curWorldBossHpRate;
    }
}
