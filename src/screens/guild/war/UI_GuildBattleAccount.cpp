/*
 * Shows the result of an attack: victory or defeat, the items it brought, and what the beaten or
 * surviving fort has lost. Everything is read from the war's manager, where enemyId names the fort
 * and guildWarGetTimelyAward holds the gains. Only the share of health lost comes from the battle
 * itself, which must therefore still be there when this is drawn.
 */
#include "screens/guild/war/UI_GuildBattleAccount.h"

#include "app/GuildScenes.h"
#include "battle/Shorthand.h"
#include "battle/field/ATKAndDamage.h"
#include "engine/widget/Tween.h"
#include "screens/guild/war/GuildWarParts.h"
#include "ui/kit/Kit.h"
#include "util/Messages.h"
#include "util/text/TextTools.h"

namespace {

/// By its place in the group.
int QualityOfGuild(int userId)
{
    // The first guild gets 5, the second 4, the third and all later ones 3. A guild outside the
    // group gets 3 as well.
    constexpr int kFirst = 5, kLowest = 3;
    const std::vector<int>& group = WarLook::War().guildWarGroupList;
    const auto guild = WarLook::GuildOf(userId);
    const auto found = std::ranges::find(group, guild ? guild->guildId : 0);
    return found == group.end() ? kLowest : std::max(kFirst - static_cast<int>(found - group.begin()), kLowest);
}

}

void UI_GuildBattleAccount::Initialize()
{
    // The battle below is over: a tap beside the window mustn't leave the player there.
    for (const View& way : { Ui("BT_Back"), Ui("SP_BgMask") }) {
        way.Click([this] {
            Close();
            MakePtr<GuildBattleScene>()->Load();
        });
    }
}

void UI_GuildBattleAccount::Refresh()
{
    Util::CloseMessage(); // "Give up?" may still be open
    // A win that brought no contribution is shown as a defeat, because it didn't count.
    const bool won = WarLook::War().isWinOrLose && Counted();
    Ui("WinP").Show(won);
    Ui("LoseP").Show(!won);
    Ui("LB_Title").Text(Kit::Words(won ? "进攻成功" : "进攻失败"));
    AwardShow(won);
    RestartTweensBelow(GetNode(), false);
}

// The contribution serves as the sign that the attack was counted.
bool UI_GuildBattleAccount::Counted() { return WarLook::War().guildWarGetTimelyAward.contribution > 0; }

void UI_GuildBattleAccount::AwardShow(bool won)
{
    constexpr int kLostEffect = 450535, kDefence = 450452;
    const GuildWarManager& war = WarLook::War();
    const GuildWarGetTimelyAward& award = war.guildWarGetTimelyAward;
    // Defeat lists the contribution alone, even if the award holds other amounts.
    Kit::ShowItems(Ui("7_ItemGet").Show(Counted()),
        won ? std::vector<std::vector<int>> { { Kit::kGold, award.bananas },
                  { WarLook::kContribution, award.contribution }, { Kit::kGuildMedals, award.coins } }
            : std::vector<std::vector<int>> { { WarLook::kContribution, award.contribution } });
    if (const auto enemy = WarLook::Member(war.enemyId); Ui("FR_Defender").Show(bool(enemy)).Shown()) {
        WarLook::ShowFort(Ui("FR_Fort"), *enemy);
        Ui("FR_Fort")["LB_PlayerName"].Text(
            Util::GetColorStrByQuality(QualityOfGuild(enemy->userId), GuildLook::Plain(enemy->userName)));
        // The defence level is the number of lives lost: with kLives at 3 and one life left it
        // would be 2.
        Ui("SP_DefenceBg/LB_DefenceLevel").Text(Kit::Words(kDefence, GuildWarMemberInfo::kLives - enemy->blood));
        // Three outcomes: a win tells of the power taken, a counted defeat of the damage done, and
        // anything else that the attack came too late.
        Ui("LB_Effect")
            .Text(won           ? WonEffect(*enemy)
                    : Counted() ? Kit::Words(kLostEffect, GetEffect())
                                : Kit::Words("来晚了，这次进攻不算数"));
    }
}

std::string UI_GuildBattleAccount::WonEffect(const GuildWarMemberInfo& enemy)
{
    constexpr int kWonEffect = 450534;
    // The log decides whether there was still something to take. If kLives were 3, a third win
    // would still show endPower in thousands, and a fourth would show 0.
    const auto beaten = std::ranges::count(
        WarLook::War().GetDefenceLogList(enemy.userId), GuildWarResultType::Win, &GuildWarLogInfo::type);
    return Kit::Words(kWonEffect, beaten > GuildWarMemberInfo::kLives ? 0 : WarLook::Thousands(enemy.endPower));
}

std::string UI_GuildBattleAccount::GetEffect()
{
    double left = 0, all = 0;
    if (GameManager::Instance()) {
        for (const Ref<ATKAndDamage>& part : Battle().Parts(false)) {
            // Health below zero is raised to 0, or one animal's overkill would hide what others
            // have left. With two of 100 at -20 and 50, 150 of 200 is lost, which makes 75%. Empty
            // entries add nothing, and with no health to measure the result is "100%".
            left += part ? std::max(part->Hp, 0.f) : 0;
            all += part ? part->InitialHp : 0;
        }
    }
    return all > 0 ? GuildLook::Percent(all - left, all) : "100%";
}
