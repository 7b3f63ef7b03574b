#pragma once

#include "base/Dict.h"
#include "core/player/GoodData.h"
#include "screens/room/UnitPage.h"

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
    /// What is worn for a part, and the worn piece of a uid; either may be nothing.
    Ptr<GoodData> GetSelectEquipData(int part) const;
    Ptr<GoodData> GetSelectDataByUid(int uid) const;
    /// Of a slot, counted from 0.
    int PartOf(int slot) const;

    /// For another unit: locks that were never sent are forgotten, and a wash is paid with coins.
    void OnOpenEquip();
    void OnTotalItemClick(int part);
    /// By one level. False when the player can't.
    bool OnEvolvementStrongClick(const Ptr<GoodData>& piece);
    /// `onEnded` follows an answer and a refusal alike. False when nothing was sent.
    bool SendStrengthen(int uid, Action action, std::string detail, Callback<> onEnded = {});
    void OnEquipBreakClick(const Ptr<GoodData>& piece);
    /// The server learns of the piece's locks with the next change of what is worn.
    void RecordLockInfo(const GoodData& piece);
    /// From the slots to the frame that works on `piece`; without a piece, back.
    void EquipUIExchange(const Ptr<GoodData>& piece = nullptr);
    /// Lets the player tick the spare copies for a break. It asks nothing of the server, which picks them itself.
    void ShowEquipBreakUI(const Ptr<GoodData>& piece);
    /// The last change of what is worn has taken off a piece with gems.
    bool IsShowTipsChangeGem() const;
    /// Moves the gems of what that change took off into what came in its place.
    void CheckChangeEquipGem();

    void Refresh() override;

    bool washesForMoney = true;

private:
    void Initialize() override;
    void OnShow() override;
    void OnOpen() override;
    void EventUpEquipAttr();
    void EventUpEquipRedPoint();
    void RefreshEquipTotal();
    void ShowEquipLeftUI();
    void ShowEquipPower();
    void OnEquipAttrShowClick();
    void ShowEquipItem(const Ptr<GoodData>& piece);
    void ShowEquipList(int part);
    void OnEquipSelectButtonClick(const Ptr<GoodData>& piece);
    void OnOneKeyButtonOffClick();
    void OnOneKeyButtonWearClick();
    void SendEquipUpdate(const std::vector<std::string>& uids);
    void OnOneKeyButtonStrongClick();
    void ShowOneKeyStrongAffirmUI();
    /// Asks for all that is worn, unless nothing of it can rise, which the player is told.
    void CheckOneKeyStrong();
    void EventRefreshEquipBreak(Maybe<EventParam> param);
    void ShowPowerChange(PowerChangeType type, int oldPower);

    Ref<EquipSlots> _slots;
    GoodList _replaceEquipList; // what was worn before the last change
    Dict<int, std::string> _equipLockChangeList; // by uid
    int _oldBreakPower = 0;
};
