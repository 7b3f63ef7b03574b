/*
 * Holds two steps for mode screens to share: wiring the back and help buttons, and reporting a
 * visit.
 */
#include "screens/modes/ModeScreen.h"

#include "core/player/PlayerTutorial.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIBasicPanel.h"

void ModeScreen::Bind(UIBasicPanel& screen, View back, View help, EIntroDes intro)
{
    // The handler keeps a reference to screen, so the screen must outlive it.
    back.Click([&screen] {
        screen.Close();
        // Reading the flag also clears it, so UIID_NewMode opens once for each time it is set.
        if (std::exchange(GameConfige::Need_Load_ChooseMode, false)) {
            OpenScreen(UIID_NewMode);
        }
    });
    help.Click([intro] { UI_Tips::Instance()->ShowIntroPanel(intro); });
}

void ModeScreen::Visit(int lesson, MainFastType shortCut)
{
    // A finished lesson isn't sent to the server again.
    if (!PlayerTutorial::Instance().isNewbeeFinished(lesson)) {
        NewbeeGuide::Instance().SendStepToServer(lesson);
    }
    if (shortCut != MainFastType::None) {
        MainFastShowManager::Instance().SetCurrentLoginIn(shortCut);
        MainFastShowManager::Instance().SetCurrentDayIn(shortCut);
    }
}
