#pragma once

#include "core/player/GoodData.h"
#include "screens/room/UnitPage.h"

#include <map>

class EquipSlots;
enum class PowerChangeType : int;

/// What the chosen unit wears: its four slots, or the frame in which one piece is worked on. Nothing changes here
/// before the server has agreed.
class EquipmentPage final : public UnitPage {
public:
    /// What action 2305 is asked for.
    enum Action { Wash = 1, KeepWash, Strengthen, DropWash, StrengthenTo, StrengthenAll = 7 };

    /// A free or a better piece is there for a part.
    static bool CheckEquipWearRedPoint(int part, const GoodList& wearList);
    static bool CheckEquipStrongRedPoint(const Ptr<GoodData>& equip);

    using UnitPage::Room;
    bool ForAnimal() const;
    GoodList Worn() const;
    /// Of a slot, counted from 0.
    int PartOf(int slot) const;

    void OnTotalItemClick(int part);
    /// By one level, when the player can.
    void OnEvolvementStrongClick(const Ptr<GoodData>& piece);
    /// `onEnded` follows an answer and a refusal alike. False when nothing was sent.
    bool SendStrengthen(int uid, Action action, std::string detail, Callback<> onEnded = {});
    void OnEquipBreakClick(const Ptr<GoodData>& piece);
    /// The server learns of the piece's locks with the next change of what is worn.
    void RecordLockInfo(const GoodData& piece);
    void ShowTotal();

    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    void OnHide() override;
    void ShowEquipLeftUI();
    int EquipPower() const;
    void ShowTotalAttributes();
    void ShowEquipItem(const Ptr<GoodData>& piece);
    void ShowEquipList(int part);
    void OnOneKeyButtonWearClick();
    void SendEquipUpdate(const std::vector<std::string>& uids);
    void OnOneKeyButtonStrongClick();
    void CheckOneKeyStrong();
    void EventRefreshEquipBreak(Maybe<EventParam> param);
    void ShowPowerChange(PowerChangeType type, int oldPower);

    Ref<EquipSlots> _slots;
    std::map<int, std::string> _equipLockChangeList; // by uid
    int _oldBreakPower = 0;
};
