#pragma once

#include "core/Manager.h"

/// Hands pictures and links to other apps.
class ShareManager : public SystemBasis<ShareManager> {
public:
    void OnShareBack();
};
