/*
 * Each kind of box gets its texts and callbacks packed into a fresh parameter object, which is
 * handed to the MessageBoxes instance. While no such instance exists the request is dropped
 * silently, and none of the callbacks runs. CloseMessage goes through the same instance.
 */
#include "util/Messages.h"

#include "ui/framework/Overlays.h"
#include "util/LogManager.h"

namespace Util {

void ShowMessageYesNo(TipType type, std::string strContent, std::string okayLabel, Callback<> yes, Callback<> close,
    Callback<> no, Callback<const std::string&> input)
{
    // The empty cancel label makes this a call with eight arguments, which selects the longer
    // overload; without it the function would call itself forever.
    ShowMessageYesNo(type, std::move(strContent), std::move(okayLabel), {}, std::move(yes), std::move(close),
        std::move(no), std::move(input));
}

void ShowMessageYesNo(TipType type, std::string strContent, std::string yesLabel, std::string noLabel, Callback<> yes,
    Callback<> close, Callback<> no, Callback<const std::string&> input, bool removeColor)
{
    constexpr int kFontSize = 25;
    auto tip = MakePtr<TipOpenParamter>();
    tip->Type = type;
    tip->strContent = std::move(strContent);
    tip->fontSize = kFontSize;
    tip->okayLabel = std::move(yesLabel);
    tip->noLabel = std::move(noLabel);
    tip->removeCancelColor = removeColor;
    tip->cOkayCallBack = std::move(yes);
    tip->cSubmitCallBack = std::move(input);
    tip->cCancelCallBack = std::move(no);
    tip->cCloseTipCallBack = std::move(close);
    if (const auto tips = MessageBoxes::Instance()) {
        tips->InitTip(tip);
    }
}

void ShowMessageWithItem(std::string content, std::vector<int> beforeCostItem, std::vector<int> afterCostItem,
    Callback<> yesCallback, bool isFree, std::string title, std::string yesLabel, Callback<> closeCallback)
{
    // Places 0 and 1 are the ones that count here, and longer lists pass as well. On refusal the
    // callbacks are dropped uncalled, and release builds don't even log it.
    if (beforeCostItem.size() < 2 || afterCostItem.size() < 2) {
        LogManager::LogError("没有展示的物品参数");
        return;
    }
    auto tip = MakePtr<TipOpenParamter2>();
    tip->title = std::move(title);
    tip->content = std::move(content);
    tip->okayLabel = std::move(yesLabel);
    tip->cOkayCallBack = std::move(yesCallback);
    tip->cCloseTipCallBack = std::move(closeCallback);
    tip->beforeItem = std::move(beforeCostItem);
    tip->afterItem = std::move(afterCostItem);
    tip->isFree = isFree;
    if (const auto tips = MessageBoxes::Instance()) {
        tips->InitBuyTip(tip);
    }
}

// Here the callback for no comes before the one for close, the reverse of ShowMessageYesNo; as
// both have the same type, the compiler won't notice a swap.
void ShowNewBeeYesNo(std::string okayLabel, Callback<> yes, Callback<> no, Callback<> close, bool isShowCancel,
    std::string okBtnLabel, std::string noBtnLabel)
{
    auto tip = MakePtr<TipNewBeeParam>();
    tip->okayLabel = std::move(okayLabel);
    tip->cOkayCallBack = std::move(yes);
    tip->cCancelCallBack = std::move(no);
    tip->cCloseTipCallBack = std::move(close);
    if (const auto tips = MessageBoxes::Instance()) {
        tips->InitNewBeeTip(tip, isShowCancel, okBtnLabel, noBtnLabel);
    }
}

void CloseMessage()
{
    if (const auto tips = MessageBoxes::Instance()) {
        tips->CloseMsgPanel();
    }
    // The instance is fetched anew, so the second box is closed without relying on the pointer
    // from before the first closing.
    if (const auto tips = MessageBoxes::Instance()) {
        tips->CloseNewBeeMsgPanel();
    }
}

}
