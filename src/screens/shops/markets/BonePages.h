#pragma once

#include "features/shops/BonemarketManager.h"
#include "ui/kit/Page.h"

/// Those one can trade with, and the chosen one's offer. Only the page of today's role is open for business.
class BonePartnersPage : public Page {
protected:
    explicit BonePartnersPage(BonemarketManager::Role role)
        : _role(role)
    {
    }

private:
    void Initialize() override;
    void OnOpen() override;
    void OnShow() override;
    void Refresh() override;
    void BoneUpdateCallBack(View row, const BonemarketManager::Partner& partner);
    void RefreshBoneDetail();
    void SortByPrice();
    bool IsOpenToday() const { return BonemarketManager::Instance().boneType == _role; }

    const BonemarketManager::Role _role;
    BonemarketManager::Partner _selectData;
};

struct BoneBuyingPage final : BonePartnersPage {
    BoneBuyingPage()
        : BonePartnersPage(BonemarketManager::Buyer)
    {
    }
};

struct BoneSellingPage final : BonePartnersPage {
    BoneSellingPage()
        : BonePartnersPage(BonemarketManager::Seller)
    {
    }
};

/// How many bones to buy from a partner, or to sell to him.
class BoneDealBox final : public Page {
public:
    void RefreshSellBuyDetail(BonemarketManager::Partner partner);

private:
    void OnShow() override;
    void Refresh() override;
    void OnInputChange();
    void Step(int by);
    void Buy();
    void Sell();
    void Deal();
    int Count() const;
    int OnePrice() const;

    BonemarketManager::Partner _partner;
    bool _buying = false;
};

class BoneBuildingsPage final : public Page {
    void OnShow() override;
    void Refresh() override;
    void RefreshBuildUI(View card, int type);
    void OnBoneBuildClick(View card, int type);
};

class BoneLogPage final : public Page {
    void Refresh() override;
    void Collect();
};

/// Of one bone at a price ratio, less a share of it.
int BonePriceAt(float ratio, float reduction = 0);
