#pragma once

#include "features/collections/beasts/BeastRecords.h"
#include "ui/kit/Page.h"

class DataBeastDetail;

/// All kinds of beasts: the player's, then those that he can still make.
class BeastListPage final : public Page {
public:
    void Open();

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ShowKind(View card, const DataBeastDetail& kind);
};

/// The pop-up that turns spare pieces into food.
class BeastPieceExchange final : public Page {
    void Initialize() override;
    void OnShow() override;
    void RefreshBeastPieceChange();
    void ShowPieceListUI();
    void ShowPieceCanGet();
    void OnPieceAddClcik(size_t place);
    void OnPieceDeleteClick(size_t place);
    void OnPieceAllSelectClick();
    void OnPieceCancelClick();
    bool AnySelected() const;
    void OnPieceChangeClick();

    std::vector<BeastPieceInfo> _selectPieceList;
};
