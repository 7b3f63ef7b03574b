/*
 * Looks up the player's souls and decides whether one of them deserves attention. The simple
 * queries go through Find, which scans ClipItems, while GetAttribute adds up what the owned souls
 * give. HasMajorUplevelOrComplex parses AwardActors once into claims and hands them to
 * NeedsAttention for the souls, which also weighs pieces, the player's level and the soul items in
 * the bag.
 */
#include "core/player/PlayerBag.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PropRecords.h"
#include "settings/ItemSettings.h"
#include "tables/collections/MajorPowerTables.h"

namespace {

/// The last award of a soul that was taken: its place among the soul's awards, from 1.
struct Claim {
    int itemId = 0;
    int position = 0;
};

// Reads "12,2;15,1" as item 12 taken up to place 2 and item 15 up to place 1. An entry without two
// readable numbers is dropped.
std::vector<Claim> ToClaims(std::string_view text)
{
    std::vector<Claim> claims;
    for (const std::string_view entry : Text::SplitViews(text, ';')) {
        const auto values = Text::SplitViews(entry, ',');
        const auto itemId = ParseNumber<int>(values[0]);
        const auto position = values.size() > 1 ? ParseNumber<int>(values[1]) : std::nullopt;
        if (itemId && position) {
            claims.push_back({ *itemId, *position });
        }
    }
    return claims;
}

/// Rewards are [level, item, count] and are taken one after the other.
bool HasOpenReward(const IntLists& rewards, int level, const std::vector<Claim>& claims)
{
    for (size_t i = 0; i < rewards.size(); ++i) {
        if (rewards[i].size() < 3 || level < rewards[i][0]) {
            continue;
        }
        int taken = 0;
        for (const Claim& claim : claims) {
            taken = claim.itemId == rewards[i][1] ? std::max(taken, claim.position) : taken;
        }
        // i counts from 0 and taken from 1: with taken at 1, index 0 is done and index 1 is open.
        // Without a claim taken stays 0, so the first reward within the level counts.
        if (static_cast<int>(i) >= taken) {
            return true;
        }
    }
    return false;
}

bool NeedsAttention(const PlayerBag::ChipItem& soul, const std::vector<Claim>& claims)
{
    const auto main = TableMajorPowerMain::Instance().GetData(soul.Id);
    const auto next = main ? TableMajorPower::Instance().GetDataByLevel(soul.Id, soul.Level + 1) : nullptr;
    // Covers a missing main row as well as a missing next level; the lines below rely on this when
    // they use main unchecked.
    if (!next) {
        return false;
    }
    if (soul.State <= 0) {
        // A soul not owned yet needs as many pieces as From_Stage has entries.
        return soul.Count >= static_cast<int>(main->From_Stage.size());
    }
    // The soul must be strictly below the player's level: at player level 10, a soul of level 9
    // can rise, one of level 10 can't.
    const bool canUpgrade = soul.Level < PlayerLevel::Instance().Level
        && PlayerBag::Instance().goodsCountDic.Get(GameDefines::SoulItemId) >= next->Cost;
    return canUpgrade || HasOpenReward(main->Reward, soul.Level, claims);
}

}

Ptr<PlayerBag::ChipItem> PlayerBag::MajorData::Find(int id) const
{
    for (const auto& soul : ClipItems) {
        if (soul->Id == id) {
            return soul;
        }
    }
    return nullptr;
}

bool PlayerBag::MajorData::EnoughCountById(int id, int max) const
{
    const auto soul = Find(id);
    return soul && soul->Count >= max;
}

int PlayerBag::MajorData::CountById(int id) const
{
    const auto soul = Find(id);
    return soul ? soul->Count : 0;
}

// -1 marks an absent soul, so it can't be confused with level 0.
int PlayerBag::MajorData::LevelById(int id) const
{
    const auto soul = Find(id);
    return soul ? soul->Level : -1;
}

bool PlayerBag::MajorData::HasChipItemById(int id) const
{
    const auto soul = Find(id);
    return soul && soul->State > 0;
}

Dict<int, int> PlayerBag::MajorData::GetAttribute() const
{
    Dict<int, int> sum;
    for (const auto& soul : ClipItems) {
        const auto row = soul->State > 0 ? TableMajorPower::Instance().GetDataByLevel(soul->Id, soul->Level) : nullptr;
        if (!row) {
            continue;
        }
        for (const Ints& value : row->ValueList) {
            // A pair is attribute id and amount: [3,10] from one soul and [3,5] from another give
            // 15 under 3.
            if (value.size() >= 2) {
                sum[value[0]] += value[1];
            }
        }
    }
    return sum;
}

bool PlayerBag::MajorData::HasMajorUplevelOrComplex() const
{
    const std::vector<Claim> claims = ToClaims(AwardActors);
    return std::any_of(
        ClipItems.begin(), ClipItems.end(), [&](const auto& soul) { return NeedsAttention(*soul, claims); });
}
