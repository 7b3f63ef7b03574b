#pragma once

#include "ui/kit/Page.h"

/// The pictures that a player can send in place of words; those that he hasn't earned tell how. An <Emotions>.
class EmotionPicker final : public Page {
public:
    /// It hides when one is picked.
    void Open(Callback<int> onPicked);

private:
    void Initialize() override;
    void Refresh() override;

    Callback<int> _onPicked;
};
