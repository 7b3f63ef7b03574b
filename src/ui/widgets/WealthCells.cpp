/*
 * Answers, for a cell of the currency bar, what its node is called, which refresh writes it and
 * how its text is made. All of it sits in one constant table indexed by the cell's number. The
 * texts are functions rather than values, so every call reads the player's model afresh and
 * nothing here needs updating when an amount changes.
 */
#include "ui/widgets/WealthCells.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerWallet.h"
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
// The refreshes are bits, 1 and 2, so a cell with 3 belongs to both. Joining them yields an
// integer, hence the cast back.
constexpr auto kBoth = static_cast<WealthCells::Refresh>(kMain | kGoods);

/// A field or a function without arguments of the player's model.
template <class Part, class Member> auto Ask(Member Part::* member) { return std::invoke(member, Part::Instance()); }
// The member is a template argument, so each use becomes a function of its own without parameters,
// which is what the table's function pointer needs. A lambda with a capture wouldn't fit there.
template <auto Member> std::string Short() { return Util::PetMoneyConvert(Ask(Member)); }
template <auto Member> std::string Plain() { return ToText(Ask(Member)); }
// Counts an item by its id instead of reading a member of the model. The id is a template argument
// for the same reason as above.
template <int Item> std::string ShortItems() { return Util::PetMoneyConvert(Util::GetGoodCountByItemId(Item)); }
template <int Item> std::string PlainItems() { return ToText(Util::GetGoodCountByItemId(Item)); }

// The upper bound follows from the player's level, so the text can change though vitCount doesn't.
// With a bound of 120, "119/120" is white, while "120/120" and anything above take the red style.
std::string Vit()
{
    const int most = Util::GetVitMaxCount(PlayerLevel::Instance().Level);
    const std::string text = Format("{0}/{1}", PlayerHome::Instance().vitCount, most);
    return PlayerHome::Instance().vitCount < most ? Util::GetWhiteStr(text) : Util::GetRedSpecailStr(text);
}

/// Empty while the market's limit isn't known.
std::string Bones()
{
    constexpr int kStore = 1; // a building of the market
    // The row for the current limit level holds the total that may be owned. It is looked up on
    // each call, so a raised level shows at the next refresh.
    const auto store
        = TableBoneBuild::Instance().GetDataByTypeAndLevel(kStore, BonemarketManager::Instance().boneOwnLimitLevel);
    return store ? Format("{0}/{1}", Util::GetGoodCountByItemId(GameDefines::BoneId), store->boneMaxTotal())
                 : std::string();
}

// The bound is a fixed setting, unlike those of Vit and Bones.
std::string CityWarTickets()
{
    return Format("{0}/{1}", GVGManager::Instance().battleCoins, GameDefines::GVGBattleMaxCount);
}

// These counts lie inside a part of a model, where a single member pointer can't reach, so they
// have functions of their own.
std::string HuntTickets() { return ToText(PlayerEvents::Instance().WeaponXunBao.Tickets); }
std::string Tokens() { return ToText(UserTokenManager::Instance().Token.Count); }

// The rows must stand in the order of WealthCell, because Get uses the enumerator as the index:
// Bone is 8 and finds "8SP_Bone". The number in a name repeats the row's index, which helps when
// checking the order. The names are looked up in the layout and needn't match the enumerators, as
// "21SP_fan_1" for SummonSSR shows. A row with kNone belongs to neither refresh, though its text
// can still be asked for.
constexpr WealthCells::Cell kCells[] = {
    { "0SP_TokenCoin", kNone, Tokens },
    { "1SP_Medal", kMain, Short<&PlayerWallet::Medal> },
    { "2SP_Candy", kMain, Short<&PlayerWallet::Lolipop> },
    { "3SP_Seed", kMain, Plain<&PlayerWallet::Seed> },
    { "4SP_Guildb", kMain, Short<&PlayerWallet::GuildMedalCounts> },
    { "5SP_Banana", kMain, Short<&PlayerWallet::Money> },
    { "6SP_Diamond", kMain, Plain<&PlayerWallet::RmbDiamond> },
    { "7SP_Tower", kMain, Short<&PlayerWallet::TrialTowerCoin> },
    { "8SP_Bone", kBoth, Bones },
    { "9SP_LevelStone", kBoth, ShortItems<GameDefines::BreakStoneId> },
    { "10SP_Strong", kMain, Short<&PlayerBag::StrongStone> },
    { "11SP_Wash", kMain, Short<&PlayerBag::WashStone> },
    { "12SP_Power", kMain, Vit },
    { "13SP_MagicCoin", kMain, Short<&PlayerWallet::MagicCoin> },
    { "14SP_SoulStone", kBoth, ShortItems<GameDefines::SoulItemId> },
    { "15SP_GoldCur", kBoth, ShortItems<GameDefines::GoldCurId> },
    { "16SP_HeroTicket", kBoth, PlainItems<GameDefines::HeroCallItemId> },
    { "17SP_HoodLecoin", kMain, Short<&PlayerWallet::HoodleCoin> },
    { "18SP_MoFaYuanShi", kMain, Short<&PlayerWallet::LuckyCoin1> },
    { "19SP_ZiJingShi", kMain, Short<&PlayerWallet::LuckyCoin2> },
    { "20SP_LanJingShi", kMain, Short<&PlayerWallet::LuckyCoin3> },
    { "21SP_fan_1", kMain, Short<&PlayerBag::SummonSSRCoin> },
    { "22SP_fan_2", kMain, Short<&PlayerBag::SummonXRCoin> },
    { "23SP_XunBaoTickets", kNone, HuntTickets },
    { "24SP_Wish", kBoth, Plain<&PlayerBag::CatCoin> },
    { "25SP_Operation", kGoods, PlainItems<81141> },
    { "26SP_LeadWeapon", kGoods, PlainItems<81139> },
    { "27SP_GVGPoint", kNone, CityWarTickets },
    { "28SP_Dice", kMain, Short<&PlayerBag::DiceCoin> },
    { "29SP_GoldenCat", kMain, Short<&PlayerBag::GoldCatCoin> },
    { "30SP_SilverCat", kMain, Short<&PlayerBag::SilverCatCoin> },
    { "31SP_CopperCat", kMain, Short<&PlayerBag::CopperCatCoin> },
    { "32SP_GVGGold", kMain, Short<&PlayerWallet::GVGGold> },
    { "33SP_GVGCristal", kGoods, PlainItems<81144> },
    { "34SP_GVGDreamStar", kGoods, PlainItems<81145> },
    { "35SP_DiaoYuShao", kMain, Short<&PlayerWallet::ExchangeBox> },
    { "36SP_AchievementPoint", kMain, Short<&PlayerWallet::AchieveCoin> },
    { "37SP_BeastPurple", kBoth, PlainItems<81151> },
    { "38SP_BeastGold", kBoth, PlainItems<81152> },
    { "39SP_RunnesMoon", kBoth, Plain<&PlayerWallet::BadgeMoonCoins> },
    { "40SP_RunneSun", kBoth, Plain<&PlayerWallet::BadgeSunCoins> },
    { "41SP_RunneStar", kGoods, Plain<&PlayerWallet::BadgeStarCoins> },
    { "42SP_Festival_1", kGoods, PlainItems<80058> },
    { "43SP_Festival_2", kGoods, PlainItems<80059> },
    { "44SP_Festival_3", kGoods, PlainItems<80060> },
    { "45SP_Festival_4", kGoods, PlainItems<80061> },
    { "46SP_Grade", kMain, Plain<&PlayerWallet::GradeCoins> },
    { "47SP_PVPTicket", kGoods, PlainItems<81192> },
    { "48SP_PVPCoin", kGoods, PlainItems<81193> },
    { "49SP_WishStone", kGoods, PlainItems<81194> },
    { "50SP_ShenDuan", kGoods, PlainItems<76001> },
};
// A new cell needs both an enumerator before Count and a row at the same place. This catches a
// missing or surplus row, but not two that are swapped.
static_assert(std::size(kCells) == static_cast<size_t>(WealthCell::Count));

}

// The index isn't checked, so the argument must be a real cell and not Count. The reference stays
// valid for the whole run, since the table is static.
const WealthCells::Cell& WealthCells::Get(WealthCell cell) { return kCells[static_cast<size_t>(cell)]; }
