#pragma once

#include "core/player/AttributeDic.h"
#include "screens/role/profile/ProfilePart.h"

/// The formation, beasts, treasures, magic stones and books of a profile, each with the power that it adds.
class ProfileCollections final : public ProfilePage {
public:
    static AttributeDic BookBonuses(const FormationData& formation);
    /// The units with their own bonuses alone.
    static int GetRoomPower(const FormationData& formation);

    void Fill(bool fromTop);

private:
    struct Section {
        std::string_view name, title;
        std::optional<int> power {};
        Callback<> more {};
        std::vector<Callback<View>> cells {}; // each fills one; the books have none
    };

    Section Animals();
    Section Boards();
    Section Beasts();
    Section Treasures();
    Section Stones();
    Section Books();
    Callback<> Bonuses(AttributeDic bonuses);
    void ShowSection(View row, const Section& section);
};
