#pragma once

#include "core/player/AttributeDic.h"
#include "screens/role/profile/ProfilePart.h"

struct NewUnitData;

/// The formation, beasts, treasures, magic stones and books of a profile, each with the power that it adds.
class ProfileCollections final : public ProfilePage {
public:
    static AttributeDic BookBonuses(const FormationData& formation);
    /// Of the units alone, as in the room.
    static int GetRoomPower(const FormationData& formation);

    // What the formation would lose without a collection.
    static int GetBeastPower(const FormationData& formation);
    static int GetTreasurePower(const FormationData& formation);
    static int GetPropPower(const FormationData& formation);
    static int GetBookPower(const FormationData& formation);
    /// Without one of the player's beasts; never below 0.
    static int GetBeastPower(const FormationData& formation, const std::vector<Ptr<BeastInfo>>& beasts, int typeId);

    void Fill(bool fromTop);

private:
    struct Section {
        std::string_view title {};
        std::optional<int> power {};
        Callback<> more {};
        Callback<> all {}; // for a collection of which only the best are shown
        std::vector<Callback<View>> cells {}; // each fills one; the books have none
    };

    // Each adds its rows.
    void RefreshPlayerFormation();
    void RefreshPlayerBeast();
    void RefreshPlayerTreasure();
    void RefreshPlayerProp();
    void RefreshPlayerBooks();
    void AddRows(const Section& section);
    void ShowSection(View row, const Section& section);

    Callback<> Bonuses(AttributeDic bonuses);
    Callback<View> UnitCard(Ptr<NewUnitData> unit, bool isAnimal);
    std::vector<Ptr<Treasure>> SortedTreasures() const;
    void OnFormationItemClick(Ptr<NewUnitData> unit, bool isAnimal);
    void OnTreasureClick(const Treasure& treasure);
    void ShowPlayerTreeDetail();
    void ShowTreasureList();
    void ShowBookAttrbute(int bookPower);

    std::vector<Section> _rows;
};
