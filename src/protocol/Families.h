#pragma once

class ActionFactory;

// Each family of messages registers its classes in one of these, and `ActionFactory` calls them all.

void AddPendingMessages(ActionFactory& factory); // first: what is written takes the place of what isn't
void AddLoginMessages(ActionFactory& factory);
void AddSnapshotMessage(ActionFactory& factory);
void AddSessionMessages(ActionFactory& factory);
void AddCurrencyMessages(ActionFactory& factory);
void AddProfileMessages(ActionFactory& factory);
void AddPaymentMessages(ActionFactory& factory);
void AddStageMessages(ActionFactory& factory);
