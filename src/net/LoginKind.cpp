/*
 * Reads the stored login kind before deleting it, as CLEAR_LOGIN_PASSPORT depends on it.
 */
#include "net/LoginKind.h"

#include "engine/storage/Preferences.h"

void LoginKind::Clear()
{
    if (Preferences::HasKey(kKey)) {
        CLEAR_LOGIN_PASSPORT = IsExternal(Preferences::GetInt(kKey));
        Preferences::DeleteKey(kKey);
    }
}
