#pragma once

class Node;

namespace Kit {

/// Pictures and letters below a node, hidden or outside the display, are drawn now instead of when they come into view.
void FetchPictures(const Node& node);

}
