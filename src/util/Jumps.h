#pragma once

#include "base/Maybe.h"

#include <string>
#include <string_view>
#include <vector>

class DataBananaMode;
enum EUIResID : int;

/// Ways from a button to any screen. True when the player is at home already, where they led.
namespace Util {

/// Nothing covers the screen.
bool IsOnTop(EUIResID id);

/// By a row of the jump table.
bool SkipCommonFunction(int Id);
/// By a screen's name ("UIID_Mail") with up to two numbers for it.
bool SkilCommonFunction(
    std::string_view panelId, int param, int subParam, const std::vector<std::string>& otherParam = {});
bool TryConvertResID(std::string_view panelEnumName, EUIResID& resid);
/// Out of a battle's result too.
void GoHome();
/// Whether what the screen is for is open; if not, the player is told, but for the world boss.
bool IsCanSkipToPanel(EUIResID resID);
/// The level that opens what the screen is for; 0 once the player has it.
int LevelNeededFor(EUIResID screen);

/// The arcade mode of this game day and of the next.
Maybe<const DataBananaMode> GetTodayGameType();
Maybe<const DataBananaMode> GetNextGameType();

}

namespace JumpUI {

bool JumpToOtherUI(EUIResID id, int param, int subParam, const std::vector<std::string>& otherParam = {});

}
