#include "app/APP.h"

#include "app/GameRoot.h"

APP& APP::Instance()
{
    static Ref<APP> instance;
    if (!instance) {
        Node& node = Node::Make("APP");
        node.KeepAcrossScenes();
        instance = node.Add<APP>();
    }
    return *instance;
}

void APP::OnCreate() { GameRoot::InitRun(GetNode()); }
