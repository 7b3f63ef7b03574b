/*
 * Shows the results of co-op, world boss, city war and arena battles. Each handler takes its typed
 * result out of the event and stops if there is none, then fills its own frame and starts the
 * animations last. The first three share ShowModeResult for outcome, experience and awards; the
 * arena has neither experience nor gains and hides both frames.
 */
#include "screens/versus/settlement/UI_Account.h"

#include "battle/flow/Event_Account.h"
#include "core/player/PlayerLevel.h"
#include "engine/widget/Widget.h"
#include "features/guild/GVGManager.h"
#include "features/versus/SettlementRecords.h"
#include "tables/guild/CityWarTables.h"
#include "tables/guild/GuildTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/text/ServerText.h"

namespace {

void ShowTerritory(View frame, const GVGMineInfo& fought)
{
    constexpr int kPlainFrame = 1000;
    if (const auto city = GVGManager::CityRow(fought.cityId)) {
        frame["LB_Position"].Text(
            Kit::Words("【{0}级】{1} {2}号", city->cityLevel, Kit::Words(city->cityName), fought.posId));
    }
    // A place without a user is held by guards: it gets a stock head and no guild. A guild whose
    // medal has no row keeps its name but shows no icon.
    const bool held = fought.userId > 0;
    const auto medal = TableGuildMedal::Instance().GetData(static_cast<uint32_t>(fought.guildIcon));
    frame["SP_GuildIcon"].Show(held && medal).Picture(medal ? medal->icon : "");
    frame["LB_GuildName"].Show(held).Literal(fought.guildName);
    frame["LB_PlayerName"].Literal(held ? fought.name : Kit::Words("守卫"));
    Kit::ShowHead(frame["FR_Head"],
        held ? Kit::Head { .id = fought.userId } : Kit::Head { .icon = "animal_icon_mini_01", .frame = kPlainFrame });
    frame["FR_Head"].Click({});
}

}

/// What co-op, world boss and city war have in common. The last two don't tell the experience.
void UI_Account::ShowModeResult(const Event_Account& p, std::string_view award)
{
    ShowOutcome(p.win, 0);
    // A sum of 0 counts as not told, and the bar then starts from the player's present experience.
    SetExp(p.addExp, p.sumExp > 0 ? p.sumExp : PlayerLevel::Instance().Exp);
    Ui("5_BUTTONS/4.4").Show();
    Ui("FR_ItemList").Show();
    Ui("grid").Hide();
    // Each entry is an item id and its amount: "81143,50;81142,3" makes two cells, with amounts of
    // 50 and 3.
    Kit::Fill(Ui("FR_Awards").Show(), ServerText::Entries(award, 2), [](View cell, const auto& entry) {
        Kit::ShowItem(cell, entry[0]);
        cell["LB_Num"].Show().Text("x" + Util::PetMoneyConvert(entry[1]));
    });
}

void UI_Account::P2VEAccount(Maybe<EventParam> param)
{
    const Maybe<Event_Account> p = TakeResult<Event_Account>(param);
    // Only the first result is shown. The flag is set only once a result is there, so an event
    // without one doesn't use it up.
    if (!p || std::exchange(P2VEAccountAchieved, true)) {
        return;
    }
    ShowModeResult(*p, p->award);
    const View frame = Ui("3_WIN_LOSE_COOPERATION").Show();
    frame["LB_Round/LB_SingleDamageNum"].Number(p->turns);
    frame["LB_SingleDamage/LB_SingleDamageNum"].Number(p->maxdamage);
    Ui("FR_ItemNull").Show(p->award.empty());
    PlayAnimations();
}

void UI_Account::WorldBossAccount(Maybe<EventParam> param)
{
    const Maybe<Event_Account> p = TakeResult<Event_Account>(param);
    if (!p) {
        return;
    }
    ShowModeResult(*p, p->award);
    Ui("FR_ItemNull").Show(p->award.empty());
    const View frame = Ui("3_WIN_LOSE_WorldBoss").Show();
    frame["LB_Damage"].Number(p->sumDamage);
    // A rank of 0 or less means not on the list.
    frame["LB_Rank"].Text(p->rank > 0 ? ToText(p->rank) : Kit::Words("未上榜"));
    frame["FR_NewRecord"].Show(p->bNewRecord);
    PlayAnimations();
}

void UI_Account::GVGAccount(Maybe<EventParam> param)
{
    constexpr int kCityScore = 81143, kCityGold = 81142; // items
    const Maybe<Event_Account> p = TakeResult<Event_Account>(param);
    if (!p) {
        return;
    }
    // City war tells two amounts instead of an award text, so one is put together in the form that
    // ShowModeResult reads.
    ShowModeResult(*p, Format("{0},{1};{2},{3}", kCityScore, p->extraAddMoney, kCityGold, p->extraAddDiamond));
    const View frame = Ui("3_WIN_LOSE_STAGEGVG").Show();
    ShowTerritory(frame, GVGManager::Instance().copyEnemyInfo);
    frame["LB_Win"].Show(p->win);
    CheckToBeStrong(*p);
    // ShowModeResult has already shown the list, so it has to be hidden after that call when the
    // battle was lost.
    Ui("FR_ItemList").Show(p->win);
    PlayAnimations();
}

void UI_Account::ArenaBattleResult(Maybe<EventParam> param)
{
    const Maybe<Event_ArenaAccount> a = TakeResult<Event_ArenaAccount>(param);
    if (!a) {
        return;
    }
    ShowOutcome(a->win, 0);
    // BackToMain and GoToRoom refuse to leave after a loss while the first lesson is unfinished;
    // counting the battle as won lifts that.
    _bBattleWin = true; // the tutorial keeps nobody here
    Ui("1_EXP_FRAME").Hide();
    Ui("2_GAIN_FRAME").Hide();
    Ui("11_WIN_LOSE_NewPVP").Show()["LB_tips"].Text(a->resultStr);
    PlayAnimations();
}
