#include "screens/battle/UI_BattleScene.h"
#include "app/GameConfige.h"
#include "app/ModeSettings.h"
#include "base/Numbers.h"
#include "battle/BattleEvents.h"
#include "battle/GameManager.h"
#include "core/PlayerData.h"
#include "features/modes/TrialTowerManager.h"
#include "tables/StageTables.h"
#include "ui/framework/UIHelp.h"
#include "util/Language.h"
#include "util/PlayerLook.h"
#include "util/Random.h"
#include "util/Shortcuts.h"

namespace {

constexpr int kNpcStage = 20304, kPractice = 20382, kGuildBoss = 20610; // language texts

/// What a versus head tells of a player.
void ShowPlayer(Node& head, std::string_view name, int level, int score)
{
    std::string cup;
    int points = 0;
    Util::GetPlayerRankScoreIcon(score, cup, points);
    UIHelp::UpdateLabelText(head, "LB_Name", name);
    UIHelp::UpdateLabelText(head, "LB_Level", ToText(level));
    UIHelp::UpdateLabelText(head, "LB_Grade", ToText(points));
    UIHelp::UpdateSprite(head, "LB_Grade/cup_icon", cup);
}

std::string StageTitle()
{
    const int stage = GameConfige::stageID;
    switch (GameConfige::_gameType) {
    case GameType::Stage_Trial_Tower:
        return Format("第{0}层", TrialTowerManager::Instance().CurrentBatttleID);
    case GameType::Stage_Rescue:
    case GameType::World_Boss:
    case GameType::Stage_Daily:
        return "";
    case GameType::Stage_Boss:
        return Util::GetLanguageStr(kGuildBoss);
    default:
        break;
    }
    if (stage == GameDefines::NPC_Stage_ID || stage == GameDefines::PracticeStageID) {
        return Util::GetLanguageStr(stage == GameDefines::PracticeStageID ? kPractice : kNpcStage);
    }
    const auto row = TableStage::Instance()[static_cast<uint32_t>(stage)];
    return row ? Format("{0}-{1}", row->chapter, row->display_stage) : "";
}

}

void UI_BattleScene::ShowHeads(Maybe<OpenParamterBattleEnemyInfo> enemy)
{
    const bool versus = GameConfige::_isPVP();
    const bool left = GameManager::IsLocalLeft();
    mHead = left ? tLeftHead : tRightHead;
    mEnemyHead = left ? tRightHead : tLeftHead;
    tLeftHead->SetActive(versus);
    tRightHead->SetActive(versus);
    tLeftHeadStage->SetActive(!versus);
    tRightHeadStage->SetActive(!versus && GameConfige::_stageType() == StageType::Tutorial);
    tLeftTalkParent->SetActive(versus && !GameConfige::isReplay() && left);
    tRightTalkParent->SetActive(versus && !GameConfige::isReplay() && !left);
    for (const Ref<Node>& button : { tBack, tRePlay, tBackToMain }) {
        button->SetActive(false);
    }
    if (versus) {
        ShowVersusHeads(enemy);
    } else if (GameConfige::_stageType() == StageType::Tutorial) {
        ShowTutorialHeads();
    } else {
        ShowStageHead();
    }
}

// --- versus battles

void UI_BattleScene::ShowVersusHeads(Maybe<OpenParamterBattleEnemyInfo> enemy)
{
    if (GameConfige::isReplay()) {
        ShowReplayHeads();
    } else if (enemy) {
        InitMyInfo();
        UpdateEnemyInfo(*enemy);
        RecordHeads(*enemy);
    }
}

void UI_BattleScene::InitMyInfo()
{
    const PlayerData& player = PlayerData::Instance();
    ShowPlayer(*mHead, player.Name, player.Level, player.Score_normal);
    Util::SetPlayerIcon(*mHead, player.Icon, player.Headframe_ID(), player.TopPlayerRank);
}

void UI_BattleScene::UpdateEnemyInfo(const OpenParamterBattleEnemyInfo& enemy)
{
    ShowPlayer(*mEnemyHead, enemy.name, enemy.enemy_level, enemy.score);
    Util::SetPlayerIcon(*mEnemyHead, enemy.icon, enemy.headframeid, enemy.enemy_toprank);
}

void UI_BattleScene::ShowReplayHeads()
{
    const PlayerData& player = PlayerData::Instance();
    ShowPlayer(*tLeftHead, player._leftName, player._leftLevel, NumberOr<int>(player._leftScore, 0));
    ShowPlayer(*tRightHead, player._rightName, player._rightLevel, NumberOr<int>(player._rightScore, 0));
    Util::SetPlayerIcon(*tLeftHead, player._leftIcon, player._leftheadframeID, 0);
    Util::SetPlayerIcon(*tRightHead, player._rightIcon, player._rightheadframeID, 0);
}

/// A later replay shows the same heads.
void UI_BattleScene::RecordHeads(const OpenParamterBattleEnemyInfo& enemy)
{
    PlayerData& player = PlayerData::Instance();
    const bool left = GameManager::IsLocalLeft();
    const std::string mine = ToText(player.Score_normal), other = ToText(enemy.score);
    player._leftName = left ? player.Name : enemy.name;
    player._rightName = left ? enemy.name : player.Name;
    player._leftIcon = left ? player.Icon : enemy.icon;
    player._rightIcon = left ? enemy.icon : player.Icon;
    player._leftScore = GameConfige::_isClient ? mine : other;
    player._rightScore = GameConfige::_isClient ? other : mine;
    player._leftheadframeID = left ? player.Headframe_ID() : enemy.headframeid;
    player._rightheadframeID = left ? enemy.headframeid : player.Headframe_ID();
    player._leftUserID = left ? player.ID : enemy.id;
    player._rightUserID = left ? enemy.id : player.ID;
}

// --- stages

void UI_BattleScene::ShowStageHead()
{
    const PlayerData& player = PlayerData::Instance();
    const GameType type = GameConfige::_gameType;
    tBack->SetActive(!Util::IsGuiding());
    tRePlay->SetActive(type == GameType::Stage_Boss || type == GameType::Stage_tree || type == GameType::Stage_balloon);
    UIHelp::UpdateLabelText(tLeftHeadStage.Get(), "LB_Name", player.Name);
    UIHelp::UpdateLabelText(tLeftHeadStage.Get(), "LB_Stage", StageTitle());
    Util::SetPlayerIcon(*tLeftHeadStage, player.Icon, player.Headframe_ID(), player.TopPlayerRank);
}

/// The tutorial pretends to be a match.
void UI_BattleScene::ShowTutorialHeads()
{
    constexpr int kYou = 20359, kRank = 20239, kOpponentRank = 20243, kOpponent = 20239, kPeakOpponent = 20740;
    const PlayerData& player = PlayerData::Instance();
    const bool peak = GameConfige::stageID == GameDefines::PeakFightStageId;
    const int number = GameConfige::stageID % 100000;
    const int rank = player.TopPlayerRank * 10 + Util::RandomRange(0, 9);
    UIHelp::UpdateLabelText(tLeftHeadStage.Get(), "LB_Name", Util::GetLanguageStr(kYou));
    UIHelp::UpdateLabelText(tLeftHeadStage.Get(), "LB_Stage", Format(Util::GetLanguageStr(kRank), rank));
    UIHelp::UpdateLabelText(
        tRightHeadStage.Get(), "LB_Name", Util::GetLanguageStr(peak ? kPeakOpponent : number + kOpponent));
    UIHelp::UpdateLabelText(tRightHeadStage.Get(), "LB_Stage", Util::GetLanguageStr(number + kOpponentRank));
    Util::SetPlayerIcon(*tLeftHeadStage, player.Icon, player.Headframe_ID(), player.TopPlayerRank);
}
