#pragma once

#include "ui/framework/OpenParams.h"
#include "ui/kit/Screen.h"

struct OpenElfGetPanelParamter : UIPanelOpenParamter {
    int selfincreaseID = 0;
};

/// Offers three elves.
class UI_Elf final : public Screen<UIID_Elf> {
public:
    void Initialize() override;
};

/// Presents a new elf.
class UI_ElfGet final : public Screen<UIID_ElfGet> {
public:
    static void OpenElfGet(int selfincreaseID);
};

class UI_Eggs final : public Screen<UIID_Eggs> { };
