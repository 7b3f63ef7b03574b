#pragma once

#include "screens/role/profile/ProfilePart.h"

/// A profile's formation on its tree. Another player's can be copied into one of one's own, with one's own units.
class ProfileFormation final : public ProfileBox {
public:
    /// `target` with the player's own units where `model` has those of their types, which he must own. A place where
    /// the model has no board gets a plain one.
    static FormationData Copied(FormationData target, const FormationData& model);

    void Refresh() override;

private:
    enum class Step { Room, Lack, Copy };

    void Init() override { _step = Step::Room; }
    void OnShow() override;
    void ShowTree(View tree, int shape, bool marksLacking);
    void ShowSlot(View slot, int number);
    void OnFormationCopyClick();
    void CopyInto(int number);
    void OnHandedOver();

    Step _step = Step::Room;
    int _target = 0; // the plan into which it is being copied
};
