/*
 * Handles the buttons of the result screen: going back, searching again, revenge, sharing, leaving
 * or repeating a replay, and the gift for an advert. BindButtons ties each button to its handler,
 * and most handlers end by leaving for a screen that depends on the game mode. An unfinished first
 * duel lesson changes or blocks several of these ways. The advert gift is drawn once and kept in
 * the screen, so the offer, its icon and the later claim all mean the same gift.
 */
#include "screens/versus/settlement/UI_Account.h"

#include "app/GuildScenes.h"
#include "app/MainScene.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/RecordData.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Widget.h"
#include "features/guild/GVGManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "net/ActionParam.h"
#include "net/NetManager.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/ReplayRequests.h"
#include "platform/AdManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "settings/ShopSettings.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/AdvertTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Messages.h"
#include "util/Random.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"

namespace {

constexpr int kResultAdvertSlot = 1;

// The audition screen is meant only before the time of the GroupMake step, and while fewer
// auditions have been fought than the first limit allows. With an empty limit list it is the
// detail screen.
EUIResID ArenaScreenNow()
{
    ArenaBattleManager& arena = ArenaBattleManager::Instance();
    const Ints& limits = GameDefines::ArenaMatchBattleParam;
    const bool auditions = Util::GetCurrentDateTime() < arena.GetTimeByType(ArenaStepType::GroupMake, true);
    return auditions && !limits.empty() && arena.auditionFights < limits[0] ? UIID_ArenaAudition : UIID_ArenaDetail;
}

/// Where such a battle is begun.
EUIResID ScreenOfMode(GameType type)
{
    switch (type) {
    case GameType::Rank:
        return UIID_RankFight;
    case GameType::Arcade:
        return UIID_ArcadeMode;
    case GameType::P2VE:
        return UIID_CoopeationBoss;
    case GameType::World_Boss:
        return UUID_WorldPvBoss;
    case GameType::Arena:
        return ArenaScreenNow();
    default:
        return IsFriendlyBattle(type) ? UIID_Begin : UIID_NewMode;
    }
}

// The flag is set before leaving, so the mode's screen finds it already set when it opens.
void SearchAgain()
{
    GameConfige::_playerClickedAutoMatch = true;
    ReturnFromBattle(ScreenOfMode(GameConfige::_gameType));
}

// Three sources, tried in this order: a guild war replay by its key, a world replay when no key of
// an own one is set, and else the record on this device. If that record can't be found, nothing
// happens.
void WatchReplayAgain()
{
    if (GameConfige::_replayType == ReplayType::GuildPVP) {
        NetManager::RequestWatchReplay(static_cast<int>(ReplayType::GuildPVP), GameConfige::guildWarReplayBattleKey);
    } else if (GameConfige::myReplayBattleKey.empty()) {
        NetManager::RequestWatchReplay(GameConfige::worldReplayType, GameConfige::worldReplayBattleKey);
    } else if (const auto record = PlayerBattle::Instance().GetPlayerRecord(GameConfige::myReplayBattleKey)) {
        Util::LoadReplay(record->str_replayData, static_cast<int>(ReplayType::NormalPVP));
    }
}

void ShareResult()
{
    NetManager::RequestUploadLog("Point07_Share_Catch");
    QoDataAnalyticsManager::Instance().OnEvent("Battle_End_Click_Share");
    const auto before = [] {
        UI_Tips::Instance()->SetSign(true);
        AudioManager::Instance().play(AudioFile::UI_Start);
    };
    ThirdPlatformSDKManager::Instance().ShardScreenPng(before, [] { UI_Tips::Instance()->SetSign(false); }, {});
}

/// The chance falls with each advert of the day, and has its own course for who has paid of late.
Maybe<const DataAdsGift> DrawAdvertGift()
{
    // Places in the rule's list. The pool is the last one, so a list of fewer than four numbers is
    // turned down below before any of them is read.
    enum { kFirstChance, kStep, kLeastChance, kPool };
    constexpr int kSteps = 10000;
    // Paying means that the last purchase lies less than AccountAdjustPurchaseRoleTimeMini minutes
    // back.
    const bool pays
        = PlayerPurchases::Instance().LastPurchaseTime.AddMinutes(GameDefines::AccountAdjustPurchaseRoleTimeMini)
        > Util::GetCurrentDateTime();
    const Floats& rule = pays ? GameDefines::AccountAdsArr_Pay : GameDefines::AccountAdsArr_NoPay;
    const int seen = PlayerDaily::Instance().TodayRankWatchAdsCounts;
    if (seen >= GameDefines::AccountAdsMaxCount || rule.size() <= kPool) {
        return nullptr;
    }
    // With a first chance of 0.5, a step of 0.1 and a least chance of 0.2, two adverts seen give
    // 0.3; four would give 0.1 and are lifted to 0.2.
    const float chance = std::max(rule[kLeastChance], rule[kFirstChance] - rule[kStep] * static_cast<float>(seen));
    // The comparison is strict, so a chance of 0 never draws a gift, not even on a roll of 0.
    const bool drawn = chance > static_cast<float>(Util::RandomRange(0, kSteps)) / kSteps;
    return drawn ? TableAdsGift::Instance().GetRandomGift(static_cast<int>(rule[kPool]), false) : nullptr;
}

}

void UI_Account::BindButtons()
{
    constexpr int kYardIsFull = 999011;
    Ui("5_BUTTONS/1").Click([this] { BackToMain(); });
    Ui("5_BUTTONS/1.5").Click([this] { ClickRevenge(); });
    Ui("5_BUTTONS/4.4").Click([this] { GoToRoom(); });
    Ui("5_BUTTONS/4.5").Click([] { ShareResult(); });
    Ui("5_BUTTONS/4.6").Click([this] { OnClickAds(); });
    Ui("5_BUTTONS/5").Click([this] { ClickedGoToNextMatch(); });
    Ui("8_Replay")["1"].Click([this] { LeaveReplay(); });
    Ui("8_Replay")["5"].Click([this] { Send([] { WatchReplayAgain(); }); });
    Ui("FR_ChestFull").Click([] { Kit::Say(Kit::Words(kYardIsFull)); });
    Ui("11_Photo").Click([] {
        OpenScreen(UIID_ChoosePhoto);
        QoDataAnalyticsManager::Instance().OnEvent("Battle_End_Click_JingCai");
    });
}

/// The way back is the thing to do where nothing else is.
void UI_Account::ArrangeButtons()
{
    const View buttons = Ui("5_BUTTONS");
    // The picture depends on which other buttons are shown, so callers show or hide those first
    // and call this afterwards.
    buttons["1"].Picture(buttons["5"].Shown() || buttons["1.5"].Shown() ? "ui-btn-teal" : "ui-btn");
    buttons.Get<Layout>()->Reposition();
}

// Until the first duel lesson is finished the way leads to UIID_Begin whatever the mode, or
// nowhere after a loss while the next match is on offer. Afterwards each mode goes back to its own
// screen.
void UI_Account::BackToMain()
{
    const GameType type = GameConfige::_gameType;
    const bool taught = PlayerTutorial::Instance().isNewbeeFinished(kFirstDuelLesson);
    if (!taught && !_bBattleWin && Ui("5_BUTTONS/5").Shown()) {
        return; // the lesson points at the next match
    }
    // City war loads the scene of the city that was fought over instead of a screen, and returns
    // before the click is reported.
    if (taught && type == GameType::GVG) {
        MakePtr<GVGModeScene>(UIID_GVGCity, GVGManager::Instance().copyEnemyInfo.cityId)->Load();
        return;
    }
    if (taught && type == GameType::P2VE) {
        GameConfige::_playerClickedAutoMatch = true;
    }
    QoDataAnalyticsManager::Instance().OnEvent("Battle_End_Click_Back");
    ReturnFromBattle(taught ? ScreenOfMode(type) : UIID_Begin);
}

// During the lesson a win leads to the start screen, and a loss to the mode screen with the search
// flag set. Later a new search starts at once, unless the last two or more duels were lost: then
// the player is first asked whether to change the line-up.
void UI_Account::ClickedGoToNextMatch()
{
    if (!PlayerTutorial::Instance().isNewbeeFinished(kFirstDuelLesson)) {
        GameConfige::_playerClickedAutoMatch = !_bBattleWin;
        ReturnFromBattle(_bBattleWin ? UIID_Begin : UIID_NewMode);
    } else if (PlayerScores::Instance().CurLoseStreak > 1) {
        Util::ShowMessageYesNo(
            TipType::OkayAndCancel, Kit::Words("敌人实力太强，建议去调整你的阵容？"), Kit::Words("去调整"),
            Kit::Words("继续战斗"), [] { ReturnFromBattle(UIID_MyRoomNew); }, {}, [] { SearchAgain(); });
    } else {
        SearchAgain();
    }
}

void UI_Account::GoToRoom()
{
    // After a loss in the unfinished lesson the tap does nothing, as in BackToMain.
    if (_bBattleWin || PlayerTutorial::Instance().isNewbeeFinished(kFirstDuelLesson)) {
        PlayerLevel& player = PlayerLevel::Instance();
        // The two levels are made equal before the room opens.
        player.CurrentLevel = player.Level;
        ReturnFromBattle(UIID_MyRoomNew);
    }
}

void UI_Account::ClickRevenge()
{
    const PlayerBattle& player = PlayerBattle::Instance();
    // The player may have stood on either side, so the opponent is whichever of the two IDs isn't
    // the player's own.
    const int opponent = player._leftUserID == PlayerProfile::Instance().ID ? player._rightUserID : player._leftUserID;
    NetManager::RequestInvateIntoFight(
        opponent, GameConfige::_gameType, PlayerSocial::Instance().IsFriend(opponent), false);
    // Hidden so that the invitation isn't sent twice from here. The buttons are then arranged
    // anew, since the look of the way back depends on this one.
    Ui("5_BUTTONS/1.5").Hide();
    ArrangeButtons();
}

void UI_Account::LeaveReplay()
{
    // Read before the screen closes, because it decides below which scene is loaded.
    const bool ofGuilds = GameConfige::_gameType == GameType::GuildBattle;
    Close();
    // These settings belong to GameConfige and not to the screen, so they would outlast it. They
    // are put back before the next scene loads, or a later battle would start with the replay's
    // speed and type.
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    GameConfige::ReplayTimeScaleRate = 1;
    GameConfige::_replayType = ReplayType::NotReplay;
    if (ofGuilds) {
        MakePtr<GuildBattleScene>()->Load();
    } else {
        ReturnFromBattle(GameConfige::Need_Load_ReplayType >= 1 ? UIID_Replays : UIID_Begin);
    }
}

// --- a gift for an advert

Maybe<const DataAdsGift> UI_Account::AdsGiftData()
{
    // The exchange sets the flag and tells its old value, so the draw happens on the first call
    // only. Drawing nothing is remembered as well: asking again doesn't give another chance.
    if (!std::exchange(_bInitAdsGift, true)) {
        _adsGiftData = DrawAdvertGift();
    }
    return _adsGiftData;
}

bool UI_Account::CanShowVideo()
{
    // The offer starts with the seventh battle, as the sum has to be greater than 6.
    constexpr int kBattlesWithout = 6;
    return PlayerScores::Instance().SumBattleTimesFromBeginning() > kBattlesWithout
        && AdManager::Instance().IsReady(kResultAdvertSlot) && AdsGiftData();
}

// The button needs a ranked win and everything CanShowVideo asks for. The icon is filled in only
// when an advert is ready and a gift was drawn.
void UI_Account::OfferAdvert(bool afterRankedWin)
{
    const View button = Ui("5_BUTTONS/4.6").Show(afterRankedWin && CanShowVideo());
    if (!AdManager::Instance().IsReady(kResultAdvertSlot) || !AdsGiftData()) {
        return;
    }
    QoDataAnalyticsManager::Instance().OnTAEvent("reward_video_enter", { { "slot_id", kResultAdvertSlot } });
    // The first number of the first reward is the item's id. An item without a row gets the plain
    // gift icon.
    if (const IntLists& rewards = AdsGiftData()->Rewards; !rewards.empty() && !rewards[0].empty()) {
        const auto item = TableItem::Instance().GetData(static_cast<uint32_t>(rewards[0][0]));
        button["SP_Icon"].Picture(item ? item->icon : "icon-gift");
    }
}

void UI_Account::OnClickAds()
{
    const auto watched = [this] {
        // Shows or hides the offer and arranges the buttons to match.
        const auto offer = [this](bool again) {
            Ui("5_BUTTONS/4.6").Show(again);
            ArrangeButtons();
        };
        // The request carries the ID of the gift drawn earlier. The button goes away as soon as it
        // is sent, and the second callback brings it back for another try.
        Send([this] { NetManager::RequsetAccountAdsAward(static_cast<int>(AdsGiftData()->ID)); },
            [offer] { offer(true); });
        offer(false);
    };
    if (AdsGiftData()) {
        AdManager::Instance().PlayAds(kResultAdvertSlot, { this, watched });
    }
}
