#pragma once

#include "screens/role/RolePage.h"

class DataTitle;

/// All titles by their kind. The chosen one is tried on, owned or not.
class DisplayRoleTitle final : public RolePage {
public:
    void Refresh() override;

private:
    void Init() override;
    void OnShow() override;

    void ShowCurrentWear();
    void RefreshTableContainerCount();
    void RefreshTableContainerRedPoint();
    void OnSelectIndex(int kind);
    void ShowTitleAttr();
    void ShowRightList();
    void ShowTitleCard(View card, const DataTitle& title);
    void Change(bool wear, int titleId);
    static void OnJumpClick(const DataTitle& title);

    int _curSelectId = 0;
    int _kind = 0;
};
