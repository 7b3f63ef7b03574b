/*
 * Finds the words for a text id in the player's language and names the sprites that have words
 * painted on them. GetText tries several sources in turn: the row of the loaded language table, a
 * few built-in words, then the tables packaged with the program, and at last the id as text. RowOf
 * picks the table by GameConfige::languageType for both the loaded and the packaged set.
 */
#include "tables/LanguageTables.h"
#include "core/Manager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tables/PlainTables.h"
#include "tables/TableManagement.h"
#include "util/LogManager.h"

TableMutiLanguage& TableMutiLanguage::Instance() { return Singleton<TableMutiLanguage>::Instance(); }

TableMutiLanguageTable_CN& TableMutiLanguageTable_CN::Instance()
{
    return Singleton<TableMutiLanguageTable_CN>::Instance();
}

TableMutiLanguageTable_EN& TableMutiLanguageTable_EN::Instance()
{
    return Singleton<TableMutiLanguageTable_EN>::Instance();
}

TableMutiLanguageTable_TW& TableMutiLanguageTable_TW::Instance()
{
    return Singleton<TableMutiLanguageTable_TW>::Instance();
}

namespace {

/// For the screens that may come before the tables: login, update, network.
struct BuiltInText {
    int id;
    std::string_view chinese, tw, english;
};
// Searched only after the loaded table, so a row there wins over these words. Placeholders such as
// {0} are returned unfilled.
constexpr BuiltInText kBuiltIn[] = {
    { 2701, "确定", "確定", "OK" },
    { 2702, "更新", "更新", "Update" },
    { 2703, "公 告", "公 告", "NOTICE" },
    { 3301, "连接中...", "連接中...", "Connecting" },
    { 3303, "确定", "確定", "OK" },
    { 3304, "取消", "取消", "Cancel" },
    { 20142, "网络未连接，请检查网络", "網絡未連接，請檢查網絡",
        "The network is not connected. Please check the network" },
    { 20308, "不再提示", "不再提示", "Not Again" },
    { 20410, "版本号：{0}", "版本号：{0}", "Version: {0}" },
};

std::string_view Words(const BuiltInText& text)
{
    switch (GameConfige::languageType) {
    case LanguageType::中文简体:
        return text.chinese;
    case LanguageType::中文正體:
        return text.tw;
    // Any other language gets English here, whereas RowOf finds no row for it and SpriteOf falls
    // back on "CN".
    default:
        return text.english;
    }
}

/// A language's table as it ships with the program.
template <class Table> struct Packaged : Table {
    // By now the Table base is complete, so GetRowClass and FileName already answer for the right
    // language.
    Packaged() { this->SetRows(TableRows(this->GetRowClass(), PlainTables()->Get(this->FileName()))); }
    // Hides the Instance of the base class. RowOf therefore reaches the packaged rows through this
    // one, and they stay apart from the loaded table.
    static Packaged& Instance() { return Singleton<Packaged>::Instance(); }
};

// The type arguments go Chinese, English, Traditional. Swapping two of them still compiles,
// because all rows share one base class, but shows the wrong language.
template <class Chinese, class English, class Traditional> Maybe<const IDataMutiLanguage> RowOf(int key)
{
    const uint32_t id = static_cast<uint32_t>(key);
    switch (GameConfige::languageType) {
    case LanguageType::中文简体:
        return Chinese::Instance()[id];
    case LanguageType::ENGLISH:
        return English::Instance()[id];
    case LanguageType::中文正體:
        return Traditional::Instance()[id];
    default:
        return nullptr;
    }
}

using CN = TableMutiLanguageTable_CN;
using EN = TableMutiLanguageTable_EN;
using TW = TableMutiLanguageTable_TW;

}

Maybe<const IDataMutiLanguage> TableMutiLanguage::GetIData(int key)
{
    // Until the data has been moved the answer is null, and GetText goes on to its other sources.
    return TableManagement::Instance().DataMoved() ? RowOf<CN, EN, TW>(key) : nullptr;
}

std::string TableMutiLanguage::GetText(int id)
{
    // Both ends belong to the range. The test comes before any lookup, so with the platform SDK
    // these ids give an empty string even if a row exists.
    const bool leftToPlatform = id >= 2529 && id <= 2535;
    if (GameDefines::USE_PLATFORM_SDK && leftToPlatform) {
        return {};
    }
    if (const auto row = GetIData(id)) {
        return row->Text();
    }
    for (const BuiltInText& text : kBuiltIn) {
        if (text.id == id) {
            return std::string(Words(text));
        }
    }
    // Before the tables are ready a missing text is expected, so neither the packaged lookup nor
    // the warning runs.
    if (TableManagement::Instance().Ready()) {
        // Another publisher's tables lack the words of our own screens.
        if (const auto row = RowOf<Packaged<CN>, Packaged<EN>, Packaged<TW>>(id)) {
            return row->Text();
        }
        LogManager::LogWarning("No text {0}", id);
    }
    // An unknown id 9999 appears as "9999", which keeps the gap visible on screen.
    return ToText(id);
}

void TableMutiLanguage::GetSpriteName(std::string& spriteName)
{
    // Takes the part before the first underscore, or the whole name if there is none. In English
    // "title_CN" gives "title" and becomes "title_EN"; "icon_title" gives "icon" and stays
    // unchanged.
    const std::string first = spriteName.substr(0, spriteName.find('_'));
    if (first == "title" || first == "bg") {
        spriteName = SpriteOf(first);
    }
}

std::string TableMutiLanguage::SpriteOf(std::string_view words)
{
    const LanguageType language = GameConfige::languageType;
    return Format("{0}_{1}", words,
        language == LanguageType::中文正體      ? "TW"
            : language == LanguageType::ENGLISH ? "EN"
                                                : "CN");
}
