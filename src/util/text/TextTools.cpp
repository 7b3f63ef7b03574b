/*
 * Puts colour tags round label texts, builds short captions and checks what players type. The
 * colour functions all go through one helper, and the choice by quality and the caption for
 * limited goods build on it. Captions are looked up by number in the language texts. The checks on
 * typed text keep nothing between calls; only the answers of the chat partner share a counter,
 * which lives as long as the program.
 */
#include "util/text/TextTools.h"

#include "base/Numbers.h"
#include "engine/text/Markup.h"
#include "settings/GameDefines.h"
#include "tables/social/WordTables.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

#include <algorithm>
#include <regex>

namespace {

std::string Coloured(std::string_view tag, std::string_view text)
{
    return text.empty() ? "" : std::string(tag) + std::string(text) + "[-]";
}

// A plain range check, because std::isdigit is undefined for negative values, which the bytes of
// UTF-8 text have where char is signed.
bool IsDigit(char letter) { return letter >= '0' && letter <= '9'; }

}

namespace Util {

std::string GetWhiteStr(std::string_view text) { return Coloured("[FFFFFFFF]", text); }
std::string GetGreenStr(std::string_view text) { return Coloured("[12B88A]", text); }
std::string GetBlueStr(std::string_view text) { return Coloured("[0EA9D2]", text); }
std::string GetPurpleStr(std::string_view text) { return Coloured("[A94CFB]", text); }
std::string GetOrangeStr(std::string_view text) { return Coloured("[FFAC2F]", text); }
std::string GetRedStr(std::string_view text) { return Coloured("[FF6B6B]", text); }
std::string GetRedPlusStr(std::string_view text) { return Coloured("[FF0000]", text); }
std::string GetXXRStr(std::string_view text) { return Coloured("[FFFF00FF]", text); }
std::string GetXXRPlusStr(std::string_view text) { return Coloured("[FFFF00FF]", text); }
std::string GetRedSpecailStr(std::string_view text) { return Coloured("[FF0000]", text); }

std::string GetColorStrByQuality(int quality, std::string_view text)
{
    static constexpr std::string (*kColors[])(std::string_view) = { GetWhiteStr, GetGreenStr, GetBlueStr, GetPurpleStr,
        GetOrangeStr, GetRedStr, GetRedPlusStr, GetXXRStr, GetXXRPlusStr };
    // Quality 0 becomes -1 and wraps to a huge size_t, so the one comparison below rejects values
    // under 1 as well as those over 9.
    const auto place = static_cast<size_t>(quality - 1);
    return place < std::size(kColors) ? kColors[place](text) : "";
}

std::string GetReplaceStr(std::string_view text)
{
    if (text.starts_with('[')) { // a tag has six digits, or eight
        // "[FF0000]Bob[-]" loses its first eight characters here and is then cut at the next '[',
        // which leaves "Bob". Without a ']' the minimum takes the whole text away.
        text.remove_prefix(std::min(text.find(']'), text.size() - 1) + 1);
    }
    return std::string(text.substr(0, text.find('[')));
}

std::string GetResidueDesStr(int count, const std::vector<int>& limits)
{
    constexpr int kFirstCaption = 530481; // one for each kind of limit
    constexpr int kKinds = 4;
    const int kind = limits.at(0);
    // `count` is what has been used up: limits {2, 5} with a count of 3 give caption 530482 with 2
    // and 5. Fewer than two limits throw. An unknown kind has an empty caption, which stays empty
    // in either colour.
    const int rest = limits.at(1) - count;
    const std::string caption = kind >= 1 && kind <= kKinds
        ? Format(GetLanguageStr(kFirstCaption + kind - 1), rest, limits[1])
        : std::string();
    return rest < 1 ? GetRedSpecailStr(caption) : Coloured("[FFE120FF]", caption);
}

std::string GetCombineStrByInt(int a, int b) { return Format("{0},{1}", a, b); }
std::string FormatPrice(int number) { return Format(FixedText("{0}元"), number); }

std::string GetStaticLengthName(std::string_view name, int length)
{
    const auto most = static_cast<size_t>(std::max(length, 0));
    // Length counts UTF-16 units, and the dots come on top of it: a cut name has up to `length` +
    // 3.
    return Text::Utf16Length(name) <= most ? std::string(name) : Text::Utf16Substring(name, 0, most) + "...";
}

bool HasBBCode(std::string_view content, std::string& final_content)
{
    constexpr int kNoMarkup = 3070000;
    std::string plain(content);
    for (std::string before; before != plain;) { // what is left may join to new tags
        before = plain;
        plain.clear();
        for (const MarkedLetter& letter : ReadMarkup(before, true).letters) {
            Text::Append(plain, letter.letter);
        }
    }
    // `content` must not be a view of `final_content`, which is overwritten here before the two
    // are compared.
    final_content = plain;
    if (final_content == content) {
        return false;
    }
    FloatWord::text(GetLanguageStr(kNoMarkup));
    return true;
}

int GetStringByteCounts(std::string_view text)
{
    int width = 0;
    // "a?" is 1 + 2 = 3 wide. A character beyond the first 65536 takes two UTF-16 units and so
    // counts 4.
    for (const char16_t unit : Text::ToUtf16(text)) {
        width += unit > 0x7F || unit == u'?' ? 2 : 1;
    }
    return width;
}

void WordsFilter(const std::string& raw, Callback<const std::string&> callback) { callback(raw); }
bool HasBlockwords(std::string_view raw) { return TableBlockWord::Instance().IsBlocking(raw); }

bool CentificateRole(std::string_view id)
{
    constexpr int kWeights[] = { 7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2 };
    constexpr std::string_view kCheck = "10X98765432";
    constexpr size_t kDigits = std::size(kWeights);
    // The length is tested first, so that end() - 1 exists.
    if (id.size() != kDigits + 1 || !std::all_of(id.begin(), id.end() - 1, IsDigit)) {
        return false;
    }
    int sum = 0;
    for (size_t i = 0; i < kDigits; ++i) {
        sum += (id[i] - '0') * kWeights[i];
    }
    // The remainder, 0 to 10, picks the check character. A 1 and sixteen zeros sum to 7, so the
    // last character must be '5'. Only a capital X is accepted.
    return id.back() == kCheck[static_cast<size_t>(sum) % kCheck.size()];
}

bool IsHandset(std::string_view text)
{
    // Static, because building a pattern costs far more than searching with it.
    static const std::regex number(R"(^1+[3,587]+\d{9})");
    return std::regex_search(text.begin(), text.end(), number);
}

int ToInt32(std::string_view number) { return NumberOr(number, 0); }

bool RegNumber(std::string_view text)
{
    // all_of also holds for an empty text; the second test turns that down, as it does "000".
    return std::all_of(text.begin(), text.end(), IsDigit) && text.find_first_not_of('0') != text.npos;
}

std::string GetNPCAnswer(std::string_view content)
{
    static int noAnswerConter = 0;
    // The first keyword found in the text decides, in the order of the dictionary. Only a text
    // without one moves the counter on to the next of the three stock answers.
    for (const auto& [keyword, answer] : GameDefines::NpcTalkDic()) {
        if (Text::Contains(content, GetLanguageStr(keyword))) {
            return GetLanguageStr(answer);
        }
    }
    constexpr int kNoAnswers[] = { 20369, 20368, 20305 };
    return GetLanguageStr(kNoAnswers[noAnswerConter++ % std::size(kNoAnswers)]);
}

}
