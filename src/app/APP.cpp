/*
 * Makes the application's node on first use and lets GameRoot start on it. UIAdapter and
 * UpdateManager join the node before APP does.
 */
#include "app/APP.h"

#include "app/GameRoot.h"
#include "app/UIAdapter.h"
#include "app/update/UpdateManager.h"

APP& APP::Instance()
{
    static Ref<APP> instance;
    // Tested at each call, so an emptied Ref leads to a new node.
    if (!instance) {
        Node& node = Node::Make("APP");
        node.KeepAcrossScenes();
        node.Add<UIAdapter>();
        node.Add<UpdateManager>();
        instance = node.Add<APP>();
    }
    return *instance;
}

void APP::OnCreate()
{
    Log::Info("StartWork===========================");
    GameRoot::InitRun(GetNode());
}
