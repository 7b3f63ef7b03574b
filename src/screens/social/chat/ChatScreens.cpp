/*
 * Registers UI_Chat in the given component table under its own name.
 */
#include "families/ChatScreens.h"
#include "screens/social/chat/UI_Chat.h"

void AddChatScreens(ComponentTable& all) { all.Add<UI_Chat>("UI_Chat"); }
