#pragma once

class ActionFactory;

/// Each family of messages registers its classes here, and `ActionFactory` calls them all.
void AddPendingMessages(ActionFactory& factory); // first: what is written takes the place of what isn't
void AddLoginMessages(ActionFactory& factory);
