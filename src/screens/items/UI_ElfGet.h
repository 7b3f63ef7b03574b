#pragma once

/// Presents a new elf.
class UI_ElfGet {
public:
    static void OpenElfGet(int selfincreaseID);
};
