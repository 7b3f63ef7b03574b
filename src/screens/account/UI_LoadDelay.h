#pragma once

#include "engine/object/Node.h"
#include "ui/framework/Overlays.h"
#include "ui/kit/View.h"

/// Covers the login while the tables are read: an animal runs along a bar that creeps on by itself and is full when the
/// work is done.
class UI_LoadDelay final : public Component, public LoginCover {
public:
    static Maybe<UI_LoadDelay> Instance();
    void SetActivity(bool active) override;

    void OnFrame() override;

private:
    static constexpr int kFull = 100;

    View Ui(std::string_view name) const { return View(GetNode())[name]; }
    void WriteCaptions();
    Routine delay_end();

    int progress = 0; // percent
    bool bStartProgress = false;
};
