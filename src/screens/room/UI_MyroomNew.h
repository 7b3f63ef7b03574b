#pragma once

/// The room in which the formation is arranged.
class UI_MyroomNew {
public:
    static int GetActorBadgePower(int typeId);
};
