#pragma once

#include "tables/events/EEventType.h"
#include "ui/kit/Screen.h"

class DataEvent15ShowGift;

/// A poster that opens at the login while its activity runs, until the player ticks it off.
class UI_BasePopAdvertising : public ScreenBase {
public:
    static bool IsShow(int eventType);

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

protected:
    virtual int GetEventType() const = 0;
    /// Fills in what the kind shows of its row.
    virtual void ShowView(const DataEvent15ShowGift&) { }
    virtual void ShowPeriod();

private:
    void ShowTick();
    void onClickChecked();
    void onClickGo();

    Maybe<const DataEvent15ShowGift> showGiftConfig;
};

template <EUIResID Id, int EventType> class PopAdvertOf : public UI_BasePopAdvertising {
public:
    EUIResID ResID() const override { return Id; }

protected:
    int GetEventType() const override { return EventType; }
};

/// A treasure or a beast on show.
class UI_EventActivityPop final : public PopAdvertOf<UIID_EventActivityPop, EEventType::PopAdvertising> {
public:
    static bool IsShow() { return UI_BasePopAdvertising::IsShow(EEventType::PopAdvertising); }

private:
    void ShowView(const DataEvent15ShowGift& config) override;
};

class UI_PopAdvertisingLimitHero final
    : public PopAdvertOf<UIID_PopAdvertisingLimitHero, EEventType::PopAdvertisingLimitHero> {
    void ShowView(const DataEvent15ShowGift& config) override;
};

class UI_PopAdvertisingForest final : public PopAdvertOf<UIID_PopAdvertisingForest, EEventType::PopAdvertisingForest> {
    void ShowView(const DataEvent15ShowGift& config) override;
};

class UI_PopAdvertisingWish final : public PopAdvertOf<UIID_PopAdvertisingWish, EEventType::PopAdvertisingWish> {
    void ShowView(const DataEvent15ShowGift& config) override;
};

class UI_PopAdvertisingStar final : public PopAdvertOf<UIID_PopAdvertisingStar, EEventType::PopAdvertisingStar> {
    void ShowPeriod() override { } // the wheel opens by weekdays, which the layout names
};

class UI_PopAdverChristmas final : public PopAdvertOf<UIID_PopAdverChristmas, EEventType::PopAdverChristmas> { };
