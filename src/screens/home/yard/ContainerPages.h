#pragma once

#include "ui/kit/Page.h"

/// One of the yard's two containers: what its level brings, and the way to the next. It sits on its window.
class ContainerPage : public Page {
public:
    struct Level {
        int nextLevel = 0, cost = 0, needGrowth = 0;
        std::string name, gain, most, nextGain, nextMost;

        bool CanRise() const;
    };

    void Refresh() final;

protected:
    virtual std::optional<Level> Current() const = 0;
    virtual void RequestLevel(Callback<> risen) = 0;
    virtual int TopText() const = 0;

private:
    void OnUpClick();
    void Celebrate();
    void OnCantClick();
};

/// The pond gathers gold.
class WaterContainerPage final : public ContainerPage {
    void OnShow() override;
    std::optional<Level> Current() const override;
    void RequestLevel(Callback<> risen) override;
    int TopText() const override { return 530021; }
};

/// The better the bowl, the more a meal speeds an animal up.
class FoodContainerPage final : public ContainerPage {
public:
    static std::optional<Level> OfPlayer();

private:
    void OnShow() override;
    std::optional<Level> Current() const override { return OfPlayer(); }
    void RequestLevel(Callback<> risen) override;
    int TopText() const override { return 530030; }
};
