#include "screens/OpenScreen.h"

#include "engine/object/Component.h"
#include "ui/framework/UIConfig.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWord.h"
#include "util/Language.h"

void SayComingSoon()
{
    constexpr int kComingSoon = 20400;
    FloatWord::text(Util::GetLanguageStr(kComingSoon));
}

void OpenScreen(EUIResID screen, Ptr<UIPanelOpenParamter> param)
{
    const Maybe<const UIPanelConfig> config = UIConfig::GetUIConfig(screen);
    if (config && ComponentTable::Instance().Find(config->screenClass)) {
        UIFactory::Instance().PushGamePanel(screen, std::move(param));
    } else {
        SayComingSoon();
    }
}
