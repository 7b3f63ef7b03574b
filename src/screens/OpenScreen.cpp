#include "screens/OpenScreen.h"

#include "engine/layout/LayoutKinds.h"
#include "engine/object/Component.h"
#include "families/AllScreens.h"
#include "settings/GameDefines.h"
#include "ui/framework/UIConfig.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/FixedText.h"

void AddScreens()
{
    Util::FixedEnglish({}); // reads the catalogue
    LayoutKinds::LeaveRoomFor(&Util::FixedEnglish);
    AddAllScreens(ComponentTable::Instance());
}

void SayComingSoon() { FloatWord::text(Util::FixedText("敬请期待")); }

bool IsScreenBuilt(EUIResID screen)
{
    const Maybe<const UIPanelConfig> config = UIConfig::GetUIConfig(screen);
    return config && ComponentTable::Instance().Find(config->screenClass);
}

void OpenScreen(EUIResID screen, Ptr<UIPanelOpenParamter> param)
{
    if (IsScreenBuilt(screen)) {
        UIFactory::Instance().PushGamePanel(screen, std::move(param));
    } else if (UIConfig::GetUIConfig(screen) || !GameDefines::APPLE_AUDIT) { // the store's review hides some
        SayComingSoon();
    }
}
