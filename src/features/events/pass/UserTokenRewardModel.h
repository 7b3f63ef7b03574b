#pragma once

#include <array>
#include <string>

class DataTokenLevelReward;
struct UserToken;

/// One level of the pass: a reward for everybody and two for those who have paid.
struct UserTokenRewardModel {
    struct Slot {
        /// `option` is "item,count", one of those of a pack.
        void Choose(std::string_view option);

        int originalItem = 0, originalCount = 0; // as in the table; 0: the slot is empty
        int item = 0, count = 0; // what the player has chosen from a pack, else the same
    };
    static constexpr size_t kUp = 0; // the other slots are the paid ones

    explicit UserTokenRewardModel(const DataTokenLevelReward& row);
    void RefreshData(const UserToken& token);
    bool Finished(size_t slot) const { return slot == kUp ? UpRewardFinished : DownRewardFinished; }
    /// The player's choices for the server: "12:17,6" is six of item 7 in slot 1 of level 12.
    std::string GetString() const;

    int Level = 0;
    bool IsBigBool = false; // a milestone
    std::array<Slot, 3> slots;
    bool UpRewardFinished = false, DownRewardFinished = false;
    bool UpEnabled = false, DownEnabled = false, DownLocked = true, CanGet = false;
};
