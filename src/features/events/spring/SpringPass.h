#pragma once

#include <vector>

class DataEventNew_ShengZhuang;

/// A day of the festival's pass.
struct TokenDay {
    const DataEventNew_ShengZhuang* row;
    bool open, freeTaken, advancedTaken;

    bool CanClaim() const;
};

std::vector<TokenDay> TokenDays();
