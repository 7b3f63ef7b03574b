/*
 * Sets a button's caption and state by the level needed; 0 means open.
 */
#include "ui/kit/Way.h"

#include "ui/kit/Kit.h"

void Kit::ShowWay(View button, std::string_view words, int levelNeeded)
{
    button.Enable(levelNeeded == 0).Text(levelNeeded == 0 ? Kit::Words(words) : Kit::Words("{0}级", levelNeeded));
}
