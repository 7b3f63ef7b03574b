#pragma once

#include <string_view>
#include <vector>

/// Which steps of the tutorial are done, and which of its awards are taken.
class PlayerTutorial {
public:
    /// Of the current `PlayerData`.
    static PlayerTutorial& Instance();

    bool isNewbeeFinished(int id) const;
    const std::vector<int>& EndedNewbeeList() const { return ended_newbee_list; }
    void SetNewbeeFinish(int id);
    int GetMaxForceGuideId() const;
    bool isNewbeeFlagBitDone(int bit) const;
    void SetNewbeeFlagBitDone(int bit);
    bool IsStageLevelBitDone(int bit) const;
    void SetStageLevelBitDone(int bit);
    void UpdateTutorialAward(std::string_view tutorialAwardStr);

    std::vector<int> ended_newbee_list, newbee_flagbit_List, stage_levelbit_List, tutorialAwardList;

protected:
    ~PlayerTutorial() = default;
};
