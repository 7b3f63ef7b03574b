/*
 * Keeps the home screen up to date while it stays open. Ticking is the entry point: it stops early
 * unless the main panel is on top and the player is at home, then runs the finger guide, table
 * check, dots, timers, rank strip and day change in a fixed order. Several steps count ticks in
 * members, and kEvery, given in seconds, fits one tick a second. StartCountdowns stands apart: it
 * starts the event countdowns, which then run without Ticking.
 */
#include "screens/home/UI_Main.h"

#include "app/MainScene.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerShops.h"
#include "engine/layout/Layout.h"
#include "engine/object/Clock.h"
#include "engine/widget/Label.h"
#include "engine/widget/Tween.h"
#include "features/UnLockType.h"
#include "features/events/EventData.h"
#include "features/events/UserTokenManager.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildSkillManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/ranks/RankAwardManager.h"
#include "net/NetManager.h"
#include "net/requests/GuildRequests.h"
#include "screens/home/chests/ChestSlot.h"
#include "screens/home/yard/YardCoins.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "settings/PlayerSettings.h"
#include "tables/LanguageTables.h"
#include "tables/events/Calendar.h"
#include "tables/guild/GuildTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Countdown.h"
#include "ui/widgets/SyncIconItem.h"
#include "util/LogManager.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kOver = 20450;

// Negative once the end has passed, which callers use to tell that something is over.
int SecondsUntil(DateTime end) { return ToInt((end - Util::GetCurrentDateTime()).TotalSeconds()); }

/// How long an event still runs, below its button.
void ShowTimeLeft(View button, int activity)
{
    // A hidden button gets no countdown, so it has to be shown before this is called.
    if (button.Shown()) {
        Kit::Countdown(button["LB_Time"], Calendar::SecondsLeft(activity), {},
            [](int seconds) { return seconds > 0 ? Util::GetTimestr(seconds) : Kit::Words(kOver); });
    }
}

}

void UI_Main::Ticking()
{
    const Maybe<UIBasicPanel> top = UIFactory::Instance().GetTopPanel();
    // While another panel covers this one, the counters and lastCheck0300Time stand still, so a
    // day change in the meantime is noticed on the first tick after the return.
    if (_isVisitingFrined || !top || top->ResID() != UIID_Main) {
        return;
    }
    if (Util::IsGuiding()) {
        RefreshFinger(); // a guide has a hand of its own
    }
    TickFingerGuide();
    CheckTables();
    // True on every second tick: the counter goes to 1, then to 2, and is reset.
    if (++refreshGoodTypeTime > 1) {
        refreshGoodTypeTime = 0;
        RefreshPetShowGoodType();
        RefreshDots(); // missions, other players and the clock change them while he stands here
    }
    RefreshPetSpeedState();
    TickNewbeeDays();
    Coins().ShowAllGetGold(false);
    ShowGVGBtnTitle();
    TickGuildSkills();
    UpdateTimers();
    TickHonorRanks();
    Check0300();
}

/// Leads new players to a chest that is done, or to one that waits to be started.
void UI_Main::TickFingerGuide()
{
    constexpr int kBeginner = 8; // level
    constexpr int kDelay = 5;
    if (Util::IsGuiding() || PlayerLevel::Instance().Level > kBeginner) {
        EndShowFinger();
        return;
    }
    // Once a chest has been picked, the ticks are just counted; when the count reaches kDelay, the
    // chest finger replaces the battle and mission fingers.
    if (_isShowFinger) {
        if (++_fingerTime >= kDelay && !tChestFinger.GetNode().ActiveInTree()) {
            tChestFinger.Show();
            tBattleFinger.Hide();
            tMissionFinger.Hide();
        }
        return;
    }
    if (!_isCheckGuide) {
        return;
    }
    // The state is the outer loop, so a finished chest in the last slot wins over a waiting one in
    // the first. A waiting chest counts only while no other is being opened.
    for (const auto state : { ChestSlot::State::Opened, ChestSlot::State::Waiting }) {
        for (int slot = 0; slot < std::ssize(PlayerShops::Instance().UnitChestIDList); ++slot) {
            if (ChestSlot { slot }.GetState() == state
                && (state == ChestSlot::State::Opened || !ChestSlot::IsOpening())) {
                StartShowFinger(slot);
                return;
            }
        }
    }
}

/// Words or the player got lost: the scene is loaded again, or the player logs in again.
void UI_Main::CheckTables()
{
    constexpr int kShop = 1540; // the shop button's title
    constexpr int kPatience = 3;
    // Both checks share this counter, and it rises only when a symptom is present, because fails()
    // stands last in each condition. A tick with both symptoms adds two; nothing is done before
    // the count reaches 3.
    const auto fails = [this] { return ++_tableLostCounter >= kPatience; };
    // A title that reads as its own text number means that the words were not found.
    if (tShopButton.GetNode().ActiveInTree() && tShopButton["LB_Title"].Get<Label>()->Text() == ToText(kShop)
        && fails()) {
        LogManager::LogError("语言表丢失");
        // If the table does hold the entry, loading the scene again is enough to fill the label;
        // if not, the table itself is lacking and a new login is requested.
        if (TableMutiLanguage::GetIData(kShop)) {
            MakePtr<MainScene>()->Load();
        } else {
            NetManager::RequestRelogin();
        }
    }
    if (PlayerProfile::Instance().ID < 1 && fails()) {
        LogManager::LogError("玩家ID为0");
        MakePtr<MainScene>()->Load();
    }
}

void UI_Main::TickNewbeeDays()
{
    constexpr int kLeft = 530067;
    _newbeeDayCurTime = SecondsUntil(_newbeeDayEndTime);
    if (_newbeeDayCurTime >= 1) {
        tNewbeeDayButton["FR_UIPanel/LB_Time"].Text(Kit::Words(kLeft, GetNewbeeDayEndTime(_newbeeDayCurTime)));
    } else {
        tNewbeeDayButton.Hide();
    }
}

// Gives just the largest unit, rounded down: 93600 seconds become 1 day, 5400 become 01 hours, 90
// become 01 minutes. Days are not padded to two digits, and negative input counts as 0 seconds.
std::string UI_Main::GetNewbeeDayEndTime(int seconds)
{
    constexpr int kDay = 86400, kHour = 3600, kMinute = 60;
    constexpr int kDays = 20161, kHours = 10213, kMinutes = 10214, kSeconds = 10215; // texts
    if (seconds >= kDay) {
        return ToText(seconds / kDay) + Kit::Words(kDays);
    }
    if (seconds >= kHour) {
        return Format("{0:00}", seconds / kHour) + Kit::Words(kHours);
    }
    if (seconds >= kMinute) {
        return Format("{0:00}", seconds / kMinute) + Kit::Words(kMinutes);
    }
    return Format("{0:00}", std::max(seconds, 0)) + Kit::Words(kSeconds);
}

/// Asks for the next study in the second in which it is due.
void UI_Main::TickGuildSkills()
{
    GuildSkillManager& skills = GuildSkillManager::Instance();
    if (MyGuild::Exists() && skills.moneyStudyCount < 1
        && SecondsUntil(skills.lastRecoverTime.AddSeconds(GameDefines::studyTime)) == 0) {
        NetManager::RequestGuildSkillTimeInfo();
        // Set at once rather than on the reply, so that another tick with 0 seconds left does not
        // send the request again.
        skills.moneyStudyCount = 1;
    }
}

// --- countdowns

/// Those of the calendar's events, which run by themselves.
void UI_Main::StartCountdowns()
{
    UpdateBookPower();
    UpdateZillonaireTime();
    UpdateTimerLimitEvent();
    UpdateTimerLimitHero();
    UpdateTimerSpring();
}

/// Those whose ends the server may move at any time.
void UI_Main::UpdateTimers()
{
    UpdateWishActivityTime();
    RefreshBT_Month();
    RefreshSignTime();
    UpdateUserTokenTimer();
}

// Unlike the other events' countdowns, this one is also renewed on each tick through UpdateTimers,
// so a changed end shows up at once.
void UI_Main::UpdateWishActivityTime() { ShowTimeLeft(tWish, EEventType::WishTask); }
void UI_Main::UpdateZillonaireTime() { ShowTimeLeft(BT_Forest, EEventType::Zillionaire); }
void UI_Main::UpdateTimerLimitEvent() { ShowTimeLeft(BT_LimitActiity, EEventType::SecretTreasurehunt); }
void UI_Main::UpdateTimerLimitHero() { ShowTimeLeft(BT_LimitheroChest, EEventType::LimitHeroChest); }
void UI_Main::UpdateTimerSpring() { ShowTimeLeft(BT_Spring, EEventType::SpringFestival); }

void UI_Main::UpdateBookPower()
{
    ShowTimeLeft(tBookPower, EEventType::BookPower);
    ShowTimeLeft(tStarPower, EEventType::StarPower);
    ShowTimeLeft(tPropPower, EEventType::PropPower);
    ShowTimeLeft(tWeaponPower, EEventType::WeaponPower);
    ShowTimeLeft(tBeastPower, EEventType::BeastPower);
}

void UI_Main::RefreshBT_Month()
{
    const PlayerPurchases& player = PlayerPurchases::Instance();
    // The card's end is its start plus the days it covers: begun on 1 January with 30 days, it
    // runs out on 31 January.
    const int seconds = SecondsUntil(player.SmallCardStartTime.AddDays(player.SmallCardContineDays));
    if (seconds > 0 && Calendar::Runs(EEventType::smallCard)) {
        BT_Month["LB_Time"].Text(Util::GetTimestr(seconds));
    }
}

/// A time only while nothing is left to do but wait.
void UI_Main::RefreshSignTime()
{
    // A hidden button skips the query, and without sign-in data the label stays as it is.
    if (const auto next = tSignInButton.Shown() ? EventData::Instance().GetSignInData() : std::nullopt) {
        tSignInButton["LB_Time"].Show(next->seconds > 0).Text(Util::GetTimestr(next->seconds));
    }
}

/// Once the pass has ended, the server is asked now and then whether the next one has begun.
void UI_Main::UpdateUserTokenTimer()
{
    constexpr int kLongTime = 3 * 86400;
    constexpr int kSeconds = 20467;
    UserTokenManager& pass = UserTokenManager::Instance();
    const int seconds = SecondsUntil(pass.EndTime);
    // The label stays empty until the time is known and at most 259200 seconds, three days, are
    // left.
    std::string text = pass.TimeInitialized && seconds <= kLongTime ? Util::GetTimestr(seconds) : std::string();
    if (pass.TimeInitialized && seconds <= 0) {
        // mTime gathers one Clock::Delta() per tick after the end; the icon is asked for when the
        // sum has passed 1, then the wait begins anew. This spares the server a request on each
        // tick.
        if (mTime > 1) {
            pass.Service.UpdateMainIcon();
            text = Kit::Words(kSeconds, 0);
            mTime = 0;
        } else {
            mTime += Clock::Delta();
        }
    }
    _btn_UserToken["LB_Time"].Text(text);
}

// --- a new game day

/// The server may be late with the new day, so its first hour looks again at the start of every minute.
void UI_Main::Check0300()
{
    constexpr int kFirstHour = 5;
    const DateTime now = Util::GetCurrentDateTime();
    // Stored before any return, so each call compares with the one before it. The first call finds
    // an empty DateTime and merely records the time.
    const DateTime last = std::exchange(lastCheck0300Time, now);
    if (last == DateTime()) {
        return;
    }
    // Differing refresh times mean that a game day began between the two ticks. The minute check
    // accepts seconds 0 and 1, so a tick that comes slightly late still meets it; it may therefore
    // hold twice in one minute.
    if (Util::GetLogicRefreshTime(last) != Util::GetLogicRefreshTime(now)
        || (now.Hour() == kFirstHour && now.Second() <= 1)) {
        ChangeEventSwitch(PlayerDaily::Instance().bMainHorizontalEventSwitchOpen);
        UserTokenManager::Instance().Service.RequestAllTokenData();
    }
}

// --- the guild war's entry, the screen with the best players

void UI_Main::ShowGVGBtnTitle()
{
    // The same conditions guard this entry in RefreshMainFastShowUI; when one fails, the entry
    // stays as that method left it.
    if (Util::IsGuiding() || !Util::IsUnlockFunction(UnLockType::GVG) || !MyGuild::Exists()
        || Util::GetCurrentDateTime() < GVGManager::Instance().GetFirstMatchTime()) {
        return;
    }
    const bool robbed = GVGManager::Instance().bMyTeamBeDefeat;
    const bool fights = GVGManager::Instance().GetGVGState() == GVGState::fire;
    const View entry = tFRMainFast["gird/BT_GVGNotice"];
    if (robbed || fights) {
        // Being robbed takes precedence over the fight when both hold.
        entry["LB_FunctionTitle"].Text(robbed ? Kit::Words("遭到抢夺") : Kit::Words("决战时刻"));
    }
    // The strip is laid out again only when the entry appears or vanishes, not on each tick.
    if (entry.Shown() != (robbed || fights)) {
        entry.Show(robbed || fights).GetNode().Parent()->Get<Layout>()->Reposition();
    }
}

void UI_Main::TickHonorRanks()
{
    constexpr int kEvery = 5; // seconds
    constexpr int kRanks = 11;
    constexpr Vec2 kStart { 7, -5 };
    if (++_showHonorTime < kEvery) {
        return;
    }
    _showHonorTime = 0;
    if (!Util::IsUnlockFunction(UnLockType::HonorRank)) {
        return;
    }
    // Runs through indexes 0 to 10, one every fifth tick; at 11 it starts over and the strip jumps
    // back to its start without a tween.
    if (++_showHonorRank >= kRanks) {
        _showHonorRank = 0;
        tHonorRankParent.GetNode().SetPosition(kStart);
    }
    ShowHonorRankInfo(_showHonorRank, true);
}

void UI_Main::ShowHonorRankInfo(int index, bool tween)
{
    constexpr int kGuilds = 14;
    const Maybe<Node> entry = tHonorRankParent.GetNode().Child(static_cast<size_t>(index));
    // The child's node name is the number of its ranking. A missing child or a name that is no
    // number gives 0, and the code below counts on the lookup finding nothing for 0.
    const int ranking = entry ? NumberOr<int>(entry->Name(), 0) : 0;
    const auto first = RankAwardManager::Instance().firstRankPlayerInfoDic.Find(ranking);
    if (!first || first->value < 1) {
        return;
    }
    // This ranking is won by a guild, so it shows the guild's medal and name in place of a
    // player's icon and name.
    if (ranking == kGuilds) {
        if (const auto medal = TableGuildMedal::Instance()[static_cast<uint32_t>(first->guildIcon)]) {
            View(*entry)["SP_Icon"].Picture(medal->icon);
        }
    } else {
        entry->GetOrAdd<SyncIconItem>().InitIconItem(first->userId, *entry, false, -1);
    }
    View(*entry)["LB_PlayerName"].Literal(ranking == kGuilds ? first->guildName : first->name);
    const Maybe<TweenPosition> strip = tHonorRankParent.Get<TweenPosition>();
    // The first two entries leave the strip where it is. From index 2 on it slides from its
    // present position by a fixed step per entry: index 2 leads to (130, 10), index 3 to (252,
    // 25).
    if (tween && index >= 2 && strip) {
        strip->from = tHonorRankParent.GetNode().Position();
        strip->to = { 122.f * static_cast<float>(index) - 114, 15.f * static_cast<float>(index) - 20 };
        strip->Restart();
    }
}
