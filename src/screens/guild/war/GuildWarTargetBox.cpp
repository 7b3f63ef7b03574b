/*
 * Shows one member of the war and lets the player attack his fort. Open picks the member by id,
 * and everything else looks him up anew through WarLook or the manager, so no record is kept
 * between redraws. News of the war redraws name, award, log and buttons through Refresh, while the
 * formation is drawn apart, when its details arrive. An attack goes from OnCanFightClick through a
 * request to OnFightGranted, which loads the battle. The second box explains the bonuses of the
 * defence levels from the same setting that the battle uses.
 */
#include "screens/guild/war/GuildWarTargetBox.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerProfile.h"
#include "net/requests/GuildWarRequests.h"
#include "tables/ClientConfigTables.h"
#include "tables/guild/GuildWarTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/battle/BattleStart.h"
#include "util/battle/Unplayable.h"

using WarLook::Phase;
using WarLook::War;

namespace {

constexpr int kNoAttacksLeft = 450455;

/// What a defence of this level gains in life and damage.
float WarDefenceBonus(int level)
{
    // The setting is a list with commas whose position is the level. With "0,0.1,0.25", level 2
    // gives 0.25, which the defence box shows as 25% and the battle takes as the factor 1.25. A
    // level past the end of the list gives 0.
    constexpr uint32_t kBonuses = 10168;
    const auto setting = TableClientConfig::Instance().GetData(kBonuses);
    const std::vector<std::string> parts = Text::Split(setting ? setting->value : "", ",");
    return level < std::ssize(parts) ? NumberOr<float>(parts[static_cast<size_t>(level)]) : 0;
}

}

void GuildWarTargetBox::Open(int userId)
{
    // The id is stored before Show because OnShow and Refresh find the member by it.
    _selectUserId = userId;
    Show();
}

void GuildWarTargetBox::Initialize()
{
    GuildPopUp::Initialize();
    Ui("BT_Start").Click([this] { OnCanFightClick(); });
    Ui("BT_CantStart").Click([this] { OnCanFightClick(); });
    Ui("BT_Team").Click([] { OpenScreen(UIID_MyRoomNew); });
    Ui("BT_Set").Click([this] {
        // Tells the next OnShow that the player comes back from arranging his defence. BT_Team
        // opens the same screen without this mark, so nothing is sent after it.
        _inRoom = true;
        OpenScreen(UIID_MyRoomNew);
    });
    Ui("BT_Defence").Click([this] { Of<GuildWarDefenceBox>(*this).Show(); });
}

void GuildWarTargetBox::OnShow()
{
    FollowsGuildWar::OnShow();
    // The mark is cleared in every phase, but the formation is sent only while the war is still
    // being prepared. If fighting began while the player was in the room, his change isn't sent
    // from here.
    if (std::exchange(_inRoom, false) && WarLook::Is(Phase::Preparing)) {
        const auto defence = WarLook::OwnDefence();
        NetManager::RequestGuildWarFormation(defence.first, defence.second, 1);
    }
    // Refresh leaves the formation alone, so this event needs its own handler. It is set up before
    // the request below, whose answer it waits for.
    Listen(EID_GuildWarFormationDetail, EventCallBack::Of<&GuildWarTargetBox::ShowDetailFormation>(this));
    const auto member = WarLook::Member(_selectUserId);
    if (WarLook::Is(Phase::Enrolling) && member && member->Formation()) {
        ShowDetailFormation();
    } else {
        Ui("FR_Tree").Hide(); // the one that is known may be old
        NetManager::RequestGuildBattleFormationDetail(_selectUserId);
    }
}

void GuildWarTargetBox::Refresh()
{
    // A member that is no longer known leaves the box as it was last drawn.
    const auto member = WarLook::Member(_selectUserId);
    if (!member) {
        return;
    }
    ShowDetailNameBloodDefence(*member);
    ShowDetailAward(*member);
    ShowDetailLog();
    ShowDetailDownBtn();
}

void GuildWarTargetBox::ShowDetailNameBloodDefence(const GuildWarMemberInfo& member)
{
    constexpr int kTitle = 450451, kDefence = 450452;
    Ui("LB_OwnerName").Text(Kit::Words(kTitle, GuildLook::Plain(member.userName)));
    WarLook::ShowFort(Ui("FR_Fort"), member);
    Ui("BT_Defence/LB_Intro").Text(Kit::Words(kDefence, member.DefenceLevel()));
    Ui("SP_Sheild/LB_DefenceLevel").Number(member.DefenceLevel());
}

void GuildWarTargetBox::ShowDetailLog()
{
    const std::vector<GuildWarLogInfo> attacks = War().GetDefenceLogList(_selectUserId);
    Ui("LB_Untouched").Show(attacks.empty());
    WarLook::ShowLog(Ui("Defences"), attacks);
}

bool GuildWarTargetBox::IsEnemy() const
{
    // An unknown guild on either side counts as no enemy, so the attack stays closed until both
    // are known. The player himself and the members of his guild give false too.
    const auto guild = WarLook::GuildOf(_selectUserId), own = WarLook::GuildOf(PlayerProfile::Instance().ID);
    return guild && own && guild != own;
}

void GuildWarTargetBox::ShowDetailFormation()
{
    constexpr double kEasyFrom = 1.5;
    const auto member = WarLook::Member(_selectUserId);
    // Show and Shown together draw and test in one step: past this line the member exists and may
    // be dereferenced.
    if (!Ui("FR_Tree").Show(bool(member)).Shown()) {
        return;
    }
    if (Ui("FR_TreeNew").Show(bool(member->Formation())).Shown()) {
        Kit::ShowFormation(Ui("FR_TreeNew"), *member->Formation());
    }
    const auto me = WarLook::Member(PlayerProfile::Instance().ID);
    // Without an enemy or an own formation, both powers are made equal, which leads to the neutral
    // tint. Against an enemy of 1000, an own power of 900 gives coral-shade, 1200 gives plum and
    // 1600 gives leaf-shade.
    const int power = member->FormationPower(), own = IsEnemy() && me && me->Formation() ? me->FormationPower() : power;
    Ui("LB_Power").Number(power).Tint(own < power ? "coral-shade" : own > kEasyFrom * power ? "leaf-shade" : "plum");
}

void GuildWarTargetBox::ShowDetailAward(const GuildWarMemberInfo& member)
{
    const auto row = TableGuildWarDestory::Instance().GetData(static_cast<uint32_t>(member.userLevel));
    // Each defence level adds half of the base award: at level 2 the factor is 2, so a guild_gold
    // of 30 is shown as 60. The base comes from the row of the member's own level, and without a
    // row the award is hidden.
    const double factor = 1 + 0.5 * member.DefenceLevel();
    if (Ui("FR_Award").Show(bool(row)).Shown()) {
        Kit::ShowItems(Ui("FR_Award"),
            { { Kit::kGuildMedals, ToInt(factor * row->guild_gold) },
                { WarLook::kContribution, ToInt(factor * row->guild_contribution) },
                { Kit::kGold, ToInt(factor * row->banana) } });
    }
}

void GuildWarTargetBox::ShowDetailDownBtn()
{
    constexpr int kAttacks = 450467, kUnderAttack = 450453;
    const bool fights = War().GetMyJoinWar();
    Ui("FR_My").Show(fights && _selectUserId == PlayerProfile::Instance().ID && WarLook::Is(Phase::Preparing));
    const bool open = WarLook::Is(Phase::Fighting) || WarLook::Is(Phase::Enrolling);
    const auto me = WarLook::Member(PlayerProfile::Instance().ID);
    // Leaving here when the frame is hidden also protects the uses of me below, as the frame shows
    // only if me was found.
    if (!Ui("FR_Enemy").Show(fights && me && IsEnemy() && open).Shown()) {
        return;
    }
    const auto attacker = War().GetCurrentAttackInfo(_selectUserId);
    const bool taken = attacker && attacker->userId != PlayerProfile::Instance().ID;
    // An attack by the player himself doesn't block the fort. While enrolling, the frame is
    // visible but never ready, so BT_CantStart shows, and a click on it tells when the war begins.
    const bool ready = WarLook::Is(Phase::Fighting) && me->fightNum > 0 && !taken;
    Ui("BT_Start").Show(ready);
    Ui("BT_CantStart").Show(!ready);
    Ui("LB_Tip").Text(
        attacker ? Kit::Words(kUnderAttack, GuildLook::Plain(attacker->userName)) : Kit::Words(kAttacks, me->fightNum));
    Ui("LB_OwnPower").Text(Kit::Words("我的战力 {0}", me->FormationPower()));
}

void GuildWarTargetBox::OnCanFightClick()
{
    constexpr int kTaken = 450454;
    // Both buttons lead here, and the state may have changed since they were drawn, so each
    // condition is tested again. The first that fails decides the message: phase, attacks left,
    // another attacker, then a missing formation.
    if (!WarLook::Is(Phase::Fighting)) {
        WarLook::SayWhenItBegins();
        return;
    }
    const auto me = War().Me(), enemy = War().GetMemberInfo(_selectUserId);
    if (!me || !enemy || !IsEnemy()) {
        return;
    }
    const auto attacker = War().GetCurrentAttackInfo(_selectUserId);
    if (me->fightNum < 1) {
        Kit::Say(Kit::Words(kNoAttacksLeft));
    } else if (attacker && attacker->userId != me->userId) { // his own attack is one that never began
        Kit::Say(Kit::Words(kTaken));
    } else if (!enemy->Formation()) {
        Kit::Say(Kit::Words("对方还没有布好阵"));
    } else if (!Unplayable::Refuse(*enemy->Formation())) {
        // The answer leaves its verdict in battleId, so that is read only in the callback.
        Send([this] { NetManager::RequestGuildWarFight(_selectUserId, 0, { this, [this] { OnFightGranted(); } }); });
    }
}

void GuildWarTargetBox::OnFightGranted()
{
    enum { kNotEnrolled = 1, kNoAttacks };
    // The member is looked up again, since the request took time and the list may have changed
    // meanwhile.
    const auto enemy = War().GetMemberInfo(_selectUserId);
    if (War().battleId == kNotEnrolled) {
        Kit::Say(Kit::Words("本次俱乐部战争未报名"));
    } else if (War().battleId == kNoAttacks) {
        Kit::Say(Kit::Words(kNoAttacksLeft));
    } else if (enemy) {
        // This must be set before the battle loads: the screen with the result finds the beaten
        // fort by enemyId.
        War().enemyId = _selectUserId;
        Util::LoadGuildBattle(1 + WarDefenceBonus(enemy->DefenceLevel()));
    }
}

void GuildWarDefenceBox::Initialize()
{
    GuildPopUp::Initialize();
    Ui("BT_OK").Click([this] { Hide(); });
    Ui("SP_DefenceBg_2/LB_Effect")
        .Text(
            Kit::Words("防御等级1：生命上限和伤害提高[FFE120]{0}% [-]", Format("{0:0.##}", WarDefenceBonus(1) * 100)));
    Ui("SP_DefenceBg_3/LB_Effect")
        .Text(
            Kit::Words("防御等级2：生命上限和伤害提高[FFE120]{0}% [-]", Format("{0:0.##}", WarDefenceBonus(2) * 100)));
}
