#pragma once

#include "ui/kit/View.h"

/// Today's fights and sweeps of one stage. A batch is ten sweeps of a normal stage, or all of an elite one.
struct StageFights {
    /// Without such a stage 0 if `defaultId` is set, else 1.
    static int RecentlyThreeStarStage(int stageMaxId, int type, bool defaultId);
    static int RecentlyCanSweepStage(int stageMaxId, int type);
    /// One more for diamonds while the VIP level allows it; after that the way to the level that would.
    static void OfferEliteFights(int stageId, Callback<> beforeLeaving = {});

    bool IsElite() const;
    int Left() const;
    int Cost(bool batch) const; // stamina
    /// Whether enough are left. If not, the player is told why or offered more.
    bool CheckFightSweepCount(bool batch) const;
    /// A <SweepBtn>, which is grey when none can be had any more.
    void ShowFace(View button, bool batch) const;

    int stageId = 0;
    int stageType = 0;
};
