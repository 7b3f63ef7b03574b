#pragma once

#include "core/player/GoodData.h"
#include "ui/kit/Page.h"

class EquipmentPage;

/// Works on one worn piece: strengthening, washing and gems.
class EvolvementFrame final : public Page {
public:
    /// Opens on the page for strengthening.
    void RefreshEquipEvolvement(const Ptr<GoodData>& piece);
    const Ptr<GoodData>& Selected() const { return _selectEquip; }

    void Refresh() override;

private:
    enum EquipEvolvementType { Strong, Wash, Inlay, TypeCount };

    void Initialize() override;
    bool MayWash() const;
    bool HasRedPoint(int type, const Ptr<GoodData>& piece) const;
    void RefreshStrongEquipList();
    void OnEvolvementTypeClick(int type);
    void OnEvolvementItemClick(const Ptr<GoodData>& piece);
    void RefreshEvolvementUIByType(int type);
    Routine SendTweenEnd();

    Ptr<GoodData> _selectEquip;
    int _type = Strong;
};

/// A page of that frame, which has it drawn.
class EvolvementPage : public Page {
protected:
    const Ptr<GoodData>& Piece() const { return Owner<EvolvementFrame>().Selected(); }
    EquipmentPage& Host() const;
    /// What one owns, green once it suffices, and the price. Gold is written short.
    static std::string Price(int64_t owned, int64_t price, bool isGold);
    /// A pop-up of the equipment page.
    View Over(std::string_view name) const;
};
