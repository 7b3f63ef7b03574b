/*
 * Words the price of more bag cells; confirm, cancel and mask all just hide it.
 */
#include "screens/items/bag/BuyGrid.h"

#include "ui/kit/Boxes.h"

void BuyGrid::Initialize()
{
    for (const char* way : { "BT_Confirm", "BT_Cancel", "Sp_Mask" }) {
        Ui(way).Click([this] { Hide(); });
    }
}

void BuyGrid::Show(int gridNum, int spend)
{
    // Qualified, because the `Show` declared here hides the base's.
    Page::Show();
    Ui("FR_Question/Label").Text(Kit::Words("开启{0}个格子需要消耗{1}", gridNum, spend));
}
