#pragma once

#include "base/DateTime.h"
#include "tutorial/NewbeeGuide.h"

#include <vector>

/// Short guides that the rabbit offers, and whether they make sense now. A hint's id is that of its advanced guide.
class NewBeeFingerManager : public PlayerManager<NewBeeFingerManager> {
public:
    bool CheckAchieve(int hint) const;
    bool CheckIsInStayTime(int hint) const; // it was offered within the last minute
    void ShowRabbit(int hint);
    void CloseTrigger(int hint); // it is done
    void CloseFingerTrigger(int hint) { CloseTrigger(hint); }
    void ResetCurBeeID(int hint);

    // about the units of the selected formation that may wear equipment
    static bool NewBeeCanEquipWear(); // one can put on a free piece
    static bool NewBeeUnitEquipCanWear(); // one wears nothing
    static bool NewBeeUnitEquipWear(); // the next level of a worn piece can be paid
    static bool NewBeeEquipStrong();
    static bool NewBeeEquipWash();
    static bool NewBeeEquipSmelt(); // the bag holds a piece that nobody wears
    static bool IsCanPassivity();

    int curNewBeeID = 0; // the hint in progress
    NewbeeGuide::AdvancedGuideType startByLoadMainSceneGuideType = NewbeeGuide::AdvancedGuideType::None;
    std::vector<int> newBeeKeyList; // the hints that were given

private:
    void Accept(int hint);

    Dict<int, DateTime> _stayDic; // when each was last offered
};
