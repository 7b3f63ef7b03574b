#pragma once

#include "services/ResourceManager.h"
#include "ui/kit/Screen.h"

/// The pictures that the last battle has taken, to leaf through and to share.
class UI_ChoosePhoto final : public Screen<UIID_ChoosePhoto> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnDestroy() override { Forget(); }

private:
    void Forget();
    Routine save_pics();
    void InitPages();
    void ShowButtons(bool shown);
    void UpdatePage(View frame) const;
    void TurnPage(int direction);
    void Share();

    std::vector<ResourceManager::CapturedTexture> texs;
    size_t _page = 0;
};
