#include "ui/widgets/WealthCells.h"

#include "core/player/PlayerData.h"
#include "features/events/UserTokenManager.h"
#include "features/guild/GVGManager.h"
#include "features/shops/BonemarketManager.h"
#include "settings/ItemSettings.h"
#include "settings/ModeSettings.h"
#include "settings/UnitSettings.h"
#include "tables/social/RedPacketTables.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/text/TextTools.h"

namespace {

using WealthCells::kGoods;
using WealthCells::kMain;
using WealthCells::kNone;
constexpr auto kBoth = static_cast<WealthCells::Refresh>(kMain | kGoods);

template <auto Field> std::string Short() { return Util::PetMoneyConvert(PlayerData::Instance().*Field); }
template <auto Field> std::string Plain() { return ToText(PlayerData::Instance().*Field); }
template <auto Function> std::string ShortOf() { return Util::PetMoneyConvert((PlayerData::Instance().*Function)()); }
template <auto Function> std::string PlainOf() { return ToText((PlayerData::Instance().*Function)()); }
template <int Item> std::string ShortItems() { return Util::PetMoneyConvert(Util::GetGoodCountByItemId(Item)); }
template <int Item> std::string PlainItems() { return ToText(Util::GetGoodCountByItemId(Item)); }

std::string Vit()
{
    const PlayerData& player = PlayerData::Instance();
    const int most = Util::GetVitMaxCount(player.Level);
    const std::string text = Format("{0}/{1}", player.vitCount, most);
    return player.vitCount < most ? Util::GetWhiteStr(text) : "[2C9C92]" + text + "[-]";
}

/// Empty while the market's limit isn't known.
std::string Bones()
{
    constexpr int kStore = 1; // a building of the market
    const auto store
        = TableBoneBuild::Instance().GetDataByTypeAndLevel(kStore, BonemarketManager::Instance().boneOwnLimitLevel);
    return store ? Format("{0}/{1}", Util::GetGoodCountByItemId(GameDefines::BoneId), store->boneMaxTotal())
                 : std::string();
}

std::string CityWarTickets()
{
    return Format("{0}/{1}", GVGManager::Instance().battleCoins, GameDefines::GVGBattleMaxCount);
}

std::string HuntTickets() { return ToText(PlayerData::Instance().WeaponXunBao.Tickets); }
std::string Tokens() { return ToText(UserTokenManager::Instance().Token.Count); }

using P = PlayerData;
constexpr WealthCells::Cell kCells[] = {
    { "0SP_TokenCoin", kNone, Tokens },
    { "1SP_Medal", kMain, Short<&P::Medal> },
    { "2SP_Candy", kMain, Short<&P::Lolipop> },
    { "3SP_Seed", kMain, Plain<&P::Seed> },
    { "4SP_Guildb", kMain, Short<&P::GuildMedalCounts> },
    { "5SP_Banana", kMain, Short<&P::Money> },
    { "6SP_Diamond", kMain, Plain<&P::RmbDiamond> },
    { "7SP_Tower", kMain, Short<&P::TrialTowerCoin> },
    { "8SP_Bone", kBoth, Bones },
    { "9SP_LevelStone", kBoth, ShortItems<GameDefines::BreakStoneId> },
    { "10SP_Strong", kMain, ShortOf<&P::StrongStone> },
    { "11SP_Wash", kMain, ShortOf<&P::WashStone> },
    { "12SP_Power", kMain, Vit },
    { "13SP_MagicCoin", kMain, Short<&P::MagicCoin> },
    { "14SP_SoulStone", kBoth, ShortItems<GameDefines::SoulItemId> },
    { "15SP_GoldCur", kBoth, ShortItems<GameDefines::GoldCurId> },
    { "16SP_HeroTicket", kBoth, PlainItems<GameDefines::HeroCallItemId> },
    { "17SP_HoodLecoin", kMain, Short<&P::HoodleCoin> },
    { "18SP_MoFaYuanShi", kMain, Short<&P::LuckyCoin1> },
    { "19SP_ZiJingShi", kMain, Short<&P::LuckyCoin2> },
    { "20SP_LanJingShi", kMain, Short<&P::LuckyCoin3> },
    { "21SP_fan_1", kMain, ShortOf<&P::SummonSSRCoin> },
    { "22SP_fan_2", kMain, ShortOf<&P::SummonXRCoin> },
    { "23SP_XunBaoTickets", kNone, HuntTickets },
    { "24SP_Wish", kBoth, PlainOf<&P::CatCoin> },
    { "25SP_Operation", kGoods, PlainItems<81141> },
    { "26SP_LeadWeapon", kGoods, PlainItems<81139> },
    { "27SP_GVGPoint", kNone, CityWarTickets },
    { "28SP_Dice", kMain, ShortOf<&P::DiceCoin> },
    { "29SP_GoldenCat", kMain, ShortOf<&P::GoldCatCoin> },
    { "30SP_SilverCat", kMain, ShortOf<&P::SilverCatCoin> },
    { "31SP_CopperCat", kMain, ShortOf<&P::CopperCatCoin> },
    { "32SP_GVGGold", kMain, Short<&P::GVGGold> },
    { "33SP_GVGCristal", kGoods, PlainItems<81144> },
    { "34SP_GVGDreamStar", kGoods, PlainItems<81145> },
    { "35SP_DiaoYuShao", kMain, Short<&P::ExchangeBox> },
    { "36SP_AchievementPoint", kMain, Short<&P::AchieveCoin> },
    { "37SP_BeastPurple", kBoth, PlainItems<81151> },
    { "38SP_BeastGold", kBoth, PlainItems<81152> },
    { "39SP_RunnesMoon", kBoth, Plain<&P::BadgeMoonCoins> },
    { "40SP_RunneSun", kBoth, Plain<&P::BadgeSunCoins> },
    { "41SP_RunneStar", kGoods, Plain<&P::BadgeStarCoins> },
    { "42SP_Festival_1", kGoods, PlainItems<80058> },
    { "43SP_Festival_2", kGoods, PlainItems<80059> },
    { "44SP_Festival_3", kGoods, PlainItems<80060> },
    { "45SP_Festival_4", kGoods, PlainItems<80061> },
    { "46SP_Grade", kMain, Plain<&P::GradeCoins> },
    { "47SP_PVPTicket", kGoods, PlainItems<81192> },
    { "48SP_PVPCoin", kGoods, PlainItems<81193> },
    { "49SP_WishStone", kGoods, PlainItems<81194> },
    { "50SP_ShenDuan", kGoods, PlainItems<76001> },
};
static_assert(std::size(kCells) == static_cast<size_t>(WealthCell::Count));

}

const WealthCells::Cell& WealthCells::Get(WealthCell cell) { return kCells[static_cast<size_t>(cell)]; }
