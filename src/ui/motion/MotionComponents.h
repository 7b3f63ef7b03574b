#pragma once

/// Makes the components of this folder known to layouts and templates.
void AddMotionComponents();
