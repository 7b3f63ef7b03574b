#pragma once

#include <string>

/// The version as the login shows it; empty in store review.
std::string VersionLabel();
