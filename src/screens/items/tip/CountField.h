#pragma once

#include "base/Callback.h"
#include "engine/object/Component.h"
#include "ui/kit/View.h"

/// A <CountField>: a number between 1 and a most, with buttons that step it.
class CountField final : public Component {
public:
    static CountField& On(View field) { return field.GetNode().GetOrAdd<CountField>(); }

    /// `onChange` hears this count too.
    void Begin(int count, int most, Callback<int> onChange = {});
    void Set(int64_t count);
    /// What the field reads, within the bounds.
    int Count() const;

private:
    View Ui(std::string_view name) const { return View(GetNode())[name]; }

    int _most = 1;
    Callback<int> _onChange;
};
