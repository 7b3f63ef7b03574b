/*
 * Gives the arena's screens their shared parts: time checks, titles and names, opening a screen,
 * and filling heads, matches and lists of fights. The dataType that DataTypeOf settles is passed
 * into many of these and decides the wording and whether names carry a server number. For fights,
 * control runs from ShowFights through a row's arrow to OnLogDetailClick, which fills the team
 * view and can start ArenaBattleLogFrame. A fight is stored as winner and loser, and a winnerLeft
 * flag turns that into left and right along the way.
 */
#include "screens/modes/arena/ArenaViews.h"

#include "core/player/PlayerEnums.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "net/requests/FriendRequests.h"
#include "screens/modes/arena/ArenaBattleLogFrame.h"
#include "screens/tips/UI_Tips.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Time.h"

namespace ArenaViews {
namespace {

    /// Whoever takes part is known to the server.
    void OpenContestant(int id)
    {
        constexpr int kOpensProfile = 1;
        // The player's own profile opens directly, while another's is requested from the server.
        // An id of 0, which ShowPlayer gives to an empty place, does nothing.
        if (id == PlayerProfile::Instance().ID) {
            Kit::OpenProfile(id);
        } else if (id > 0) {
            PlayerSocial::Instance().addFriendType = AddFriendType::排位;
            NetManager::RequestWatchOtherPlayerInfo(id, "", kOpensProfile);
        }
    }

    void ShowHead(View view, const Kit::Head& head)
    {
        Kit::ShowHead(view, head);
        // Only the id is copied, since head may be a temporary that is gone by the time of the
        // click.
        view.Click([id = head.id] { OpenContestant(id); });
    }

    // A fight that didn't take place still shows who was paired, but neither power nor result.
    void ShowSide(View view, int dataType, const ArenaLogInfo::Side& side, bool fought, bool won)
    {
        ShowHead(view["Head"], { .id = side.userId });
        view["LB_Name"].Literal(NameOf(dataType, side.serverId, side.name));
        view["SP_Myself"].Show(side.userId == PlayerProfile::Instance().ID);
        view["LB_PowerDes"].Show(fought).Text(Kit::Words("战力：{0}", side.power));
        view["SP_wf"].Show(fought).Picture(won ? "UI_PVP__0001_w" : "UI_PVP__0001_f");
    }

    void ShowTeam(View team, const ArenaLogInfo::Side& side)
    {
        team["LB_Name"].Literal(side.name);
        // The formation holds both kinds of unit in one list, so each grid gets a filtered copy in
        // the same order.
        for (const int kind : { ArenaUnitData::kAnimal, ArenaUnitData::kBoard }) {
            std::vector<ArenaUnitData> units;
            std::ranges::copy_if(
                side.formation, std::back_inserter(units), [=](const auto& unit) { return unit.unitType == kind; });
            const bool animals = kind == ArenaUnitData::kAnimal;
            Kit::Fill(
                team[animals ? "FR_Animalgrid" : "FR_Branchgrid"], units, [=](View cell, const ArenaUnitData& unit) {
                    Kit::ShowUnit(cell, { unit.typeId, animals, unit.level, unit.star });
                });
        }
    }

    void ShowLogDetailInfo(View teams, const ArenaLogInfo& fight, bool winnerLeft)
    {
        ShowTeam(teams["FR_LeftTeam"], winnerLeft ? fight.win : fight.lose);
        ShowTeam(teams["FR_RightTeam"], winnerLeft ? fight.lose : fight.win);
    }

    void OnLogDetailClick(View teams, const ArenaLogInfo& fight, bool winnerLeft, bool isAudition)
    {
        constexpr int kNotOffered = 3317267;
        const auto refuse = [] { Kit::Say(Kit::Words(kNotOffered)); };
        Kit::Pop(teams);
        ShowLogDetailInfo(teams, fight, winnerLeft);
        teams["BT_Share"].Click(refuse);
        // ShowFights sets winnerLeft for every fight outside the audition, and only those get a
        // playback. The fixed true therefore puts the players on the same sides as in the team
        // view.
        teams["BT_Playback"].Click(
            [=] { isAudition ? refuse() : TipFrame::Get<ArenaBattleLogFrame>().ShowArenaBattleLog(fight, true); });
    }

}

// The exact moment counts as reached. Testing a start as reached and an end as not reached thus
// gives spans that meet without overlapping.
bool Reached(DateTime time) { return Util::GetCurrentDateTime() >= time; }

bool BeforeSeason() { return Util::GameDay() < StartOf(ArenaStepType::Join); }

int DataTypeOf(Maybe<UIPanelOpenParamter> param)
{
    const auto asked = dynamic_cast<const UIArenaOpenParam*>(param.Get());
    // A missing parameter, or one of another type, makes the cast yield null, and the manager's
    // current type is used. Any value but OtherBattle ends up as SameBattle, so callers only have
    // to handle these two.
    return (asked ? asked->dataType : Arena().curBattleType) == OtherBattle ? OtherBattle : SameBattle;
}

void OpenArena(EUIResID screen, int dataType, bool openGuess)
{
    auto param = MakePtr<UIArenaOpenParam>();
    param->dataType = dataType;
    param->openGuess = openGuess;
    OpenScreen(screen, param);
}

void ShowHelp(int dataType)
{
    UIFactory::Instance().TipPanel->Get<UI_Tips>()->ShowIntroPanel(
        dataType == SameBattle ? EIntroDes::ArenaBattleSame : EIntroDes::ArenaBattleOther);
}

std::string TitleOf(int dataType)
{
    constexpr int kOwnServer = 3317206, kCrossServer = 3317207;
    return Kit::Words(dataType == SameBattle ? kOwnServer : kCrossServer);
}

std::string SessionOf(int dataType) { return Kit::Words("第{0}届", Arena().Turn(dataType)); }

std::string NameOf(int dataType, int serverId, const std::string& name)
{
    // Across servers, Ann from server 12 reads "S12 Ann"; within one server the name stands alone.
    return dataType == OtherBattle ? Format("S{0} {1}", serverId, name) : name;
}

void ShowPlayer(View head, View name, int dataType, Maybe<const ArenaBattleInfo> player, int headFrame)
{
    // With no player the head gets id 0 and the "arena-nobody" icon, and the name is emptied, so a
    // reused view doesn't keep its last player.
    ShowHead(head, { .id = player ? player->userId : 0, .icon = player ? "" : "arena-nobody", .frame = headFrame });
    name.Literal(player ? NameOf(dataType, player->serverId, player->name) : "");
    name.Tint(player && player->userId == PlayerProfile::Instance().ID ? "teal" : "plum");
}

void ShowFigure(View figure, int roleId, bool facesRight)
{
    constexpr float kScale = 56;
    // A negative horizontal scale mirrors the figure to make it face left.
    Util::SetPlayerSkelda(figure.GetNode(), roleId, 0, 0, facesRight ? kScale : -kScale, kScale);
}

void ShowMatch(View item, int dataType, const ArenaBattleManager::Players& match)
{
    for (const MatchSide& side : kMatchSides) {
        ShowPlayer(
            item[side.head], item[side.name], dataType, ArenaBattleManager::GetBattleInfoBySubId(match, side.subId));
    }
}

std::vector<ArenaBattleManager::Players> InOrder(const ArenaBattleManager::BattleDic& all, int first, int last)
{
    std::vector<ArenaBattleManager::Players> chosen;
    for (const auto& [key, players] : all) {
        // Both ends of the key range are included. Empty groups must be dropped here, because the
        // sort below reads the first player of each.
        if (key >= first && key <= last && !players.empty()) {
            chosen.push_back(players);
        }
    }
    // The order comes from the group of the first player, not from the dictionary's keys.
    std::ranges::sort(chosen, {}, [](const auto& players) { return players.front().group; });
    return chosen;
}

void ShowFights(View list, View unfold, int dataType, std::vector<ArenaLogInfo> fights, bool isAudition)
{
    Kit::Fill(list, std::move(fights), [=](View row, const ArenaLogInfo& fight) {
        // In the audition the viewing player stands on the left even after a defeat: if they lost,
        // winnerLeft is false, the loser goes left and is marked as having lost. In other lists
        // the winner is on the left.
        const bool fought = !fight.isFalseLog,
                   winnerLeft = !isAudition || fight.lose.userId != PlayerProfile::Instance().ID;
        row["LB_Round"].Text(Kit::Words("第{0}轮", fight.turn));
        ShowSide(row["FR_Info_left"], dataType, winnerLeft ? fight.win : fight.lose, fought, winnerLeft);
        ShowSide(row["FR_Info_right"], dataType, winnerLeft ? fight.lose : fight.win, fought, !winnerLeft);
        // This has to follow ShowSide, which shows the same node for any fight that took place.
        row["FR_Info_right/SP_wf"].Show(fought && isAudition); // in a group the winner stands on the left
        row["LB_Over"].Show(fought && !isAudition);
        // The handler holds its own copy of the fight, so it doesn't depend on the list's data.
        // All rows share the one unfold view, which is filled anew at each click.
        row["BT_Arrow"].Show(fought).Click([=] { OnLogDetailClick(unfold, fight, winnerLeft, isAudition); });
    });
}

}
