/*
 * Lets the player pick a stake and a mode, and shows today's winnings against their limit. A click
 * stores its value in currentSize or battleType and calls Refresh, which marks the buttons from
 * these two fields, so the marks can't differ from the choice. OnPanelOpen sets both before the
 * base class opens the screen.
 */
#include "screens/social/invitations/UI_FreeBattle.h"

#include "core/player/PlayerDaily.h"
#include "engine/controls/Toggle.h"
#include "settings/PlayerSettings.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"

namespace {

struct FreeStake {
    std::string_view button;
    int stake, prize;
};
// Each row ties a button to its stake and prize; the first row is also the choice on opening.
constexpr FreeStake kFreeStakes[] = { { "10p", 10, 200 }, { "200p", 200, 500 } };
constexpr int kFreeModes[] = { 8, 7, 2, 3 }; // their buttons have these names

void MarkChoice(View tab, bool chosen) { tab.Get<Toggle>()->SetOn(chosen); }

}

void UI_FreeBattle::Initialize()
{
    for (const FreeStake& each : kFreeStakes) {
        Ui(each.button).Click([this, stake = each.stake] { OnClickSize(stake); });
    }
    for (const int mode : kFreeModes) {
        // The number itself is the button's name, so mode 8 looks for "8" below FR_Modes.
        Ui("FR_Modes")[ToText(mode)].Click([this, mode] { OnClickModel(mode); });
    }
    Ui("BT_OK").Click([this] { OnClickOK(); });
}

void UI_FreeBattle::OnClickSize(int stake)
{
    currentSize = stake;
    Refresh();
}

void UI_FreeBattle::OnClickModel(int mode)
{
    battleType = mode;
    Refresh();
}

void UI_FreeBattle::OnClickOK()
{
    // The screen stays open if the money doesn't cover the stake or if no friend is set, which is
    // what 0 stands for.
    if (Util::MoneyEnough(currentSize) && curFriendID != 0) {
        Close();
    }
}

void UI_FreeBattle::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    if (const auto with = param.As<OpenFreeBattleParam>()) {
        curFriendID = with->FriendID;
    }
    currentSize = kFreeStakes[0].stake;
    battleType = kFreeModes[0];
    Screen::OnPanelOpen(param);
}

void UI_FreeBattle::Refresh()
{
    constexpr int kWonToday = 10168, kTerms = 10169;
    const int won = PlayerDaily::Instance().TodayFreeBattleWinMoney;
    Ui("LB_HasWinMoney").Text(Kit::Words(kWonToday, won, GameDefines::MAX_MONEY_FROM_FREEBATTLE));
    Kit::ShowProgress(Ui("Progress"), won, GameDefines::MAX_MONEY_FROM_FREEBATTLE);
    for (const FreeStake& each : kFreeStakes) {
        MarkChoice(Ui(each.button), each.stake == currentSize);
        if (each.stake == currentSize) {
            // The terms follow the marked stake: with 200 chosen they are filled with 200 and 500.
            Ui("LB_Terms").Text(Kit::Words(kTerms, each.stake, each.prize));
        }
    }
    for (const int mode : kFreeModes) {
        MarkChoice(Ui("FR_Modes")[ToText(mode)], mode == battleType);
    }
}
