#pragma once

#include "screens/room/equipment/EvolvementFrame.h"

/// The gem slots of a piece, and the combination that its gems make.
class InlayPage final : public EvolvementPage {
public:
    static bool IsSlotOpen(const GoodData& piece, size_t slot);
    /// An open slot could take a gem, or a better one.
    static bool CheckGemInlayRedPoint(const GoodData& piece);

    void ShowEvolvementInlay();

private:
    enum GemSelectType { Inlay = 1, Disboard, Replace };

    void Initialize() override;
    void GetGemEventListener(View view, size_t slot);
    void ShowSlot(View view, size_t slot, const GoodList& gems);
    void ShowInlaid(View view, size_t slot, const GoodList& gems);
    void CompoundGem(size_t slot);
    void OpenGemList(size_t slot);
    void GemItemUpdateCallBack(View row, const Ptr<GoodData>& gem, size_t slot, int bestGrade);
    void OnGemSelectButtonClick(const GoodData& gem, size_t slot);
    void SendGemChange(GemSelectType type, int first, int second, size_t slot);
    void CheckGemCombination();
    void OpenGemCombinationExplain();
};
