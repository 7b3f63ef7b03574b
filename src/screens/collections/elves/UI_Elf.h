#pragma once

#include "ui/kit/Screen.h"

/// Offers three elves.
class UI_Elf final : public Screen<UIID_Elf> {
public:
    void Initialize() override;
};

/// Presents a new elf.
class UI_ElfGet final : public Screen<UIID_ElfGet> { };

class UI_Eggs final : public Screen<UIID_Eggs> { };
