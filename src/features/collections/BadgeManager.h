#pragma once

#include "core/player/UnitData.h"
#include "features/collections/badges/Badge.h"

#include <string>

/// The player's badges as the server has told them, their sums and their red dots.
class BadgeManager {
public:
    using Owned = Dict<int, Ptr<Badge>>; // by id
    using Worn = Dict<int, std::vector<int>>; // animal → ids
    using Animals = std::vector<Ptr<NewActorData>>;

    // --- what the server tells

    /// A badge of table id 0 is gone; a known one keeps its record.
    static void UpdateBadges(const BadgeList& badges);
    static void UpdateWornBadges(const Worn& worn);
    static void AddShopItem(Dict<int, int> bought) { ShopItems = std::move(bought); }
    static void AddText(std::string text);
    static void TreasureUpdated();
    static void Clear();

    // --- who wears what

    static bool IsOpened();
    /// Badge id → the animal that wears it.
    static Dict<int, int> GetWornIDs();
    static BadgeList Unworn(const std::function<bool(const Badge&)>& test);
    static Ptr<Badge> GetActorBadgeByType(const NewActorData& actor, int type);
    static int CareerOf(const NewActorData& actor);
    /// It hangs in the chosen formation or in a squad of the city war.
    static bool IsInUse(const NewActorData& actor);
    /// Badge type → quality.
    static Dict<int, int> GetWornQualities(int typeId);

    // --- sums. With `owned` and `worn` they are another player's, and nothing of one's own is touched

    static BadgeAttributeBundleInfo GetAttributeInfo(
        const NewActorData& actor, const Owned& owned = Badges, const Worn& worn = WornBadges);
    static AttributeDic GetBadgeAttrDic(
        const Animals& actors, const Owned& owned = Badges, const Worn& worn = WornBadges);
    static int GetWornPower(const NewActorData& actor, const FormationData& formation);
    /// Of an animal in the formation; 0 for any other.
    static int GetActorBadgePower(int typeId);

    // --- red dots

    /// There is something better for the slot, or what is in it can grow.
    static bool Notice(const NewActorData& actor, int type);
    static bool HasLevelUpMaterials(const Badge& badge);
    static bool HasStarUpMaterials(const Badge& badge);
    /// Of those animals that are in use; without any, of all that the player has.
    static bool MainRoomNotice(const Animals& actors);

    static std::string GetDes(int attrID);

    static inline int RandPoolCount = 0; // draws of today
    static inline int UpLevelSetting = 0; // above 0: the quick level-up takes only cheap items
    static inline Owned Badges;
    static inline Worn WornBadges;
    static inline std::vector<std::string> Texts; // news of rare draws, the oldest first
    static inline Dict<int, int> ShopItems; // row → times bought

private:
    static bool Notice(const NewActorData& actor, int type, const BadgeList& candidates);
};
