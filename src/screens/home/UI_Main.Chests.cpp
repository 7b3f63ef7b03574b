/*
 * Shows the player's chests in their places, counts down the one that is opening and runs the
 * window in which a chest is started, paid for or sped up. UpdataChestUI redraws the places from
 * PlayerData and rebuilds _runningList, which UpdateChest then walks to renew times and prices. A
 * click on a place opens the window through OpenChest and FillChest, whose buttons send requests
 * with RequestUnitChest. The places and the window share _runningList, _chestIndex and
 * _openChestId, so the places have to be drawn before a slot can count as opening.
 */
#include "screens/home/UI_Main.h"

#include "core/EventManager.h"
#include "engine/effect/Animator.h"
#include "engine/widget/Label.h"
#include "engine/widget/Tween.h"
#include "features/HowType.h"
#include "net/NetManager.h"
#include "platform/AdManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionParam.h"
#include "screens/Calendar.h"
#include "screens/OpenScreen.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "settings/ShopSettings.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/UnitChestTables.h"
#include "tutorial/Lessons.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/ClickBlock.h"
#include "ui/widgets/FloatWord.h"
#include "util/Messages.h"
#include "util/PlayerLook.h"
#include "util/RedPoints.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/text/ChatText.h"
#include "util/text/Language.h"
#include "util/text/TimeText.h"

namespace {

// These values are passed on as plain numbers in RequestUnitChest, so they must not be renumbered.
enum Request : int { kStart = 1, kFinish = 3, kClaim = 4 };
enum Means : int { kDiamonds = 0, kItem = 1, kAdvert = 2 };

constexpr float kHour = 3600;
constexpr int kMinute = 60;
constexpr int kHourText = 20465, kMinuteText = 20466;

/// The first chests of a new player have times of their own.
struct ShortChest {
    // `id` is what the player's list holds, `row` the chest in the table whose looks it borrows.
    int id, row, minutes;
};
// A chest 2001, for example, is shown as row 1001 but takes 5 minutes.
constexpr ShortChest kShortChests[] = { { 2001, 1001, 5 }, { 2002, 1001, 15 }, { 1007, 1007, 15 } };

// Gives null for an ordinary chest; the end of the table must not be dereferenced.
Maybe<const ShortChest> Short(int id)
{
    const auto found = std::ranges::find(kShortChests, id, &ShortChest::id);
    return found == std::end(kShortChests) ? nullptr : Maybe<const ShortChest>(*found);
}

// 2002 becomes 1001, while an id outside the short list, such as 1005, comes back unchanged.
int ShownAs(int id)
{
    const Maybe<const ShortChest> chest = Short(id);
    return chest ? chest->row : id;
}

// An empty place has id 0 and may be looked up too, so callers test the row before using it.
Maybe<const DataUnitChest> RowOf(int id) { return TableUnitChest::Instance()[static_cast<uint32_t>(ShownAs(id))]; }

int FullSeconds(int id)
{
    const Maybe<const ShortChest> chest = Short(id);
    // A chest that borrows another's row must not take its time: 2001 gives 5 * 60 = 300 seconds,
    // whatever row 1001 says. Others use their row, where a `cd` of 0.25 hours gives 900, and a
    // missing row gives 0.
    if (chest && chest->row != id) {
        return chest->minutes * kMinute;
    }
    const auto row = RowOf(id);
    return row ? static_cast<int>(row->cd * kHour) : 0;
}

std::string Duration(int id, int hourText, int minuteText)
{
    if (const Maybe<const ShortChest> chest = Short(id)) {
        return Format(Util::GetLanguageStr(minuteText), chest->minutes);
    }
    const auto row = RowOf(id);
    const float hours = row ? row->cd : 0;
    // From one hour on the time is given in hours, below that in minutes: 0.5 becomes 30. The
    // caller chooses the texts, as the places and the window word it differently.
    return hours >= 1 ? Format(Util::GetLanguageStr(hourText), hours)
                      : Format(Util::GetLanguageStr(minuteText), hours * kMinute);
}

int ChestIn(int slot)
{
    const std::vector<int>& ids = PlayerData::Instance().UnitChestIDList;
    // The server's list can be shorter than the row of places, and a slot beyond its end counts as
    // empty. The sign is tested first, since a negative slot would turn into a huge index.
    return slot >= 0 && static_cast<size_t>(slot) < ids.size() ? ids[static_cast<size_t>(slot)] : 0;
}

/// In ticks; 0 for a chest that wasn't started.
int64_t FinishOf(int slot)
{
    const std::vector<int64_t>& times = PlayerData::Instance().UnitChestFinishedTimeDataList;
    return slot >= 0 && static_cast<size_t>(slot) < times.size() ? times[static_cast<size_t>(slot)] : 0;
}

// The sign is turned so that callers get positive seconds while the finish lies ahead; a chest
// that is due gives 0 or less.
int Remaining(int64_t finish) { return static_cast<int>(-Util::GetDeltaTime(finish)); }
bool LiesAhead(int64_t finish) { return finish > Util::GetCurrentDateTime().Ticks(); }

/// The earliest finish after `after`; -1 when there is none.
int64_t NextFinish(int64_t after)
{
    int64_t next = -1;
    for (const int64_t time : PlayerData::Instance().UnitChestFinishedTimeDataList) {
        // Keeps the smallest time above `after`. With times 0, 500 and 300 and `after` 100, the 0
        // is passed over, 500 is taken and then replaced by 300. With `after` 0 the chests that
        // are already finished count as well.
        next = time > after && (next < 0 || time < next) ? time : next;
    }
    return next;
}
int64_t FirstFinish() { return NextFinish(Util::GetCurrentDateTime().Ticks()); }

bool IsAdChestOpen()
{
    const PlayerData& player = PlayerData::Instance();
    // A recent purchase, within the set number of minutes, puts the player under the limit for
    // payers; later the other limit applies again.
    const bool pays
        = player.LastPurchaseTime.AddMinutes(GameDefines::ChestAdsPurchaseRoleTimeMini) > Util::GetCurrentDateTime();
    const int most = pays ? GameDefines::ChestAdsMaxCount_Pay : GameDefines::ChestAdsMaxCount_NoPay;
    // The limit itself is excluded: with 3 allowed, the count may be 0, 1 or 2 for another advert.
    return AdManager::Instance().IsChestAdReady() && player.TodayChsetCDWatchAdsCounts < most;
}

/// New players' chests are counted for the statistics.
void Report(std::string_view newcomer, std::string_view usual)
{
    constexpr size_t kTotal = 6;
    constexpr int kNewcomers = 4;
    const std::vector<std::string> totals = Text::Split(PlayerData::Instance().TotalChestTimesStr, ",");
    // The seventh number of the list is the total. A shorter list falls back to kNewcomers, which
    // picks the usual name below, so totals[kTotal] is never read when it isn't there. A total of
    // 2 gives "Newbee_Chest_Open_2" for an opened chest.
    const int opened = totals.size() > kTotal ? NumberOr<int>(totals[kTotal], kNewcomers) : kNewcomers;
    QoDataAnalyticsManager::Instance().OnEvent(
        opened < kNewcomers ? std::string(newcomer) + totals[kTotal] : std::string(usual));
}

void Claim(int slot)
{
    Report("Newbee_Chest_Open_", "ChestCD_Get");
    NetManager::Instance().RequestUnitChest(slot, kClaim, kDiamonds);
}

std::string Contents(const DataUnitChest& chest, int id)
{
    constexpr int kCoins = 20513;
    const auto group = TableChampionConfig::Instance()[static_cast<uint32_t>(PlayerData::Instance().Group())];
    if (!group) {
        return {};
    }
    // The coins are an estimate from the middle of the league's range, rounded up: factors 1 and 2
    // with a base of 101 give 151.5 and show as 152.
    const float multi = (group->min_banana_award_multi + group->max_banana_award_multi) / 2;
    const auto coins = ToInt<int64_t>(std::ceil(multi * static_cast<float>(chest.banana_base_award)));
    return Util::GetChestIntorText(chest, *group, id)
        + Format(Util::GetLanguageStr(kCoins), Util::PetMoneyConvert(coins));
}

}

// --- the four places

bool UI_Main::IsOpening() { return FirstFinish() > 0; }
bool UI_Main::IsHaveBox()
{
    return std::ranges::any_of(PlayerData::Instance().UnitChestIDList, [](int id) { return id > 0; });
}
bool UI_Main::IsOpening(int slot) const
{
    // Being in _runningList matters: ShowSlot puts in the chest that finishes first. One that has
    // a finish time but stands behind another in the queue isn't opening yet.
    return ChestIn(slot) > 0 && LiesAhead(FinishOf(slot)) && std::ranges::count(_runningList, slot) > 0;
}

void UI_Main::EventRefreshChest()
{
    UpdataChestUI();
    EndShowFinger();
}

void UI_Main::UpdataChestUI()
{
    // PlayerData holds the player's own chests, which have no place in a friend's yard.
    if (_isVisitingFrined) {
        return;
    }
    // ShowSlot adds to this list again during the loop; without clearing, a slot would be in it
    // once more after each refresh.
    _runningList.clear();
    const bool anyOpening = IsOpening();
    bool busy = false;
    for (size_t i = 0; i < _tChestParent->ChildCount(); ++i) {
        const int slot = static_cast<int>(i);
        Node& place = *_tChestParent->Child(i);
        ShowSlot(place, slot, anyOpening);
        BindSlot(place, slot);
        // A finished chest that hasn't been claimed still has its time and counts as busy too.
        busy = busy || (ChestIn(slot) > 0 && FinishOf(slot) > 0);
    }
    // When no chest was started, the red points call for a start on all filled places. This has to
    // come after the first loop, because ShowSlot switches the point off for chests that aren't
    // finished.
    for (size_t i = 0; !busy && i < _tChestParent->ChildCount(); ++i) {
        UIHelp::SetActive(_tChestParent->Child(i), "RedPoint", ChestIn(static_cast<int>(i)) > 0);
    }
}

void UI_Main::ShowSlot(Node& place, int slot, bool anyOpening)
{
    const int id = ChestIn(slot);
    const int64_t finish = FinishOf(slot);
    const int64_t first = FirstFinish();
    const bool ahead = finish > 0 && LiesAhead(finish);
    // A filled place is in exactly one of three states. If it is 100 now and the finishes are 0,
    // 150, 200 and 90, the first waits unstarted, the second opens, the third waits its turn and
    // the fourth is opened.
    const bool waits = id > 0 && (finish < 1 || (ahead && finish != first));
    const bool opens = id > 0 && ahead && finish == first;
    const bool opened = id > 0 && finish > 0 && !ahead;
    UIHelp::SetActive(place, "BT_Empty", id == 0);
    UIHelp::SetActive(place, "BT_Wait", waits);
    UIHelp::SetActive(place, "BT_Openning", opens);
    UIHelp::SetActive(place, "BT_Opened", opened);
    UIHelp::SetActive(place, "RedPoint", opened);

    const std::string cup = Util::GetIconByScore(PlayerData::Instance().Score_normal);
    const auto row = RowOf(id);
    for (const char* state : { "BT_Openning", "BT_Wait", "BT_Opened" }) {
        const Maybe<Node> chest = UIHelp::GetChild(place, std::string(state) + "/SP_Chest");
        UIHelp::UpdateSprite(chest, "SP_GroupIcon", cup);
        // Without a row the old picture stays.
        if (row) {
            UIHelp::UpdateSprite(chest, {}, row->icon);
        }
    }
    const Maybe<Node> waiting = UIHelp::GetChild(place, "BT_Wait");
    UIHelp::UpdateLabelText(waiting, "LB_UnlockTime", id > 0 ? Duration(id, kHourText, kMinuteText) : std::string());
    // The call to unlock makes sense while no other chest is opening, since StartChest refuses a
    // second one.
    UIHelp::SetActive(waiting, "LB_Unlock", !anyOpening);
    for (const Ref<Tween>& tween : UIHelp::GetChild(waiting, "SP_Chest")->AllBelow<Tween>()) {
        tween->SetEnabled(!anyOpening); // it invites a start
    }
    // Marks the next in the queue: with finishes at 150 and 200 it is the one at 200. An unstarted
    // chest has 0 and can't match, as NextFinish gives a later time or -1.
    UIHelp::SetActive(waiting, "LB_AutoUnlock",
        waits && anyOpening && finish == NextFinish(first) && PlayerData::Instance().RestAutoChestDays > 0);
    if (opens) {
        // From here on UpdateChest renews this place; a slot that isn't in the list keeps its
        // texts until the next refresh.
        _runningList.push_back(slot);
        UIHelp::UpdateLabelText(place, "BT_Openning/Label", Util::GetTime(Remaining(finish)));
        UIHelp::UpdateLabelText(place, "BT_Openning/FR_Finish/LB_Priice", ToText(GetSkipFee(slot)));
        UIHelp::SetActive(place, "BT_Openning/SP_Notice", Util::GetGoodCountByItemId(GameDefines::SecondCDItemId) > 0);
    }
}

// The handlers keep the slot number, not the chest, so they read what lies there at the time of
// the click.
void UI_Main::BindSlot(Node& place, int slot)
{
    UIHelp::RegEvent(place, "BT_Empty", Callback<Node&>([] {
        constexpr int kHowToWin = 20342;
        FloatWord::text(Util::GetLanguageStr(kHowToWin));
    }));
    UIHelp::RegEvent(place, "BT_Openning", Callback<Node&>(this, [this, slot] {
        SetRedPoint(slot, true);
        AudioManager::Instance().play(AudioFile::Game_Win);
        OpenChest(slot);
    }));
    // A finished chest needs no window: the click claims it directly.
    UIHelp::RegEvent(place, "BT_Opened", Callback<Node&>([slot] { Claim(slot); }));
    UIHelp::RegEvent(place, "BT_Wait", Callback<Node&>(this, [this, slot] {
        AudioManager::Instance().play(AudioFile::Game_Win);
        OpenChest(slot);
    }));
}

// --- every second

void UI_Main::UpdateChest()
{
    // Walks a copy, because a refresh set off while the loop runs would clear and refill the list
    // under it.
    for (const int slot : std::vector<int>(_runningList)) {
        const int left = Remaining(FinishOf(slot));
        if (left < 1) {
            StartRoutine(DelayUpdateChest());
            EventManager::Instance().SendEvent(EID_NewbeeGuidance_ChestReady);
            // Nothing more is drawn for a chest that is due; the delayed refresh turns the place
            // to its opened state.
            continue;
        }
        const Maybe<Node> place = _tChestParent->Child(static_cast<size_t>(slot));
        UIHelp::UpdateLabelText(place, "BT_Openning/Label", Util::GetTime(left));
        UIHelp::UpdateLabelText(place, "BT_Openning/FR_Finish/LB_Priice", ToText(GetSkipFee(slot)));
        // The window is renewed if it is open for this slot and still for the same chest.
        // _openChestId holds the shown id, so the chest's id goes through ShownAs here too; 2001
        // would otherwise never equal the stored 1001.
        if (_tOpenChest->Active() && _chestIndex == slot && _openChestId == ShownAs(ChestIn(slot))) {
            FillChest(slot);
            UIHelp::UpdateLabelText(_tOpenChest.Get(), "LB_Time", Util::GetTime(left));
        }
    }
}

Routine UI_Main::DelayUpdateChest()
{
    // Remaining is cut to whole seconds, so the finish can still lie a fraction ahead when
    // UpdateChest sees less than 1. After the pause LiesAhead agrees that the chest is done.
    co_await Seconds(1);
    UpdataChestUI();
}

/// A diamond for every five minutes that were begun.
int UI_Main::GetSkipFee(int slot)
{
    constexpr int kStep = 300;
    const int64_t finish = FinishOf(slot);
    // With automatic opening, chests queue up, and the finish time of a later one includes the
    // waiting for those before it. Such a chest, like one not started, is priced by its own full
    // time; the earliest is priced by what is left.
    const bool first = PlayerData::Instance().RestAutoChestDays < 1 || NextFinish(0) == finish;
    const int left = finish > 0 && first ? Remaining(finish) : FullSeconds(ChestIn(slot));
    // Rounds up: 300 seconds cost 1, 301 cost 2, and 0 cost nothing.
    return left / kStep + (left % kStep > 0 ? 1 : 0);
}

// --- the window of a chest

void UI_Main::OpenChest(int slot)
{
    // The window has to be active before it is filled: BindChest asks whether the advert is active
    // in the whole tree, which can't be so below a hidden window.
    _tOpenChest->SetActive(true);
    FillChest(slot);
}

void UI_Main::FillChest(int slot)
{
    constexpr int kOpenFor = 20476, kHours = 20343, kMinutes = 20475;
    constexpr Vec2 kAlone { 115, -135 }, kBeside { 205, -125 };
    const Maybe<Node> frame = _tOpenChest.Get();
    const int id = ChestIn(slot);
    // Noted before the row is looked up; UpdateChest compares both values to see whether the
    // window shows the chest it is counting down.
    _chestIndex = slot;
    _openChestId = ShownAs(id);
    const auto row = RowOf(id);
    if (!row) {
        return;
    }
    // `any` decides between starting and paying, `own` whether this very chest is counting down.
    const bool any = IsOpening();
    const bool own = IsOpening(slot);
    UIHelp::UpdateSprite(frame, "SP_Icon", row->icon);
    UIHelp::UpdateLabelText(frame, "LB_Name", Util::GetLanguageStr(row->name_id));
    UIHelp::UpdateLabelText(frame, "LB_Des", Contents(*row, _openChestId));
    UIHelp::SetActive(frame, "BT_Unlock", !any);
    UIHelp::SetActive(frame, "BT_Open", any);
    // ShowSecondItem also redraws the button, so it isn't just a question. It runs for the chest
    // that is opening, and the advert is considered when it finds no item.
    const bool speeds = own && (ShowSecondItem() >= 1 || IsAdChestOpen());
    // The button to pay moves aside to make room for the second one, and back when it stands
    // alone.
    UIHelp::UpdateLocalPostion(frame, "BT_Open", speeds ? kBeside : kAlone);
    UIHelp::UpdateLabelText(
        frame, "LB_Time", own ? Util::GetTime(Remaining(FinishOf(slot))) : Duration(id, kHours, kMinutes));
    UIHelp::SetActive(frame, "BT_UseItem", speeds);
    UIHelp::UpdateLabelText(frame, "BT_Open/LB_Price", Format(Util::GetLanguageStr(kOpenFor), GetSkipFee(slot)));
    BindChest(slot);
}

// Runs with each FillChest, so the buttons act on the slot that the window shows now.
void UI_Main::BindChest(int slot)
{
    const Maybe<Node> frame = _tOpenChest.Get();
    UIHelp::RegEvent(frame, "BT_Open", Callback<Node&>(this, [this, slot] { FinishChest(slot); }));
    UIHelp::RegEvent(frame, "BT_UseItem", Callback<Node&>(this, [this, slot] { SpeedUpChest(slot); }));
    UIHelp::RegEvent(frame, "BT_Unlock", Callback<Node&>(this, [this, slot] { StartChest(slot); }));
    // The offer of automatic opening is for players who have no days of it left, while its event
    // runs, and not in builds with APPLE_AUDIT set.
    UIHelp::SetActive(frame, "BT_AutoOpen",
        PlayerData::Instance().RestAutoChestDays <= 0 && !GameDefines::APPLE_AUDIT
            && Calendar::Runs(EEventType::smallCard));
    UIHelp::RegEvent(frame, "BT_AutoOpen", Callback<Node&>([] {
        constexpr int kCards = 5;
        auto param = MakePtr<OpenParamEventPanel>();
        param->target_frame = kCards;
        OpenScreen(UIID_Event, param);
    }));
    UIHelp::RegEvent(
        frame, "BT_Intro", Callback<Node&>([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::chest_des); }));
    if (UIHelp::GetChild(frame, "BT_UseItem/FR_Ad")->ActiveInTree()) {
        QoDataAnalyticsManager::Instance().OnChestAdShown();
    }
}

/// How many things that skip the time the player has. Without any the button offers an advert.
int UI_Main::ShowSecondItem()
{
    const Maybe<Node> button = UIHelp::GetChild(_tOpenChest.Get(), "BT_UseItem");
    const int count = Util::GetGoodCountByItemId(GameDefines::SecondCDItemId);
    UIHelp::UpdateLabelText(button, "FR_Effect/LB_Count", "x" + ToText(count));
    UIHelp::GetComponent<Label>(button, "FR_Effect/LB_Count")->SetColor(count > 0 ? Color() : Color::Hex(0xFF0000));
    UIHelp::SetActive(button, "SP_Notice", count > 0);
    const bool advert = count == 0 && IsAdChestOpen();
    // One of the two faces is shown, never both. SpeedUpChest later reads FR_Ad to know which way
    // the player was offered.
    UIHelp::SetActive(button, "FR_Effect", !advert);
    UIHelp::SetActive(button, "FR_Ad", advert);
    return count;
}

void UI_Main::StartChest(int slot)
{
    constexpr int kOneAtATime = 20477;
    // Asked again at the click, because another chest may have been started since the window was
    // filled.
    if (IsOpening()) {
        FloatWord::text(Util::GetLanguageStr(kOneAtATime));
        return;
    }
    Report("Newbee_Chest_Start_", "ChestCD_Start");
    NetManager::Instance().RequestUnitChest(slot, kStart, kDiamonds);
    _tOpenChest->SetActive(false);
    if (Util::BGuidingType(Lessons::kChests)) {
        constexpr float kReply = 0.6f, kOpened = 0.8f; // seconds
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickUnlockBox");
        // The two routines run side by side: the window opens again after 0.6 seconds, when the
        // reply is expected, and the clicks are held until 0.8.
        StartRoutine(OpenBoxCDGuide(kReply, slot));
        StartRoutine(SetBoxCDGuide(kOpened));
    }
}

/// The guide shows the countdown that has just begun.
Routine UI_Main::OpenBoxCDGuide(float delay, int slot)
{
    co_await Seconds(delay);
    OpenChest(slot);
}

/// No click comes between.
Routine UI_Main::SetBoxCDGuide(float delay)
{
    // There is no explicit release: the block belongs to the routine and goes with it when the
    // delay is over.
    ClickBlock block;
    block.Hold(*this);
    co_await Seconds(delay);
}

void UI_Main::FinishChest(int slot)
{
    constexpr int kSure = 20474;
    // The fee is fixed before the question, so the player pays against the sum that was shown even
    // if the countdown has lowered it meanwhile.
    const int fee = GetSkipFee(slot);
    const auto finish = [this, slot, fee] {
        // Checked after the player agrees. Without enough diamonds no request is sent and the
        // window stays open.
        if (Util::RMBDiamondEnough(fee)) {
            QoDataAnalyticsManager::Instance().OnEvent("ChestCD_miaoCD");
            NetManager::Instance().RequestUnitChest(slot, kFinish, kDiamonds);
            _tOpenChest->SetActive(false);
        }
    };
    Util::ShowMessageYesNo(
        TipType::OkayAndCancel, Format(Util::GetLanguageStr(kSure), fee), {}, Callback<>(this, finish));
}

void UI_Main::SpeedUpChest(int slot)
{
    // Both the advert and the item end in the same step, ChestSpedUp, once the server has
    // answered.
    const auto spedUp = ActionCallback(this, [this, slot](Ptr<ActionResult>) { ChestSpedUp(slot); });
    if (UIHelp::GetChild(_tOpenChest.Get(), "BT_UseItem/FR_Ad")->Active()) {
        // The request is sent from the advert's own callback, not right after it starts.
        AdManager::Instance().PlayChestAd(Callback<>(
            this, [slot, spedUp] { NetManager::Instance().RequestUnitChest(slot, kFinish, kAdvert, spedUp); }));
    } else if (Util::GetGoodCountByItemId(GameDefines::SecondCDItemId) > 0) {
        NetManager::Instance().RequestUnitChest(slot, kFinish, kItem, spedUp);
    } else {
        // With neither an advert nor an item the player is shown how to get one.
        auto param = MakePtr<HowOpenParam>();
        param->type = HowType::SecondCD;
        OpenScreen(UIID_How, param);
    }
}

void UI_Main::ChestSpedUp(int slot)
{
    const Maybe<Node> light = UIHelp::GetChild(_tOpenChest.Get(), "FR_Tween");
    light->SetActive(true);
    light->Get<Animator>()->SetTrigger("play");
    // Speeding up may leave some time: if the chest is still opening, the window is filled with
    // the new values, otherwise it closes.
    if (IsOpening(slot)) {
        FillChest(slot);
    } else {
        _tOpenChest->SetActive(false);
    }
}
