/*
 * Decides whether a message of the player goes on to the world chat. SendWorldTalk checks the
 * level first, then the chat mode and message type, then the blocked words. True tells the caller
 * that the message is dealt with, false that it still has to be sent. On a blocked word the chat
 * entry is built here from the player's own profile and handed to PlayerSocial.
 */
#include "features/NormalTalkAttribute.h"

#include "core/player/PlayerEnums.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/TalkRecords.h"
#include "features/social/ChatManager.h"
#include "settings/GameDefines.h"
#include "settings/PlayerSettings.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/Random.h"
#include "util/Time.h"
#include "util/text/Language.h"

#include <algorithm>

namespace {

/// In any order, with anything between them.
bool HasLettersOf(const std::u32string& content, std::string_view word)
{
    // Repeats aren't counted, so "aab" is found in "cab". An empty word would match every message,
    // since all_of is true for an empty range; hence the check.
    const std::u32string letters = Text::ToCodePoints(word);
    return !letters.empty() && std::all_of(letters.begin(), letters.end(), [&](char32_t letter) {
        return content.find(letter) != std::u32string::npos;
    });
}

}

bool NormalTalkAttribute::CanTalk() { return PlayerLevel::Instance().Level >= GameDefines::canWorldTalkLevel; }

bool NormalTalkAttribute::SendWorldTalk(
    std::string_view content, std::string_view key, int type, std::string_view talk_bg_icon, bool isSystem)
{
    constexpr int kTooLow = 20546;
    if (!CanTalk()) {
        FloatWord::text(Format(Util::GetLanguageStr(kTooLow), GameDefines::canWorldTalkLevel));
        return true;
    }
    // Messages outside the world channel or of another type skip the word list.
    if (TalkGroup::isGuildTalkMode != WorldTalkGroupType::Wolrd
        || type != static_cast<int>(WorldTalkType::NormalTalk_self)) {
        return false;
    }
    const auto& words = GameDefines::TalkBlackList;
    // Converted once for all words, and to code points so that a letter of several bytes is
    // compared whole.
    const std::u32string letters = Text::ToCodePoints(content);
    if (std::none_of(words.begin(), words.end(), [&](const auto& word) { return HasLettersOf(letters, word); })) {
        return false;
    }
    PlayerProfile& player = PlayerProfile::Instance();
    auto talk = MakePtr<WorldTalkInfo>();
    talk->content = content;
    talk->type = WorldTalkType::NormalTalk_self;
    talk->replayKey = key;
    talk->roleName = player.Name;
    talk->timeData = Util::GetCurrentDateTime().Ticks();
    talk->talkID = Util::RandomRange(1010101, 510101010);
    talk->roleID = player.ID;
    talk->headID = player.Headframe_ID();
    talk->isSystem = isSystem;
    talk->talkBgIcon = talk_bg_icon;
    talk->speakerSex = player.Sex;
    talk->BlockId = GameDefines::BlockId;
    PlayerSocial::Instance().GetNewWorldTalk({ talk });
    ChatManager::Instance().ShowUnsent(content);
    return true;
}

void NormalTalkAttribute::RefreshTalkLabel(Node& talkGameObject)
{
    UIHelp::UpdateSpriteColor(talkGameObject, "Sprite/bg", Color());
}
