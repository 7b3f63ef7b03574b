/*
 * Fills the band from the player's own data or, during a visit, from the host's, and splits the
 * player's power into the shares of its parts. It also opens the power rankings once their lists
 * have arrived. The rename routine hides the rest of the screen for an animation, puts it back,
 * waits for the rename screen to go and then hands over to the check for new players.
 */
#include "screens/home/UI_Main.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerUnits.h"
#include "engine/effect/Animator.h"
#include "engine/widget/Sprite.h"
#include "features/role/LeadManager.h"
#include "features/social/FriendVisitManager.h"
#include "net/ActionParam.h"
#include "net/requests/PowerRankRequests.h"
#include "screens/tips/UI_Tips.h"
#include "tables/ClientConfigTables.h"
#include "tables/ranks/GradeTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/ClickBlock.h"
#include "ui/widgets/PlayerLook.h"
#include "util/goods/ItemLook.h"

namespace {

// Both callers bring their data into a PlayerDisplayInfo first, so nothing here depends on whose
// band it is. Without a league the cup gets an empty picture name.
void FillBand(View band, const PlayerDisplayInfo& shown, Maybe<const DataChampionConfig> league)
{
    Util::SetPlayerIcon(band["Head"].GetNode(), shown.role_icon, shown.head_frame_id, shown.top_rank);
    band["LB_Name"].Literal(shown.role_name);
    band["SP_GroupIcon"].Picture(league ? league->grade_cup_icon : std::string());
    const LevelProgress progress = TableExp::Instance().ProgressAt(shown.role_level, shown.role_exp);
    band["SP_Value"].Get<Sprite>()->SetFillAmount(progress.Share());
    band["LB_Level"].Number(shown.role_level);
    // Experience beyond the level's span is cut to it: 130 gained of 100 shows as 100/100. Without
    // a positive span there is no fraction to show, and the progress brings its own text.
    band["LB_Exp"].Text(progress.span > 0 ? Format("{0}/{1}", std::min(progress.gained, progress.span), progress.span)
                                          : progress.Text());
}

/// Opens a ranking once the server has sent its list.
template <class Param = rankListParam> void OpenRanking(EUIResID screen, void (*request)(ActionCallback))
{
    // The reply comes later, so the lambda holds a copy of the screen's id and nothing of UI_Main.
    request([screen](Ptr<ActionResult> reply) {
        auto param = MakePtr<Param>();
        param->RankList = reply->GetList("rankList");
        OpenScreen(screen, param);
    });
}

/// What some attributes add to the player's power.
template <auto Attributes> int ShareOf()
{
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    if (!formation) {
        return 0;
    }
    // The share is a difference: the full power less that of a formation with this one member
    // emptied, so 1000 against 850 gives 150. It works on a copy, or emptying the member would
    // strip the player's real formation.
    FormationData without = *formation;
    without.*Attributes = {};
    return PlayerPower::Instance().GetPlayerPower()
        - PlayerPower::Instance().GetRoleFormationPower(without, PlayerLevel::Instance().Level, false);
}

}

// --- the band

void UI_Main::RefreshHeadInfoUI()
{
    const TableChampionConfig& leagues = TableChampionConfig::Instance();
    if (!_isVisitingFrined) {
        const PlayerProfile& player = PlayerProfile::Instance();
        PlayerDisplayInfo own;
        own.role_name = player.Name;
        own.role_icon = player.Icon;
        own.head_frame_id = player.Headframe_ID();
        own.top_rank = PlayerScores::Instance().TopPlayerRank;
        own.role_level = PlayerLevel::Instance().Level;
        own.role_exp = PlayerLevel::Instance().Exp;
        FillBand(tPlayerHead, own, leagues.GetGradeByScore(PlayerScores::Instance().Score_normal));
    } else if (const Ptr<PlayerDisplayInfo> host = Host()) {
        // A host's league is found by grade id, the player's own by score. While visiting without
        // host data neither branch runs and the band stays as it was.
        FillBand(tPlayerHead, *host, leagues[static_cast<uint32_t>(host->grade_id)]);
    }
}

// --- what the power is made of

void UI_Main::ShowPowerFramework()
{
    const View info = tHowButton["FR_Info"];
    Kit::Pop(info);
    info["BT_How"].Click([] { OpenScreen(UIID_How); });
    struct Share {
        const char* label;
        int text;
        int power;
    };
    const Share shares[] = { { "Grid/LB_Group", 3060007, PlayerPower::Instance().GetRoomPower() },
        { "Grid/LB_Stone", 3060008, ShareOf<&FormationData::propAttributeDic>() },
        { "Grid/LB_Book", 3060009, ShareOf<&FormationData::otherAttributeDic>() },
        { "Grid/LB_Role", 3060010, LeadManager::Instance().GetRolePower() },
        { "Grid/LB_Beast", 3060016, ShareOf<&FormationData::beastDic>() } };
    for (const Share& share : shares) {
        info[share.label].Text(Kit::Words(share.text, share.power));
    }
}

// --- rankings of powers

void UI_Main::OnClickBookPower() { OpenRanking<rankListParam2>(UIID_BookPower, NetManager::SyncBookPowerList); }
void UI_Main::OnClickStarPower() { OpenRanking(UIID_StarPower, NetManager::SyncStarPowerList); }
void UI_Main::OnClickPropPower() { OpenRanking(UIID_PropPower, NetManager::SyncPropPowerList); }
void UI_Main::OnClickWeaponPower() { OpenRanking(UIID_WeaponPower, NetManager::SyncWeaponPowerList); }
void UI_Main::OnClickBeastPower() { OpenRanking(UIID_BeastPower, NetManager::SyncBeastPowerList); }

// --- a new player's name

/// An animation, for which everything else on the screen goes away; then the player is asked.
Routine UI_Main::OpenRename()
{
    co_await Seconds(0.1f);
    ClickBlock block;
    block.Hold(*this);
    const auto show = [this](bool intro) {
        // The animation has to be the last child of the screen: with `intro` true that one alone
        // is shown, with false the others are.
        const size_t last = GetNode().ChildCount() - 1;
        for (size_t i = 0; i <= last; ++i) {
            GetNode().Child(i)->SetActive((i == last) == intro);
        }
    };
    show(true);
    const Ref<Animator> animator(*Ui("FR_Animation").Get<Animator>());
    float length = 0;
    for (const Animator::Clip& clip : animator->Clips()) {
        length += clip.length;
    }
    animator->SetEnabled(true);
    animator->SetTrigger("play");
    // The clips' lengths are added up, so 1.5 and 0.5 seconds give a wait of 1.9. The max keeps
    // very short clips from making it negative.
    co_await Seconds(std::max(length - 0.1f, 0.f));
    animator->SetEnabled(false);
    show(false);
    co_await Seconds(0.1f);
    block.Release();
    OpenScreen(UIID_Rename);
    // Looks once a frame whether the rename screen is still the last one pushed.
    while (UIFactory::Instance().GetFinalPushEUIResID() == UIID_Rename) {
        co_await NextFrame();
    }
    _asksName = false;
    OnShowCheckNewbee();
}
