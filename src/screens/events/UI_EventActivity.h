#pragma once

/// The pages of the limited activities.
class UI_EventActivity {
public:
    static bool IsShow();
    static bool HasRedPoint();
    static void SelectActivityTab(int tab);
};
