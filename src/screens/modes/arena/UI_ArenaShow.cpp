#include "core/player/PlayerData.h"
#include "net/NetManager.h"
#include "screens/modes/arena/ArenaStages.h"
#include "screens/modes/arena/ArenaViews.h"
#include "settings/DisplayDefines.h"
#include "ui/kit/Kit.h"

using namespace ArenaViews;

namespace {

struct Announcement {
    ArenaTimerFlag flag;
    int title; // a text; the next one describes it
    int first = 0, last = 0; // the matches that it shows; none: the groups
};
constexpr Announcement kAnnouncements[] = {
    { .flag = BattleStart_Group, .title = 3317245 },
    { .flag = BattleStart_16, .title = 3317247, .first = 1, .last = 9 },
    { .flag = BattleStart_8, .title = 3317249, .first = 11, .last = 19 },
    { .flag = BattleStart_4, .title = 3317251, .first = 21, .last = 29 },
    { .flag = BattleStart_1, .title = 3317253, .first = kThirdPlaceMatch, .last = kFinalMatch },
};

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

void UI_ArenaShow::CheckAndShowUI(int showFlag)
{
    for (const char* view : { "FR_GroupandOut", "FR_Champion", "FR_Auditionlist", "BT_GoTo" }) {
        Ui(view).Hide();
    }
    if (showFlag < 1) {
        Close();
        return;
    }
    Ui("FR_Start").Show(showFlag == JoinArena);
    Ui("LB_Title").Text(TitleOf(showFlag == ChampionBorn ? Arena().OtherType() : Arena().curBattleType));
    if (Ui("FR_Invite").Show(showFlag == JoinOtherArena_1 || showFlag == JoinOtherArena_2).Shown()) {
        Ui("FR_Invite")["LB_Name"].Literal(PlayerData::Instance().Name);
        OfferHub("前往", Arena().curBattleType);
    } else if (showFlag == ChampionBorn) {
        RefreshChampionUI();
    } else if (showFlag == AuditionRise) {
        RefreshAuditionUI();
    } else {
        RefreshGroupUI(showFlag);
    }
    NetManager::Instance().RequestArenaTimeFlag(showFlag);
}

void UI_ArenaShow::OfferHub(const char* label, int dataType)
{
    Ui("BT_GoTo").Show().Text(Kit::Words(label)).Click([dataType] { OpenArena(UIID_ArenaDetail, dataType); });
}

void UI_ArenaShow::RefreshGroupUI(int showFlag)
{
    const auto news = std::ranges::find(kAnnouncements, showFlag, &Announcement::flag);
    if (news == std::end(kAnnouncements)) {
        return;
    }
    const int dataType = Arena().curBattleType;
    const View view = Ui("FR_GroupandOut").Show();
    Ui("LB_Title").Text(Kit::Words(news->title));
    view["LB_Des"].Text(Kit::Words(news->title + 1, TitleOf(dataType)));
    Kit::Fill(view["GroupGrid"].Show(news->first == 0), AllInGroups(), [=](View cell, const ArenaBattleInfo& player) {
        ShowPlayer(cell, dataType, player);
        cell["LB_Group"].Number(player.group);
    });
    Kit::Fill(view["OutGrid"].Show(news->first != 0),
        InOrder(Arena().GetArenaBattleDic(dataType), news->first, news->last), [=](View cell, const auto& match) {
            for (const int side : { 1, 2 }) {
                ShowPlayer(
                    cell[Format("Side_{0}", side)], dataType, ArenaBattleManager::GetBattleInfoBySubId(match, side));
            }
        });
    OfferHub("前往", dataType);
}

void UI_ArenaShow::RefreshChampionUI()
{
    constexpr int kHasWon = 3317244;
    const int dataType = Arena().OtherType();
    const View view = Ui("FR_Champion").Show();
    const std::vector<ArenaRankInfo> winners = Arena().arenaRankDic.Get(dataType);
    if (const auto champion = ArenaBattleManager::GetRankInfo(winners, 1)) {
        Kit::ShowHead(view["Head"], { .id = champion->userId });
        view["LB_Des"].Literal(Kit::Words(
            kHasWon, NameOf(dataType, champion->serverId, champion->name), Arena().Turn(dataType), TitleOf(dataType)));
    }
    OfferHub("前往膜拜", dataType);
}

void UI_ArenaShow::RefreshAuditionUI()
{
    const View view = Ui("FR_Auditionlist").Show();
    view["LB_Session"].Text(SessionOf(Arena().curBattleType));
    Kit::Fill(view["Qualified"], AllInGroups(), [](View cell, const ArenaBattleInfo& player) {
        cell["LB_Server"].Text(Format("S{0}", player.serverId));
        cell["LB_Name"].Literal(player.name);
        cell["LB_Guild"].Literal(player.guildName.empty() ? Kit::Words("无公会") : player.guildName);
    });
}
