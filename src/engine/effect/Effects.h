#pragma once

/// Makes particle systems, trails, lines, puppets and animations known to templates.
void AddEffectComponents();
