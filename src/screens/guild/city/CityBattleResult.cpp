/*
 * Shows the outcome of a city battle: both sides, the places they hold afterwards and, once the
 * player goes on, his prizes. The two teams and the contested place come from Season(), while the
 * outcome, the enemy's head and the prizes come from the event. The player stands on the left
 * whether he won or lost; the outcome picks the board that is filled.
 */
#include "screens/guild/city/CityBattleResult.h"

#include "engine/effect/Animator.h"
#include "features/guild/club/MyGuild.h"
#include "screens/account/UI_Get.h"
#include "tables/guild/CityWarTables.h"
#include "ui/kit/Kit.h"

using CityLook::Season;

namespace {

struct CitySpot {
    std::string Text() const
    {
        const auto city = GVGManager::CityRow(cityId);
        const std::string name = city ? Kit::Words(city->cityName) : "";
        // A city below level 1 is shown by name alone, without level or number; an unknown one
        // gives an empty text.
        return city && city->cityLevel >= 1 ? Kit::Words("【{0}级】{1} {2}号", city->cityLevel, name, posId) : name;
    }

    int cityId = GVGManager::NotOccupyId, posId = 0;
};

void ShowCityMove(View line, CitySpot from, CitySpot to)
{
    // A lower rank is better: from 12 to 9 the gain is 3 and the up label shows 3; from 9 to 12 it
    // is -3 and the down label shows 3.
    const int gain = GVGManager::RankOf(from.cityId, from.posId) - GVGManager::RankOf(to.cityId, to.posId);
    line["LB_Pos"].Text(to.Text());
    line["LB_ChangeUp"].Show(gain > 0).Number(gain);
    line["LB_ChangeDown"].Show(gain < 0).Number(-gain);
    line["LB_ChangeRemain"].Show(gain == 0);
}

void ShowCitySide(View side, const GVGMineInfo& team, const Kit::Head& head)
{
    const bool isPlayer = team.userId > 0;
    Kit::ShowHead(side["FR_Head"], head);
    side["FR_Head"].Click({});
    side["LB_PlayerName"].Literal(team.name);
    side["LB_GuildName"].Show(isPlayer).Literal(team.guildName);
    side["SP_GuildIcon"].Show(isPlayer).Picture(MyGuild::MedalIcon(team.guildIcon));
}

}

void CityBattleResult::RefreshGVGBattleResult(const EventGVGBattleParam& result)
{
    const GVGMineInfo &own = Season().copyMyOldInfo, &enemy = Season().copyEnemyInfo;
    Show();
    Ui("FR_Board").Get<Animator>()->SetTrigger("play");
    Ui("SP_Rays").Show(result.isWin);
    const View won = Ui("FR_Win").Show(result.isWin), lost = Ui("FR_Lose").Show(!result.isWin);
    const View left = (result.isWin ? won : lost)["FR_PlayerLeft"],
               right = (result.isWin ? won : lost)["FR_PlayerRight"];
    ShowCitySide(left, own, Kit::OwnHead());
    ShowCitySide(right, enemy,
        enemy.userId > 0 ? Kit::Head { .icon = result.enemyIcon, .frame = result.enemyHead } : CityLook::GuardHead());

    // The winner moves only to a better place. The loser gets his old one, except in the decisive hour.
    const CitySpot before { own.cityId, own.posId }, target { Season().newCityId, Season().newMineId };
    const bool rises = result.isWin && GVGManager::RisesTo(own, target.cityId, target.posId);
    // The old place must lie in a city of level 1 or more, or there is nothing to hand over.
    const bool swaps = rises && Season().GetGVGState() != GVGState::fire && GVGManager::CityLevel(before.cityId) >= 1;
    ShowCityMove(left["FR_RankWin"], before, rises ? target : before);
    // After a defeat both places are the target, so the enemy's row shows no change.
    ShowCityMove(right["FR_RankLose"].Show(!result.isWin || enemy.userId > 0), target,
        !result.isWin ? target
            : swaps   ? before
                      : CitySpot());

    // The result is copied into the handler, since the click comes after the reference has gone
    // out of use.
    Ui("LB_Contine").Click([this, result] {
        Hide();
        if (const auto prizes = UI_Get::Instance(); prizes && result.isWin) {
            prizes->ShowReward(
                { { CityWarCodes::kGoldItem, result.goldCount }, { CityWarCodes::kScoreItem, result.scoreCount } });
        }
    });
}
