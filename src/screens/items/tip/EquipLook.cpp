/*
 * Turns a piece of equipment into the texts and the card that screens show: coloured names,
 * attribute lines, the bonuses of its suit and a comparison of two break levels. ShowCard combines
 * most of the other functions with the piece's table row and the goods worn beside it. Nothing is
 * kept between calls, so each one reads the piece and the tables afresh. Callers can pass their
 * own colouring of rolled attributes, which is how the same lines get different colours in
 * different places.
 */
#include "screens/items/tip/EquipLook.h"

#include "screens/items/tip/PackItem.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Lists.h"
#include "util/room/DataUtil.h"
#include "util/text/FixedText.h"
#include "util/text/TextTools.h"

namespace {

std::string Faded(std::string_view text) { return Format("[9D90AC]{0}[-]", text); }

std::string RarityText(const GoodData& piece)
{
    const float rarity = TableEquipBreak::Instance().GetRarityByQualityAndBreakLevel(piece.Quality(), piece.breakLevel);
    // The table holds a fraction: 0.1234 becomes 12.34 and reads "12.3%".
    return Format("{0}%", EquipLook::Tenths(rarity * 100));
}

/// The bonus is the members needed, an attribute and its amount.
std::string SuitBonusLine(const Floats& bonus, int members)
{
    // Reads three entries without a check; ShowSuit has removed bonuses of another length.
    const int needed = ToInt(bonus[0]);
    const auto attribute = TableAttribute::Instance().GetData(ToInt(bonus[1]));
    const std::string name = EquipLook::AttributeName(ToInt(bonus[1]));
    // An attribute with a relevanceId above 0 is a share, so 0.05 reads "+5%". Others show their
    // amount as it is.
    const std::string amount = attribute && attribute->relevanceId > 0
        ? Format("+{0}%", EquipLook::Tenths(bonus[2] * 100))
        : Format("+{0}", bonus[2]);
    // Capped at the number needed, so 6 members worn for a bonus of 4 read "(4/4)".
    const std::string reached = Format("({0}/{1})", std::min(members, needed), needed);
    return members >= needed ? Kit::Words("{0}{1}", name, Format("[80FF00FF]{0}[-] {1}", amount, reached))
                             : Faded(Kit::Words("{0}{1}", name, amount + " " + reached));
}

void ShowSuit(View group, const DataEquipSuit& suit, const GoodList& worn, int quality)
{
    const Ints owned = DataUtil::GetSuitIdList(worn, suit);
    const auto members = static_cast<int>(owned.size());
    group["LB_Name"].Text(Format("{0}({1}/{2})", Util::WordsOf(suit.name), members, suit.suitIdList.size()));
    Kit::Fill(group["SuitNameList"], suit.suitIdList, [&](View label, const Ints& ids) {
        // Each entry of the suit is a list of ids that fill the same place, and one of them being
        // worn is enough. The name shown is that of the first id.
        const bool isWorn = std::ranges::find_first_of(ids, owned) != ids.end();
        const auto row = ids.empty() ? nullptr : TableEquipment::Instance().GetData(ids[0]);
        const std::string name = row ? Util::WordsOf(row->name) : "";
        label.Text(isWorn ? Util::GetColorStrByQuality(quality, name) : Faded(name));
    });
    std::vector<Floats> bonuses { suit.addValue1, suit.addValue2, suit.addValue3 };
    // SuitBonusLine reads entries 0 to 2, so a bonus of any other length is dropped here, empty
    // ones included.
    std::erase_if(bonuses, [](const Floats& bonus) { return bonus.size() != 3; });
    Kit::Fill(group["SuitValueList"], bonuses,
        [=](View line, const Floats& bonus) { line.Text(SuitBonusLine(bonus, members)); });
}

}

std::string EquipLook::GetColorStrByPercent(float value, std::string_view text)
{
    static constexpr struct {
        double below;
        std::string (*wrap)(std::string_view);
    } kBands[] = { { 0.2, Util::GetWhiteStr }, { 0.4, Util::GetGreenStr }, { 0.6, Util::GetBlueStr },
        { 0.75, Util::GetPurpleStr }, { 0.9, Util::GetOrangeStr }, { 1, Util::GetRedStr } };
    // The first bound above the value wins: 0.5 is blue, 0.75 is already orange, and 1 or more
    // passes all bands and gets RedPlus. The comparison is made in double, where 0.2f lies just
    // above 0.2 and turns green, while 0.9f lies just below 0.9 and stays orange.
    const auto band = std::ranges::find_if(kBands, [=](const auto& each) { return double { value } < each.below; });
    return band == std::end(kBands) ? Util::GetRedPlusStr(text) : band->wrap(text);
}

std::string EquipLook::GetBagColorStrByPercent(float value, std::string_view text)
{
    // Here 0.2f itself is still white. Up to 0.6 the bands of GetColorStrByPercent apply, then
    // purple up to 0.8, and orange covers everything above.
    if (value <= 0.2f) {
        return Util::GetWhiteStr(text);
    }
    return value < 0.6f ? GetColorStrByPercent(value, text)
        : value < 0.8f  ? Util::GetPurpleStr(text)
                        : Util::GetOrangeStr(text);
}

std::string EquipLook::Name(const GoodData& piece)
{
    const auto row = piece.Equipment();
    const std::string broken = piece.breakLevel > 0 ? Format("+{0}", piece.breakLevel) : "";
    return row ? Util::GetColorStrByQuality(row->quality, Util::WordsOf(row->name) + broken) : "";
}

std::string EquipLook::PartName(int part)
{
    // Parts count from 1. Part 0 wraps to a huge index, so the single comparison below catches
    // values that are too low as well as too high.
    const auto place = static_cast<size_t>(part - 1);
    return place < GameDefines::EquipPartNameArr.size() ? Kit::Words(GameDefines::EquipPartNameArr[place]) : "";
}

std::string EquipLook::AttributeName(int id)
{
    const auto row = TableAttribute::Instance().GetData(id);
    return row ? Util::WordsOf(row->name) : "";
}

std::string EquipLook::BreakLevelText(const GoodData& piece)
{
    return piece.breakLevel > 0 ? Kit::Words("突破等级：{0}", piece.breakLevel) : "";
}

std::string EquipLook::GearLevelText(int level)
{
    constexpr int kGearOfLevel = 450376;
    // The level shown is twice that of the row: 20 reads as 40.
    return Kit::Words(kGearOfLevel, 2 * level);
}

std::string EquipLook::GemEffect(const DataGemProperty& gem)
{
    return Kit::Gain(AttributeName(gem.property_type), gem.property);
}

int EquipLook::MainAttribute(const GoodData& piece)
{
    const auto row = piece.Equipment();
    // The first entry of main_Base is the attribute's id; 0 stands for a piece without a row or
    // without a main attribute.
    return row && !row->main_Base.empty() ? row->main_Base[0] : 0;
}

float EquipLook::MainValue(const GoodData& piece, int strongLevel)
{
    // The level is changed on a copy, so a value can be previewed for another level without
    // touching the player's piece.
    GoodData copy = piece;
    copy.strongLevel = strongLevel;
    AttributeDic values;
    DataUtil::GetEquipMainAttrDic(copy, values);
    return values.Get(MainAttribute(piece));
}

std::string EquipLook::MainLine(const GoodData& piece)
{
    return Format("{0} + {1}", AttributeName(MainAttribute(piece)), MainValue(piece, piece.strongLevel));
}

std::string EquipLook::ExtraLine(const GoodData& piece, const PropertyData& extra, RollColors colors)
{
    // The colour follows the roll, while the number shown is the value computed from it for this
    // piece.
    return colors(extra.value, Format("{0} + {1}", AttributeName(extra.id), DataUtil::GetExtraAttrValue(piece, extra)));
}

// nearbyint follows the rounding mode, by default to even at a tie: 1.26 gives 1.3, and 0.25 gives
// 0.2.
float EquipLook::Tenths(float value) { return std::nearbyint(value * 10) / 10; }

void EquipLook::ShowBreakGain(View lines, const GoodData& before, const GoodData& after)
{
    const auto show = [&](std::string_view label, const GoodData& piece) {
        lines["SP_Break"][label].Text(Format("+{0}", piece.breakLevel));
        lines["SP_Value"][label].Text(RarityText(piece));
        lines["SP_Power"][label].Number(DataUtil::GetIntEquipPower(piece, true));
    };
    show("LB_Before", before);
    show("LB_After", after);
}

void EquipLook::ShowCard(View card, const Ptr<GoodData>& piece, const GoodList& worn, RollColors colors)
{
    constexpr size_t kExtraLines = 3;
    // Needs a piece with an equipment row, as the result is used without a check.
    const DataEquipment& row = *piece->Equipment();
    card["LB_EquipmentType"].Text(PartName(row.type));
    const View head = card["EquipGroup"];
    PackItem::Refresh(head["Equip"], piece);
    head["LB_Name"].Text(Name(*piece));
    head["LB_LevelName"].Text(BreakLevelText(*piece));
    head["LB_ScoreName"].Number(DataUtil::GetIntEquipPower(*piece, true));
    head["LB_Des"].Text(Kit::Words(row.equipDesId));

    card["LB_Main"].Text(MainLine(*piece));
    // At most three extra attributes are listed; a piece with fewer gets only as many rows as it
    // has.
    Kit::FillRows(card["AttrList"], static_cast<int>(std::min(piece->baseProperty.size(), kExtraLines)),
        [&](View line, int i) { line.Text(ExtraLine(*piece, piece->baseProperty[static_cast<size_t>(i)], colors)); });

    const auto suit = TableEquipSuit::Instance().GetData(row.suitID);
    // The group is shown or hidden for each piece, so a card used again for one without a suit
    // does not keep the earlier suit.
    if (const View group = card["SuitGroup"].Show(suit != nullptr); suit) {
        ShowSuit(group, *suit, worn, row.quality);
    }
}
