#pragma once

/// The treasure hunt.
class UI_WeaponXunBao {
public:
    static bool Notice();
};
