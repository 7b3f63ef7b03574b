/*
 * Enters the tutorial's screens into the component table, each type under a key that equals its
 * class name; a further screen needs a line of its own here.
 */
#include "families/TutorialScreens.h"
#include "screens/tutorial/guide/NewbeeGuidePanel.h"
#include "screens/tutorial/guide/UINewbeeMask.h"
#include "screens/tutorial/guide/UI_Newbee.h"
#include "screens/tutorial/results/UI_Rename.h"
#include "screens/tutorial/results/UI_TutorialAccount.h"

void AddTutorialScreens(ComponentTable& all)
{
    all.Add<UINewbeeMask>("UINewbeeMask");
    all.Add<UI_Newbee>("UI_Newbee");
    all.Add<NewbeeGuidePanel>("NewbeeGuidePanel");
    all.Add<UI_Rename>("UI_Rename");
    all.Add<UI_TutorialAccount>("UI_TutorialAccount");
}
