#pragma once

#include "base/Dict.h"
#include "core/PlayerManager.h"
#include "engine/object/Routine.h"
#include "features/NoticeType.h"

#include <vector>

/// Shows and hides the red dots that screens register with it. Whoever decides a dot names its type, never a button.
/// The dot is the child "red_notice_obj" of the registered node; one that the layout lacks is made when first shown.
/// None shows before the tutorial is over.
class NoticeManager : public PlayerManager<NoticeManager> {
public:
    /// The node takes the type's present state at once. It stays registered until it or the scene goes.
    void RegisterTransform(Maybe<Node> node, NoticeType type);
    void RefreshNotice(NoticeType type, bool state) { privateSetNotice(type, state, 0); }
    /// Decides all dots anew over the next frames, see `NoticePass`.
    void RefreshNotice();

    void Reset() override { _notices.Clear(); }

    bool ClickedNewbieSupport = false; // that page of the event hub was seen since the login

private:
    friend class NoticePass;
    struct NoticeNode {
        std::vector<Ref<Node>> transList;
        bool bShowNotice = false;
        int count = 0;
    };

    /// A type that nobody has registered for isn't kept. A count above 0 stands on dots that have a label.
    void privateSetNotice(NoticeType type, bool show, int count);
    bool privateGetNotice(NoticeType type) { return _notices[type].bShowNotice; }
    Routine DelayRefreshNotice();

    Dict<NoticeType, NoticeNode> _notices;
};
