#include "tables/LanguageTables.h"
#include "core/Manager.h"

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
