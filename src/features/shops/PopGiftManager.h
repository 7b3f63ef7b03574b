#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"
#include "core/PlayerManager.h"

#include <vector>

class DataPopGiftItem;

/// One offer. Its time runs once it has been shown, that of type 4 from the beginning.
struct PopGiftInfo {
    int KeyID = 0;
    int TableID = 0;
    DateTime UnlockTime, TakeTime;
    bool Poped = false; // it has been shown, on any device
    bool Multiple = false; // it comes with the row's further rewards
    bool LocalPoped = false; // since this login

    Maybe<const DataPopGiftItem> TableData() const;
    bool IsTaken() const { return TakeTime > UnlockTime; }
    DateTime ExpireTime() const;
    bool IsValid() const;
    void Refresh(const PopGiftInfo& other);
    /// Shows it above all screens.
    void Pop();
};

/// Gifts that are on offer for a short time.
class PopGiftManager : public PlayerManager<PopGiftManager> {
public:
    /// Adds the offers that are new and refreshes those that are known.
    void Enqueue(const std::vector<PopGiftInfo>& records);
    /// Those on sale now: by type, then by their end. A type has only so many places.
    std::vector<Ptr<PopGiftInfo>> GetFrontFifthItems() const;
    /// Nothing once it is bought or over.
    Ptr<PopGiftInfo> FindValid(int keyID) const;
    bool IsReadyShow() const { return _wait2Pop && NextToPop(); }
    bool CanPop() const { return _wait2Pop; }
    void Pop();
    void SetEnabled(bool enabled) { Enabled = enabled; }
    void Reset() override { _gifts.clear(); }

    bool PopMain = true; // until the first home screen of a login has gone
    bool Enabled = false;

private:
    Ptr<PopGiftInfo> NextToPop() const;

    std::vector<Ptr<PopGiftInfo>> _gifts;
    bool _wait2Pop = false;
};
