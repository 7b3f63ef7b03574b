#pragma once

#include "ui/kit/Page.h"

class DataActorGrowth;
struct NewActorData;

/// One animal of the yard: how far it has grown, what it earns, and the three missions that let it grow on.
class PetDetailPage final : public Page {
public:
    void Open(int typeId);
    void Refresh() override;

private:
    void ShowEarnings(const DataActorGrowth& growth);
    void ShowMissions(const NewActorData& animal, const DataActorGrowth& growth);
    void Ask(int type, int missionId);

    int _typeId = 0;
};
