/*
 * Refreshes the language texts below an overlay and, while the language table is empty, calls
 * itself again after half a second.
 */
#include "ui/framework/UI_BasicObj.h"

#include "tables/LanguageTables.h"
#include "ui/framework/LanguageLabels.h"

namespace {

Routine RefreshLater(Ref<UI_BasicObj> object)
{
    co_await UnscaledSeconds(0.5f);
    object->RefreshLanguage();
}

}

void UI_BasicObj::RefreshLanguage()
{
    if (TableMutiLanguage::Instance().Count() == 0) {
        StartOnApp(this, RefreshLater(this));
    } else {
        LanguageLabels::RefreshOverlay(GetNode());
    }
}
