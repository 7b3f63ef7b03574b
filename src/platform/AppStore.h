#pragma once

#include <string_view>

/// The store of the other family of phones.
class AppStore {
public:
    static void CompletedSKPaymentTransaction(std::string_view identifier);
};
