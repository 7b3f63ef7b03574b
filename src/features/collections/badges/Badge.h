#pragma once

#include "core/player/AttributeDic.h"

#include <optional>

class Badge;
class DataBadgeInfo;
struct FormationData;

template <class K, class V> struct BadgeKV {
    K Key {};
    V Value {};
};

/// What one badge gives at its level and stars.
class BadgeAttribute {
public:
    explicit BadgeAttribute(const Badge& badge);

    /// Its share of a formation's power. `serverCount` is the number of badges on its wearer; 0 leaves the suit out.
    int GetPower(int type, const FormationData& formation, int serverCount) const;

    int SeriesType = 1; // 1: of no suit; 2: of a suit; 3: of a suit of the top quality
    BadgeKV<int, float> BaseAttribute;
    Dict<int, AttributeDic> SeriesAttributes; // by the number of pieces
    mutable bool TreasureUpdate = false; // the remembered power is out of date

private:
    struct Question {
        int type = 0, serverCount = 0, units = 0;
        const void* formation = nullptr; // only compared
        bool operator==(const Question&) const = default;
    };
    float ValueInSuit(int pieces) const;

    mutable Question _last;
    mutable int _lastPower = 0;
};

/// A badge that somebody owns, or one that is only shown.
class Badge {
public:
    static constexpr int kTypes = 4; // an animal wears one of each, numbered from 1
    static constexpr int kLegendary = 5; // from this quality on there are suits, stars and pieces
    static constexpr int kMythic = 6;

    Badge(int id, int tableId, int levelExp = 0, int stars = 0);
    /// One unit of an experience item or a piece: it has the item's id and level 0.
    static Ptr<Badge> OfItem(int itemId, int tableId);

    /// Throws for a badge without a row.
    const DataBadgeInfo& Data() const;
    const BadgeAttribute& Attribute() const;
    int Level() const { return _level; }
    int LevelExp() const { return _levelExp; }
    bool IsItem() const { return _level < 1; }
    bool IsFresh() const { return _levelExp <= 0 && Stars <= 0; }
    /// In the player's formation, without a suit: what badges are compared by.
    int Power() const;

    void UpdateValues(const Badge& other);
    void Reset() { _Attribute.reset(); }

    int ID = 0; // the server's
    int TableID = 0;
    int Stars = 0;

private:
    void ComputeLevel();

    int _levelExp = 0;
    int _level = 1;
    mutable std::optional<BadgeAttribute> _Attribute;
};

using BadgeList = std::vector<Ptr<Badge>>;

/// How many pieces of a suit an animal wears.
struct BadgeSuitInfo {
    int suitId = 0, quality = 0, count = 0;
};

/// The badges of one animal, and their sums.
struct BadgeAttributeBundleInfo {
    struct Series {
        bool IsValid() const;

        BadgeList Badges;
        AttributeDic Attributes;
    };

    void ComputeAttributes();
    int GetPower(const FormationData& formation) const;
    /// The best quality first. None while fewer than two pieces are of any series; two of different ones are two suits.
    std::vector<BadgeSuitInfo> Suits() const;

    BadgeList Badges;
    AttributeDic BaseAttributes;
    std::optional<Series> SeriesAttributes;
    AttributeDic Attributes; // both together; percentages aren't applied yet
};
