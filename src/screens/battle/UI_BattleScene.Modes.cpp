#include "screens/battle/UI_BattleScene.h"
#include "battle/BattleEvents.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerData.h"
#include "features/modes/P2VEData.h"
#include "features/modes/TrialTowerManager.h"
#include "net/NetManager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/modes/TrialTables.h"
#include "tables/modes/WorldBossTables.h"
#include "tables/stages/StageLayoutTables.h"
#include "ui/framework/UIHelp.h"
#include "util/text/Language.h"

namespace {

constexpr int kRound = 20612, kBeaten = 20652; // language texts

bool IsOneOf(std::initializer_list<GameType> types)
{
    return std::ranges::find(types, GameConfige::_gameType) != types.end();
}

struct Boss {
    std::string name;
    float fullHp = 0;
    float hp = 0;
};

Boss BossOfBattle()
{
    if (GameConfige::_gameType == GameType::P2VE) {
        const auto row = P2VEBattleManager::Instance().BattleStageData();
        const float hp = row ? static_cast<float>(row->bossHp) : 0;
        return { row ? Util::GetLanguageStr(row->bossNameID) : "", hp, hp };
    }
    if (GameConfige::_gameType == GameType::World_Boss) {
        const auto row = WorldBossBattleManager::Instance().stageData;
        return { row ? row->Name : "" };
    }
    const auto& guild = PlayerData::Instance().myGuildData;
    const auto row = guild ? TableGuildBoss::Instance()[static_cast<uint32_t>(guild->CurBossStageID)] : nullptr;
    if (!row) {
        return {};
    }
    const std::string beaten = guild->CurBossHp <= 1 ? Util::GetLanguageStr(kBeaten) : "";
    return { row->BossName + beaten, static_cast<float>(row->BaseHp), guild->CurBossHp };
}

void WinAtOnce()
{
    GameConfige::_temp_test_direct_win = true;
    for (const Ref<ATKAndDamage>& part : GameManager::Instance()->Parts(!GameConfige::_isClient)) {
        if (part) {
            part->Hp = 0;
        }
    }
}

void LoseAtOnce()
{
    GameConfige::_temp_test_direct_lose = true;
    GameManager::Instance()->OnRunAway(0);
}

}

bool UI_BattleScene::IsPractice()
{
    return !GameConfige::_isPVP() && GameConfige::stageID == GameDefines::PracticeStageID;
}

void UI_BattleScene::OpenModes()
{
    using enum GameType;
    const bool hasStars = !GameConfige::_isPVP() && !IsPractice() && GameConfige::_stageType() == StageType::Tradition
        && !IsOneOf({ Stage_Boss, Stage_Trial_Tower, Stage_Rescue, World_Boss, Stage_Daily });
    tStars->SetActive(hasStars);
    tClass->SetActive(false);
    tGuildWarTimeLimit->SetActive(IsOneOf({ GuildBattle }));
    for (const std::string_view path :
        { "an_tl/FR_TeamPower", "an_tr/FR_TeamPower", "an_br/BT_Skip", "an_br/Talk_Right" }) {
        Child(path).SetActive(false);
    }
    OpenCoopFriends();
    OpenPractice();
    OpenBoss();
    OpenTestButtons();
    OpenBalloons();
    OpenPiggy();
    OpenTrialRule();
}

/// Partners against a boss may become friends.
void UI_BattleScene::OpenCoopFriends()
{
    const PlayerData& player = PlayerData::Instance();
    const bool coop = IsOneOf({ GameType::P2VE });
    const int main = coop ? P2VEData::Instance().MainPlayerID() : 0;
    const int sub = coop ? P2VEData::Instance().SubPlayerID() : 0;
    const auto offers = [&](int from, int to) { return player.ID == from && to > 0 && !player.IsFriend(to); };
    Child("an_tr/BT_AddFriend").SetActive(offers(main, sub));
    Child("an_tl/BT_AddFriend").SetActive(offers(sub, main));
}

void UI_BattleScene::OpenPractice()
{
    GameConfige::_practiceCanEnemyAttack = true;
    GameConfige::_practiceDisplayHPNumber = GameConfige::_practicInfinite = false;
    Child("an_b/FR_Tools").SetActive(IsPractice());
    const std::pair<std::string_view, bool*> switches[] = {
        { "BT_HP", &GameConfige::_practiceDisplayHPNumber },
        { "BT_EnemyAttack", &GameConfige::_practiceCanEnemyAttack },
        { "BT_EnemySheild", &GameConfige::_practicInfinite },
    };
    for (const auto& [name, on] : switches) {
        const std::string path = Format("an_b/FR_Tools/{0}", name);
        const Ref<Node> cross = Child(path + "/SP_Close");
        cross->SetActive(!*on);
        Click(path, [cross, on = on] {
            *on = !*on;
            cross->SetActive(!*on);
        });
    }
}

void UI_BattleScene::OpenBoss()
{
    using enum GameType;
    const bool hasBoss = IsOneOf({ Stage_Boss, P2VE, World_Boss });
    curInputTimer = hasBoss ? tBossStageInputTimer : tInputTimer;
    tBossParent->SetActive(hasBoss);
    Child("an_b/FR_Damage").SetActive(IsOneOf({ Stage_Boss, World_Boss }));
    if (!hasBoss) {
        return;
    }
    const Boss boss = BossOfBattle();
    UIHelp::UpdateLabelText(tBossParent.Get(), "LB_BossName", boss.name);
    ShowRound();
    BossInitHp = boss.fullHp;
    Event_BossHpChanged hp;
    hp.curHp = boss.hp;
    EventBossHpChanged(hp);
    if (IsOneOf({ World_Boss })) {
        lastWorldBossHpRate = 1;
        EventChangeWorldBossRate();
    }
}

void UI_BattleScene::ShowRound()
{
    const Maybe<GameManager> battle = GameManager::Instance();
    const int round = (battle ? battle->Turns() : 0) / 2 + 1;
    UIHelp::UpdateLabelText(tBossParent.Get(), "LB_Round", Format(Util::GetLanguageStr(kRound), round));
}

/// For testers of versus battles.
void UI_BattleScene::OpenTestButtons()
{
    GameConfige::_temp_test_direct_win = GameConfige::_temp_test_direct_lose = false;
    const bool shown = GameDefines::SHOW_WIN_LOSE && GameConfige::_isPVP() && !GameConfige::isReplay();
    Child("an_b/win").SetActive(shown);
    Child("an_b/lose").SetActive(shown);
    Click("an_b/win", [] { WinAtOnce(); });
    Click("an_b/lose", [] { LoseAtOnce(); });
}

void UI_BattleScene::OpenBalloons()
{
    constexpr float kGap = 50;
    const auto row = TableStage_balloon::Instance()[static_cast<uint32_t>(GameConfige::_analysisStageID)];
    if (!IsOneOf({ GameType::Stage_balloon, GameType::Stage_Daily }) || !row) {
        return;
    }
    Node& pattern = Child("an_bl/balloonPerfab");
    int index = 0;
    for (const std::string& picture : row->icon) {
        Node& icon = pattern.Copy(&*pattern.Parent());
        UIHelp::UpdateSprite(icon, "", std::string("balloon_l") + (picture.empty() ? '0' : picture.back()));
        icon.SetPosition(pattern.Position() + Vec2 { kGap * static_cast<float>(index), 0 });
        icon.SetActive(true);
        balloonDic.Set(index++, icon);
    }
}

void UI_BattleScene::OpenPiggy()
{
    const PlayerData& player = PlayerData::Instance();
    _UI_CurBattleSumPiggyAward = player.EverydayBattleBuffAwardMoney;
    RefreshPiggyLabel();
    const bool collects = player.PiggyRestTimes() >= 1 && !GameConfige::isReplay() && IsOneOf({ GameType::Rank });
    Child("an_br/SP_PiggyIcon").SetActive(collects);
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        battle->bOpenPiggy = collects;
        if (collects) {
            NetManager::Instance().RequsetSyncEverydayBattleMission();
        }
    }
}

void UI_BattleScene::OpenTrialRule()
{
    constexpr float kLastWithNumber = 4; // of the kinds of rule
    Node& card = Child("an_bl/FR_Special");
    card.SetActive(IsOneOf({ GameType::Stage_Trial_Tower }));
    if (!card.Active()) {
        return;
    }
    if (const auto row
        = TableTrial::Instance()[static_cast<uint32_t>(TrialTowerManager::Instance().CurrentBatttleID)]) {
        const Floats& rule = row->special_rules;
        const bool hasNumber = rule.size() > 1 && rule[0] >= 1 && rule[0] <= kLastWithNumber;
        UIHelp::UpdateLabelText(card, "LB_Property", hasNumber ? Format(row->rules_des, rule[1]) : row->rules_des);
        UIHelp::UpdateLabelText(card, "Label", row->specialName);
    }
}
