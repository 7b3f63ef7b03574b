/*
 * Takes the elf's number unread and calls `PENDING()`.
 */
#include "screens/items/UI_ElfGet.h"

#include "core/Pending.h"

void UI_ElfGet::OpenElfGet(int) { PENDING(); }
