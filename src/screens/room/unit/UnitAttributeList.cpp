/*
 * Lists a unit's attributes by section and, while a finger rests on one, explains it with a figure
 * worked out for this unit. Refresh computes two sets of values, with and without the beasts, and
 * ShowAttribute draws from both. ValueText and GetAttributeNumber turn a raw value into what is
 * read, each by its own rules on the attribute's id.
 */
#include "screens/room/unit/UnitAttributeList.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerUnits.h"
#include "engine/input/ClickListener.h"
#include "settings/BattleSettings.h"
#include "tables/room/EquipmentTables.h"
#include "ui/kit/Kit.h"
#include "util/room/AttributeDefines.h"
#include "util/room/UnitPower.h"

namespace {

constexpr float kHundred = 100;

// Scales up, rounds and scales back: 12.346 becomes 1234.6, then 1235, then 12.35.
double TwoDecimals(float value) { return std::nearbyint(static_cast<double>(value) * kHundred) / kHundred; }

bool IsShare(int id)
{
    using namespace AttributeDefines;
    // The range works only as long as the ids from AttackAniATN to RopeHP form one unbroken run of
    // shares.
    return (id >= AttackAniATN && id <= RopeHP) || id == HurtMinus || id == HurtAdd || id == PVPHurtAdd
        || id == PVPHurtMinus;
}

}

std::string UnitAttributeList::ValueText(const DataAttribute& attribute, float value)
{
    const auto id = static_cast<int>(attribute.id);
    // Shares are stored as fractions, so 0.125 reads as 12.5%.
    const bool percentage = attribute.relevanceId > 0 || IsShare(id) || id == AttributeDefines::AttackAllATN;
    return percentage ? Format("{0}%", TwoDecimals(value * kHundred)) : ToText(ToInt(value));
}

double UnitAttributeList::GetAttributeNumber(
    const DataAttribute& attribute, const AttributeDic& all, const AttributeDic& noBeast)
{
    using namespace AttributeDefines;
    constexpr int kWithoutBeasts = 2; // a section
    constexpr float kPointsInPercent = 10;
    const auto id = static_cast<int>(attribute.id);
    const auto within = [id](int first, int last) { return id >= first && id <= last; };
    const float value = all.Get(id);
    if (IsShare(id)) {
        return TwoDecimals(value * kHundred);
    }
    if (within(AnimalAtk, RopeSta)) {
        return TwoDecimals(value);
    }
    if (within(AnimalDef, RopeDef)) {
        // Each defence is paired with the body value at the same distance from AnimalBody, so both
        // runs of ids must keep the same order. The result is the defence's part of the sum:
        // defence 50 with body 150 gives 50 * 100 / 200 = 25. A body below minEndurance counts as
        // minEndurance.
        const float body
            = std::max(static_cast<float>(GameDefines::minEndurance), all.Get(id - AnimalDef + AnimalBody));
        return TwoDecimals(value * kHundred / (value + body));
    }
    if (within(FireStrong, EleDef)) {
        return TwoDecimals(value / kPointsInPercent);
    }
    if (within(AttackPercent, HurtPercent)) {
        // Turns a fraction into points of the attribute that it refers to: 0.2 of 300 gives 60.
        // Section 2 takes that base from the set without beasts.
        return TwoDecimals(value * (attribute.typeId == kWithoutBeasts ? noBeast : all).Get(attribute.relevanceId));
    }
    return id == HurtHit ? ToInt(value) : 0;
}

void UnitAttributeList::Initialize()
{
    Ui("SP_BgMask").Click([this] { Hide(); });
    Ui("SP_Close").Click([this] { Hide(); });
}

void UnitAttributeList::Refresh()
{
    constexpr int kSections = 3;
    const RoomUnit unit = Unit();
    // A copy, so that clearing the beasts below leaves the player's formation as it is. The full
    // set must be computed before that.
    FormationData bonuses = *PlayerUnits::Instance().GetCurrentPlayerFormation();
    _totalAttrDic = Util::GetObjAttributeDic(*unit.Owned(), unit.isAnimal, bonuses, false);
    bonuses.beastDic.Clear();
    _totalAttrDicNoBeast = Util::GetObjAttributeDic(*unit.Owned(), unit.isAnimal, bonuses, false);

    for (int section = 1; section <= kSections; ++section) {
        const auto rows = TableAttribute::Instance().GetAttrListByType(unit.isAnimal, section, _totalAttrDic);
        // A section without rows is hidden together with its title.
        Kit::Fill(Ui(Format("FR_Title_{0}", section)).Show(!rows.empty())["Values"], rows,
            [this](View cell, const DataAttribute* attribute) { ShowAttribute(cell, *attribute); });
    }
    Ui("FR_Info").Hide();
}

void UnitAttributeList::ShowAttribute(View cell, const DataAttribute& attribute)
{
    cell.GetNode().SetName(ToText(attribute.id));
    cell["SP_ValueIcon"].Picture(attribute.attrIcon);
    cell["LB_ValueTitle"].Text(Kit::Words(attribute.name));
    cell["LB_Value"].Text(ValueText(attribute, _totalAttrDic.Get(static_cast<int>(attribute.id))));
    // Worked out now and copied into the handler, which then needs neither the attribute nor the
    // totals when the cell is pressed. Letting go hides the text again.
    const std::string meaning
        = Kit::Words(attribute.attrDes2, GetAttributeNumber(attribute, _totalAttrDic, _totalAttrDicNoBeast));
    ClickListener::On(cell.GetNode()).onPress.Set([this, meaning](Node& pressed, bool down) {
        Ui("FR_Info").Show(down).Text(meaning).GetNode().SetWorldPosition(pressed.WorldPosition());
    });
}
