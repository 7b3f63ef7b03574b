/*
 * Turns table rows and player records into the texts, tints and cells that the hero's pages share.
 * Bonus entries are summed by Bonuses() into a dictionary of attribute and value, which the text
 * functions then write as names and amounts, and the list functions as rows. IsPercentage()
 * decides the writing, the scaling and the order of a value, so a percentage must arrive here as a
 * fraction. No state is kept between calls; what is drawn depends on the arguments and the tables.
 */
#include "screens/role/RoleLook.h"

#include "core/player/FormationData.h"
#include "engine/input/ClickListener.h"
#include "tables/role/RoleTables.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/EquipmentTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/goods/ItemLook.h"
#include "util/text/TextTools.h"

namespace {

constexpr Color kInColor { 1, 1, 1, 1 }, kShadow { 0.23f, 0.13f, 0.27f, 0.6f };

/// The colour behind an outfit: plain for one without bonuses, else by its quality.
std::string_view GetBgName(const DataRoleClothes& clothes)
{
    // Qualities below 5 get the sky ground, 5 and above the honey one.
    constexpr int kPrecious = 5;
    if (RoleLook::Bonuses(clothes.attribute).Empty()) {
        return "paper-light";
    }
    return Util::GetItemColor(clothes.itemId) < kPrecious ? "sky-light" : "honey-light";
}

}

bool RoleLook::IsPercentage(int attribute)
{
    // An attribute that the table lacks counts as a plain value.
    const auto row = TableAttribute::Instance()[attribute];
    return row && row->relevanceId > 0;
}

std::string RoleLook::BonusName(int attribute)
{
    const auto row = TableAttribute::Instance()[attribute];
    return row ? Kit::Words("全队{0}", Kit::Words(row->name)) : std::string();
}

std::string RoleLook::Amount(int attribute, float value, std::string_view pattern)
{
    // A percentage is kept as a fraction, so 0.125 is multiplied to 12.5 and written "12.5%"; a
    // plain 12 stays "12".
    return IsPercentage(attribute) ? FormatArg(value * 100).Write(pattern) + "%" : FormatArg(value).Write(pattern);
}

std::string RoleLook::BonusValue(int attribute, float value, std::string_view pattern)
{
    return "+" + Amount(attribute, value, pattern);
}

std::string RoleLook::Bonus(int attribute, float value, std::string_view pattern)
{
    const auto row = TableAttribute::Instance()[attribute];
    return row ? Kit::Words("全队{0}{1}", Kit::Words(row->name), BonusValue(attribute, value, pattern)) : std::string();
}

std::string RoleLook::BonusLines(const AttributeDic& bonuses, std::string_view pattern)
{
    std::vector<std::string> lines;
    for (const auto& [id, value] : bonuses) {
        lines.push_back(Bonus(id, value, pattern));
    }
    return Text::Join(lines, "\n");
}

// Brings a table's whole number to the fraction that Amount() expects: 15 becomes 0.15 for a
// percentage, while a plain 15 is returned as it is.
float RoleLook::FromTreasureTable(int attribute, float value) { return IsPercentage(attribute) ? value / 100 : value; }

AttributeDic RoleLook::Bonuses(const FloatLists& entries)
{
    AttributeDic sum;
    for (const Floats& entry : entries) {
        // Walks the entry in pairs, so { 1, 10, 2, 0.05 } adds 10 to attribute 1 and 0.05 to
        // attribute 2. The test of i + 1 leaves out a last number without a partner. An attribute
        // met again, here or in another entry, is added to its sum.
        for (size_t i = 0; i + 1 < entry.size(); i += 2) {
            sum[ToInt(entry[i])] += entry[i + 1];
        }
    }
    return sum;
}

void RoleLook::ShowBonuses(View list, const AttributeDic& bonuses, const AttributeDic& next)
{
    // Attributes without a table row are left out, as they have no name to show.
    std::vector<int> ids;
    for (const auto& [id, value] : bonuses) {
        if (TableAttribute::Instance()[id]) {
            ids.push_back(id);
        }
    }
    // False sorts before true, which puts plain values first; the stable sort keeps the
    // dictionary's order within both groups.
    std::ranges::stable_sort(ids, {}, IsPercentage);
    Kit::Fill(list, ids, [&](View row, int id, int index) {
        // The rows come from `bonuses` alone: an attribute found just in `next` gets none, and one
        // missing from `next` gets an empty text in its place.
        ShowBonusRow(row, index, BonusName(id), BonusValue(id, bonuses.Get(id)),
            next.Contains(id) ? BonusValue(id, next.Get(id)) : "");
    });
}

void RoleLook::ShowBonusRow(View row, int index, std::string_view name, std::string_view value, std::string_view next)
{
    row["SP_WhiteBg"].Show(index % 2 == 0);
    row["SP_BlackBg"].Show(index % 2 != 0);
    Kit::ShowAttribute(row, name, value, next);
}

void RoleLook::PopBonuses(View box, const AttributeDic& bonuses)
{
    AttributeDic plain, percentages;
    // Splits the bonuses by kind, so that the two lists can stand side by side and scroll apart
    // from one another.
    for (const auto& [id, value] : bonuses) {
        (IsPercentage(id) ? percentages : plain).Set(id, value);
    }
    Kit::Pop(box);
    ShowBonuses(box["FR_TotalAtt"], plain);
    ShowBonuses(box["FR_TotalAdd"], percentages);
    Kit::ScrollTo(box["FR_TotalAtt"]);
    Kit::ScrollTo(box["FR_TotalAdd"]);
}

void RoleLook::PopWithQuit(View box)
{
    Kit::Pop(box);
    box["BT_Quit"].Click([box] { box.Hide(); });
}

void RoleLook::ShowFigure(View figure, int clothesId)
{
    constexpr float kScale = 56;
    Util::SetPlayerSkelda(figure.GetNode(), clothesId, 0, 0, kScale, kScale);
}

void RoleLook::ShowTitle(View plaque, int titleId) { Util::SetPlayerTitle(plaque.GetNode(), titleId); }

std::string RoleLook::TalentName(int stage, int step)
{
    const auto row = TableRoleTalent::Instance().GetCurData(stage, step);
    return row ? Kit::Words(row->nameId) : std::string();
}

void RoleLook::ShowOutfit(View cell, const DataRoleClothes& clothes, bool owned, bool worn)
{
    // The cell holds two variants of its look. The other one is hidden first, since the cell may
    // have shown it before.
    cell[owned ? "FR_NotOwned" : "FR_Owned"].Hide();
    const View look = cell[owned ? "FR_Owned" : "FR_NotOwned"].Show();
    look["Sp_Bg"].Tint(GetBgName(clothes));
    look["SP_RoleIcon"].Picture(clothes.paintingName).Tint(owned ? kInColor : kShadow);
    look["LB_Name"].Text(Util::GetReplaceStr(Kit::ItemName(clothes.itemId)));
    cell["FR_HaveDressed"].Show(worn);
}

void RoleLook::ShowTreasure(View cell, const Treasure& treasure)
{
    const auto item = TableItem::Instance()[treasure.typeID];
    // A treasure without an item row hides its cell, and the return keeps the lines below from
    // reading a null item.
    if (!cell.Show(item != nullptr).Shown()) {
        return;
    }
    const bool active = treasure.level > 0;
    Kit::ShowIcon(cell, item->icon, item->itemColor);
    cell["SP_Icon"].Tint(active ? kInColor : kShadow);
    // An inactive treasure would read 0 here, so the level it starts at is shown instead, with no
    // stars.
    cell["LB_Level"].Number(active ? treasure.level : TableTreasureLevel::Instance().GetInitLevel(treasure.typeID));
    Kit::ShowUnitStars(cell["FR_Star"], active ? treasure.star : 0);
}

void RoleLook::ShowSkill(View cell, const DataTreasureSkill& skill, int level, bool active)
{
    cell["SP_SkillBg"].Tint(Util::GetQualityColor(skill.quality));
    cell["SP_Skill"].Picture(skill.icon).Tint(active ? kInColor : kShadow);
    cell["LB_Level"].Number(level);
}

std::string RoleLook::SkillTitle(const DataTreasureSkill& skill, int level)
{
    return Kit::Words("{0} {1}阶", Kit::Words(skill.nameId), level);
}

std::string RoleLook::SkillText(int skillType, int level)
{
    constexpr size_t kColorTag = 8;
    const auto row = TableTreasureSkill::Instance().GetDataByLevel(skillType, level);
    const std::string text = row ? Kit::Words(row->des_1_id) : std::string();
    // A text that begins with '[' loses its first eight characters, the length of a tag such as
    // "[RRGGBB]". The std::min matters for shorter texts: "[abc" is cut at 4 and gives an empty
    // string, where substr(8) would throw.
    return text.starts_with('[') ? text.substr(std::min(kColorTag, text.size())) : text;
}

void RoleLook::ShowStock(View stock, int item, int64_t owned, int64_t needed, std::string_view label)
{
    Kit::ShowItem(stock["FR_Item"], item);
    // Having just enough counts as enough: 10/10 is plum, 9/10 coral.
    stock[label].Text(Format("{0}/{1}", owned, needed)).Tint(owned < needed ? "coral-shade" : "plum");
}

void RoleLook::OnPress(View target, Callback<bool> show)
{
    // The callback is moved into the handler, which therefore owns it after this call returns.
    ClickListener::On(target.GetNode()).onPress.Set([show = std::move(show)](Node&, bool down) { show(down); });
}
