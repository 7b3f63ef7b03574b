#include "engine/input/InputComponents.h"
#include "engine/input/Button.h"
#include "engine/input/ClickListener.h"
#include "engine/input/TouchArea.h"
#include "engine/widget/Anchor.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Table.h"
void AddInputComponents()
{
    ComponentTable& table = ComponentTable::Instance();
    table.Add<TouchArea>("TouchArea");
    table.Add<ClickListener>("ClickListener");
    table.Add<Button>("Button");
    table.Add<Anchor>("Anchor");
    table.Add<Grid>("Grid");
    table.Add<Table>("Table");
}
