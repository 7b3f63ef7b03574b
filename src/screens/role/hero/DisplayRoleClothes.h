#pragma once

#include "screens/role/RolePage.h"

class DataRoleClothes;

/// The wardrobe. The chosen outfit is tried on, owned or not.
class DisplayRoleClothes final : public RolePage {
public:
    void Refresh() override;

private:
    void Init() override;
    void OnShow() override;

    void ShowCurrentWear();
    void ShowRightList();
    void ShowSelectState(const DataRoleClothes& clothes);
    void Wear();
    void Unlock();

    int _curSelectId = 0;
};
