#include "screens/OpenScreen.h"

#include "engine/layout/LayoutKinds.h"
#include "engine/object/Component.h"
#include "families/AllScreens.h"
#include "settings/GameDefines.h"
#include "ui/framework/UIConfig.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

void AddScreens()
{
    Util::FixedEnglish({}); // reads the catalogue
    LayoutKinds::LeaveRoomFor(&Util::FixedEnglish);
    AddAllScreens(ComponentTable::Instance());
}

void SayComingSoon()
{
    constexpr int kComingSoon = 20400;
    FloatWord::text(Util::GetLanguageStr(kComingSoon));
}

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
