/*
 * Registers the book screen in the component table under its class name.
 */
#include "families/BookScreens.h"
#include "engine/object/Component.h"
#include "screens/collections/books/UI_BookNew.h"

void AddBookScreens(ComponentTable& all) { all.Add<UI_BookNew>("UI_BookNew"); }
