/*
 * Shows a poster or a comic, depending on the type it is opened with. Taps turn the comic's pages
 * and then close the screen; on a poster the first tap closes it.
 */
#include "screens/collections/elves/UI_CatTemp.h"

namespace {

constexpr int kCatComicPages = 5;

}

void UI_CatTemp::Initialize()
{
    Ui("SP_BgMask").Click([this] {
        // Pages run from 0 to 4: a tap on 3 shows the last, a tap on 4 closes.
        if (curType == OpenCatTempParamter::Comic && state + 1 < kCatComicPages) {
            ++state;
            Refresh();
        } else {
            Close();
        }
    });
}

void UI_CatTemp::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    const auto wish = param.As<OpenCatTempParamter>();
    curType = wish ? wish->type : 0;
    state = 0;
    Screen::OnPanelOpen(param);
}

void UI_CatTemp::Refresh()
{
    Ui("FR_Ad1").Show(curType == OpenCatTempParamter::Ad1);
    Ui("FR_Ad2").Show(curType == OpenCatTempParamter::Ad2);
    Ui("FR_Re").Show(curType == OpenCatTempParamter::Return);
    const View comic = Ui("FR_Comic").Show(curType == OpenCatTempParamter::Comic);
    for (int page = 0; page < kCatComicPages; ++page) {
        comic[ToText(page)].Show(page == state);
    }
}
