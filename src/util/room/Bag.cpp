/*
 * Counts the used and available slots of each bag tab and finds out which mails can be collected.
 * A tab number selects a list of item types, and the goods of those types are the slots in use.
 * For mails, one MailFitting starts from these counts and books rewards on top, mail after mail,
 * so what an earlier mail takes is gone for the later ones. The bag itself stays unchanged.
 */
#include "util/room/Bag.h"

#include "core/player/PlayerBag.h"
#include "core/player/SocialRecords.h"
#include "features/shops/BonemarketManager.h"
#include "settings/EquipmentSettings.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "tables/room/ItemTables.h"
#include "tables/social/RedPacketTables.h"
#include "util/goods/Items.h"

#include <algorithm>

namespace {

bool Contains(const Ints& types, int type) { return std::find(types.begin(), types.end(), type) != types.end(); }

/// The slots of one tab while rewards are laid into it.
struct Slots {
    explicit Slots(PackType type)
        : used(Util::GetPackCurNum(static_cast<int>(type)))
        , all(Util::GetPackGridNum(static_cast<int>(type)))
    {
    }
    bool Take(int count)
    {
        // The count stays booked even when the answer is no: with 9 of 10 slots used, Take(2)
        // gives false and leaves 11 in use.
        used += count;
        return used <= all;
    }

    int used;
    int all;
};

/// Lays the rewards of one mail after the other into the bag.
class MailFitting {
public:
    bool Fits(const PlayerSocial::MailData& mail)
    {
        bool fits = true;
        for (const auto& reward : mail.mailRewards) {
            const auto item = TableItem::Instance()[static_cast<uint32_t>(reward.itemID)];
            if (!item) {
                continue;
            }
            if (item->itemtype == GameDefines::DataEquipType) {
                if (!_equipment.Take(reward.count)) {
                    return false;
                }
            } else if (item->itemtype == GameDefines::GemItemType) {
                // Take stands before "&& fits" so that it runs, and books its slot, even after an
                // earlier reward was refused.
                fits = _stones.Take(NewStack(reward.itemID)) && fits;
            } else if (Contains(_materialTypes, item->itemtype)) {
                fits = FitsMaterial(reward.itemID, reward.count) && fits;
            }
        }
        return fits;
    }
    bool TooManyBones() const { return _tooManyBones; }

private:
    static int NewStack(int itemId) { return Util::GetGoodCountByItemId(itemId) == 0 ? 1 : 0; }

    bool FitsMaterial(int itemId, int count)
    {
        if (!_materials.Take(NewStack(itemId))) {
            return false;
        }
        if (itemId != GameDefines::BoneId) {
            return true;
        }
        const auto limit
            = TableBoneBuild::Instance().GetDataByTypeAndLevel(1, BonemarketManager::Instance().boneOwnLimitLevel);
        // Owning exactly the limit is allowed: with a limit of 100 and 90 owned, 10 more pass and
        // 11 don't. Without a table row there is no limit.
        const bool tooMany
            = limit && limit->boneMaxTotal() < static_cast<float>(Util::GetGoodCountByItemId(itemId) + count);
        _tooManyBones = _tooManyBones || tooMany;
        return !tooMany;
    }

    Slots _equipment { PackType::Equipment };
    Slots _stones { PackType::Stone };
    Slots _materials { PackType::Material };
    Ints _materialTypes = Util::GetItemTypesByPackType(static_cast<int>(PackType::Material));
    bool _tooManyBones = false;
};

}

namespace Util {

Ints GetItemTypesByPackType(int packType)
{
    const IntLists types = GameDefines::PackTypeSetting();
    // Tabs count from 1, the list from 0. Numbers below 1 end up at the first tab, those past the
    // end get an empty list.
    const auto place = static_cast<size_t>(std::max(packType - 1, 0));
    return place < types.size() ? types[place] : Ints();
}

int GetPackCurNum(int type)
{
    const Ints types = GetItemTypesByPackType(type);
    const auto& goods = PlayerBag::Instance().goodList;
    return static_cast<int>(
        std::count_if(goods.begin(), goods.end(), [&](const auto& good) { return Contains(types, good->type()); }));
}

int GetPackGridNum(int type)
{
    const PlayerBag& player = PlayerBag::Instance();
    switch (static_cast<PackType>(type)) {
    case PackType::Equipment:
        return player.OwnEquipmentGrid;
    case PackType::Stone:
        return player.OwnStoneGrid;
    case PackType::Consumption:
        return player.OwnConsumptionGrid;
    case PackType::Material:
        return player.OwnMaterialGrid;
    }
    // An unknown tab has no slots, so GetPackFullState calls it full.
    return 0;
}

bool GetPackFullState(int packType) { return GetPackCurNum(packType) >= GetPackGridNum(packType); }
// True means room here, while GetPackFullState says true for a full tab.
bool GetPackEquipFullState(int needGridCount) { return Slots(PackType::Equipment).Take(needGridCount); }

std::vector<int> IsCanGetMailRewards(const std::vector<Ptr<PlayerSocial::MailData>>& mailList, bool& isTipsBone)
{
    std::vector<int> ids;
    MailFitting bag;
    for (const auto& mail : mailList) {
        if (bag.Fits(*mail)) {
            ids.push_back(mail->mailID);
        }
    }
    isTipsBone = bag.TooManyBones();
    return ids;
}

}
