/*
 * Runs the screen from which ranked matches are started. Initialize binds the buttons once; each
 * opening renews the subscriptions, asks for a stale ranking, and may start a match by itself when
 * the player has chosen to go on. Refresh redraws team, gifts, grade and season time from the
 * player singletons, and the server's events call it again after changes. Requests go through
 * Send, and the chests taken at one touch pass three steps: shown, asked, confirmed. One-time
 * wishes of other screens arrive as flags in GameConfige and are cleared as they are read.
 */
#include "screens/versus/ranked/UI_RankFight.h"

#include "core/events/Player.h"
#include "core/events/Versus.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerVip.h"
#include "core/player/RankRecords.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "features/UnLockType.h"
#include "features/events/EventData.h"
#include "features/home/MainFastShowManager.h"
#include "features/role/LeadManager.h"
#include "features/shops/PopGiftManager.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/MatchingRequests.h"
#include "net/requests/StageRequests.h"
#include "screens/ranks/RankLook.h"
#include "screens/tips/UI_Tips.h"
#include "screens/versus/ranked/GradeLook.h"
#include "screens/versus/ranked/TopPlayersList.h"
#include "screens/versus/settlement/DailyWinsRow.h"
#include "settings/GameConfige.h"
#include "settings/GameType.h"
#include "settings/ModeSettings.h"
#include "tables/ranks/GradeTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/bases/GradeBadge.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/TipRecords.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Jumps.h"
#include "util/Progress.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/text/TimeText.h"

namespace {

/// The level, or else the VIP level, that taking the day's chests at one touch needs; `levelsAhead` of it count too.
bool MayUseOneKey(int levelsAhead)
{
    // The array holds the level needed at index 0 and the VIP level at index 1. A VIP level of 0
    // means that VIP doesn't open the function, hence the check below; without it everyone would
    // pass.
    const int vip = GameDefines::rankOneKeyUnlockArr.at(1);
    return LeadManager::Instance().onekeyUnload
        || PlayerLevel::Instance().Level + levelsAhead >= GameDefines::rankOneKeyUnlockArr.at(0)
        || (vip > 0 && PlayerVip::Instance().VIPLevelNew >= vip);
}

/// What each grade is paid when a season ends, the highest first. The list opens on the player's own.
void ShowSeasonAwards(View list)
{
    std::vector<int> grades;
    for (const DataChampionConfig& grade : TableChampionConfig::Instance().Values()) {
        // Inserting at the front turns the table's order round, so with grades 1, 2, 3 in the
        // table the list reads 3, 2, 1.
        grades.insert(grades.begin(), static_cast<int>(grade.id));
    }
    Kit::Fill(list, grades, [](View row, int id) {
        const DataChampionConfig& grade = *TableChampionConfig::Instance().GetData(static_cast<uint32_t>(id));
        row["SP_Cup"].Picture(grade.grade_cup_icon);
        row["LB_Grade"].Text(GradeLook::Name(id));
        Kit::ShowItems(
            row["Awards"], { { Kit::kDiamonds, grade.season_diamond_add }, { Kit::kGold, grade.season_banana_add } });
    });
    // Searched in the reversed list, because its position there is the row to scroll to. A player
    // whose group has no row sees the list from the top.
    const auto own = std::ranges::find(grades, PlayerScores::Instance().Group());
    Kit::ScrollTo(list, own == grades.end() ? 0 : static_cast<int>(own - grades.begin()));
}

}

void UI_RankFight::Initialize()
{
    Kit::PageOf<TopPlayersList>(Ui("an_center"), "fr_TopPlayersNew");
    Ui("BT_Back").Click([this] { Leave(); });
    Ui("BT_Gift").Click([this] {
        // The panel is opened before its list is filled and scrolled.
        Kit::Pop(Ui("FR_RankAwards"));
        ShowSeasonAwards(Ui("FR_SeasonAwards"));
    });
    Ui("BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::rank_panel); });
    Ui("BT_ChangeTeam").Click([] { OpenScreen(UIID_MyRoomNew); });
    Ui("BT_intro").Click([] { OpenScreen(UIID_UIGroupDetail); });
    Ui("BT_Reward").Click([] { OpenScreen(UIID_RankReward); });
    Ui("BT_Battle").Click([this] { StartMatch(); });
    Ui("BT_OneKey").Click([this] { ClickOneKey(); });
}

void UI_RankFight::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kRankLesson = 4000;
    constexpr size_t kPartsOfReport = 3;
    // Opening the screen is what completes this lesson; it is reported just while it isn't
    // finished.
    if (!PlayerTutorial::Instance().isNewbeeFinished(kRankLesson)) {
        NewbeeGuide::Instance().SendStepToServer(kRankLesson);
    }
    DailyWinsRow::ResetShowBool(Ui("FR_DailyWins"));
    // The awards may still be open from the last visit.
    Ui("FR_RankAwards").Hide();
    RefreshOn({ EID_UpdateServerRanks, EID_BattleMissionGetAwardStateChanged, EID_PlayerBaseDataChanged });
    Listen<&UI_RankFight::Ticking>(EID_SecondTicking);
    Screen::OnPanelOpen(param);
    TopPlayersList::Check();
    CheckMergedServer();
    // The flag is read and cleared first, so it is spent by this opening even if the game type is
    // another one or a gift is ready and no match starts.
    if (std::exchange(GameConfige::_playerClickedAutoMatch, false) && GameConfige::_gameType == GameType::Rank
        && !PopGiftManager::Instance().IsReadyShow()) {
        StartMatch();
    }
    MainFastShowManager::Instance().SetCurrentLoginIn(MainFastType::Rank);
    MainFastShowManager::Instance().SetCurrentDayIn(MainFastType::Rank);
    // During a guide neither the report nor the gifts may come up. Otherwise a report of exactly
    // three parts divided by bars is shown, and without one the gift pop-ups are switched on.
    if (!Util::IsGuiding()) {
        Text::Split(PlayerProfile::Instance().ReportStr, "|").size() == kPartsOfReport
            ? UI_Tips::Instance()->ShowSeasonReport()
            : PopGiftManager::Instance().SetEnabled(true);
    }
    RefreshGradeIcon(Ui(), ResID());
}

void UI_RankFight::OnPanelClose()
{
    Screen::OnPanelClose();
    // Undoes what the opening has switched on, so that gifts don't come up over other screens on
    // its account.
    PopGiftManager::Instance().SetEnabled(false);
}

void UI_RankFight::Leave()
{
    Close();
    // The flag is cleared as it is read, so the choice of modes is opened for one return and not
    // for later ones.
    if (std::exchange(GameConfige::Need_Load_ChooseMode, false)) {
        OpenScreen(UIID_NewMode);
    }
}

/// The news of a merger of servers comes once, and calls off a search that has begun by itself.
void UI_RankFight::CheckMergedServer()
{
    // The state before the request is kept, as the reply is judged by whether the value has
    // changed since. From 1 on nothing is asked any more.
    const int known = PlayerPower::Instance().CheckFirstRankCombinedService;
    if (known >= 1 || Util::IsGuiding()) {
        return;
    }
    NetManager::requestCheckFirstRankCombinedService([known](Ptr<ActionResult>) {
        if (PlayerPower::Instance().CheckFirstRankCombinedService != known
            && std::exchange(GameConfige::_playerClickedAutoMatch, false)) {
            UI_Tips::Instance()->EndPlayBattleMatch();
            NetManager::CancelMaching();
        }
    });
}

// --- showing

void UI_RankFight::Refresh()
{
    constexpr int kTeam = 20439;
    Ui("LB_TeamNum").Text(Kit::Words(kTeam, PlayerUnits::Instance().playerSelectMapID));
    Ui("LB_PowerDes").Number(PlayerPower::Instance().GetPlayerPower());
    const bool rewardWaits = EventData::Instance().isCanGetRankStarReward();
    const View chest = Ui("BT_Reward").Dot(rewardWaits)["SP_Icon"];
    // The chest swings while a reward waits. Setting the angle to 0 afterwards keeps it from
    // staying tilted when the swing is stopped halfway.
    chest.Get<TweenRotation>()->SetEnabled(rewardWaits);
    chest.GetNode().SetAngle(0);
    DailyWinsRow::Show(
        Ui("FR_DailyWins"), true, { this, [this](const DailyGift& gift) {
                                       Send([&gift] { NetManager::RequsetBattleMissionAward(gift.awardType); });
                                   } });
    ShowMyRankInfo();
    ShowOneKey();
    // Called here too, so that the season's time stands at once and not after the next second.
    Ticking();
}

void UI_RankFight::ShowMyRankInfo()
{
    constexpr int kPlace = 2001;
    const PlayerScores& player = PlayerScores::Instance();
    Util::SetExpUI(Ui("SP_EXP"));

    const View panel = Ui("FR_PlayerInfo");
    // Place 0 stands for a ranking that hasn't come yet; RankLook::Place turns the number into
    // text.
    const int rank = player.my_topPlayerData ? player.my_topPlayerData->MyRank : 0;
    Kit::Head own = Kit::OwnHead();
    // The own head is made without regard to this page, so the place among the top players is
    // added before it is shown.
    own.topRank = player.TopPlayerRank;
    Kit::ShowHead(panel["Head"], own);
    panel["LB_Name"].Literal(PlayerProfile::Instance().Name);
    panel["LB_Rank"].Text(Format("{0}:{1}", Kit::Words(kPlace), RankLook::Place(rank)));
    GradeLook::ShowCupAndStars(panel["FR_RankLevel"], player.Score_normal);
    panel["FR_RankLabel"].Text(GradeLook::Name(GradeLook::OfScore(player.Score_normal)));
    // A share of the whole: 0.425 fills the bar to that part and reads 42.5%.
    const float toReward = EventData::Instance().GetCurrentRankSlider();
    panel["FR_Progress/SP_Value"].Get<Sprite>()->SetFillAmount(toReward);
    panel["FR_Progress/LB_Value"].Text(Format("{0:0.0}%", toReward * 100));

    const bool unlocked = Util::IsUnlockFunction(UnLockType::Rank);
    // While ranked play is locked, the level that opens it takes the place of the grade and the
    // buttons hidden below.
    panel["FR_Locked"].Show(!unlocked)["LB_Opens"].Text(
        Kit::Words("排位赛{0}级开放", Util::LevelNeededFor(UIID_RankFight)));
    for (const char* name : { "FR_RankLabel", "FR_RankLevel", "BT_Battle", "BT_ChangeTeam", "BT_Reward" }) {
        panel[name].Show(unlocked);
    }
}

void UI_RankFight::Ticking()
{
    constexpr int kSeasonLeft = 530460;
    const DateTime end = GradeLook::SeasonEnd();
    // An unset end means that the server hasn't told the season yet; the label is hidden then
    // instead of counting from an empty date. It comes back with a later tick.
    if (const View label = Ui("LB_SeasonLeft").Show(end != DateTime()); label.Shown()) {
        label.Text(
            Kit::Words(kSeasonLeft, Util::GetTime07Simple02(static_cast<int>(-Util::GetDeltaTime(end.Ticks())))));
    }
}

// --- acting

void UI_RankFight::StartMatch()
{
    Ui("BT_Battle/Finger").Hide();
    const auto join = [] {
        // The kind of match and the free chest slot are noted before the request leaves, so they
        // are in place when an answer arrives.
        PlayerScores::Instance().Cur_Matching_GameType = GameType::Rank;
        GameConfige::enterChestEmptyIndex = Util::GetChestEmptyIndex();
        NetManager::JoinMatching(static_cast<int>(GameType::Rank));
        UI_Tips::Instance()->StartPlayBattleMatch();
    };
    // The second callback takes the search display away again, since join has already put it up.
    Send(join, [] { UI_Tips::Instance()->EndPlayBattleMatch(); });
    MainFastShowManager::Instance().SetCurrentDayChange(MainFastType::Rank);
}

void UI_RankFight::ShowOneKey()
{
    constexpr int kShownAhead = 5; // levels
    // The button appears five levels early, so with level 20 needed it is seen from 15.
    // ConfirmOneKey then asks with 0 levels ahead and tells what is still needed.
    Ui("BT_OneKey").Show(MayUseOneKey(kShownAhead)).Dot(EventData::Instance().isCanGetRankOneKey());
}

void UI_RankFight::ClickOneKey()
{
    constexpr int kWinFirst = 3319169, kAllTaken = 3319097, kSure = 3319095;
    // The order matters: a win today is asked for first, unless the lead's onekeyUnload waives it,
    // then whether gifts are left. Just then is the player asked to confirm.
    if (!LeadManager::Instance().onekeyUnload && PlayerScores::Instance().RankAndRelaxWinTimesToday < 1) {
        Kit::Say(Kit::Words(kWinFirst));
    } else if (PlayerDaily::Instance().EverydayBattleMissionWinTimes >= kDailyGiftWins) {
        Kit::Say(Kit::Words(kAllTaken));
    } else {
        Kit::Ask(Kit::Words(kSure), { this, [this] { ConfirmOneKey(); } });
    }
}

void UI_RankFight::ConfirmOneKey()
{
    constexpr int kNeedsLevelOrVip = 3319107, kNeedsLevel = 3303001;
    // The need is checked after the question, so a player who sees the button early learns the
    // condition here and no request is sent.
    if (MayUseOneKey(0)) {
        Send([] { NetManager::RequestOneKeyRankAward(); });
        return;
    }
    const int vip = GameDefines::rankOneKeyUnlockArr.at(1);
    // The text that speaks of VIP is used just when a VIP level can open the function.
    Kit::Say(Kit::Words(vip > 0 ? kNeedsLevelOrVip : kNeedsLevel, GameDefines::rankOneKeyUnlockArr.at(0), vip));
}
