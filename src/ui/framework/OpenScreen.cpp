/*
 * Pushes a screen onto the panel stack, but only if its configuration is found.
 */
#include "ui/framework/OpenScreen.h"

#include "ui/framework/UIConfig.h"
#include "ui/framework/UIFactory.h"

void OpenScreen(EUIResID screen, Ptr<UIPanelOpenParamter> param)
{
    if (UIConfig::GetUIConfig(screen)) {
        UIFactory::Instance().PushGamePanel(screen, std::move(param));
    }
}
