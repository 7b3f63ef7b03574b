#pragma once

#include "net/FunctionalSetter.h"

/// Sends a request under the loading mask.
void Request(int actionId, const ActionParam& param = {}, ActionCallback callback = {});
/// Sends one without it.
void RequestQuietly(int actionId, const ActionParam& param = {}, ActionCallback callback = {});
