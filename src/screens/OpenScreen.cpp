/*
 * Prepares the fixed English texts, hands their lookup to the layouts and then registers the
 * screens, in that order; OpenScreen pushes a panel only if the screen has a configuration.
 */
#include "screens/OpenScreen.h"

#include "engine/layout/LayoutKinds.h"
#include "engine/object/Component.h"
#include "families/AllScreens.h"
#include "ui/framework/UIConfig.h"
#include "ui/framework/UIFactory.h"
#include "util/text/FixedText.h"

void AddScreens()
{
    Util::FixedEnglish({}); // reads the catalogue
    LayoutKinds::LeaveRoomFor(&Util::FixedEnglish);
    AddAllScreens(ComponentTable::Instance());
}

void OpenScreen(EUIResID screen, Ptr<UIPanelOpenParamter> param)
{
    if (UIConfig::GetUIConfig(screen)) {
        UIFactory::Instance().PushGamePanel(screen, std::move(param));
    }
}
