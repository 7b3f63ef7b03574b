/*
 * Shows the guild's boss and sends the requests to fight it or to settle the fight without
 * playing. Choosing a tab runs ShowTab, which switches the two frames and calls Refresh; Refresh
 * looks at which frame is visible and fills either the awards or the damages. The ticking event
 * also leads to Refresh, so whatever it draws is rebuilt from the guild's data again and again.
 * Skipping needs three things together: the rule on level or VIP, a best damage on record and a
 * switch in the preferences.
 */
#include "screens/guild/club/UI_UnionMonster.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerVip.h"
#include "engine/storage/Preferences.h"
#include "features/guild/club/GuildBossAward.h"
#include "features/role/LeadManager.h"
#include "net/requests/GuildRequests.h"
#include "screens/guild/club/GuildParts.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/guild/GuildTables.h"
#include "ui/bases/GradeBadge.h"
#include "ui/kit/Hint.h"
#include "ui/kit/Kit.h"
#include "util/text/FixedText.h"

#include <cmath>

namespace {

struct BossSkipRule {
    BossSkipRule()
    {
        // A copy, because resize changes it. A setting that is too short is filled up with zeros:
        // {30} gives level 30 and vip 0, which closes the VIP way.
        Ints pair = GameDefines::guildBossOneKeyUnlockArr;
        pair.resize(2);
        level = pair[0];
        vip = pair[1];
    }
    // One way in is enough: the onekeyUnload flag, the level or the VIP level. levelsEarly eases
    // only the level, so with level 30 and levelsEarly 5 a player of level 25 passes. Without the
    // test vip >= 1, a threshold of 0 would admit a VIP level of 0.
    bool IsMet(int levelsEarly = 0) const
    {
        return LeadManager::Instance().onekeyUnload || PlayerLevel::Instance().Level >= level - levelsEarly
            || (vip >= 1 && PlayerVip::Instance().VIPLevelNew >= vip);
    }

    int level = 0, vip = 0;
};

// The player's ID is part of the key, so accounts that share a device keep separate switches.
std::string BossSkipKey() { return ToText(PlayerProfile::Instance().ID) + "OneKeyBoss"; }
// A stored switch counts only once a damage of at least 1 is on record, the figure that
// OnClickAttack quotes before settling. The player must be in a guild.
bool SkipsBoss() { return MyGuild::Get()->maxBossDamage >= 1 && Preferences::GetInt(BossSkipKey()) > 0; }

}

void UI_UnionMonster::Initialize()
{
    // The order of adding gives the indices that OnPanelOpen selects by: 0 for the details, 1 for
    // the ranking.
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.Add(Ui("BT_Detail"), [this] { OnClickDetail(); });
    tabs.Add(Ui("BT_Rank"), [this] { OnClickRank(); });
    Kit::Hint(Ui("BT_BOSSInfo"), Ui("SP_ColorBgBossDetail"));
    Ui("BT_Attack").Click([this] { OnClickAttack(); });
    Ui("BT_SkipToggle").Click([this] { ToggleSkip(); });
}

void UI_UnionMonster::ShowTab(bool ranks)
{
    Preferences::SetInt("UnionMonster_Is_Rank", ranks);
    Ui("FR_Detail").Show(!ranks);
    Ui("FR_Rank").Show(ranks);
    Ui("SP_ColorBgBossDetail").Hide();
    // Must follow the switching of the frames, since Refresh reads from FR_Rank which list to
    // fill.
    Refresh();
}

void UI_UnionMonster::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Tabs::On(Ui("FR_Pages")).Select(MyGuild::Get()->todayBossStageBattleCounts < 1 ? 0 : 1);
    RefreshOn({ EID_SecondTicking }); // news of the boss raise no event
    Screen::OnPanelOpen(param);
    RefreshGradeIcon(Ui(), ResID());
}

void UI_UnionMonster::Refresh()
{
    // The guild can be gone while the screen is open, and everything below dereferences it.
    if (!MyGuild::Exists()) {
        Close();
        return;
    }
    const auto guild = MyGuild::Get();
    // Damage by the player counts as today's attack. The count is corrected in the shared guild
    // data, so the label and OnClickAttack both go by it.
    if (const auto own = guild->BossDamageDic.Find(PlayerProfile::Instance().ID); own && own->front() != 0) {
        guild->todayBossStageBattleCounts = 1;
    }
    if (const auto boss = TableGuildBoss::Instance().GetData(static_cast<uint32_t>(guild->CurBossStageID))) {
        RefreshMonsterUI(*boss);
        Ui("FR_Rank").Shown() ? ShowDamages(*boss) : ShowAwards(*boss);
    }
}

void UI_UnionMonster::RefreshMonsterUI(const DataGuildBoss& boss)
{
    constexpr int kAttacksLeft = 20577, kBestDamage = 3319100, kShownEarly = 5;
    const auto guild = MyGuild::Get();
    // Rounded up, so a boss with 0.4 life left shows 1 and the victory frame waits until nothing
    // is left.
    const auto life = ToInt<int64_t>(std::ceil(guild->CurBossHp));
    Ui("SP_Monster").Picture(boss.BossIcon);
    Ui("LB_BossName").Text(Util::FixedText(boss.BossName));
    Ui("FR_Monster")["LB_Level"].Text(Kit::Level(boss.BossLevel));
    Kit::ShowProgress(Ui("FR_HPBar"), life, boss.BaseHp);
    Ui("LB_Prescent").Text(GuildLook::Percent(life, static_cast<double>(boss.BaseHp)));
    Ui("FR_Victory").Show(life < 1);
    // One attack a day: a count of 0 leaves 1, and a count of 2 still gives 0, not -1.
    Ui("LB_Times").Text(Kit::Words(kAttacksLeft, std::max(1 - guild->todayBossStageBattleCounts, 0)));
    // Appears five levels early; until the rule is really met, ToggleSkip answers with what is
    // required.
    const View skip = Ui("BT_SkipToggle").Show(BossSkipRule().IsMet(kShownEarly));
    skip["LB_Damage"].Text(Kit::Words(kBestDamage, guild->maxBossDamage));
    skip["SP_Select"].Show(SkipsBoss());
}

void UI_UnionMonster::ShowAwards(const DataGuildBoss& boss)
{
    constexpr int kEachDay = 20611, kContribution = 81111, kFullEffort = 2;
    Ui("SP_ColorBgUnion/FR_Item_1").Text(Format("x{0}", boss.OnceSliver));
    Ui("SP_ColorBgUnion/FR_Item_2").Text(Kit::Words(kEachDay, boss.DailySliver));
    const auto rights = MyGuild::Get()->GetMyPowerData();
    // Quoted for an effort of 2, whatever damage the player has done; without a rights row the
    // rate is 0.
    const GuildBossAward award(boss, kFullEffort, rights ? rights->awardRate : 0);
    Kit::ShowItems(Ui("SP_ColorBgPerson/Grid"),
        { { Kit::kDiamonds, award.diamonds }, { Kit::kGuildMedals, award.medals },
            { Kit::kGold, award.gold * GameDefines::INIT_MONEY_RATE }, { kContribution, award.contribution } });
}

void UI_UnionMonster::ShowDamages(const DataGuildBoss& boss)
{
    struct DamageRankInfo {
        int userID;
        std::string userName;
        int Damage;
    };
    std::vector<DamageRankInfo> ranks;
    const auto guild = MyGuild::Get();
    for (const auto& [id, damage] : guild->BossDamageDic) {
        // Those who did damage but are no longer found as members are left out of the ranking.
        if (const auto member = MyGuild::Member(id)) {
            ranks.push_back({ id, member->UserName, damage.front() });
        }
    }
    std::ranges::stable_sort(ranks, std::greater(), &DamageRankInfo::Damage);
    Kit::Fill(Ui("Damages"), ranks, [life = static_cast<double>(boss.BaseHp)](View row, const auto& each, int index) {
        Kit::ShowRank(row,
            { .rank = index + 1,
                .head = { .id = each.userID },
                .name = each.userName,
                .detail = GuildLook::Percent(each.Damage, life),
                .value = ToText(each.Damage) });
    });
}

void UI_UnionMonster::OnClickAttack()
{
    constexpr int kSettleWith = 3319102;
    // The rule is tested again, because the stored switch stays on even if the rule stops being
    // met.
    if (!SkipsBoss() || !BossSkipRule().IsMet()) {
        Send([] { NetManager::RequestStartGuildBossBattle(MyGuild::Id(), false); });
    } else if (MyGuild::Get()->todayBossStageBattleCounts < 1) {
        Kit::Ask(Kit::Words(kSettleWith, MyGuild::Get()->maxBossDamage),
            [] { NetManager::RequestBossBattleOneKeyAccount(MyGuild::Id()); });
    }
}

void UI_UnionMonster::ToggleSkip()
{
    constexpr int kAtLevel = 3303001, kAtLevelOrVip = 3319107, kFightFirst = 3319101;
    if (const BossSkipRule rule; !rule.IsMet()) {
        Kit::Say(Kit::Words(rule.vip < 1 ? kAtLevel : kAtLevelOrVip, rule.level, rule.vip));
    } else if (MyGuild::Get()->maxBossDamage < 1) {
        Kit::Say(Kit::Words(kFightFirst));
    } else {
        // maxBossDamage is at least 1 here, so SkipsBoss gives just the stored switch and this
        // flips it.
        Preferences::SetInt(BossSkipKey(), !SkipsBoss());
        Refresh();
    }
}
