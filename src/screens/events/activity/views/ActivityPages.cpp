/*
 * Gathers helpers for the activity pages: reporting a view, offering to look for more of an item,
 * opening the event hub, decorating a prize and switching pop-ups. They keep no state of their own
 * between calls.
 */
#include "screens/events/activity/views/ActivityPages.h"

#include "engine/widget/Label.h"
#include "net/ActionParam.h"
#include "platform/QoDataAnalyticsManager.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"

void ActivityPages::ReportShown(View tab, int subId)
{
    // The report names the page by the first label under its tab, or by an empty text if there is
    // none.
    const auto labels = tab.GetNode().AllBelow<Label>();
    QoDataAnalyticsManager::Instance().OnTAEvent("godswill_gift_show",
        { { "popup_id", labels.empty() ? std::string() : labels.front()->Text() }, { "sub_id", subId } });
}

void ActivityPages::OfferMore(int itemId, Callback<> look)
{
    constexpr int kTooLittle = 3301014;
    const std::string name = Kit::ItemName(itemId);
    Kit::Ask(Kit::Words(kTooLittle, name, name), std::move(look));
}

void ActivityPages::OpenHub(int target_frame, int subParam)
{
    const auto param = MakePtr<OpenParamEventPanel>();
    param->target_frame = target_frame;
    param->subParam = subParam;
    OpenScreen(UIID_Event, param);
}

void ActivityPages::ShowGlitter(View picture, int itemId)
{
    constexpr int kQualityOfOwnGlitter = 7;
    constexpr float kSize = 260;
    const auto item = TableItem::Instance().GetData(itemId);
    const auto shed = [&](std::string_view part, std::string_view effect, int number) {
        UIParticleDisplay& display = *picture[part].Get<UIParticleDisplay>();
        display.ResetParticle();
        display.CreateEffectEntity(Format("Effect/BaowuEffects/{0}{1}", effect, number), kSize, kSize);
    };
    if (item) {
        // Colour 7 has a common effect per item, while other colours share one, so colour 5 loads
        // baowu_common5. An unknown item leaves both displays as they were.
        shed("PT_Common", "baowu_common", item->itemColor == kQualityOfOwnGlitter ? itemId : item->itemColor);
        shed("PT_Special", "baowu_special", itemId);
    }
}

void ActivityPages::ShowDetail(View centre, std::string_view path)
{
    const View popUps = centre["FR_PopUps"].Show();
    popUps["SP_MAsk"].Show();
    for (const std::string_view each : { "FR_Rank&Award", "FR_TV", "FR_TimesGet", "FR_Preview" }) {
        // Looked up as optional, since a board need not have all four. A path that matches none of
        // them hides those present and leaves the mask on.
        popUps.Optional(each).Show(each == path);
    }
}
