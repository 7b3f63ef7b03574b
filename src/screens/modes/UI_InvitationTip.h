#pragma once

class Node;

/// An invitation into a co-op room.
class UI_InvitationTip {
public:
    static void Init(Node& overlay);
    static void Update();
    static void Hide();
};
