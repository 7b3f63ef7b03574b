#pragma once

#include "base/Ref.h"

#include <string>
#include <vector>

class Journey;
class Node;

/// Compares three things after a tap on a button in a list's row: the goods that the row has shown, those that the
/// pop-up of rewards tells, and what the player owns more by the server's account.
class Promises {
public:
    explicit Promises(Journey& journey)
        : _journey(journey)
    {
    }
    void BeforeTap(Node& button);
    /// What doesn't agree; nothing when the tap has brought nothing.
    std::vector<std::string> AfterTap();

private:
    struct Good {
        int item = 0;
        std::string shown; // "x100"
        int64_t owned = 0; // before the tap
    };
    static std::vector<Good> GoodsBelow(Node& node);
    void Compare(const Good& told, std::vector<std::string>& broken) const;

    Journey& _journey;
    std::string _list; // the row's
    int64_t _gained = 0; // by the server's count, before the tap
    std::vector<Good> _promised;
};
