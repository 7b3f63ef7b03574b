#pragma once

#include "ui/kit/Page.h"

/// A page or pop-up of the hero's screen or of a profile. Pop-ups lie side by side in the screen's "FR_Popups".
class RolePage : public Page {
public:
    /// Shows it as at a first visit; after another screen has covered it, it stays as it was.
    void Open();

protected:
    virtual void Init() { }

    /// The pop-up of that layout.
    View Box(std::string_view layout) const;
    template <class P> P& Box(std::string_view layout) const { return Box(layout).GetNode().template GetOrAdd<P>(); }
};

/// A pop-up that its close button and its mask hide.
class RoleBox : public RolePage {
protected:
    void OnShow() override;
};
