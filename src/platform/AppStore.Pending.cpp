/*
 * Gives `CompletedSKPaymentTransaction` a body that is just `PENDING()`.
 */
#include "platform/AppStore.h"

#include "core/Pending.h"

void AppStore::CompletedSKPaymentTransaction(std::string_view) { PENDING(); }
