#pragma once

#include "base/Callback.h"

#include <string>
#include <string_view>
#include <vector>

namespace Util {

// --- colour tags of labels; an empty text stays empty

std::string GetWhiteStr(std::string_view text);
std::string GetGreenStr(std::string_view text);
std::string GetBlueStr(std::string_view text);
std::string GetPurpleStr(std::string_view text);
std::string GetOrangeStr(std::string_view text);
std::string GetRedStr(std::string_view text);
std::string GetRedPlusStr(std::string_view text);
std::string GetXXRStr(std::string_view text);
std::string GetXXRPlusStr(std::string_view text);
std::string GetRedSpecailStr(std::string_view text); // warnings
/// For the qualities 1 to 9; any other gives an empty text.
std::string GetColorStrByQuality(int quality, std::string_view text);
/// The plain name in a coloured text.
std::string GetReplaceStr(std::string_view text);

// --- captions

/// How many of a limited good are left; `limits` holds the kind of limit and the most that may be bought.
std::string GetResidueDesStr(int count, const std::vector<int>& limits);
std::string GetCombineStrByInt(int a, int b);
std::string FormatPrice(int number);
std::string GetStaticLengthName(std::string_view name, int length);
template <class... Args> std::string ConcatString(const Args&... args) { return (std::string() + ... + ToText(args)); }

// --- what players type

/// Whether the text had markup of the interface in it. `final_content` is the text without; the player is told.
bool HasBBCode(std::string_view content, std::string& final_content);
/// The width that name limits count: 1 for an ASCII character, 2 for any other and for '?'.
int GetStringByteCounts(std::string_view text);
/// Every name and message passes here on its way to the server. `callback` gets what may be sent, now or later.
void WordsFilter(const std::string& raw, Callback<const std::string&> callback);
bool HasBlockwords(std::string_view raw);
/// Whether the 18 characters are a resident identity number.
bool CentificateRole(std::string_view id);
/// A mobile number; only its beginning is looked at.
bool IsHandset(std::string_view text);
/// 0 for what isn't a number.
int ToInt32(std::string_view number);
/// Digits that aren't all 0.
bool RegNumber(std::string_view text);

/// What the chat partner that isn't a player answers.
std::string GetNPCAnswer(std::string_view content);
/// The client sends no mail.
inline void SendEmail(std::string_view) { }

}
