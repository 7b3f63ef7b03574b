/*
 * Reads the player's guild out of PlayerGuild and gives plain defaults when there is none. Much of
 * it rests on Get, which hands out a temporary empty record in that case, so changes to that
 * record are lost. GetOrMake is the way to keep one, and SendSettings passes edited settings to
 * the server.
 */
#include "features/guild/club/MyGuild.h"

#include "core/player/PlayerGuild.h"
#include "net/requests/GuildRequests.h"
#include "tables/guild/GuildTables.h"
#include "util/text/FixedText.h"

bool MyGuild::Exists()
{
    const auto& guild = PlayerGuild::Instance().myGuildData;
    // A record made by GetOrMake can be there before the id is known, so the id decides.
    return guild && guild->id > 0;
}

Ptr<PlayerGuild::GuildData> MyGuild::Get()
{
    const auto& guild = PlayerGuild::Instance().myGuildData;
    return guild ? guild : MakePtr<PlayerGuild::GuildData>();
}

Ptr<PlayerGuild::GuildData> MyGuild::GetOrMake() { return PlayerGuild::Instance().myGuildData = Get(); }

int MyGuild::Level() { return Get()->level; }

int MyGuild::Rank()
{
    for (const auto& [place, guild] : PlayerGuild::Instance().guildRankDic) {
        if (guild->id == Id()) {
            // The place returned is the record's own index, not the key of the dictionary.
            return guild->index;
        }
    }
    return 0;
}

int MyGuild::Capacity()
{
    const auto row = TableGuildLevel::Instance().GetData(static_cast<uint32_t>(Level()));
    return row ? row->maxMemberTotal() : 0;
}

Ptr<PlayerGuild::GuildMemberData> MyGuild::Member(int userId)
{
    const auto guild = Get();
    const auto found = std::ranges::find(guild->members, userId, [](const auto& member) { return member->UserID; });
    return found == guild->members.end() ? nullptr : *found;
}

std::string MyGuild::Title(int position)
{
    const auto guild = Get();
    const auto& titles = guild->positionNameList;
    // Positions start at 1, so position 4 reads element 3.
    return position >= 1 && position <= std::ssize(titles) ? Util::FixedText(titles[static_cast<size_t>(position - 1)])
                                                           : "";
}

int MyGuild::Right(int32_t DataGuildPosionPower::* column)
{
    const auto rights = Get()->GetMyPowerData();
    // The caller picks the column through a member pointer; without rights it reads as 0.
    return rights ? (*rights).*column : 0;
}

std::string MyGuild::MedalIcon(int medalId)
{
    const auto medal = TableGuildMedal::Instance().GetData(static_cast<uint32_t>(medalId));
    return medal ? medal->icon : "icon-guild";
}

Ptr<PlayerGuild::GuildGiveData> MyGuild::RecordOf(const std::vector<Ptr<PlayerGuild::GuildGiveData>>& list, int userId)
{
    const auto found = std::ranges::find(list, userId, [](const auto& record) { return record->userid; });
    return found == list.end() ? nullptr : *found;
}

void MyGuild::SendSettings(const PlayerGuild::GuildData& changed)
{
    // Each field goes out, changed or not, so one left at its default would be sent as the new
    // value.
    NetManager::RequestChangeGuildInfo(changed.id, changed.name, changed.medalID, changed.notice, changed.minApplyGrade,
        changed.AutoApproveApply, Text::Join(changed.positionNameList, ","));
}
