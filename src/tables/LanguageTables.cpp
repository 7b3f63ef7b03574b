#include "tables/LanguageTables.h"
#include "core/Manager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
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
    default:
        return text.english;
    }
}

}

Maybe<const IDataMutiLanguage> TableMutiLanguage::GetIData(int key)
{
    if (!TableManagement::Instance().DataMoved()) {
        return nullptr;
    }
    const uint32_t id = static_cast<uint32_t>(key);
    switch (GameConfige::languageType) {
    case LanguageType::中文简体:
        return TableMutiLanguageTable_CN::Instance()[id];
    case LanguageType::ENGLISH:
        return TableMutiLanguageTable_EN::Instance()[id];
    case LanguageType::中文正體:
        return TableMutiLanguageTable_TW::Instance()[id];
    default:
        return nullptr;
    }
}

std::string TableMutiLanguage::GetText(int id)
{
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
    if (TableManagement::Instance().Ready()) {
        LogManager::LogWarning("No text {0}", id);
    }
    return ToText(id);
}

void TableMutiLanguage::GetSpriteName(std::string& spriteName)
{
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
