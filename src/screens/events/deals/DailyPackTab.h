#pragma once

#include "base/DateTime.h"
#include "base/Lists.h"
#include "screens/events/hub/EventTab.h"

/// The day's packs, one by one or all of them with a week's card. The hub has it in an old and a new kind.
class DailyPackTab : public EventTab {
protected:
    struct Pack {
        int id = 0, product = 0; // no product: it is free
        IntLists awards;
        bool taken = false;
    };
    /// A kind's state and terms.
    struct Offer {
        std::string group;
        std::vector<Pack> packs;
        bool hasCard = false;
        DateTime cardStart;
        int cardProduct = 0, cardDays = 0, daysLeftText = 0;
    };
    enum ClaimType { kOnePack = 1, kAllPacks };

    virtual Offer Today() const = 0;
    virtual void Claim(ClaimType type, int id) const = 0;
    virtual void ShowAwards(const View& cells, const Pack& pack) const;

    void Initialize() override;
    void OnHide() override { Ui("FR_BuyCard").Hide(); }
    void ShowOffer();
    void ShowDailyWeekBuyUI();

private:
    static bool CardRuns(const Offer& offer);
    void ShowState(const Offer& offer);
    void ShowPack(const View& card, const Pack& pack, int place, bool cardRuns);
    void OnDailyBuyClick(const Pack& pack);
    void OnDailyGetClick(ClaimType type, int id);
};
