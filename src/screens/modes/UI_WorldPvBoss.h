#pragma once

/// The boss that all players fight.
class UI_WorldPvBoss {
public:
    static bool IsShow();
    static bool OtherWorldBossIsHere();
};
