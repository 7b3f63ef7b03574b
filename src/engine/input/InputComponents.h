#pragma once

/// Adds the classes that answer the player (engine/input, and engine/widget's layouts, lists, tweens and controls) to
/// the component table, for templates and layouts.
void AddInputComponents();
