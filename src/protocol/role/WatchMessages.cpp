/*
 * Turns a player's profile reply into a display object and shows it, and hands a guild war
 * opponent to the caller. For a profile, Apply turns away a reply without a player, lets three
 * readers fill one PlayerDisplayInfo, and then lets showType choose between opening a screen and
 * sending an event. The readers fetch values by field name, so the names in the field lists and in
 * the readers must agree. The opponent takes another way: no screen or event, the filled model is
 * put into the action result.
 */
#include "families/WatchMessages.h"
#include "core/events/Player.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PropRecords.h"
#include "core/player/RankRecords.h"
#include "features/BeastInfo.h"
#include "features/collections/badges/Badge.h"
#include "features/guild/GuildWarManager.h"
#include "features/social/Event_SimpleInfomation.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "settings/DisplayDefines.h"
#include "tables/collections/BadgeTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "util/room/FormationJson.h"
#include "util/text/ServerText.h"

namespace {

/// Another player's profile. The reply says whether it is shown whole or as a small card. Pushed, it tells the player
/// of a new favourite of his own.
struct Action2082 final : Message<Action2082, 2082> {
    // The request spells it show_type, the reply showType; Apply follows the one in the reply.
    static constexpr Field Request[] = { { "role_id", Int32 }, { "role_name", String }, { "show_type", Int32 } };

    // The record layouts from here on belong to Children_1 to Children_7 in this order: Season,
    // Clothes, Prop, Held, Beast, Worn, OwnedBadge. The readers ask for the lists by those
    // numbers, so a renumbered list must be changed in both places.
    static constexpr Field Season[] = { { "season_id", Int32 }, { "score", Int32 }, { "grade", Int32 } };
    static constexpr Field Clothes[] = { { "clothesId", Int32 } };
    static constexpr Field Prop[] = { { "propId", Int32 }, { "propLevel", Int32 }, { "propStar", Int32 } };
    static constexpr Field Held[] = { { "treasureId", Int32 }, { "treasureLevel", Int32 }, { "treasureStar", Int32 } };
    static constexpr Field Beast[] = { { "beastId", Int32 }, { "beastLevel", Int32 }, { "beastStar", Int32 },
        { "beastStatus", Int32 }, { "beastSubId", Int32 } };
    static constexpr Field Worn[] = { { "badgeWornStr", String } };
    static constexpr Field OwnedBadge[]
        = { { "badgeKey", Int32 }, { "badgeTableId", Int32 }, { "badgeLevel", Int32 }, { "badgeStar", Int32 } };
    static constexpr Field Reply[] = { { "role_id", Int32 }, { "role_name", String }, { "role_icon", String },
        { "role_exp", Int64 }, { "role_level", Int32 }, { "role_favorite_animal_id", Int32 },
        { "role_grade_id", Int32 }, { "role_score_normal", Int32 }, { "role_score_best", Int32 },
        { "role_top_rank", Int32 }, { "role_formation", String }, { "role_head_frame_id", Int32 },
        { "role_sex", Int32 }, { "role_popularity", Int32 }, { "role_sum_lose", Int32 }, { "role_sum_win", Int32 },
        { "role_max_win_streak", Int32 }, { "role_cur_win_streak", Int32 }, { "role_guild_name", String },
        { "role_guild_id", Int32 }, { "role_guild_content", String }, { "role_guild_icon", Int32 },
        { "role_guild_level", Int32 }, { "role_guild_count", Int32 }, { "vipExp", Int32 }, { "vipLevel", Int32 },
        { "talentStage", Int32 }, { "talentStep", Int32 }, { "showType", Int32 }, { "Children_1", List, Season },
        { "wearClothesId", Int32 }, { "wearTitleId", Int32 }, { "Children_2", List, Clothes },
        { "curSectionName", String }, { "curServerName", String }, { "bookCommonRatio", Float },
        { "bookSuperRatio", Float }, { "Children_3", List, Prop }, { "treasureSkillStr", String },
        { "Children_4", List, Held }, { "Children_5", List, Beast }, { "Children_6", List, Worn },
        { "Children_7", List, OwnedBadge } };

    void Apply(const ActionResult& reply) override
    {
        // Id 0 names no player. Leaving here keeps the stored favourite untouched and shows
        // nothing.
        if (reply.Get<int>("role_id") == 0) {
            return;
        }
        // Done before showType is looked at, so a reply that asks for neither view still updates
        // the player's own favourite.
        if (reply.Get<int>("role_id") == PlayerProfile::Instance().ID) {
            PlayerProfile::Instance().FavoriteAnimalID = reply.Get<int>("role_favorite_animal_id");
        }
        // One object passes through the three readers and is then shared with whichever view is
        // chosen. With a showType other than the two below it is dropped unshown.
        const auto info = MakePtr<PlayerDisplayInfo>();
        ReadPerson(reply, *info);
        ReadCollections(reply, *info);
        ReadBadges(reply, *info);

        const auto showType = static_cast<PlayerInformationShowType>(reply.Get<int>("showType"));
        if (showType == PlayerInformationShowType::FullShow) {
            auto param = MakePtr<OpenPlayerInfoParam>();
            param->info = info;
            OpenScreen(UIID_PlayerInformation, param);
        } else if (showType == PlayerInformationShowType::SimpleShow) {
            auto card = MakePtr<Event_SimpleInfomation>();
            card->info = info;
            SendEvent(EID_SimpleInfomation, card);
        }
    }

private:
    using Info = PlayerDisplayInfo;

    static void ReadPerson(const ActionResult& reply, Info& info)
    {
        // Pairs a reply name with a pointer to the int member that takes its value. A further int
        // needs a row here and a field in Reply. Other types don't fit this table, so role_exp, a
        // 64-bit number, is read on its own below.
        static constexpr std::pair<std::string_view, int Info::*> kNumbers[] = { { "role_id", &Info::role_id },
            { "role_level", &Info::role_level }, { "role_favorite_animal_id", &Info::favorite_animal_id },
            { "role_grade_id", &Info::grade_id }, { "role_score_normal", &Info::score_normal },
            { "role_score_best", &Info::score_best }, { "role_top_rank", &Info::top_rank },
            { "role_head_frame_id", &Info::head_frame_id }, { "role_sex", &Info::role_sex },
            { "role_popularity", &Info::popularity }, { "role_sum_lose", &Info::sum_lose },
            { "role_sum_win", &Info::sum_win }, { "role_max_win_streak", &Info::winStreak_max },
            { "role_cur_win_streak", &Info::winStreak_cur }, { "role_guild_id", &Info::guildId },
            { "role_guild_icon", &Info::guildIcon }, { "role_guild_level", &Info::guildLevel },
            { "role_guild_count", &Info::guildMember }, { "vipExp", &Info::vipExp }, { "vipLevel", &Info::vipLevel },
            { "talentStage", &Info::talentStage }, { "talentStep", &Info::talentStep },
            { "wearClothesId", &Info::wearClothesId }, { "wearTitleId", &Info::wearTitleId } };
        static constexpr std::pair<std::string_view, std::string Info::*> kTexts[]
            = { { "role_name", &Info::role_name }, { "role_icon", &Info::role_icon },
                  { "role_guild_name", &Info::role_guild_name }, { "role_guild_content", &Info::guildContent },
                  { "curSectionName", &Info::curSectionName }, { "curServerName", &Info::curServerName } };
        // The row for "vipLevel" shows the way: with 7 in the reply, the pointer to member makes
        // this info.vipLevel = 7.
        for (const auto& [name, field] : kNumbers) {
            info.*field = reply.Get<int>(name);
        }
        for (const auto& [name, field] : kTexts) {
            info.*field = reply.Get<std::string>(name);
        }
        info.role_exp = reply.Get<int64_t>("role_exp");
        // An empty text isn't parsed; formationData then keeps the value it was created with.
        if (const auto formation = reply.Get<std::string>("role_formation"); !formation.empty()) {
            info.formationData = Util::GetJosnToFormationData(formation);
        }
        for (const ActionResult& season : reply.GetList("Children_1")) {
            // The three values are given by position, so their order must match the members of
            // SeasonData.
            info.role_seasons.push_back(MakePtr<PlayerScores::SeasonData>(PlayerScores::SeasonData {
                season.Get<int>("season_id"), season.Get<int>("score"), season.Get<int>("grade") }));
        }
    }

    static void ReadCollections(const ActionResult& reply, Info& info)
    {
        // Makes a percentage with one decimal by way of text: 0.4567 becomes 45.67, then "45.7",
        // then the number 45.7. If the text can't be read back, the result is 0.
        const auto percent
            = [&](std::string_view name) { return NumberOr(Format("{0:F1}", reply.Get<float>(name) * 100), 0.f); };
        info.bookCommonRatio = percent("bookCommonRatio");
        info.bookSuperRatio = percent("bookSuperRatio");
        info.treasureSkillDic = ServerText::Pairs(reply.Get<std::string>("treasureSkillStr"));
        for (const ActionResult& clothes : reply.GetList("Children_2")) {
            info.clothesList.push_back(clothes.Get<int>("clothesId"));
        }
        for (const ActionResult& prop : reply.GetList("Children_3")) {
            // Named initializers must follow the order in which the struct declares its members,
            // so stars stands before level although the reply lists propLevel first.
            info.propList.push_back(MakePtr<PropInfo>(PropInfo { .propId = prop.Get<int>("propId"),
                .stars = prop.Get<int>("propStar"),
                .level = prop.Get<int>("propLevel") }));
        }
        for (const ActionResult& held : reply.GetList("Children_4")) {
            // Treasure also has starProgress and count, which this reply doesn't bring; they keep
            // their defaults.
            info.treasureList.push_back(MakePtr<Treasure>(Treasure { .typeID = held.Get<int>("treasureId"),
                .level = held.Get<int>("treasureLevel"),
                .star = held.Get<int>("treasureStar") }));
        }
        for (const ActionResult& beast : reply.GetList("Children_5")) {
            info.beastList.push_back(MakePtr<BeastInfo>(BeastInfo { .typeId = beast.Get<int>("beastId"),
                .level = beast.Get<int>("beastLevel"),
                .star = beast.Get<int>("beastStar"),
                .battleStatus = beast.Get<int>("beastStatus"),
                .battleSubId = beast.Get<int>("beastSubId") }));
        }
    }

    static void ReadBadges(const ActionResult& reply, Info& info)
    {
        for (const ActionResult& worn : reply.GetList("Children_6")) {
            const auto parts = Text::Split(worn.Get<std::string>("badgeWornStr"), ";"); // "animal;key,key"
            // "3;10,11" gives animal 3 the keys 10 and 11. An entry without a second part, or
            // whose first part isn't a number, is skipped; the count is checked first because
            // parts[1] is read below.
            if (const auto animal = parts.size() > 1 ? ParseNumber<int>(parts[0]) : std::nullopt) {
                // Keys are appended, so two entries for the same animal add up instead of the
                // later one replacing the earlier.
                std::ranges::copy(ServerText::Numbers(parts[1]), std::back_inserter(info.WornBadges[*animal]));
            }
        }
        for (const ActionResult& badge : reply.GetList("Children_7")) {
            const int key = badge.Get<int>("badgeKey"), tableId = badge.Get<int>("badgeTableId");
            // A badge without a table row is left out. The worn keys above aren't checked this
            // way, so WornBadges can hold a key that has no entry in Badges.
            if (TableBadgeInfo::Instance()[tableId]) {
                info.Badges.Set(
                    key, MakePtr<Badge>(key, tableId, badge.Get<int>("badgeLevel"), badge.Get<int>("badgeStar")));
            }
        }
    }
};

/// The opponent in a guild war; the caller gets him as a `Model12409`.
struct Action12409 final : Message<Action12409, 12409> {
    static constexpr Field Request[] = { { "userId", Int32 } };
    static constexpr Field Reply[] = { { "role_province", String }, { "role_score_normal", Int32 },
        { "role_icon", String }, { "role_head_frame_id", Int32 }, { "role_top_rank", Int32 },
        { "role_grade_id", Int32 }, { "role_friend_rank", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        // The model goes into the member actionResult, since the parameter is const. The
        // initializers keep to the declaration order of Model12409, which differs from the order
        // of the reply.
        actionResult->SetValue(Model12409 { .role_province = reply.Get<std::string>("role_province"),
            .role_icon = reply.Get<std::string>("role_icon"),
            .role_score_normal = reply.Get<int>("role_score_normal"),
            .role_head_frame_id = reply.Get<int>("role_head_frame_id"),
            .role_top_rank = reply.Get<int>("role_top_rank"),
            .role_grade_id = reply.Get<int>("role_grade_id"),
            .role_friend_rank = reply.Get<int>("role_friend_rank") });
    }
};

}

// Both structs are local to this source file, so this list is their way to the factory.
void AddWatchMessages(ActionFactory& factory) { factory.Add<Action2082, Action12409>(); }
