#pragma once

/// Adds the classes of all screens, overlays and shared widgets to the component table, under the names that layouts
/// and the panel stack know them by.
void AddScreens();

// one for each folder
void AddMainScreens();
void AddBattleScreens();
void AddLoginScreens();
void AddStageScreens();
void AddSystemScreens();
void AddWidgets();
