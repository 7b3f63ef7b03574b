#pragma once

#include "ui/bases/SubView.h"

#include <optional>

/// Lets a screen made of pages (`Base` is its kind of `Page`) host a `SubView`, which lies in the page's "FR_View".
template <class V, class Base> class HostedView final : public Base {
    void Initialize() override { _subView.emplace(this->Ui("FR_View")).Init(); }
    void OnShow() override
    {
        _subView->Open();
        _subView->UpdateInvertalTime();
        this->Listen(EID_SecondTicking, [this](Maybe<EventParam>) { _subView->UpdateInvertalTime(); });
    }
    void OnHide() override { _subView->Close(); }

    std::optional<V> _subView;
};
