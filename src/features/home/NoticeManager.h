#pragma once

#include "core/PlayerManager.h"
#include "engine/object/Node.h"
#include "features/NoticeType.h"

/// Shows and hides the red dots that screens register with it.
class NoticeManager : public PlayerManager<NoticeManager> {
public:
    void RegisterTransform(Maybe<Node> node, NoticeType type);
    void RefreshNotice(NoticeType type, bool state);
    void RefreshNotice();
};
