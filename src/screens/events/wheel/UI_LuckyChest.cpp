/*
 * Plays out a draw that the server has already decided, as a light stepping round a ring of cells.
 * The server's event fills luckChest_awardList with the cells to stop at and luckChest_dic with
 * the rewards. UpdateLuckChest then moves the light each time a step is due, first freely in
 * Running and then in Approaching, until ReachAward has emptied the list. Whether a roll ends by
 * itself, by closing the screen or by the next result, EndRoll shows the rewards and empties
 * luckChest_dic, so they are shown once.
 */
#include "screens/events/wheel/UI_LuckyChest.h"

#include "core/events/Events.h"
#include "core/events/Player.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerWallet.h"
#include "engine/object/Clock.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "features/events/EventPrizes.h"
#include "features/events/wheel/LuckyChest.h"
#include "net/requests/PurchaseRequests.h"
#include "net/requests/ShopRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/events/wheel/DrawPrizes.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "ui/kit/Kit.h"
#include "util/Random.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kTooFewMedalsText = 20326, kSureText = 84, kMedalsText = 20444;
constexpr int kRefreshText = 3677, kAskRefreshText = 20423, kNoRefreshText = 20427;

constexpr int kLeastSteps = 25;
constexpr float kFastStep = 0.1f, kSlowStep = 0.3f, kPauseAtAward = 1.2f; // seconds

}

void UI_LuckyChest::Initialize()
{
    for (const auto& [item, count] : LuckyChest::kRing) {
        // Cells are named from 1 but kept from 0: Item_1 becomes _lights[0]. The cell numbers in
        // the rest of the class count from 0.
        const View cell = Ui(Format("FR_Items/Item_{0}", _lights.size() + 1));
        Kit::ShowItem(cell["FR_Item"], item, count);
        _lights.push_back(cell["SP_Choose"]);
    }
    for (const int count : { 1, 5 }) {
        const View button = Ui(Format("BT_Start_{0}/SP_Button", count));
        button.Click([this, count] { OnClickStart(count); })["LB_Price"].Number(LuckyChest::PriceOf(count));
    }
    for (int number = 1; const auto& [medals, diamonds] : LuckyChest::kOffers) {
        const View offer = Ui(Format("FR_Buy/FR_Select_{0}", number));
        offer["LB_Medals"].Text(Format("x{0}", medals));
        Kit::ShowPrice(offer["BT_Buy"], { Kit::kDiamonds, diamonds });
        // The increment sits in the capture, after the last other use of number, so the button
        // keeps this offer's number and the next pass gets the following one.
        offer["BT_Buy"].Click([this, number = number++] { BuyMedals(number); });
    }
    Ui("FR_Bg/BT_Intro").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::luck_chest_des); });
    Ui("FR_Bg/SP_BlackMask").Click([this] { OnClickClose(); });
    Ui("FR_Frame/LB_Num/BT_Add").Click([this] { OpenBuy(); });
    Ui("BT_Random_1").Click([this] { OnClickRefresh(); });
    Ui("FR_Buy/FR_Bg").Click([this] { Ui("FR_Buy").Hide(); });
}

void UI_LuckyChest::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Listen<&UI_LuckyChest::EventLuckChestCallBack>(EID_GetLuckChestRes);
    RefreshOn({ EID_RefreshPlayerDataUI });
    Ui("FR_Buy").Hide();
    // No cell has the number -1, so this puts out every light.
    MoveLight(-1);
    Screen::OnPanelOpen(param);
}

void UI_LuckyChest::OnPanelClose()
{
    Screen::OnPanelClose();
    // Closing in the middle of a roll still shows what it has won.
    EndRoll();
}

void UI_LuckyChest::Refresh()
{
    constexpr int kEmptyHeight = 2, kRise = 216;
    const PlayerShops& player = PlayerShops::Instance();
    Ui("FR_Frame/LB_Num").Text(Kit::Words(kMedalsText, PlayerWallet::Instance().Medal));
    Ui("BT_Random_1/Label").Text(Format("{0}:{1}", Kit::Words(kRefreshText), player.CanRefreshLuckChestCounts));
    Ui("FR_Select_1/BT_Buy/SP_Button").Picture(player.TodayBuyMedalTimes != 0 ? "ui-btn-grey" : "ui-btn");
    if (luckChest_state != State::Idle) { // the luck would give the result away
        return;
    }
    // Only the bar is limited to the full value; the label shows the number as it is.
    const int luck = std::clamp(player.LuckChestCounts, 0, LuckyChest::kFullLuck);
    Ui("FR_Center/LB_LuckPoint").Number(player.LuckChestCounts);
    Widget& bar = *Ui("FR_Frame/LB_Num/SP_Value").Get<Widget>();
    // Multiplied before dividing, since in whole numbers luck / kFullLuck would be 0 until the bar
    // is full. Half the full luck gives 108 + 2 = 110.
    bar.SetSize({ bar.Width(), static_cast<float>(luck * kRise / LuckyChest::kFullLuck + kEmptyHeight) });
}

// --- what the player does

void UI_LuckyChest::OnClickStart(int count)
{
    if (luckChest_state != State::Idle) {
        return;
    }
    if (PlayerWallet::Instance().Medal < LuckyChest::PriceOf(count)) {
        Kit::Ask(Kit::Words(kTooFewMedalsText), { this, [this] { OpenBuy(); } }, Kit::Words(kSureText));
    } else if (Send([count] { NetManager::RequestLuckChest(count); })) {
        // Logged only if Send returned true.
        QoDataAnalyticsManager::Instance().OnEvent(count > 1 ? "UI_Click_Luck_Fifth" : "UI_Click_Luck_Once");
    }
}

void UI_LuckyChest::OnClickClose()
{
    // Idle returns as soon as the last cell is reached, so the screen can be closed during the
    // final second; OnPanelClose then shows the rewards.
    if (luckChest_state == State::Idle) {
        Close();
    }
}

void UI_LuckyChest::OnClickRefresh()
{
    if (const int left = PlayerShops::Instance().CanRefreshLuckChestCounts; left < 1) {
        Kit::Say(Kit::Words(kNoRefreshText));
    } else {
        Kit::Ask(Kit::Words(kAskRefreshText, left), [] { NetManager::RequsetRefreshLuckChestHeroIndex(); });
    }
}

void UI_LuckyChest::OpenBuy()
{
    Ui("FR_Buy").Show();
    Refresh();
}

void UI_LuckyChest::BuyMedals(int offer)
{
    // The first offer can be bought once a day; Refresh greys its button by the same test.
    if (offer == 1 && PlayerShops::Instance().TodayBuyMedalTimes != 0) {
        return;
    }
    // Offers count from 1, kOffers from 0.
    if (Kit::CanPay({ Kit::kDiamonds, LuckyChest::kOffers[offer - 1].diamonds })) {
        const ActionCallback onBought(this, [this](auto&&) { Refresh(); });
        Send([&] { NetManager::BuyMedal(offer, onBought); });
    }
}

// --- the light

void UI_LuckyChest::EventLuckChestCallBack(Maybe<EventParam> param)
{
    const auto result = param.As<Event_LuckChestCallBack>();
    if (!result) {
        return;
    }
    // This must come before the new rewards are stored, as it shows and empties luckChest_dic and
    // clears the list of cells.
    EndRoll(); // the last one's prizes may still be due
    luckChest_dic = result->dic;
    for (const int number : ServerText::Numbers(result->res)) {
        if (number >= 1 && number <= LuckyChest::kCells) {
            // The server counts cells from 1: 3 and 9 become 2 and 8. Numbers outside the ring are
            // dropped.
            luckChest_awardList.push_back(number - 1);
        }
    }
    // With no cell to stop at, the rewards are shown without an animation.
    if (luckChest_awardList.empty()) {
        EndRoll();
    } else {
        StartLuckChestAnimation();
    }
}

void UI_LuckyChest::StartLuckChestAnimation()
{
    luckChest_state = State::Running;
    luckChest_timer = 0;
    luckChest_conter = 0;
    luckChest_speed = kFastStep;
    luckChest_changeIndex = Util::RandomRange(0, LuckyChest::kCells);
    MoveLight(0);
}

void UI_LuckyChest::UpdateLuckChest()
{
    if (luckChest_state == State::Idle) {
        return;
    }
    luckChest_timer += Clock::Delta();
    if (luckChest_timer < luckChest_speed) {
        return;
    }
    // Set to 0 without carrying over the excess, so a long frame makes one step and not several.
    luckChest_timer = 0;
    ++luckChest_conter;
    MoveLight((luckChest_curIndex + 1) % LuckyChest::kCells);
    AudioManager::Instance().StopBGM(AudioFile::Carnival_Ing); // the steps come faster than it rings out
    AudioManager::Instance().play(AudioFile::Carnival_Ing);
    // At least 25 steps, about 2.5 seconds at the fast speed, and then on to the random cell, so
    // the point where the free run ends varies.
    if (luckChest_state == State::Running && luckChest_conter >= kLeastSteps
        && luckChest_curIndex == luckChest_changeIndex) {
        luckChest_state = State::Approaching;
        // A single award is approached slowly; several are visited at the fast speed.
        luckChest_speed = luckChest_awardList.size() == 1 ? kSlowStep : kFastStep;
    }
    // Checked in the same step as the change above, so the light can stop right where its free run
    // ends. A cell drawn twice in a row takes another full round, because the light moves on
    // before it is compared again.
    if (luckChest_state == State::Approaching && luckChest_curIndex == luckChest_awardList.front()) {
        ReachAward();
    }
}

void UI_LuckyChest::MoveLight(int cell)
{
    luckChest_curIndex = cell;
    for (int each = 0; const View& light : _lights) {
        light.Show(each++ == cell).GetNode().SetScale({ 1, 1 });
        // Undoes what the tweens of an earlier award may have left on the light.
        light.Get<TweenAlpha>()->SetValue(1);
    }
}

void UI_LuckyChest::ReachAward()
{
    luckChest_awardList.pop_front();
    // A negative start makes the pause: at 0.1 seconds a step, the next one comes after 1.3
    // seconds.
    luckChest_timer = -kPauseAtAward;
    StartRoutine(PlayGetAnimation(_lights[static_cast<size_t>(luckChest_curIndex)]));
    if (luckChest_awardList.empty()) {
        // Stops the stepping and frees the buttons, while the rewards follow a second later.
        luckChest_state = State::Idle;
        _ending = StartRoutine(OnLuckChestFinished());
    }
}

// Takes the light by value, since a reference could dangle once the routine has been suspended.
Routine UI_LuckyChest::PlayGetAnimation(View light)
{
    constexpr float kRest = 0.8f, kAfterglow = 0.1f; // seconds
    Pop(Ui("SP_Chest").GetNode());
    co_await Seconds(kRest);
    RestartTweensBelow(light.Show().GetNode());
    AudioManager::Instance().play(AudioFile::Combo_Shutdown);
    co_await Seconds(light.Get<TweenScale>()->Duration() + kAfterglow);
    light.Hide();
}

Routine UI_LuckyChest::OnLuckChestFinished()
{
    co_await Seconds(1);
    EndRoll();
}

void UI_LuckyChest::EndRoll()
{
    // Keeps a pending OnLuckChestFinished from ending the next roll too early.
    _ending.Stop();
    luckChest_state = State::Idle;
    luckChest_awardList.clear();
    std::vector<std::vector<int>> prizes;
    // The exchange leaves luckChest_dic empty, so a second call finds no prizes and shows none.
    for (const auto& [item, count] : std::exchange(luckChest_dic, {})) {
        prizes.push_back({ item, count });
    }
    ShowDrawPrizes(prizes);
    // Comes after the state is Idle, or Refresh would leave out the luck.
    Refresh();
}
