/*
 * Fills the result screen once a battle is over. OnPanelOpen only subscribes to the result events;
 * Account then takes the event through BeginResult, which ends the waiting, and hands it to
 * ShowKind for the outcome and the rivals and to ShowGains for the rewards. PlayAnimations starts
 * the movement when everything is filled in, and OpenFollowUps puts further screens on top.
 * _settled remembers that a result has been shown: it keeps the level check to one start and a
 * late empty event from offering the way out.
 */
#include "screens/versus/settlement/UI_Account.h"

#include "app/BattleScene.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "battle/flow/Event_Account.h"
#include "battle/flow/GameManager.h"
#include "core/events/Battle.h"
#include "core/events/Events.h"
#include "core/events/Guild.h"
#include "core/events/Missions.h"
#include "core/events/Modes.h"
#include "core/events/Versus.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerTutorial.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Tween.h"
#include "features/events/EventData.h"
#include "features/versus/SettlementRecords.h"
#include "net/requests/FightReport.h"
#include "net/requests/FriendRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/versus/StandingMessages.h"
#include "screens/versus/settlement/DailyWinsRow.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "services/ResourceManager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/modes/RescueTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"
#include "util/Device.h"
#include "util/Messages.h"
#include "util/Progress.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Costs.h"

namespace {

void AskOpponentForFriendship(int id)
{
    PlayerSocial::Instance().addFriendType = AddFriendType::结算;
    NetManager::RequestAddFriend(ToText(id));
}

}

// --- life

void UI_Account::Initialize()
{
    BindButtons();
    Ui("10_bg").Hide();
    StartRoutine(PlayFanfare());
}

void UI_Account::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    PlayerProfile::Instance().CurScreenShotIndex = 1;
    EventData::Instance().sendManage = false; // the last result's claim is over, however it has ended
    Listen<&UI_Account::Account>(EID_Account);
    Listen<&UI_Account::P2VEAccount>(EID_2VEAccount);
    Listen<&UI_Account::WorldBossAccount>(EID_WorldBossAccount);
    Listen<&UI_Account::GVGAccount>(EID_GVGAccount);
    Listen<&UI_Account::IsShowGGL>(EID_AccountGGL);
    Listen<&UI_Account::ArenaBattleResult>(EID_ArenaBattleResult);
    Listen<&UI_Account::ShowAchieveTarget>(EID_UpdateAchievements);
}

void UI_Account::OnPanelClose()
{
    Screen::OnPanelClose();
    // UI_ChoosePhoto loads its pictures from this store, so they have to stay for as long as the
    // player can open it from the result.
    ResourceManager::Instance().ClearScreenShots();
}

void UI_Account::OnShow()
{
    StartRoutine(DelayShwoTrial(0.5f));
    if (_settled && animationTimer < 0) { // he comes back from the room, where raising an animal brings experience
        // This keeps sumExp plus addExp equal to the present experience: with 530 now and 30 from
        // the battle it becomes 500. The timer goes straight to 1, the end of the bar's run, so
        // the gain isn't played a second time.
        sumExp = PlayerLevel::Instance().Exp - addExp;
        animationTimer = 1;
    }
}

// --- what all results share

/// A battle that has given up waiting sends an empty event: then the player gets a way out, unless he has a result.
bool UI_Account::BeginResult(bool hasCome)
{
    constexpr float kStopped = -1, kGaveUp = -2;
    const Maybe<GameManager> game = GameManager::Instance();
    if (!hasCome) {
        // An empty event counts only when the battle has set its timer to kGaveUp. With another
        // value, or without a battle, it is ignored and the screen goes on waiting.
        if (!_settled && game && game->_forcePushAccountTimer == kGaveUp) {
            ShowWayOut(false);
        }
        return false;
    }
    if (game) {
        game->_forcePushAccountTimer = kStopped;
    }
    Ui("FR_Waiting").Hide();
    // A result can still arrive after the battle has given up. It then takes the place of the way
    // out that ShowWayOut has put up.
    Ui("8_Replay").Hide();
    return true;
}

void UI_Account::ShowWayOut(bool ofReplay)
{
    Ui("FR_Waiting").Hide();
    Ui("FR_Result").Hide();
    const View frame = Ui("8_Replay").Show();
    frame["LB_Title"].Text(ofReplay ? Kit::Words("回放结束") : Kit::Words("没有等到结果"));
    frame["LB_Kept"].Show(!ofReplay && FightReport::HasLost());
    frame["5"].Show(ofReplay);
    // Comes after the Show calls, since which ways are offered differs between a replay and a
    // missing result.
    frame["FR_Ways"].Get<Layout>()->Reposition();
}

void UI_Account::ShowOutcome(bool win, int streak)
{
    constexpr int kShortestStreak = 2, kVictory = 812952;
    Util::CloseMessage(); // "Give up?" may still be open
    _bBattleWin = win;
    Ui("FR_Result").Show();
    Ui("10_bg").Show(win);
    Ui("4_WIN").Show(win);
    Ui("4_LOSE").Show(!win)["LB_Defeat"].Text(Kit::Words("失败"));
    // Just one of the two titles is visible: a streak of 1 is a plain victory, from 2 on the
    // number is named. Battles that count no streak come with 0.
    Ui("Single").Show(streak < kShortestStreak).Text(Kit::Words(kVictory));
    Ui("Multiple").Show(streak >= kShortestStreak).Text(Kit::Words("{0}连胜", streak));
    const size_t photos = Util::temp_chaptured_texs.size();
    Ui("11_Photo").Show(photos > 0)["Label_num"].Text(Format("x{0}", photos));
    // The exchange lets only the first result start the routine. A further one refreshes the
    // display without a second level check.
    if (!std::exchange(_settled, true)) {
        StartRoutine(CheckLevelAndCap());
    }
}

void UI_Account::PlayAnimations()
{
    // 0 sets the experience bar going. Account therefore calls this only after SetExp and the Show
    // methods have filled the panel.
    animationTimer = 0;
    ArrangeButtons();
    ArrangeGains();
    RestartTweensBelow(Ui("FR_Result").GetNode(), false);
}

Routine UI_Account::PlayFanfare()
{
    co_await Seconds(0.8f);
    // The battle itself is asked, because the result event may not have come yet. Without a battle
    // the sound is the same as for a defeat.
    const Maybe<GameManager> battle = GameManager::Instance();
    AudioManager::Instance().play(battle && battle->HasWon() ? AudioFile::Tomato_Ready : AudioFile::Tomato_Jump);
}

/// Tells a new level, or sends a player whom ranked fights bring nothing more today to the stages. Their score and
/// gifts come first.
Routine UI_Account::CheckLevelAndCap()
{
    const bool ranked = GameConfige::_gameType == GameType::Rank;
    // ShowOutcome starts this routine before Account has set the experience and opened the
    // follow-up screens. Without the pause the loop below could find this screen still on top and
    // addExp not yet filled in.
    co_await Seconds(0.75f);
    // This screen is the top one again when the score's show and the daily gifts have been closed.
    // Other modes don't wait for that.
    while (ranked && UIFactory::Instance().GetFinalPushEUIResID() != ResID()) {
        co_await NextFrame();
    }
    // CheckLevelup stands first so that it runs in every mode; a new level also rules out the
    // hint. The hint needs all the rest at once: a ranked battle without experience, full chests,
    // the last of the daily gifts taken and a stage to go on with.
    if (!Util::CheckLevelup() && ranked && addExp <= 0 && isChestFull()
        && DailyWinsRow::IsTaken(*std::rbegin(kDailyGifts)) && Util::IsCanContinueStage(true, true)) {
        Util::ShowNewBeeYesNo(
            Kit::Words("今日排位奖励已满，主线中还有大量奖励哦~"), [] { ReturnFromBattle(UIID_StageNew); }, {}, {},
            false);
    }
}

// --- ranked, casual, arcade and friends' battles

void UI_Account::Account(Maybe<EventParam> param)
{
    // Reading the flag also clears it, so the screen opens once. This comes before the result is
    // taken and therefore happens for an empty event too.
    if (std::exchange(Action2184::PushPiggy, false)) {
        OpenScreen(UIID_Piggy, MakePtr<UIPanelOpenParamter>());
    }
    const Maybe<Event_Account> p = TakeResult<Event_Account>(param);
    if (!p) {
        return;
    }
    // A replay brings no gains. BeginResult has just hidden the panel with the ways out, so it is
    // shown again here, and _settled stays false because ShowOutcome isn't reached.
    if (GameConfige::isReplay()) {
        ShowWayOut(true);
        return;
    }
    const auto type = static_cast<GameType>(p->game_type);
    ShowKind(*p);
    Ui("1_EXP_FRAME").Show(!GameConfige::IsNewbeeStage());
    SetExp(p->addExp, p->sumExp);
    ShowGains(*p);
    Ui("5_BUTTONS/4.4").Show(!p->win);
    Ui("5_BUTTONS/5").Show(IsSearchedBattle(GameConfige::_gameType));
    OfferAdvert(p->win && type == GameType::Rank);
    // Shown() tells whether the condition held, so the hand is animated only after a defeat of a
    // player who hasn't finished the first duel's lesson.
    if (Ui("Finger").Show(!p->win && !PlayerTutorial::Instance().isNewbeeFinished(kFirstDuelLesson)).Shown()) {
        NewbeeGuide::Instance().SetGuideFingerAnimation(Ui("Finger").GetNode());
    }
    PlayAnimations();
    if (type == GameType::Rank) {
        QoDataAnalyticsManager::Instance().OnEvent(p->win ? "Battle_Paiwei_Win" : "Battle_Paiwei_Lose");
    }
    OpenFollowUps(*p);
}

/// They lie above the result.
void UI_Account::OpenFollowUps(const Event_Account& p)
{
    constexpr int kLevelOfGifts = 3, kScoreShow = 8;
    const GameType mode = GameConfige::_gameType;
    // The order of opening decides what the player sees first. The gifts are opened before the
    // score's show, so the score lies on top and the gifts appear when it is closed; UI_DailyWins
    // waits for that moment.
    if (GameConfige::_isPVP() && mode == GameType::Rank && !std::ranges::all_of(kDailyGifts, DailyWinsRow::IsTaken)
        && Util::GetReachedLevel() >= kLevelOfGifts) {
        const auto gifts = MakePtr<OpenDailyWinsUIParamter>();
        gifts->bInBattle = true;
        OpenScreen(UIID_DailyWins, gifts);
    }
    if (!GameConfige::_isPVP() && mode == GameType::Stage_tree && GameConfige::IsNewbeeStage() && p.win) {
        OpenScreen(UIID_TutorialAccount);
    }
    if (static_cast<GameType>(p.game_type) == GameType::Rank) {
        const auto show = MakePtr<LevelUpOpenParam>();
        show->showType = kScoreShow;
        show->score_add = p.score_changes;
        show->score_win_streak = p.WinStreak;
        show->score_cur = p.score;
        show->show_super_rating = p.is_super_rating;
        OpenScreen(UIID_LevelUp, show);
    }
}

void UI_Account::ShowKind(const Event_Account& p)
{
    constexpr int kOnceMore = 108, kRevenge = 114; // language texts
    constexpr int kWorthSharing = 5; // wins in a row
    const auto type = static_cast<GameType>(p.game_type);
    const bool friendly = IsFriendlyBattle(type);
    // Friendly battles are sorted out first, so an Arcade_Invite has no streak although it is an
    // arcade battle. The arcade has a counter of its own: with otherModeWinStreak 4 and WinStreak
    // 1 an arcade win shows 4, a ranked one 1.
    const int streak = friendly || type == GameType::P2VE ? 0
        : type == GameType::Arcade                        ? p.otherModeWinStreak
                                                          : p.WinStreak;
    ShowOutcome(p.win, streak);
    Ui("5_BUTTONS/1.5").Show(friendly).Text(Kit::Words(p.win ? kOnceMore : kRevenge));
    Ui("5_BUTTONS/4.5").Show(p.win && streak >= kWorthSharing && GameDefines::APPLE_AUDIT && GameDefines::OPEN_SHARE);

    if (const View friends = Ui("3_WIN_LOSE_FRIENDS").Show(friendly); friendly) {
        ShowRivals(friends, p);
    }
    const View normal = Ui("3_WIN_LOSE_NORMAL").Show(!friendly);
    const auto& rules = GameConfige::_specialTypeList; // the day's may have changed during the battle
    // The first special rule decides the icon. The list is checked for being empty before rules[0]
    // is read, and when no row fits, mode is null and the picture stays hidden.
    const Maybe<const DataBananaMode> mode = type == GameType::Arcade && !rules.empty()
        ? TableBananaMode::Instance().First(
              [&](const DataBananaMode& row) { return row.typeid_ == static_cast<int>(rules[0]); })
        : nullptr;
    if (normal["FR_BananaMode"].Show(mode != nullptr).Shown()) {
        normal["FR_BananaMode"].Picture(mode->Modeicon);
    }
}

/// Each on the side on which he has fought.
void UI_Account::ShowRivals(View frame, const Event_Account& p)
{
    const Maybe<BattleScene> scene = SceneLoadManager::Instance().GetCurrentScene<BattleScene>();
    const BattleOpponent enemy = scene ? scene->Enemy() : BattleOpponent();
    const bool left = GameManager::IsLocalLeft();
    const View own = frame[left ? "left_head" : "right_head"];
    const View other = frame[left ? "right_head" : "left_head"];
    // Without a battle scene the opponent is a default one. The test of the id keeps the friend
    // request away from an opponent who has none.
    const bool mayAsk = enemy.id > 0 && !PlayerSocial::Instance().IsFriend(enemy.id);
    Kit::Head me = Kit::OwnHead();
    me.topRank = PlayerScores::Instance().TopPlayerRank;
    Kit::ShowHead(own, me);
    Kit::ShowHead(other, { .id = enemy.id, .icon = enemy.icon, .frame = enemy.headFrameId, .topRank = enemy.topRank });
    // The empty click clears a handler from an earlier result, so that a tap asks for friendship
    // only if it is set again below.
    own.Click({})["LB_Name"].Literal(PlayerProfile::Instance().Name);
    other.Click({})["LB_Name"].Literal(enemy.name);
    if (other["SP_Add"].Show(mayAsk).Shown()) {
        // The id is copied into the handler, as enemy is gone when the tap comes.
        other.Click([id = enemy.id] { AskOpponentForFriendship(id); });
    }
    // The numbers follow the sides like the heads: a player on the right with 3 wins and 1 defeat
    // sees 3 in LB_Right and 1 in LB_Left.
    frame[left ? "LB_Left" : "LB_Right"].Number(p.win_friends);
    frame[left ? "LB_Right" : "LB_Left"].Number(p.lose_friends);
}

void UI_Account::ShowGains(const Event_Account& p)
{
    const auto type = static_cast<GameType>(p.game_type);
    const View money = Ui("FR_ItemPrefab").Hide();
    // There is one place for the reward, and gold takes precedence: the extra diamonds appear only
    // when no gold was won and an arcade award is configured.
    if (p.addMoney > 0) {
        Kit::ShowItem(money.Show(), Kit::kGold);
        money["LB_Num"].Show().Text(Util::PetMoneyConvert(p.addMoney));
    } else if (p.extraAddDiamond > 0 && !GameDefines::ArcadeWinAward.empty()) {
        Kit::ShowItem(money.Show(), GameDefines::ArcadeWinAward[0], p.extraAddDiamond);
    }
    StartRoutine(DelayShwoTrial(1));
    CheckPlayerTarget(p);
    Ui("FR_FailedTips").Hide();
    // Not the same set as IsFriendlyBattle: the arcade belongs here, while Duel and Arcade_Invite
    // don't. These modes show the item list after a defeat too.
    const bool justForFun = type == GameType::FriendBattle || type == GameType::Arcade || type == GameType::FairBattle;
    if (!justForFun && type != GameType::Arcade_Invite) {
        CheckToBeStrong(p);
    }
    Ui("FR_ItemList").Show(p.win || justForFun);
    const bool forChests = type == GameType::Rank || type == GameType::Relex;
    const bool nothing = GameConfige::IsNewbeeStage() || (p.addMoney == 0 && p.extraAddDiamond == 0);
    // The note that there is nothing needs three things: a mode other than Rank and Relex, no
    // place for a chest, and no reward. An arcade battle with full chests and no gold or diamonds
    // shows it; 50 gold hide it.
    Ui("FR_ItemNull").Show(!forChests && full_chest_temp && nothing);
}
