/*
 * Takes a snapshot of a soul from its table row and the player's bag, for the lists and dots that
 * show it. The constructor reads pieces, level and gift once, so an object kept over a change goes
 * stale. CanAfford and BelowPlayer still ask for the current soul items and player level.
 */
#include "features/collections/souls/HeroSoul.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PropRecords.h"
#include "settings/ItemSettings.h"
#include "util/goods/Items.h"
#include "util/text/ServerText.h"

namespace {

/// The stage of the gift that is next, from 1; the last one when all are taken. `claimed` tells for each gift item up
/// to which stage it has been taken.
int HasGetExtraAward(const IntLists& rewards, const Dict<int, int>& claimed)
{
    // Tells a soul without claim records from one with all gifts taken: the first must give stage
    // 1, the second the last stage. With one item for three stages and a claim up to 1, stage 2 is
    // returned.
    bool anyClaimed = false;
    for (int stage = 1; stage <= std::ssize(rewards); ++stage) {
        const Ints& reward = rewards[stage - 1];
        if (reward.size() >= 3 && claimed.Contains(reward[1])) {
            if (claimed.Get(reward[1]) < stage) {
                return stage;
            }
            anyClaimed = true;
        }
    }
    return anyClaimed ? static_cast<int>(rewards.size()) : 1;
}

std::optional<HeroSoul::Gift> GetExtraAwardLevel(const IntLists& rewards, const Dict<int, int>& claimed, bool unlocked)
{
    const int stage = HasGetExtraAward(rewards, claimed);
    if (rewards.empty() || rewards[stage - 1].size() < 3) {
        return std::nullopt;
    }
    const Ints& reward = rewards[stage - 1];
    // When all are taken the last stage comes in, and its claim isn't below it, so no gift
    // results. Without a record only the first gift of an unlocked soul waits.
    const bool waits = claimed.Contains(reward[1]) ? claimed.Get(reward[1]) < stage : unlocked && stage == 1;
    return waits ? std::optional(HeroSoul::Gift { stage, reward[0], reward[1], reward[2] }) : std::nullopt;
}

}

std::vector<HeroSoul> HeroSoul::All()
{
    const auto rows = TableMajorPowerMain::Instance().Values();
    return { rows.begin(), rows.end() };
}

HeroSoul::HeroSoul(const DataMajorPowerMain& soul)
    : row(&soul)
    , needed(static_cast<int>(soul.From_Stage.size()))
{
    const PlayerBag::MajorData& state = *PlayerBag::Instance().majorData;
    pieces = state.CountById(Id());
    level = state.LevelById(Id()) < 0 ? soul.minLevel : state.LevelById(Id());
    unlocked = state.HasChipItemById(Id());
    ready = state.EnoughCountById(Id(), needed);
    // Depends on `unlocked`, which therefore has to be set before it.
    gift = GetExtraAwardLevel(soul.Reward, ServerText::Pairs(state.AwardActors), unlocked);
}

bool HeroSoul::BelowPlayer() const { return level < PlayerLevel::Instance().Level; }

bool HeroSoul::CanAfford() const
{
    const Maybe<const DataMajorPower> next = NextRow();
    return unlocked && next && Util::GetGoodCountByItemId(GameDefines::SoulItemId) >= next->Cost;
}

Maybe<const DataMajorPower> HeroSoul::NextRow() const
{
    const TableMajorPower& levels = TableMajorPower::Instance();
    return level < levels.GetMaxLevelByType(Id()) ? levels.GetDataByLevel(Id(), level + 1) : nullptr;
}

std::vector<HeroSoul> HeroSoulsInReach()
{
    std::vector<HeroSoul> souls = HeroSoul::All();
    // The partition is stable, so both groups keep the table's order and the first of the rest is
    // the one to keep.
    const auto rest = std::ranges::stable_partition(souls, [](const HeroSoul& s) { return s.unlocked || s.ready; });
    if (!rest.empty()) {
        souls.erase(rest.begin() + 1, souls.end());
    }
    return souls;
}
