#pragma once

#include "base/Maybe.h"
#include "ui/framework/UIPanelOpenParamter.h"

struct NewActorData;

/// Opens the badge screen on an animal.
struct BadgePanelParam : UIPanelOpenParamter {
    Ptr<NewActorData> Actor;
    bool IsMine = true; // false hides the list of animals
};
