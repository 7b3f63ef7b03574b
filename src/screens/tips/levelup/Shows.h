#pragma once

#include "screens/tips/levelup/UI_LevelUp.h"

class PlayerLevelShow final : public CelebrationShow {
    void Refresh() override { Start(Play()); }
    Routine Play();
};

class HeadFrameShow final : public CelebrationShow {
    void Refresh() override { ShowGainHeadFrame(Param().gain_frame_id); }
    void ShowGainHeadFrame(int gain_head_frame_id);
};

class UnlockShow final : public CelebrationShow {
    void Refresh() override { BindButtons(); }
};

/// The formation of the last battle with drawn animals, as a picture to share. No show type leads to it yet.
class BananaModeShow final : public CelebrationShow {
public:
    static void FillInTree(View frame);

private:
    void Refresh() override;
};

class AchievementShow final : public CelebrationShow {
    void Refresh() override;
};

class GuildLevelShow final : public CelebrationShow {
    void Refresh() override;
};
