/*
 * Computes what badges give and how much power that is worth. A Badge derives its level from its
 * experience and builds its BadgeAttribute from the tables on first use, keeping it until Reset. A
 * BadgeAttributeBundleInfo sums the badges of one animal and adds the suit bonus;
 * ComputeAttributes must run before Suits, which reads the series it leaves behind. Power depends
 * on the formation and is remembered for the last question asked.
 */
#include "features/collections/badges/Badge.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerUnits.h"
#include "core/player/TreasureData.h"
#include "tables/collections/BadgeTables.h"
#include "tables/room/EquipmentTables.h"
#include "util/room/AttributeDefines.h"
#include "util/room/DataUtil.h"

namespace {

/// Badges of the first two types serve the animals, the others the boards.
int UnitsServedBy(int type, const FormationData& formation)
{
    const auto count = [](const auto& places) {
        return static_cast<int>(
            std::ranges::count_if(places, [](const auto& place) { return place.value->typeId > 0; }));
    };
    return type <= 2 ? count(formation.actorsDic) : count(formation.boardsDic);
}

/// The largest tier that so many pieces reach; 0 for none.
int TierReached(const BadgeList& pieces)
{
    int reached = 0;
    // The first piece's tiers stand for the whole list, which must not be empty. With tiers 2 and
    // 4, three pieces reach 2.
    for (const auto& [tier, bonuses] : pieces.front()->Attribute().SeriesAttributes) {
        reached = tier <= static_cast<int>(pieces.size()) ? std::max(reached, tier) : reached;
    }
    return reached;
}

}

BadgeAttribute::BadgeAttribute(const Badge& badge)
{
    const DataBadgeInfo& row = badge.Data();
    if (row.Attribute.size() >= 2) {
        float value = row.Attribute[1];
        // The level bonus comes first and the stars multiply the result: 100 with a level rate of
        // 0.5 and a star rate of 0.2 gives 150, then 180. Level 1 adds nothing.
        if (const auto level = TableBadgeLevel::Instance().GetData(badge.Level()); level && badge.Level() > 1) {
            value += value * level->Rate;
        }
        if (const auto star = TableBadgeStar::Instance().GetData(badge.Stars); star && badge.Stars > 0) {
            value *= star->Rate + 1;
        }
        BaseAttribute = { ToInt(row.Attribute[0]), value };
    }
    const auto series = row.SeriesID > 0 ? TableBadgeSeries::Instance().GetData(row.SeriesID) : nullptr;
    if (!series) {
        return;
    }
    SeriesType = row.Quality == Badge::kMythic ? 3 : 2;
    for (const FloatLists* tier : { &series->Attribute1, &series->Attribute2 }) {
        for (const Floats& bonus : *tier) {
            if (bonus.size() >= 3) {
                // A bonus lists pieces, attribute and value, so 2, 5, 10 gives 10 of attribute 5
                // for two pieces. Both lists share one dictionary.
                SeriesAttributes[ToInt(bonus[0])].Set(ToInt(bonus[1]), bonus[2]);
            }
        }
    }
}

float BadgeAttribute::ValueInSuit(int pieces) const
{
    if (pieces < 2) {
        return BaseAttribute.Value;
    }
    // Three pieces use the bonus for two. The bonus counts only if its attribute's relevanceId
    // points to this badge's base attribute; then 200 with 10 percent becomes 220.
    for (const auto& [type, percent] : SeriesAttributes.Get(pieces == 3 ? 2 : pieces)) {
        if (const auto row = TableAttribute::Instance().GetData(type); row && row->relevanceId == BaseAttribute.Key) {
            return BaseAttribute.Value * (percent / 100 + 1);
        }
    }
    return BaseAttribute.Value;
}

int BadgeAttribute::GetPower(int type, const FormationData& formation, int serverCount) const
{
    const Question question { type, serverCount, UnitsServedBy(type, formation), &formation };
    // The formation is compared by address, so a change inside it goes unnoticed unless the number
    // of units differs. Whoever changes the treasures must set TreasureUpdate to have the power
    // worked out again.
    if (question == _last && !TreasureUpdate) {
        return _lastPower;
    }
    _last = question;
    TreasureUpdate = false;

    const AttributeDic values = TreasureData::Instance().GetBadgeAttrDicByTreasure(
        { { BaseAttribute.Key, ValueInSuit(serverCount) } }, formation.treasureActiveList);
    const auto share = [&](int first, int second) {
        return (DataUtil::GetAttrValueByAttrId(values, first) + DataUtil::GetAttrValueByAttrId(values, second)) / 50
            * 100;
    };
    using namespace AttributeDefines;
    const float ofOneUnit = share(HurtHit, AnimalDef) + share(StickDef, RopeDef);
    // Rounding up comes after multiplying by the units, so fractions add up first. Without units
    // to serve the power is 0.
    return _lastPower = ToInt(std::ceil(ofOneUnit * static_cast<float>(question.units)));
}

Badge::Badge(int id, int tableId, int levelExp, int stars)
    : ID(id)
    , TableID(tableId)
    , Stars(stars)
    , _levelExp(levelExp)
{
    ComputeLevel();
}

Ptr<Badge> Badge::OfItem(int itemId, int tableId)
{
    auto entry = MakePtr<Badge>(itemId, tableId);
    // The constructor has set at least level 1, so the 0 that marks an item must be written
    // afterwards. UpdateValues would compute the level again and lose the mark.
    entry->_level = 0;
    return entry;
}

const DataBadgeInfo& Badge::Data() const { return *TableBadgeInfo::Instance().GetData(TableID); }

// The reference lasts until Reset, which must also follow a direct change of Stars.
const BadgeAttribute& Badge::Attribute() const { return _Attribute ? *_Attribute : _Attribute.emplace(*this); }

int Badge::Power() const
{
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    return formation ? Attribute().GetPower(Data().Type, *formation, 0) : 0;
}

void Badge::UpdateValues(const Badge& other)
{
    _levelExp = other._levelExp;
    Stars = other.Stars;
    ComputeLevel();
    // The old attributes were built from the former level and stars; dropping them makes the next
    // Attribute() call build new ones.
    Reset();
}

void Badge::ComputeLevel()
{
    _level = 1;
    for (const DataBadgeLevel& row : TableBadgeLevel::Instance().Values()) {
        // Rows must come in rising order of Exp, as the first one out of reach ends the search.
        // With 0, 100 and 300, an experience of 250 gives level 2.
        if (row.Exp > _levelExp) {
            break;
        }
        _level = static_cast<int>(row.Level);
    }
}

bool BadgeAttributeBundleInfo::Series::IsValid() const { return !Badges.empty() && TierReached(Badges) > 0; }

void BadgeAttributeBundleInfo::ComputeAttributes()
{
    BaseAttributes.Clear();
    Series series;
    for (const Ptr<Badge>& badge : Badges) {
        const BadgeAttribute& gives = badge->Attribute();
        BaseAttributes[gives.BaseAttribute.Key] += gives.BaseAttribute.Value;
        if (gives.SeriesType > 1) {
            series.Badges.push_back(badge);
        }
    }
    Attributes = BaseAttributes;
    if (series.IsValid()) {
        // Only the highest tier reached is applied, so its row must include whatever lower tiers
        // should still give.
        series.Attributes = series.Badges.front()->Attribute().SeriesAttributes.Get(TierReached(series.Badges));
        AddAttributes(Attributes, series.Attributes);
    }
    // The series is kept even if it reaches no tier, since Suits needs its badges. The move comes
    // last because it empties `series`.
    SeriesAttributes = series.Badges.empty() ? std::nullopt : std::optional(std::move(series));
}

int BadgeAttributeBundleInfo::GetPower(const FormationData& formation) const
{
    int power = 0;
    for (const Ptr<Badge>& badge : Badges) {
        power += badge->Attribute().GetPower(badge->Data().Type, formation, static_cast<int>(Badges.size()));
    }
    return power;
}

static bool SortSuitInfo(const BadgeSuitInfo& a, const BadgeSuitInfo& b) { return a.quality > b.quality; }

std::vector<BadgeSuitInfo> BadgeAttributeBundleInfo::Suits() const
{
    std::vector<BadgeSuitInfo> suits;
    if (!SeriesAttributes || SeriesAttributes->Badges.size() < 2) {
        return suits;
    }
    for (const Ptr<Badge>& badge : SeriesAttributes->Badges) {
        const DataBadgeInfo& row = badge->Data();
        if (const auto suit = std::ranges::find(suits, row.SeriesID, &BadgeSuitInfo::suitId); suit != suits.end()) {
            ++suit->count;
        } else {
            suits.push_back({ row.SeriesID, row.Quality, 1 });
        }
    }
    // A stable sort keeps suits of equal quality in the order in which their first badges are
    // worn.
    std::ranges::stable_sort(suits, SortSuitInfo);
    return suits;
}
