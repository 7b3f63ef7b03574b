/*
 * Fills the players' heads, the start panel and the head menus of versus battles. The local
 * profile, the opponent's data and a recording are each turned into a Rival first, so that one set
 * of functions can draw them all. ShowVersusHeads sets powers, colours and buttons, while
 * ShowLiveVersus or ShowReplayHeads fills in the players. RecordHeads stores the live pair by side
 * in PlayerBattle, where Recorded reads it back. Opening a head's menu hides that side's leader
 * skills, and closing it brings them back.
 */
#include "screens/battle/UI_BattleScene.h"
#include "app/BattleScene.h"
#include "base/Numbers.h"
#include "battle/BattleEvents.h"
#include "battle/flow/GameManager.h"
#include "battle/flow/Viewer.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "core/player/RankRecords.h"
#include "engine/widget/Tween.h"
#include "features/modes/P2VEData.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/battle/talk/BattleTalk.h"
#include "settings/GameConfige.h"
#include "tables/guild/GuildTables.h"
#include "tables/ranks/GradeTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/View.h"
#include "ui/widgets/PlayerLook.h"
#include "util/battle/ReplayPower.h"
#include "util/text/Colors.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"
#include "util/text/StrangerText.h"

namespace {

/// A player as a head shows him.
struct Rival {
    std::string name {}; // with markup
    std::string icon {};
    // Zero also stands for unknown: a recording has no top rank or grade, and an opponent without
    // a grade finds no row to draw.
    int frame = 0, topRank = 0, level = 0, score = 0, grade = 0;
    std::string guildIcon {}, guildName {};
};

std::string MedalIcon(int id)
{
    // Ids below 1 never reach the table, since the cast would turn a negative one into a huge key.
    // No medal means an empty icon, by which ShowHead hides the guild's sprite.
    const auto row = id > 0 ? TableGuildMedal::Instance()[static_cast<uint32_t>(id)] : nullptr;
    return row ? row->icon : "";
}

Rival LocalPlayer()
{
    const PlayerScores& me = PlayerScores::Instance();
    const PlayerProfile& profile = PlayerProfile::Instance();
    // Goes by position, so the order must follow Rival's fields. Several neighbours are ints, and
    // swapping two of them would still compile. Without area data the grade is 0.
    return { Defused(profile.Name), profile.Icon, profile.Headframe_ID(), me.TopPlayerRank,
        PlayerLevel::Instance().Level, me.Score_normal, me.my_areaData ? me.my_areaData->grade_id : 0,
        MedalIcon(PlayerGuild::Instance().GuildMedalId()), PlayerGuild::Instance().GuildName() };
}

std::string ColouredByRank(const std::string& name, int rank)
{
    // Only the top ten get a colour: rank 1 the first, 2 to 5 the second, 6 to 10 the third. The
    // closing [-] keeps the colour from running into text added later, such as the province.
    if (rank < 1 || rank > 10) {
        return name;
    }
    return (rank == 1 ? Util::Color10First : rank <= 5 ? Util::Color10Second : Util::Color10Third) + name + "[-]";
}

Rival Opponent(const OpenParamterBattleEnemyInfo& enemy)
{
    // The name is defused before it is coloured; the other way round, Defused would be given our
    // own colour markup as well.
    return { ColouredByRank(Defused(enemy.name), enemy.enemy_rank), enemy.icon, enemy.headframeid, enemy.enemy_toprank,
        enemy.enemy_level, enemy.score, enemy.grade_id, MedalIcon(enemy._enemyguildmedalid), enemy._enemyguildName };
}

Rival Recorded(bool left)
{
    const PlayerBattle& data = PlayerBattle::Instance();
    // Scores are recorded as text, and one that isn't a number counts as 0. The top rank and the
    // grade aren't recorded and stay 0.
    return { .name = Defused(left ? data._leftName : data._rightName),
        .icon = left ? data._leftIcon : data._rightIcon,
        .frame = left ? data._leftheadframeID : data._rightheadframeID,
        .level = left ? data._leftLevel : data._rightLevel,
        .score = NumberOr<int>(left ? data._leftScore : data._rightScore, 0),
        .guildIcon = left ? data._leftGuildIcon : data._rightGuildIcon,
        .guildName = left ? data._leftGuildName : data._rightGuildName };
}

std::string ProvinceInWords(const std::string& name)
{
    // Looks for the last "<" and translates what stands between it and the next ">". In "Ann <X>"
    // begin is 5 and end is 6, so only X is replaced and both brackets stay. Without a "<", rfind
    // returns npos and adding 1 wraps to 0, which is why begin == 0 means there is no province.
    const size_t begin = name.rfind('<') + 1, end = name.find('>', begin);
    return begin == 0 || end == std::string::npos
        ? name
        : name.substr(0, begin) + Util::FixedText(name.substr(begin, end - begin)) + name.substr(end);
}

/// A menu grows, and shrinks before it goes.
void Unfold(Node& menu, bool show)
{
    TweenScale& tween = *menu.Get<TweenScale>();
    if (show) {
        menu.SetActive(true);
        RestartTweensBelow(menu);
    } else if (menu.Active()) {
        // The menu stays active until it has shrunk. The callback asks for the direction at that
        // moment, so a menu reopened while shrinking isn't hidden by the earlier close. Closing a
        // menu that is already inactive does nothing.
        tween.onFinished.AddOnce({ &menu, [&menu, &tween] { menu.SetActive(tween.Forward()); } });
        tween.PlayBackward();
    }
}

/// What heads and the start panel have in common.
void ShowRival(Node& node, const Rival& rival)
{
    std::string cup;
    int points = 0;
    // Fills cup and points from the score. The grade label shows these points and not the raw
    // score.
    Util::GetPlayerRankScoreIcon(rival.score, cup, points);
    Util::SetPlayerIcon(node, rival.icon, rival.frame, rival.topRank);
    View(node)["LB_Name"].Text(rival.name);
    UIHelp::UpdateLabelText(node, "LB_Level", ToText(rival.level));
    UIHelp::UpdateLabelText(node, "LB_Grade", ToText(points));
    UIHelp::UpdateSprite(node, "LB_Grade/cup_icon", cup);
}

void ShowHead(Node& head, const Rival& rival)
{
    ShowRival(head, rival);
    // Replaces the name ShowRival has just written, now with the province translated.
    View(head)["LB_Name"].Text(ProvinceInWords(rival.name));
    // Copies the cup that ShowRival has set, so it has to come after that call.
    UIHelp::UpdateSprite(head, "sprite", UIHelp::GetSpriteName(head, "LB_Grade/cup_icon"));
    UIHelp::SetActive(head, "SP_GuildIcon", !rival.guildIcon.empty());
    UIHelp::UpdateSprite(head, "SP_GuildIcon", rival.guildIcon);
    // Unlike the player's name, the guild's hasn't gone through Defused, so it is set with Literal
    // and not Text.
    View(head)["SP_GuildIcon/LB_GuildName"].Literal(rival.guildName);
}

/// The province stands on the side of the name that faces the field. In Chinese: others may watch the replay.
Rival WithProvince(Rival rival, const std::string& province, bool left)
{
    // For Ann from X this gives "Ann <X>" on the left and "<X> Ann" on the right, the form
    // ProvinceInWords looks for. Without a province the name stays as it was.
    if (!province.empty()) {
        rival.name = Format(left ? "{0} <{1}>" : "<{1}> {0}", rival.name, province);
    }
    return rival;
}

Rival Me(const OpenParamterBattleEnemyInfo& battle, bool left)
{
    // The own province arrives with the opponent's data and not with the local profile. When
    // provinces are switched off, an empty one leaves the name alone.
    return WithProvince(LocalPlayer(), GameConfige::PROVINCE_ENABLE ? battle._myProvince : "", left);
}

void ShowOnStartPanel(Node& side, const Rival& rival, bool isLocal)
{
    ShowRival(side, rival);
    UIHelp::SetActive(side, "SP_YOU", isLocal);
    const auto grade = TableChampionConfig::Instance()[static_cast<uint32_t>(rival.grade)];
    // Overrides the cup ShowRival chose by score, so it must follow that call. It happens only
    // when the local player is on the right and the grade has a row.
    if (!GameManager::IsLocalLeft() && grade) {
        UIHelp::UpdateSprite(side, "LB_Grade/cup_icon", grade->grade_cup_icon);
    }
}

/// Friends are teal and opponents coral, on whichever side they hang.
void ColourHead(Node& head, bool isFriend)
{
    const std::string_view colour = isFriend ? "teal" : "coral";
    UIHelp::UpdateSprite(head, "bg", Format("battle-head-{0}", colour));
    UIHelp::UpdateSprite(head, "SP_Badge", Format("battle-badge-{0}", colour));
}

std::string ModeText()
{
    constexpr int kRevenge = 359, kOther = 20167;
    constexpr std::pair<GameType, int> kTexts[] = { { GameType::Rank, 1915 }, { GameType::FriendBattle, 20332 },
        { GameType::Arcade, 602 }, { GameType::Duel, 20334 }, { GameType::Relex, 20335 },
        { GameType::FairBattle, 20333 }, { GameType::Arcade_Invite, 602 }, { GameType::GuildBattle, 450614 },
        { GameType::P2VE, 450731 }, { GameType::GVG, 3309000 }, { GameType::Arena, 3317209 } };
    // A revenge is named as such whatever its game type, so this comes before the lookup.
    if (GameConfige::_isRevenge) {
        return Util::GetLanguageStr(kRevenge);
    }
    // Searches by the first of each pair; types missing from the table get the kOther text.
    const auto known = std::ranges::find(kTexts, GameConfige::_gameType, &std::pair<GameType, int>::first);
    return Util::GetLanguageStr(known == std::end(kTexts) ? kOther : known->second);
}

void ReportStart()
{
    constexpr int kScoreStep = 1000;
    const auto report = [](std::string_view point) { QoDataAnalyticsManager::Instance().OnEvent(point); };
    const GameType type = GameConfige::_gameType;
    const bool computer = GameConfige::_isPlayWithAI;
    if (type == GameType::Rank) {
        report("PVP_Paiwei_Begin");
    } else if (type == GameType::Relex || type == GameType::Arcade) {
        report(type == GameType::Relex ? "PVP_Xiuxian_Begin" : "PVP_Xiangjiao_Begin");
        if (!computer) {
            report(type == GameType::Relex ? "PVP_Xiuxian_With_Player" : "PVP_Xiangjiao_With_Player");
        }
    }
    report("PVP");
    if (type == GameType::Rank) {
        // Integer division drops the score to its step: 2750 / 1000 * 1000 is 2000, so a ranked
        // battle against the computer reports PVP_Paiwei_With_AI_2000.
        report(Format("{0}_{1}", computer ? "PVP_Paiwei_With_AI" : "PVP_Paiwei_With_Player",
            PlayerScores::Instance().Score_normal / kScoreStep * kScoreStep));
    }
}

}

// --- every versus battle

void UI_BattleScene::ShowVersusHeads(int enemyId)
{
    const bool left = GameManager::IsLocalLeft();
    // Powers go by the local player's side, while the colours below go by the viewer's.
    ShowPower(left, BattleScene::my_formation_power);
    ShowPower(!left, BattleScene::enemy_formation_power);
    // Both players of a co-op battle are on the same side, so both heads turn teal, and the right
    // one shows only if there is a second player.
    const bool coop = GameConfige::_gameType == GameType::P2VE;
    for (const std::string_view place : { "an_tl/FR_Head", "an_center/GameStart/FR_Head_l" }) {
        ColourHead(Child(place), coop || IsViewerLeft());
    }
    for (const std::string_view place : { "an_tr/FR_Head", "an_center/GameStart/FR_Head_r" }) {
        ColourHead(Child(place), coop || !IsViewerLeft());
    }
    tLeftHead->SetActive(true);
    tRightHead->SetActive(!coop || P2VEData::Instance().SubPlayerID() > 0);
    UIHelp::SetActive(mHead.Get(), "SP_Add", false);
    UIHelp::SetActive(mEnemyHead.Get(), "SP_Add", !PlayerSocial::Instance().IsFriend(enemyId));
    // The member pointer is captured by value, because the callback outlives this call.
    const auto bind = [this](const Ref<Node>& menu, std::string_view button, void (UI_BattleScene::*click)()) {
        UIHelp::RegEvent(menu.Get(), button, Callback<Node&>(this, [this, click](Node&) { (this->*click)(); }));
    };
    bind(mTalkParent, "BT_TuoGuan", &UI_BattleScene::ClickedTuoGuan);
    bind(mTalkParent, "BT_TuoGuan_Cancel", &UI_BattleScene::ClickedTuoGuanCancel);
    bind(mTalkParent, "BT_TouXiang", &UI_BattleScene::ClickedDefeat);
    bind(mEnemyFunctions, "BT_Add", &UI_BattleScene::ClickedRequsetAddFriend);
    bind(mEnemyFunctions, "BT_Tipoff", &UI_BattleScene::ClickedTipOff);
    // Puts the two autoplay buttons, the label and the battle's flag into their resting state and
    // closes the talk menu. ShowTalks uses BattleTalk unchecked, so that component has to be on
    // the node before the heads are shown.
    TuoGuan(false);
}

void UI_BattleScene::ShowPower(bool left, int power)
{
    // The same power stands twice, beside the head and on the start panel.
    for (const std::string_view place :
        { left ? "an_tl" : "an_tr", left ? "an_center/GameStart/FR_Head_l" : "an_center/GameStart/FR_Head_r" }) {
        UIHelp::UpdateLabelText(Child(place), "FR_TeamPower/LB_Strength", ToText(power));
    }
}

// --- live

void UI_BattleScene::ShowLiveVersus(const OpenParamterBattleEnemyInfo& enemy)
{
    ReportStart();
    UpdateEnemyInfo(enemy);
    InitMyInfo(enemy);
    const bool left = GameManager::IsLocalLeft();
    // The panel gets both players without a province, since ShowRival, unlike ShowHead, wouldn't
    // translate one.
    ShowOnStartPanel(*tPvPInfoParent->Find(left ? "FR_Head_l" : "FR_Head_r"), LocalPlayer(), true);
    ShowOnStartPanel(*tPvPInfoParent->Find(left ? "FR_Head_r" : "FR_Head_l"), Opponent(enemy), false);
    ShowModeLabel();
}

void UI_BattleScene::InitMyInfo(const OpenParamterBattleEnemyInfo& enemy)
{
    // The head's place decides on which side of the name the province goes; UpdateEnemyInfo does
    // the same for the other head.
    ShowHead(*mHead, Me(enemy, mHead == tLeftHead));
}

void UI_BattleScene::UpdateEnemyInfo(const OpenParamterBattleEnemyInfo& enemy)
{
    ShowHead(*mEnemyHead, WithProvince(Opponent(enemy), enemy._enemyProvince, mEnemyHead == tLeftHead));
}

void UI_BattleScene::ShowModeLabel()
{
    for (const std::string_view name : { "Label_vs", "Label_vs_light" }) {
        const Maybe<Node> emblem = tPvPInfoParent->Find(name);
        UIHelp::UpdateLabelText(emblem, "Label_mode", ModeText());
        UIHelp::SetActive(emblem, "Label_mode/SP_Fire", GameConfige::_isRevenge);
        if (GameConfige::_gameType == GameType::P2VE) {
            UIHelp::UpdateSprite(emblem, "", "UI_NewStyle_Battle_Compng");
        }
    }
}

void UI_BattleScene::EvePvPInfoChanged(Maybe<EventParam> param)
{
    tPvPInfoParent->SetActive(param.As<EventPvPInfoChanged>()->isOpen);
    RestartTweensBelow(*tPvPInfoParent);
}

// --- replays

/// A later replay shows the same heads.
void UI_BattleScene::RecordHeads(const OpenParamterBattleEnemyInfo& enemy)
{
    const bool isLeft = GameManager::IsLocalLeft();
    const Rival me = Me(enemy, isLeft), other = WithProvince(Opponent(enemy), enemy._enemyProvince, !isLeft);
    // From here on only sides matter: a replay has no "me", and Recorded asks for left or right.
    const Rival &left = isLeft ? me : other, &right = isLeft ? other : me;
    PlayerBattle& record = PlayerBattle::Instance();
    record._leftUserID = isLeft ? PlayerProfile::Instance().ID : enemy.id;
    // Takes out the colour that ColouredByRank may have added; Recorded defuses the name again
    // when it is read.
    record._leftName = WithoutMarkup(left.name);
    record._leftIcon = left.icon;
    record._leftheadframeID = left.frame;
    record._leftScore = ToText(left.score);
    record._leftGuildIcon = left.guildIcon;
    record._leftGuildName = left.guildName;
    record._rightUserID = isLeft ? enemy.id : PlayerProfile::Instance().ID;
    record._rightName = WithoutMarkup(right.name);
    record._rightIcon = right.icon;
    record._rightheadframeID = right.frame;
    record._rightScore = ToText(right.score);
    record._rightGuildIcon = right.guildIcon;
    record._rightGuildName = right.guildName;
}

void UI_BattleScene::ShowReplayHeads()
{
    constexpr uint32_t kTopGrade = 7;
    const ReplayPower::Sides powers = ReplayPower::Shown();
    for (const bool left : { true, false }) {
        Node& head = left ? *tLeftHead : *tRightHead;
        const Rival rival = Recorded(left);
        ShowHead(head, rival);
        ShowPower(left, left ? powers.left : powers.right);
        // ShowHead has already copied the ordinary cup into "sprite", so the top grade's own icon
        // must be set after it.
        const auto grade = TableChampionConfig::Instance().GetGradeByScore(rival.score);
        if (grade && grade->id == kTopGrade) {
            UIHelp::UpdateSprite(head, "sprite", "_icon_cup_s");
        }
    }
}

// --- the own head's menu

void UI_BattleScene::ClickedHead()
{
    // The field remembers whether the menu is open, so a second click closes it. Replays and
    // newcomer stages have no such menu.
    if (!GameConfige::isReplay() && !GameConfige::IsNewbeeStage()) {
        ShowTalks(!open_talk_select);
    }
}

void UI_BattleScene::ShowTalks(bool show)
{
    BattleTalk& talk = *GetNode().Get<BattleTalk>();
    // Only opening can be refused. Closing must get through at all times, since TuoGuan and the
    // callback below rely on it. A refusal leaves the leader skills as they are.
    if (show && !talk.CanTalk()) {
        return;
    }
    ShowLeaderSkills(mHead == tLeftHead, !show);
    if (show) {
        talk.ShowPhrases(*mTalkParent, { this, [this] { ShowTalks(false); } });
    }
    open_talk_select = show;
    Unfold(*mTalkParent, show);
}

/// They lie where the side's menu opens.
void UI_BattleScene::ShowLeaderSkills(bool left, bool show)
{
    Node& side = Child(left ? "an_center/FR_LeaderSkill/FR_LeftPlayer" : "an_center/FR_LeaderSkill/FR_RightPlayer");
    // A side without leader skills stays hidden even when asked to show.
    side.SetActive(show && side.Find("Grid")->ChildCount() > 0);
}

/// The computer shoots for the player, or no longer.
void UI_BattleScene::TuoGuan(bool isTuoGuan)
{
    // At most one of the two buttons shows: the one that starts autoplay or the one that ends it.
    // Co-op battles and replays offer neither.
    const bool offered = GameConfige::_gameType != GameType::P2VE && !GameConfige::isReplay();
    UIHelp::SetActive(mTalkParent.Get(), "BT_TuoGuan", offered && !isTuoGuan);
    UIHelp::SetActive(mTalkParent.Get(), "BT_TuoGuan_Cancel", offered && isTuoGuan);
    Child("an_top/TuoGuanLabel").SetActive(isTuoGuan);
    // Without a battle only the screen changes, and the flag isn't stored anywhere.
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        battle->isTuoGuan = isTuoGuan;
    }
    ShowTalks(false);
}

// --- the other head's menu

void UI_BattleScene::ClickedEnemyHead()
{
    if (!GameConfige::isReplay() && GameConfige::_gameType != GameType::P2VE) {
        ShowEnemyFunctions(!open_enemy_functions);
    }
}

void UI_BattleScene::ShowEnemyFunctions(bool show)
{
    // The opponent is on the left exactly when the own head isn't, hence the reversed comparison
    // with ShowTalks.
    ShowLeaderSkills(mHead != tLeftHead, !show);
    open_enemy_functions = show;
    Unfold(*mEnemyFunctions, show);
}

/// Whatever its name says, this button mutes.
void UI_BattleScene::ClickedRequsetAddFriend()
{
    GetNode().Get<BattleTalk>()->ToggleMute();
    ShowEnemyFunctions(false);
}

void UI_BattleScene::ClickedTipOff()
{
    // Closes the menu after reporting, as muting does, which also brings back the leader skills of
    // that side.
    GetNode().Get<BattleTalk>()->Report();
    ShowEnemyFunctions(false);
}
