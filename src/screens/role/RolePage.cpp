/*
 * Opens a page afresh by running Init() between hiding and showing, and finds pop-ups by layout.
 */
#include "screens/role/RolePage.h"

#include "ui/kit/Kit.h"

void RolePage::Open()
{
    Hide();
    Init();
    Show();
}

View RolePage::Box(std::string_view layout) const
{
    return Kit::PageNode(View(Owner<ScreenBase>().GetNode())["FR_Popups"], layout);
}

void RoleBox::OnShow() { Kit::Pop(Ui()); }
