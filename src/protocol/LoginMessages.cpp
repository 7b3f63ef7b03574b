/*
 * Registers no message classes: the family's function has an empty body.
 */
#include "protocol/ActionFactory.h"
#include "protocol/Families.h"

void AddLoginMessages(ActionFactory&) { }
