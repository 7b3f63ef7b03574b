#pragma once

#include "screens/tips/TipFrame.h"
#include "util/Messages.h"

/// The message box in its four shapes, of which one shows at a time.
class TipBox final : public TipFrame {
public:
    static constexpr std::string_view kName = ""; // they lie side by side in the region

    void InitTip(Ptr<TipOpenParamter> tip);
    void Close(); // within 0.1 s of opening it stays open
    void CloseMsgPanel(); // without an answer
    void ResetTip();

    void OnCreate() override;

private:
    void ShowPictureBox();
    void FillBox(std::string_view frame, std::string_view mask, std::string_view content);
    void FillCancelButton();
    void ClickOk();
    void ClickCancel();
    void ClickClose();
    void ClickSummit();

    Ptr<TipOpenParamter> tp;
    double OpenTime = 0; // real seconds
};
