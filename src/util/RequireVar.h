#pragma once

#include <algorithm>
#include <functional>
#include <vector>

/// Conditions that must all hold.
class RequireVar {
public:
    void Require(std::function<bool()> condition) { _require.push_back(std::move(condition)); }
    /// Asks them in order, up to the first that doesn't hold.
    bool Pass() const
    {
        return std::all_of(_require.begin(), _require.end(), [](const auto& condition) { return condition(); });
    }
    bool CheckBlock() const { return !Pass(); }

private:
    std::vector<std::function<bool()>> _require;
};
