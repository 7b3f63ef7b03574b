#pragma once

#include "base/Dict.h"
#include "core/PlayerManager.h"
#include "core/player/AttributeDic.h"
#include "features/BeastInfo.h"

#include <vector>

/// The player's beasts.
class BeastManager : public PlayerManager<BeastManager> {
public:
    Ptr<BeastInfo> GetBeastInfo(int typeId) const;
    Ptr<BeastInfo> GetBattleInfoBySubId(int status, int subId) const;
    /// Whether some beast is placed, or else whether some is idle.
    bool YesOrNoBattleInfo(bool placed) const;

    AttributeDic GetBeastAttrDic(bool addBattle = true, bool addWards = true) const;
    /// Anybody's beast. In a ward (`wardsSubId` above 0) it lends only a share of that ward's attribute.
    static AttributeDic GetBeastOneAttrValue(int typeId, int level, int star, int wardsSubId, bool ignoreTalent);
    /// Those in battle, by slot.
    Dict<int, Ptr<BeastInfo>> GetBeastSkillDic() const;
    /// The beasts' share of the player's power.
    int GetBeastPower(int totalPower) const;
    /// From 0, the best, to 6. `flag` is 1 for attack, 2 for body, 3 for boards, 4 for ropes.
    static int GetAttrFlagIndex(int typeId, int flag);

    static bool BeastCanLevel(const Ptr<BeastInfo>& info);
    static bool BeastCanStar(const Ptr<BeastInfo>& info);
    /// An idle beast would do better in its place.
    bool BeastCanChane(const BeastInfo& info) const;
    static bool BeastOneChange(const BeastInfo& oldInfo, const BeastInfo& newInfo);

    bool CanShowBattleRedPoint() const;
    bool CanShowPieceRedPoint() const;
    bool CanShowWardsRedPoint() const;
    bool CanShowLotteryRedPoint() const;
    bool ShowBeastRedPoint() const;

    /// What a beast does to animals, to boards and knots, and to ropes; it grows with its side's strongest animal.
    std::array<float, 3> GetBattleParam(int typeId, int level, bool isLeft);

    std::vector<Ptr<BeastInfo>> beastInfoList; // owned
    int lotteryScore = 0;
};
