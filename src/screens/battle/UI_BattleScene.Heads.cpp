/*
 * Fills the name plates at the top of the battle screen. ShowHeads first ties the class's own and
 * enemy nodes to the proper sides, then shows the plates for a versus battle, the tutorial or a
 * stage. Replays and live battles go separate ways after that, and only live ones record their
 * heads. In a versus battle the marks of the pass come last, since they depend on replies: the
 * left player's reply sets off the question for the right one.
 */
#include "screens/battle/UI_BattleScene.h"
#include "battle/BattleEvents.h"
#include "battle/flow/GameManager.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "features/events/UserTokenService.h"
#include "features/modes/TrialTowerManager.h"
#include "screens/stages/StageRows.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/stages/StageTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/View.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Random.h"
#include "util/Shortcuts.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

constexpr int kNpcStage = 20304, kPractice = 20382, kGuildBoss = 20610; // language texts

std::string StageTitle()
{
    const int stage = GameConfige::stageID;
    // The mode is looked at before the stage number. An empty title is a valid answer:
    // ShowStageHead then centres the name.
    switch (GameConfige::_gameType) {
    case GameType::Stage_Trial_Tower:
        return Format(Util::FixedText("第{0}层"), TrialTowerManager::Instance().CurrentBatttleID);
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
    const auto row = StageRows::Row(stage);
    return row ? row->Number() : "";
}

/// A name alone stands in the middle of its plate.
void ShowStageHead(Node& head, std::string_view name, std::string_view below)
{
    constexpr Vec2 kMiddle { 0, 13 }; // from the second line
    head.SetActive(true);
    View(head)["LB_Name"].Literal(name);
    UIHelp::UpdateLabelText(head, "LB_Stage", below);
    if (below.empty()) {
        // The new place is counted from the second line and not from the name's own position, so
        // showing the head again doesn't push the name any further.
        head.Find("LB_Name")->SetPosition(head.Find("LB_Stage")->Position() + kMiddle);
    }
}

void ShowOwnIcon(Node& head)
{
    Util::SetPlayerIcon(head, PlayerProfile::Instance().Icon, PlayerProfile::Instance().Headframe_ID(),
        PlayerScores::Instance().TopPlayerRank);
}

}

void UI_BattleScene::ShowHeads(const OpenParamterBattleEnemyInfo& enemy)
{
    const bool versus = GameConfige::_isPVP();
    // Outside versus battles the player always has the left side.
    RouteSides(!versus || GameManager::IsLocalLeft());
    // The buttons start hidden, and a stage then switches on those that suit it; versus battles
    // and the tutorial don't bring them back here.
    for (const Ref<Node>& button : { tBack, tRePlay, tBackToMain }) {
        button->SetActive(false);
    }
    if (versus) {
        ShowVersusHeads(enemy.id);
    } else if (GameConfige::_stageType() == StageType::Tutorial) {
        ShowTutorialHeads();
    } else {
        ShowStageHeads();
    }
    if (GameConfige::isReplay()) {
        ShowReplayHeads();
    } else {
        if (versus) {
            ShowLiveVersus(enemy);
        }
        RecordHeads(enemy);
    }
    if (versus) {
        AskPassMark(true);
    }
}

/// From here on nobody needs to ask on which side the local player is.
void UI_BattleScene::RouteSides(bool left)
{
    // For a local player on the right, mHead becomes "an_tr/FR_Head" and mTalkParent
    // "an_top/Functions/RightFunction_Me", while the enemy's functions move to
    // "an_top/Functions/AN_X/FR_LeftFunctions_Op".
    const std::string mine = left ? "an_tl/" : "an_tr/", others = left ? "an_tr/" : "an_tl/";
    const std::string leftMenu = "an_top/Functions/AN_X/FR_LeftFunctions_",
                      rightMenu = "an_top/Functions/RightFunction_";
    Bind(mHead, mine + "FR_Head");
    Bind(mEnemyHead, others + "FR_Head");
    Bind(mTalkParent, (left ? leftMenu : rightMenu) + "Me");
    Bind(mEnemyFunctions, (left ? rightMenu : leftMenu) + "Op");
}

void UI_BattleScene::ShowStageHeads()
{
    const GameType type = GameConfige::_gameType;
    // There is no way back while the player is being guided.
    tBack->SetActive(!Util::IsGuiding());
    tRePlay->SetActive(type == GameType::Stage_Boss || type == GameType::Stage_tree || type == GameType::Stage_balloon);
    ShowStageHead(*tLeftHeadStage, PlayerProfile::Instance().Name, StageTitle());
    ShowOwnIcon(*tLeftHeadStage);
    UpdatePVEStars();
}

/// The tutorial pretends to be a match.
void UI_BattleScene::ShowTutorialHeads()
{
    constexpr int kYou = 20359, kRank = 20239, kOpponentRank = 20243, kOpponent = 20239, kPeakOpponent = 20740;
    const bool peak = GameConfige::stageID == GameDefines::PeakFightStageId;
    // The last five digits of the stage ID choose the opponent's texts: 2 gives text 20241 for the
    // name and 20245 for the rank. The texts must therefore stay in the order of the stages.
    const int number = GameConfige::stageID % 100000;
    // The player's rank is blown up by a random last digit, so a TopPlayerRank of 3 shows a number
    // in the thirties.
    const int rank = PlayerScores::Instance().TopPlayerRank * 10 + Util::RandomRange(0, 9);
    Node& left = *tLeftHeadStage;
    Node& right = *tRightHeadStage;
    ShowStageHead(left, Util::GetLanguageStr(kYou), Format(Util::GetLanguageStr(kRank), rank));
    ShowStageHead(right, Util::GetLanguageStr(peak ? kPeakOpponent : number + kOpponent),
        Util::GetLanguageStr(number + kOpponentRank));
    if (peak) {
        UIHelp::UpdateSprite(left, "SP_Icon", "animal_icon_mini_011");
        UIHelp::UpdateSprite(left, "SP_Rare", "PlayerIconBlank_1025");
        UIHelp::UpdateSprite(right, "SP_Icon", "animal_icon_mini_201");
        UIHelp::UpdateSprite(right, "SP_Rare", "PlayerIconBlank_201");
    } else {
        ShowOwnIcon(left);
        // Stage 3 shows icon "02", the one after it "03", and the first stage takes "09". The
        // pattern has a fixed 0, so it is meant for single digits.
        UIHelp::UpdateSprite(right, "SP_Icon", Format("animal_icon_mini_0{0}", number > 1 ? number - 1 : 9));
    }
    Click("an_tl/FR_HeadStage", [this] { ClickedHead(); });
}

/// Owners of the best pass wear its mark. The right side is asked for once the left one is known.
void UI_BattleScene::AskPassMark(bool left)
{
    const int user = left ? PlayerBattle::Instance()._leftUserID : PlayerBattle::Instance()._rightUserID;
    const auto show = [this, left, user](const std::vector<int>& reply) {
        // The reply must be of the right type and name the user that was asked for; otherwise the
        // plate is left as it is.
        if (reply.size() == 3 && reply[0] == UserTokenService::kGetTokenType && reply[1] == user) {
            // The mark is also switched off for other passes, so none is left over from before.
            UIHelp::SetActive(
                (left ? tLeftHead : tRightHead).Get(), "LB_Name/SP_TokenIcon", reply[2] == UserTokenService::kSuperior);
        }
        // The right side is asked even if the left reply didn't fit. Its own reply ends the chain.
        if (left) {
            AskPassMark(false);
        }
    };
    UserTokenService::GetTokenType(user, { this, show });
}
