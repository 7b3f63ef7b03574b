#pragma once

class Node;

/// Whether a node's place is on the display, not on its edge.
bool IsInView(const Node& node);
