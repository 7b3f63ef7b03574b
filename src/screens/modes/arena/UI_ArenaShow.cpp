/*
 * Shows one arena announcement, chosen by a flag: the drawn groups, a knockout round, a champion,
 * an invitation, the qualified players or the start. CheckAndShowUI hides all the views, sets a
 * title, hands over to the method for that flag and then reports the flag to the server. The
 * knockout rounds and the group draw share one panel with three lists, which ShowAnnouncement
 * prepares before its caller fills one of them. Most data comes from the arena type in
 * curBattleType, but the champion's comes from the other type.
 */
#include "core/player/PlayerProfile.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/modes/arena/ArenaStages.h"
#include "screens/modes/arena/ArenaViews.h"
#include "settings/DisplayDefines.h"
#include "ui/kit/Kit.h"

using namespace ArenaViews;

namespace {

/// Texts; each is followed by the one that describes it.
constexpr int kGroupsDrawn = 3317245, kLastSixteen = 3317247, kLastEight = 3317249, kLastFour = 3317251,
              kFinals = 3317253;

void ShowMatches(View list, int first, int last)
{
    // Read once, so that the list and the cells drawn from it agree on the arena type.
    const int dataType = Arena().curBattleType;
    Kit::Fill(list.Show(), InOrder(Arena().GetArenaBattleDic(dataType), first, last),
        [=](View cell, const auto& match) { ShowMatch(cell, dataType, match); });
}

// Joins the groups into one list in key order, so players of one group stay next to each other.
// The widest int range lets any group number through.
ArenaBattleManager::Players AllInGroups()
{
    ArenaBattleManager::Players all;
    for (const auto& group : InOrder(Arena().GetGroupBattleDic(Arena().curBattleType), INT32_MIN, INT32_MAX)) {
        all.insert(all.end(), group.begin(), group.end());
    }
    return all;
}

}

void UI_ArenaShow::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    if (const auto asked = dynamic_cast<const UIArenaShowParam*>(param.Get())) {
        CheckAndShowUI(asked->showFlag);
    }
}

// Can be called again with another flag, because it starts by hiding whatever an earlier one left
// visible.
void UI_ArenaShow::CheckAndShowUI(int showFlag)
{
    for (const char* view :
        { "FR_GroupandOut", "FR_Champion", "FR_Invite", "FR_Auditionlist", "FR_Start", "BT_GoTo" }) {
        Ui(view).Hide();
    }
    // A flag below 1 announces nothing: the screen closes, and the server isn't told.
    if (showFlag < 1) {
        Close();
        return;
    }
    // Has to precede the branches, since ShowAnnouncement replaces this title with that of the
    // round.
    Ui("LB_Title").Text(TitleOf(showFlag == ChampionBorn ? Arena().OtherType() : Arena().curBattleType));
    // Relies on the numeric order of the flags: whatever is not above BattleStart_8 goes to
    // RefreshGroupUI, which tells the cases apart itself.
    if (showFlag <= BattleStart_8) {
        RefreshGroupUI(showFlag);
    } else if (showFlag == BattleStart_4 || showFlag == BattleStart_1) {
        RefreshGroupUIFour(showFlag);
    } else if (showFlag == ChampionBorn) {
        RefreshChampionUI();
    } else if (showFlag == JoinOtherArena_1 || showFlag == JoinOtherArena_2) {
        RefreshJoinUI();
    } else if (showFlag == AuditionRise) {
        RefreshAuditionUI();
    } else if (showFlag == JoinArena) {
        Ui("FR_Start").Show();
    }
    // Reached for flags from 1 on, even if none of the branches above matched.
    NetManager::RequestArenaTimeFlag(showFlag);
}

// The type is copied into the click action, so the button opens the arena it was offered for even
// if curBattleType changes meanwhile.
void UI_ArenaShow::OfferHub(const char* label, int dataType)
{
    Ui("BT_GoTo").Show().Text(Kit::Words(label)).Click([dataType] { OpenArena(UIID_ArenaDetail, dataType); });
}

// Takes the title's text id and finds the description at the next one: 3317247 is described by
// 3317248. The lists come back hidden, so the caller has to show the one it fills.
View UI_ArenaShow::ShowAnnouncement(int title)
{
    const View view = Ui("FR_GroupandOut").Show();
    Ui("LB_Title").Text(Kit::Words(title));
    view["LB_Des"].Text(Kit::Words(title + 1, TitleOf(Arena().curBattleType)));
    for (const char* list : { "GroupGrid", "OutGrid", "CenterOutGrid" }) {
        view[list].Hide();
    }
    OfferHub("前往", Arena().curBattleType);
    return view;
}

void UI_ArenaShow::RefreshGroupUI(int showFlag)
{
    // The bounds match the numbering of knockout groups: 1 to 9 for the last sixteen, 11 to 19 for
    // the last eight. Any other flag that gets here is treated as the group draw.
    if (showFlag == BattleStart_16) {
        ShowMatches(ShowAnnouncement(kLastSixteen)["OutGrid"], 1, 9);
    } else if (showFlag == BattleStart_8) {
        ShowMatches(ShowAnnouncement(kLastEight)["OutGrid"], 11, 19);
    } else {
        Kit::Fill(ShowAnnouncement(kGroupsDrawn)["GroupGrid"].Show(), AllInGroups(),
            [](View cell, const ArenaBattleInfo& player) {
                ShowPlayer(cell["Head"], cell["LB_Name"], Arena().curBattleType, player);
                cell["SP_Gropbg/LB_Group"].Number(player.group);
            });
    }
}

// CheckAndShowUI lets just two flags through to here, so what isn't BattleStart_4 is
// BattleStart_1, with the third-place match and the final.
void UI_ArenaShow::RefreshGroupUIFour(int showFlag)
{
    if (showFlag == BattleStart_4) {
        ShowMatches(ShowAnnouncement(kLastFour)["CenterOutGrid"], 21, 29);
    } else {
        ShowMatches(ShowAnnouncement(kFinals)["CenterOutGrid"], kThirdPlaceMatch, kFinalMatch);
    }
}

void UI_ArenaShow::RefreshJoinUI()
{
    Ui("FR_Invite").Show()["LB_Name"].Literal(PlayerProfile::Instance().Name);
    OfferHub("前往", Arena().curBattleType);
}

void UI_ArenaShow::RefreshChampionUI()
{
    constexpr int kHasWon = 3317244;
    // The same type as the title CheckAndShowUI has set for this flag; curBattleType would name
    // another arena.
    const int dataType = Arena().OtherType();
    const View view = Ui("FR_Champion").Show();
    const std::vector<ArenaRankInfo> winners = Arena().arenaRankDic.Get(dataType);
    // Without a winner of rank 1 the figure and the text are left as they were, but the button is
    // still offered.
    if (const auto champion = ArenaBattleManager::GetRankInfo(winners, 1)) {
        ShowFigure(view["FR_UIBg/SP_Girl"], champion->roleId);
        view["LB_Des"].Literal(Kit::Words(
            kHasWon, NameOf(dataType, champion->serverId, champion->name), Arena().Turn(dataType), TitleOf(dataType)));
    }
    OfferHub("前往膜拜", dataType);
}

void UI_ArenaShow::RefreshAuditionUI()
{
    const View view = Ui("FR_Auditionlist").Show();
    view["LB_Session"].Text(SessionOf(Arena().curBattleType));
    // Uses the same joined list as the group draw, but shows server, name and guild; a player
    // without a guild gets a fixed text there.
    Kit::Fill(view["Qualified"], AllInGroups(), [](View cell, const ArenaBattleInfo& player) {
        cell["LB_Server"].Text(Format("S{0}", player.serverId));
        cell["LB_Name"].Literal(player.name);
        cell["LB_Guild"].Literal(player.guildName.empty() ? Kit::Words("无公会") : player.guildName);
    });
}
