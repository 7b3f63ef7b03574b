#pragma once

/// The harvest's exchange.
class BumperHavestExchangeView {
public:
    static bool HasRed();
};
