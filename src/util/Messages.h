#pragma once

#include "base/Callback.h"

#include <string>
#include <string_view>
#include <vector>

/// Kinds of the message box.
enum class TipType : int { _start = 0, SpriteDelayDisapper = 1, Okay = 2, OkayAndCancel = 3, Input = 4, _end = 5 };

/// What the message box shows and whom it calls.
struct TipOpenParamter {
    TipType Type = TipType::_start;
    float fDuration = 0;
    std::string strContent;
    int fontSize = 0;
    std::string okayLabel; // empty: the usual word
    std::string noLabel;
    bool removeCancelColor = false; // the cancel button is grey
    std::string strShowSpriteName;
    Callback<> cOkayCallBack;
    Callback<const std::string&> cSubmitCallBack; // gets what was typed
    Callback<> cCancelCallBack;
    Callback<> cCloseTipCallBack;

    void ClearCallBack()
    {
        cOkayCallBack = cCancelCallBack = cCloseTipCallBack = nullptr;
        cSubmitCallBack = nullptr;
    }
};

/// The box that shows what is paid and what is received: item id and count of each.
struct TipOpenParamter2 {
    std::string title;
    std::string content;
    std::string okayLabel;
    Callback<> cOkayCallBack;
    Callback<> cCloseTipCallBack;
    std::vector<int> beforeItem;
    std::vector<int> afterItem;
    bool isFree = false;

    void ClearCallBack() { cOkayCallBack = cCloseTipCallBack = nullptr; }
};

/// The tutorial's own box.
struct TipNewBeeParam {
    TipType Type = TipType::_start;
    std::string okayLabel;
    Callback<> cOkayCallBack;
    Callback<> cCancelCallBack;
    Callback<> cCloseTipCallBack;
};

/// Message boxes; answers come through the callbacks.
namespace Util {

void ShowMessageYesNo(TipType type, std::string strContent, std::string okayLabel = {}, Callback<> yes = {},
    Callback<> close = {}, Callback<> no = {}, Callback<const std::string&> input = {});
/// With a word for the cancel button too.
void ShowMessageYesNo(TipType type, std::string strContent, std::string yesLabel, std::string noLabel, Callback<> yes,
    Callback<> close = {}, Callback<> no = {}, Callback<const std::string&> input = {}, bool removeColor = false);
/// Nothing is shown unless both items have an id and a count.
void ShowMessageWithItem(std::string content, std::vector<int> beforeCostItem, std::vector<int> afterCostItem,
    Callback<> yesCallback, bool isFree, std::string title = {}, std::string yesLabel = {},
    Callback<> closeCallback = {});
void ShowNewBeeYesNo(std::string okayLabel, Callback<> yes = {}, Callback<> no = {}, Callback<> close = {},
    bool isShowCancel = true, std::string okBtnLabel = {}, std::string noBtnLabel = {});
/// Closes both boxes; nobody is called.
void CloseMessage();

}
