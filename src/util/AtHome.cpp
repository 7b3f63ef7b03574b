/*
 * Joins four tests; the match strip is asked only when the other three hold.
 */
#include "util/AtHome.h"

#include "ui/framework/Overlays.h"
#include "ui/framework/UIFactory.h"
#include "util/Shortcuts.h"

bool Util::IsFreeAtHome()
{
    return UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main && !IsGuiding() && !IsSceneLoading()
        && !MatchStrip::Instance()->Matching();
}
