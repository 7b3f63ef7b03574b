/*
 * Declares a tip box that holds on to its request until a button runs one of the request's two
 * callbacks.
 */
#pragma once

#include "screens/tips/TipFrame.h"
#include "util/Messages.h"

/// Offers one item for another.
class ExchangeBox final : public TipFrame {
public:
    static constexpr std::string_view kName = "Fr_Exchange";

    void InitBuyTip(Ptr<TipOpenParamter2> openParamter);

private:
    void onClickBuyOk();
    void onClickBuyClose();

    Ptr<TipOpenParamter2> _tipOpenParamter2;
};
