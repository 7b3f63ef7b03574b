/*
 * Models one level of the pass: the constructor fills three slots from the table, RefreshData
 * derives the flags from the player's pass, and GetString writes the choices made through Choose
 * for the server. RefreshData must run again after the pass changes, as the flags are stored.
 */
#include "features/events/pass/UserTokenRewardModel.h"

#include "features/events/pass/UserToken.h"
#include "tables/events/TokenTables.h"
#include "tables/room/ItemTables.h"

namespace {

bool IsItem(int id) { return TableItem::Instance().ContainsKey(static_cast<uint32_t>(id)); }

UserTokenRewardModel::Slot SlotOf(const IntLists& rewards, size_t index)
{
    // A missing reward, one without a count or one whose item the table doesn't know leaves the
    // slot empty.
    if (index >= rewards.size() || rewards[index].size() < 2 || !IsItem(rewards[index][0])) {
        return {};
    }
    const Ints& reward = rewards[index];
    return { .originalItem = reward[0], .originalCount = reward[1], .item = reward[0], .count = reward[1] };
}

}

void UserTokenRewardModel::Slot::Choose(std::string_view option)
{
    const std::vector<std::string> parts = Text::Split(option, ",");
    const std::optional<int> each = parts.size() > 1 ? ParseNumber<int>(parts[1]) : std::nullopt;
    if (each && IsItem(NumberOr(parts[0]))) {
        item = NumberOr(parts[0]);
        // The option's count is per pack: "7,3" on a slot of two packs gives six of item 7.
        count = *each * originalCount;
    }
}

UserTokenRewardModel::UserTokenRewardModel(const DataTokenLevelReward& row)
    : Level(row.Level)
    , IsBigBool(row.IsBigBool > 0)
{
    const IntLists senior = TableTokenLevelReward::GetRewardListByCycleId(row.SeniorRewardId);
    slots = { SlotOf(TableTokenLevelReward::GetRewardListByCycleId(row.CommonRewardId), 0), SlotOf(senior, 0),
        SlotOf(senior, 1) };
}

void UserTokenRewardModel::RefreshData(const UserToken& token)
{
    const bool reached = token.TokenLevel >= Level;
    // An empty slot counts as finished, so a level without a reward on a track never lights up for
    // it.
    UpRewardFinished = std::ranges::count(token.GainedTokenNormalReward, Level) > 0 || slots[kUp].item == 0;
    // The two paid slots share one flag, since they are taken together.
    DownRewardFinished
        = std::ranges::count(token.GainedTokenUpgradeReward, Level) > 0 || (slots[1].item == 0 && slots[2].item == 0);
    DownLocked = !token.IsPaid();
    UpEnabled = reached && !UpRewardFinished;
    DownEnabled = reached && !DownRewardFinished && !DownLocked;
    CanGet = UpEnabled || DownEnabled;
}

std::string UserTokenRewardModel::GetString() const
{
    std::string choices;
    for (size_t i = 0; CanGet && i < slots.size(); ++i) {
        if (slots[i].item != slots[i].originalItem) {
            // Choices are joined by "_": item 7 six times in slot 1 and item 9 twice in slot 3 of
            // level 12 give "12:17,6_39,2".
            choices += Format("{0}{1}{2},{3}", choices.empty() ? "" : "_", i + 1, slots[i].item, slots[i].count);
        }
    }
    return choices.empty() ? "" : Format("{0}:{1}", Level, choices);
}
