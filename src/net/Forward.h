#pragma once

#include "base/Callback.h"
#include "base/Maybe.h"

class ActionFactory;
class ActionParam;
class GameAction;
class NetReader;
class NetWriter;

/// The bag that a reply arrives in; requests go out in one of the same class.
using ActionResult = ActionParam;

/// Takes the reply to a request. The bag is empty when the reply carries nothing for the caller.
using ActionCallback = Callback<Ptr<ActionResult>>;
