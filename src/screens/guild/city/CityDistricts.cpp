/*
 * Lists the districts of one city with the holders of their territories, and keeps a quick bar
 * beside the list in step with the scrolling. Open reads the city's territories into _mineDic,
 * paints the list and the bar from it and then scrolls to a chosen district; later refreshes use
 * the stored city and territories, so Open must come first. District keys count from 1, while rows
 * and _inView count from 0. Clicks on a territory or an effect button open pages that hang under
 * the same parent.
 */
#include "screens/guild/city/CityDistricts.h"

#include "core/events/Tutorial.h"
#include "core/player/PlayerProfile.h"
#include "engine/controls/ScrollView.h"
#include "engine/widget/Widget.h"
#include "features/guild/club/MyGuild.h"
#include "features/role/LeadManager.h"
#include "screens/guild/city/CityTerritoryPage.h"
#include "settings/ModeSettings.h"
#include "tables/guild/CityWarTables.h"
#include "tables/role/RoleTables.h"
#include "tutorial/Guiding.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"

using CityLook::Season;

namespace {

std::string NumberToChinese(int number)
{
    constexpr const char* kDigits[] = { "一", "二", "三", "四", "五", "六", "七", "八", "九" };
    // 3 becomes 三; numbers outside 1 to 9 have no entry and stay in digits, so 12 remains 12.
    return number >= 1 && number <= std::ssize(kDigits) ? Kit::Words(kDigits[number - 1]) : ToText(number);
}

bool IsDecisiveHour() { return Season().GetGVGState() == GVGState::fire; }

std::string Percent(float share) { return Format("{0:0.##}", share * 100); }

/// In percent.
std::string OutputGain(int members)
{
    // Both parts are shares and are added before the conversion: 0.1 for the guild and 0.05 for
    // the hour make 15, and outside that hour 10.
    return Percent(GVGManager::GuildBonus(members) + (IsDecisiveHour() ? GameDefines::GVGFirePercent : 0));
}

bool IsOwnHolder(const Ptr<GVGMineInfo>& holder) { return holder && holder->userId == PlayerProfile::Instance().ID; }

}

// The bar is a sibling of this page, not its child, so the search starts at the parent.
View CityDistricts::Beside(std::string_view name) const { return View(*GetNode().Parent())[name]; }

void CityDistricts::Open(int cityId, int mineId)
{
    _cityId = cityId;
    _mineDic = TableGVGMine::Instance().GetDicByCityId(cityId);
    RefreshMineList();
    // Starts from the last district, which stays the choice when no branch below finds another.
    auto key = static_cast<int>(_mineDic.Size());
    // The second team's lesson comes before a requested territory: it reports its step as ended
    // and keeps the last district.
    if (Util::BGuidingType(CityLessons::kSecondTeam)) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_GetEnd);
    } else if (mineId > 0) {
        key = CityWarCodes::DistrictOf(mineId);
    } else if (!Util::BGuidingType(CityLessons::kFirstCity)) {
        for (const auto& [id, team] : Season().myTeamInfoDic) {
            // The lowest key wins. With five districts and teams in 4 and 2, the key goes from 5
            // to 4 to 2; teams in other cities leave it alone.
            key = team->cityId == cityId ? std::min(key, CityWarCodes::DistrictOf(team->posId)) : key;
        }
    }
    onClickScrollTo(key);
}

void CityDistricts::RefreshMineList()
{
    Kit::FillRows(Ui(), static_cast<int>(_mineDic.Size()),
        [this](View item, int index) { MineListUpdateCallBack(item, index + 1, _mineDic.Get(index + 1)); });
    InitScrollBar();
}

void CityDistricts::MineListUpdateCallBack(View item, int key, const Mines& mines)
{
    // Counts the holders from the player's guild within this district; the count drives both the
    // label and the output.
    const int members = Season().GetSameGuildMemberCount(_cityId, MyGuild::Id(), mines);
    const View tag = item["FR_RoadTag"];
    tag["LB_RoadName"].Text(Kit::Words("{0}町目", NumberToChinese(key)));
    tag["LB_RoadCount"].Text(
        Kit::Words("当前公会占领 [ffd800]{0}/{1}", members, GVGManager::GetGuildConfig(members, true).members));
    tag["BT_Effect/LB_RoadEffect"].Text(Kit::Words("产出+{0}%", OutputGain(members)));
    tag["BT_Effect"].Click([this, key] { OnGroupEffectClick(key); });
    // An odd territory goes to the second grid: of seven, three are in the first and four in the
    // second.
    const auto middle = mines.begin() + std::ssize(mines) / 2;
    const auto show
        = [this](View cell, const DataGVGMine* mine) { ShowTerritory(cell, static_cast<int>(mine->mineId)); };
    Kit::Fill(item["grid_1"], Mines(mines.begin(), middle), show);
    Kit::Fill(item["grid_2"], Mines(middle, mines.end()), show);
}

void CityDistricts::ShowTerritory(View cell, int mineId)
{
    const Ptr<GVGMineInfo> holder = Season().GetMineInfo(_cityId, mineId);
    cell.GetNode().SetName(ToText(mineId));
    cell.Click([this, mineId] { OnMineItemClick(mineId); });
    cell["FR_Rank/LB_Rank"].Number(mineId);
    cell["SP_AreaSpace"].Picture(TableGVGMine::Instance().GetMineSpriteName(_cityId, mineId));
    cell["LB_PlayerName"].Literal(holder ? holder->name : Kit::Words("未占领"));
    // Set in both directions, so a cell that loses its holder also loses the parts that described
    // him.
    for (const char* part : { "SP_Role", "SP_Title", "FR_Belong", "FR_Tag" }) {
        cell[part].Show(bool(holder));
    }
    if (!holder) {
        return;
    }
    const LeadManager& lead = LeadManager::Instance();
    // The player's own outfit and title come from LeadManager instead of the holder's record, so
    // they match what he wears now.
    const bool own = IsOwnHolder(holder);
    const auto clothes
        = TableRoleClothes::Instance().GetData(static_cast<uint32_t>(own ? lead.currentClothesId : holder->roleId));
    cell["SP_Role"].Picture(clothes ? clothes->paintingName : "outfit-hero-scarf");
    Util::SetPlayerTitle(cell["SP_Title"].GetNode(), own ? lead.currentTitleId : holder->titleId);
    CityLook::WriteGuild(cell["FR_Belong/LB_GuildName"], holder->guildId, holder->guildName);
    CityLook::ShowGroup(cell["FR_Belong/FR_GroupIcon"], holder->group);
    CityLook::ShowMarks(cell["FR_Tag"], *holder);
}

void CityDistricts::InitScrollBar()
{
    constexpr float kStep = 80, kRim = 20;
    const View bar = Beside("FR_QuickBar");
    Kit::FillRows(bar, static_cast<int>(_mineDic.Size()), [this](View entry, int index) {
        const int key = index + 1;
        const Mines mines = _mineDic.Get(key);
        // The last territory stands for the whole district: if it can be challenged, the entry is
        // open. A district without territories stays locked.
        const bool open
            = !mines.empty() && Season().IsCanChallengeMine(_cityId, static_cast<int>(mines.back()->mineId));
        entry["FR_UnLock"].Show(open)["LB_Num"].Number(key);
        entry["FR_Locked"].Show(!open)["LB_Num"].Number(key);
        entry["SP_Selected"].Show(index == _inView);
        entry["LB_Me"].Show(std::ranges::any_of(mines, [this](const DataGVGMine* mine) {
            return IsOwnHolder(Season().GetMineInfo(_cityId, static_cast<int>(mine->mineId)));
        }));
        entry.GetNode().SetName(ToText(key));
        entry.Click([this, key] { onClickScrollTo(key); });
    });
    // The background grows with the entries: five districts give 5 * 80 + 20 = 420.
    bar["SP_QuickBarBg"].Get<Widget>()->SetHeight(kStep * static_cast<float>(_mineDic.Size()) + kRim);
}

void CityDistricts::onClickScrollTo(int key) { Kit::ScrollTo(Ui(), key - 1); }

void CityDistricts::SetScrollView()
{
    // The clamp holds the value in range when the list is dragged past its ends. With five
    // districts, 0.6 gives 0.6 * 4 = 2.4, rounded to 2, which is the third row.
    const float way = std::clamp(Ui("Scrollview").Get<ScrollView>()->DragAmount().y, 0.f, 1.f);
    const int inView = ToInt(std::round(way * (static_cast<float>(_mineDic.Size()) - 1)));
    // This runs from OnLateFrame, so the bar is filled again only when the row in view has
    // changed.
    if (std::exchange(_inView, inView) != inView) {
        InitScrollBar();
    }
}

void CityDistricts::OnGroupEffectClick(int key)
{
    // The members are counted anew at the click, so the page gets the present number and not the
    // one from the last refresh.
    Kit::PageOf<CityRateInfo>(*GetNode().Parent(), "FR_RewardRateInfo")
        .RefreshMineRate(_cityId, Season().GetSameGuildMemberCount(_cityId, MyGuild::Id(), _mineDic.Get(key)));
}

void CityDistricts::OnMineItemClick(int mineId)
{
    Kit::PageOf<CityTerritoryPage>(*GetNode().Parent(), "FR_Detail").Open(_cityId, mineId);
}

void CityRateInfo::RefreshMineRate(int cityId, int members)
{
    Show();
    // Without a row for the city, the base output text is left as it was.
    if (const auto city = GVGManager::CityRow(cityId)) {
        Ui("FR_List/FR_Base/LB_ValueDes")
            .Text(Kit::Words("当前为{0}级城市，领地基础产出黄金[8CD600]+{1}/h[-]，积分[8CD600]+{2}/h[-]",
                city->cityLevel, city->baseGold, city->baseScore));
    }
    // The two tiers give three cases. Fewer members than tier.members means no bonus yet; enough
    // for next.members means the highest bonus; anything between shows the present bonus and the
    // next goal. With 3 and 5 as the two limits, 4 members get the first bonus and read that 5
    // would raise it.
    const auto tier = GVGManager::GetGuildConfig(members, false), next = GVGManager::GetGuildConfig(members, true);
    const View mates = Ui("FR_List/FR_Member");
    mates["LB_ValueTitleNull"].Show(members < tier.members);
    if (members < tier.members) {
        mates["LB_ValueDes"].Text(
            Kit::Words("[808080]同町目内有至少{0}名相同俱乐部的玩家可获得额外产出加成", tier.members));
    } else if (members >= next.members) {
        mates["LB_ValueDes"].Text(Kit::Words("产出加成+{0}%，已达最大加成", Percent(next.bonus)));
    } else {
        mates["LB_ValueDes"].Text(
            Kit::Words("产出加成+{0}%，同町目内相同俱乐部人数达到{1}人可提升", Percent(tier.bonus), next.members));
    }
    const View hour = Ui("FR_List/FR_MultiScoreTime");
    hour["LB_ValueTitleNull"].Show(!IsDecisiveHour());
    hour["LB_ValueDes"].Text(Kit::Words(
        IsDecisiveHour() ? "在决战时刻可获得{0}%的额外产出加成" : "[808080]在决战时刻可获得{0}%的额外产出加成[-]",
        Percent(GameDefines::GVGFirePercent)));
    // Gold and score share one percentage, the same sum that the district's tag shows.
    const std::string total = OutputGain(members);
    Ui("LB_ValueSum").Text(Kit::Words("黄金总产出[8CD600]+{0}%[-]，积分总产出[8CD600]+{1}%[-]", total, total));
}
