/*
 * Registers the elf screens and UI_CatTemp in the component table, each under its class name.
 */
#include "families/ElfScreens.h"
#include "engine/object/Component.h"
#include "screens/collections/elves/UI_CatTemp.h"
#include "screens/collections/elves/UI_Elf.h"

void AddElfScreens(ComponentTable& all)
{
    all.Add<UI_Elf>("UI_Elf");
    all.Add<UI_ElfGet>("UI_ElfGet");
    all.Add<UI_Eggs>("UI_Eggs");
    all.Add<UI_CatTemp>("UI_CatTemp");
}
