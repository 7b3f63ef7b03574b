#pragma once

#include "core/Manager.h"
#include "engine/object/Node.h"
#include "features/NoticeType.h"

/// Shows and hides the red dots that screens register with it.
class NoticeManager : public SystemBasis<NoticeManager> {
public:
    void RegisterTransform(Maybe<Node> node, NoticeType type);
    void RefreshNotice(NoticeType type, bool state);
    void RefreshNotice();
};
