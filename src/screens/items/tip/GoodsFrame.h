#pragma once

#include "screens/tips/TipFrame.h"
#include "ui/kit/View.h"

/// A frame of the overlay that is filled through the kit.
class GoodsFrame : public TipFrame {
protected:
    View Ui() const { return GetNode(); }
    View Ui(std::string_view name) const { return Ui()[name]; }
};
