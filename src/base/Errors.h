#pragma once

#include <stdexcept>

/// The object behind a `Ref` was destroyed.
struct Gone : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// A look-up found nothing and its answer was used all the same.
struct Missing : std::runtime_error {
    using std::runtime_error::runtime_error;
};

[[noreturn]] void ThrowGone(const char* type);
[[noreturn]] void ThrowMissing(const char* type);
