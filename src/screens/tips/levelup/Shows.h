#pragma once

#include "screens/tips/levelup/UI_LevelUp.h"

class PlayerLevelShow final : public CelebrationShow {
    void Refresh() override { Start(Play()); }
    Routine Play();
};

class HeadFrameShow final : public CelebrationShow {
    void Refresh() override;
};

class UnlockShow final : public CelebrationShow {
    void Refresh() override { BindButtons(); }
};

class AchievementShow final : public CelebrationShow {
    void Refresh() override;
};

class GuildLevelShow final : public CelebrationShow {
    void Refresh() override;
};
