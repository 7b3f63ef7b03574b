#pragma once

/// Leads the player to the ways of getting something: a `HowType`.
void OpenHow(int type);
