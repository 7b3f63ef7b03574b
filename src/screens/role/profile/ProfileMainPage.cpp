/*
 * Fills the profile's main page: level, talent, figure and power, plus the nested identity and
 * collection pages. RefreshMainUI runs all the parts, each reading Info() or Formation() afresh.
 * The two detail pop-ups are built when their buttons are tapped.
 */
#include "screens/role/profile/ProfileMainPage.h"

#include "features/role/RolePower.h"
#include "features/social/PlayerDisplayInfo.h"
#include "screens/role/RoleLook.h"
#include "screens/role/profile/ProfileCollections.h"
#include "screens/role/profile/ProfileIdentity.h"
#include "tables/ClientConfigTables.h"
#include "tables/role/RoleTables.h"
#include "ui/kit/Kit.h"

void ProfileMainPage::Initialize()
{
    Ui("BT_ValueDetail").Click([this] { ShowPlayerAttributeDetail(Totals()); });
    Ui("BT_ClouthDetail").Click([this] { ShowClothesDetail(); });
}

void ProfileMainPage::RefreshMainUI()
{
    RefreshPlayerExp();
    RefreshPlayerTalent();
    RefreshPlayerSkelda();
    RefreshPlayerAttribute();
    Kit::PageOf<ProfileIdentity>(Ui(), "FR_Info").RefreshPlayerIcon();
    // The flag set by Init is used up here, so the first refresh asks for the top and later ones
    // don't.
    Kit::PageOf<ProfileCollections>(Ui(), "ScrollView").Fill(std::exchange(_fromTop, false));
}

// Experience is a running total, so the bar shows the part gained since this level began. With
// 1000 at this level, 1500 at the next and 1200 in hand, it shows 200 of 500. Without a next row,
// or with no distance between the two, the bar is full and reads MAX.
void ProfileMainPage::RefreshPlayerExp()
{
    const int level = Info().role_level;
    const auto low = TableExp::Instance()[level], high = TableExp::Instance()[level + 1];
    const int64_t span = low && high ? high->upgrade_exp - low->upgrade_exp : 0;
    Ui("FR_Exp/LB_Level").Text(Format("Lv.{0}", level));
    if (span > 0) {
        const int64_t gained = std::clamp<int64_t>(Info().role_exp - low->upgrade_exp, 0, span);
        Kit::ShowProgress(Ui("LB_Exp"), gained, span);
    } else {
        Kit::ShowProgress(Ui("LB_Exp"), 1, 1, "MAX");
    }
}

void ProfileMainPage::RefreshPlayerTalent()
{
    const auto row = TableRoleTalent::Instance().GetCurData(Info().talentStage, Info().talentStep);
    // The row is read only when the view is shown, which means it isn't null.
    if (const View talent = Ui("LB_Talent").Show(row != nullptr); talent.Shown()) {
        talent["LB_Button"].Text(Kit::Words(row->nameId));
        talent["SP_ValueIcon"].Picture(row->iconName);
    }
}

bool ProfileMainPage::OwnsClothes(uint32_t id) const
{
    return std::ranges::count(Info().clothesList, static_cast<int>(id)) > 0;
}

void ProfileMainPage::RefreshPlayerSkelda()
{
    const auto outfits = TableRoleClothes::Instance().GetListBySex(Info().role_sex);
    const auto owned
        = std::ranges::count_if(outfits, [this](const DataRoleClothes* row) { return OwnsClothes(row->id); });
    // If the worn id has no row, the first outfit for the sex stands in. An empty list counts as
    // dressed, which keeps front() from being called on it.
    const bool dressed = TableRoleClothes::Instance()[Info().wearClothesId] || outfits.empty();
    Ui("LB_Count").Text(Format("{0}/{1}", owned, outfits.size()));
    RoleLook::ShowFigure(Ui("SP_RoleIcon"), dressed ? Info().wearClothesId : static_cast<int>(outfits.front()->id));
    RoleLook::ShowTitle(Ui("SP_Title"), Info().wearTitleId);
}

void ProfileMainPage::RefreshPlayerAttribute() { Ui("part_1")["FR_Power/LB_Num"].Number(RolePower::Of(Formation())); }

AttributeDic ProfileMainPage::Totals() const
{
    AttributeDic total = ProfileCollections::BookBonuses(Formation());
    for (const AttributeDic* more :
        { &Formation().propAttributeDic, &Formation().treasureDic, &Formation().beastDic }) {
        AddAttributes(total, *more);
    }
    return total;
}

// Pairs compare worn before owned, and true ranks above false: worn, then owned, then locked.
// Equal ranks give false, as sorting requires.
bool ProfileMainPage::SortByLock(const DataRoleClothes& a, const DataRoleClothes& b) const
{
    const auto rank = [this](const DataRoleClothes& row) {
        return std::pair(static_cast<int>(row.id) == Info().wearClothesId, OwnsClothes(row.id));
    };
    return rank(a) > rank(b);
}

void ProfileMainPage::ShowClothesDetail()
{
    auto outfits = TableRoleClothes::Instance().GetListBySex(Info().role_sex);
    // Another player's unowned outfits are left out; one's own stay in.
    std::erase_if(outfits, [this](const DataRoleClothes* row) { return !Info().isSelf && !OwnsClothes(row->id); });
    // Stable, so outfits of equal rank keep the table's order.
    std::ranges::stable_sort(
        outfits, [this](const DataRoleClothes* a, const DataRoleClothes* b) { return SortByLock(*a, *b); });
    const View box = Box("ProfileClothes");
    RoleLook::PopWithQuit(box);
    Kit::Fill(box["Outfits"], outfits, [&](View cell, const DataRoleClothes* row) {
        RoleLook::ShowOutfit(cell, *row, OwnsClothes(row->id), static_cast<int>(row->id) == Info().wearClothesId);
    });
    Kit::ScrollTo(box["Outfits"]);
}
