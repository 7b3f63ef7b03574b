/*
 * Adds the named component as its handler initialises; an empty name, or one the node already has,
 * only logs an error.
 */
#include "app/ILRTAddComponentHandler.h"

#include "app/GameRoot.h"

void ILRTAddComponentHandler::OnInitialize()
{
    if (componentName.empty()) {
        Log::Error("必须填写componentName");
    } else if (GetNode().Has(componentName)) {
        Log::Error("已经添加了:{0}", componentName);
    } else {
        GameRoot::ILRTAddComponent(GetNode(), componentName);
    }
}
