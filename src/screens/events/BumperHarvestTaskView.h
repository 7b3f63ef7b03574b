#pragma once

/// The harvest's tasks.
class BumperHarvestTaskView {
public:
    static bool HasRed();
};
