#pragma once

class Player;

/// He is liked once more, or once less.
void CountLike(Player& liked, bool more);
