/*
 * Holds the player's badges and who wears them in static tables, and derives sums and red dots
 * from these on demand. UpdateBadges and UpdateWornBadges merge what comes in. The queries about
 * an animal go through BadgesOn, which turns its id into badges and skips ids without a badge or
 * table row. The sums take the tables as arguments, so another player's can be passed, while the
 * dots compare worn badges with those from Unworn and look at the materials at hand.
 */
#include "features/collections/BadgeManager.h"

#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "features/UnLockType.h"
#include "features/collections/badges/BadgeMaterials.h"
#include "features/guild/GVGManager.h"
#include "features/room/UnitNotices.h"
#include "settings/GameDefines.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/collections/BadgeTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/room/AttributeDefines.h"
#include "util/text/Language.h"

namespace {

/// A formation may name the plain form of an animal that has become a hero.
BadgeList BadgesOn(int animal, const BadgeManager::Owned& owned, const BadgeManager::Worn& worn)
{
    BadgeList badges;
    // The id as given wins if it has an entry; otherwise the hero's id, kHeroOffset higher, is
    // tried.
    for (const int id : worn.Get(worn.Contains(animal) ? animal : animal + kHeroOffset)) {
        if (const Ptr<Badge> badge = owned.Get(id); badge && TableBadgeInfo::Instance().ContainsKey(badge->TableID)) {
            badges.push_back(badge);
        }
    }
    return badges;
}

/// The plain attributes, each raised by its percentages.
AttributeDic WithPercentagesApplied(const AttributeDic& totals)
{
    AttributeDic plain;
    for (const auto& [type, value] : totals) {
        if (const auto row = TableAttribute::Instance().GetData(type); row && row->relevanceId < 1) {
            plain.Set(type, value);
        }
    }
    // This needs a second pass, as a percentage may come before the attribute it raises. An
    // attribute of 200 with a percentage of 100 becomes 400, and a second percentage of 100 makes
    // it 800: they multiply and don't add up. One whose attribute is absent is dropped.
    for (const auto& [type, percent] : totals) {
        if (const auto row = TableAttribute::Instance().GetData(type); row && plain.Contains(row->relevanceId)) {
            plain[row->relevanceId] *= percent / 100 + 1;
        }
    }
    return plain;
}

}

void BadgeManager::UpdateBadges(const BadgeList& badges)
{
    for (const Ptr<Badge>& badge : badges) {
        if (badge->TableID == 0) {
            Badges.Remove(badge->ID);
        } else if (const Ptr<Badge> known = Badges.Get(badge->ID)) {
            // Updated in place, so lists that already hold the pointer see the new values.
            known->UpdateValues(*badge);
        } else if (TableBadgeInfo::Instance().ContainsKey(badge->TableID)) {
            Badges.Set(badge->ID, badge);
        } else {
            Log::Error("Badge {0} has the unknown row {1}", badge->ID, badge->TableID);
        }
    }
}

void BadgeManager::UpdateWornBadges(const Worn& worn)
{
    for (const auto& [animal, ids] : worn) {
        if (ids.empty()) {
            // Animals that aren't named keep their badges. An empty entry mustn't stay, because
            // BadgesOn would prefer it to the hero's entry.
            WornBadges.Remove(animal);
        } else {
            WornBadges.Set(animal, ids);
        }
    }
}

void BadgeManager::AddText(std::string text)
{
    constexpr size_t kKept = 4;
    Texts.push_back(std::move(text));
    // One text comes in at a time, so dropping one is enough to keep four.
    if (Texts.size() > kKept) {
        Texts.erase(Texts.begin());
    }
}

void BadgeManager::TreasureUpdated()
{
    for (const auto& [id, badge] : Badges) {
        badge->Attribute().TreasureUpdate = true;
    }
}

void BadgeManager::Clear()
{
    RandPoolCount = UpLevelSetting = 0;
    Badges.Clear();
    WornBadges.Clear();
    Texts.clear();
    ShopItems.Clear();
}

bool BadgeManager::IsOpened()
{
    constexpr int kOpeningHour = 5;
    const DateTime first = GameDefines::serverOpenTime.Date();
    // Day 1 begins at 5:00 on the server's first date. A BadgeServerOpenTime of 3 gives (3 - 1) *
    // 24 + 5 = 53 hours after that midnight, which is 5:00 two days later.
    const int hours = (GameDefines::BadgeServerOpenTime - 1) * 24 + kOpeningHour;
    return TableUnlockLevel::Instance().IsUnLock(UnLockType::Badge)
        && (Util::GetCurrentDateTime() - first).TotalHours() >= hours;
}

Dict<int, int> BadgeManager::GetWornIDs()
{
    Dict<int, int> wearers;
    for (const auto& [animal, ids] : WornBadges) {
        for (const int id : ids) {
            // If an id stood under two animals, the one visited later would win.
            wearers.Set(id, animal);
        }
    }
    return wearers;
}

BadgeList BadgeManager::Unworn(const std::function<bool(const Badge&)>& test)
{
    // Inverted once, so that each badge needs one lookup instead of a search through all wearers.
    const Dict<int, int> worn = GetWornIDs();
    BadgeList found;
    for (const auto& [id, badge] : Badges) {
        if (!worn.Contains(id) && test(*badge)) {
            found.push_back(badge);
        }
    }
    return found;
}

Ptr<Badge> BadgeManager::GetActorBadgeByType(const NewActorData& actor, int type)
{
    for (const Ptr<Badge>& badge : BadgesOn(actor.typeId, Badges, WornBadges)) {
        if (badge->Data().Type == type) {
            return badge;
        }
    }
    return nullptr;
}

int BadgeManager::CareerOf(const NewActorData& actor)
{
    const auto row = TableAnimals::Instance().GetData(actor.typeId);
    return row ? row->Career : 0;
}

bool BadgeManager::IsInUse(const NewActorData& actor)
{
    const auto isIt = [&](const auto& place) { return place.value->typeId == actor.typeId; };
    return Util::IsActorInFormation(actor.typeId)
        || std::ranges::any_of(GVGManager::Instance().myTeamInfoDic, [&](const auto& team) {
               return team.value->formation && std::ranges::any_of(team.value->formation->actorsDic, isIt);
           });
}

Dict<int, int> BadgeManager::GetWornQualities(int typeId)
{
    Dict<int, int> qualities;
    for (const Ptr<Badge>& badge : BadgesOn(typeId, Badges, WornBadges)) {
        qualities.Set(badge->Data().Type, badge->Data().Quality);
    }
    return qualities;
}

BadgeAttributeBundleInfo BadgeManager::GetAttributeInfo(const NewActorData& actor, const Owned& owned, const Worn& worn)
{
    BadgeAttributeBundleInfo bundle;
    bundle.Badges = BadgesOn(actor.typeId, owned, worn);
    bundle.ComputeAttributes();
    return bundle;
}

AttributeDic BadgeManager::GetBadgeAttrDic(const Animals& actors, const Owned& owned, const Worn& worn)
{
    AttributeDic sum;
    for (const Ptr<NewActorData>& actor : actors) {
        // Percentages are applied per animal before adding, so one animal's percentage doesn't
        // raise another's. With 100 each and a percentage of 100 on the first, the sum is 200 +
        // 100 = 300.
        AddAttributes(sum, WithPercentagesApplied(GetAttributeInfo(*actor, owned, worn).Attributes));
    }
    return sum;
}

int BadgeManager::GetWornPower(const NewActorData& actor, const FormationData& formation)
{
    return GetAttributeInfo(actor).GetPower(formation);
}

int BadgeManager::GetActorBadgePower(int typeId)
{
    if (const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation()) {
        for (const auto& [place, animal] : formation->actorsDic) {
            if (animal->typeId == typeId) {
                return GetWornPower(*animal, *formation);
            }
        }
    }
    return 0;
}

bool BadgeManager::Notice(const NewActorData& actor, int type)
{
    const int career = CareerOf(actor);
    return Notice(actor, type,
        Unworn([&](const Badge& badge) { return badge.Data().CareerType == career && badge.Data().Type == type; }));
}

bool BadgeManager::Notice(const NewActorData& actor, int type, const BadgeList& candidates)
{
    const Ptr<Badge> worn = GetActorBadgeByType(actor, type);
    if (!worn) {
        // In an empty slot any candidate will do; materials matter only for a badge that is worn.
        return !candidates.empty();
    }
    return std::ranges::any_of(candidates, [&](const Ptr<Badge>& other) { return other->Power() > worn->Power(); })
        || HasLevelUpMaterials(*worn) || HasStarUpMaterials(*worn);
}

bool BadgeManager::HasLevelUpMaterials(const Badge& badge)
{
    // One item is enough for the dot; whether it fills the level isn't checked. At the last level
    // there is no next row and so no dot.
    return TableBadgeLevel::Instance().ContainsKey(badge.Level() + 1)
        && std::ranges::any_of(TableItem::Instance().GetItemListByType(BadgeMaterials::kBadgeExp),
            [](const DataItem* item) { return Util::GetGoodCountByItemId(static_cast<int>(item->id)) > 0; });
}

bool BadgeManager::HasStarUpMaterials(const Badge& badge)
{
    const DataBadgeInfo& row = badge.Data();
    const auto next = TableBadgeStar::Instance().GetData(badge.Stars + 1);
    // Without a next row the badge has all its stars.
    if (!next || row.Quality < Badge::kLegendary) {
        return false;
    }
    const Maybe<const DataItem> piece = BadgeMaterials::PieceOf(badge);
    // A twin shares quality and type; its career isn't compared.
    const auto isTwin = [&](const Badge& other) {
        return other.ID != badge.ID && other.Data().Quality == row.Quality && other.Data().Type == row.Type;
    };
    // Pieces alone or twins alone must meet the cost: if it is 5, then 3 pieces and 2 twins don't
    // suffice.
    return (piece && Util::GetGoodCountByItemId(static_cast<int>(piece->id)) >= next->Cost)
        || std::ssize(Unworn(isTwin)) >= next->Cost;
}

bool BadgeManager::MainRoomNotice(const Animals& actors)
{
    if (Badges.Empty() || !IsOpened()) {
        return false;
    }
    Dict<int, Dict<int, BadgeList>> spare; // by career and type
    // Sorted once here, so that the private Notice gets its candidates ready and they needn't be
    // sought anew for each animal and slot.
    for (const Ptr<Badge>& badge : Unworn([](const Badge&) { return true; })) {
        spare[badge->Data().CareerType][badge->Data().Type].push_back(badge);
    }
    const auto hasNews = [&](const Ptr<NewActorData>& actor) {
        // For a career without spare badges this adds an empty entry, and the result is false.
        return std::ranges::any_of(
            spare[CareerOf(*actor)], [&](const auto& slot) { return Notice(*actor, slot.key, slot.value); });
    };
    if (actors.empty()) {
        return std::ranges::any_of(
            PlayerUnits::Instance()._newActorDic, [&](const auto& owned) { return hasNews(owned.value); });
    }
    return std::ranges::any_of(actors, [&](const auto& actor) { return IsInUse(*actor) && hasNews(actor); });
}

std::string BadgeManager::GetDes(int attrID)
{
    using namespace AttributeDefines;
    constexpr std::pair<int, int> kNames[]
        = { { AnimalDef, 3311180 }, { StickDef, 3311181 }, { RopeDef, 3311182 }, { HurtHit, 3311179 } };
    const auto found = std::ranges::find(kNames, attrID, &std::pair<int, int>::first);
    // An attribute outside these four gets an empty text.
    return found == std::end(kNames) ? "" : Util::GetLanguageStr(found->second);
}
