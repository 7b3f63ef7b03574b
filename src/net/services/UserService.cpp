/*
 * Sends two requests whose arguments go by position after a leading 2, so their order matters.
 */
#include "net/services/UserService.h"

#include "net/requests/Request.h"

void UserService::UseSelectableItem(int packID, int packCount, std::string_view items, ActionCallback callback)
{
    Request(2550, FunctionalSetter(2, packID, packCount, items), ForReply(std::move(callback)));
}

void UserService::PickHair(bool showGet, bool isGuide) { Request(5000, FunctionalSetter(2, showGet, isGuide)); }
