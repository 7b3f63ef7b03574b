#pragma once

#include "screens/guild/city/CityWarLook.h"

/// How a quick battle ended, and how it has moved both sides.
class CityBattleResult final : public Page {
public:
    void RefreshGVGBattleResult(const EventGVGBattleParam& result);
};
