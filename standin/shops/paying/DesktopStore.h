#pragma once

/// Answers the phone's payment calls, the store's and the publisher's, with a sheet on which no money moves.
void StandInForTheStore();
