#pragma once

/// Adds what is drawn in the interface to the component table, for templates and layouts.
void AddWidgetComponents();
