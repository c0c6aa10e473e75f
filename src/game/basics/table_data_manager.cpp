#include "game/basics/table_data_manager.h"

#include "engine/content/content.h"
#include "engine/core/log.h"

namespace {

Json s_overrides;  // as the back end sent them
Json s_replaced;   // the tables' own values of the same constants

void ApplyOverrides(const TableSet& tables) {
    s_replaced = {};
    for (const auto& [id, value] : s_overrides.members()) {
        GlobalConstantIntTableData* row = tables.globalConstantIntTable.Edit(id);
        if (!row || !value.IsInteger()) continue;
        if (!s_replaced.Has(id)) s_replaced[id] = row->value;
        row->value = value.ToInt(row->value);
    }
}

/// Changes with every newer version of a table, since downloaded files are kept under the hash of their content.
std::string TableFiles() {
    std::string files;
    for (const ContentEntry* entry : Content::catalog().FindWithDependencies({"TableDataManager"}))
        files += Content::PathOf(*entry).string() + '\n';
    return files;
}

}  // namespace

TableSet TableDataManager::s_tables;

void TableDataManager::OnCreated() {
    static std::string s_files;
    const std::string files = TableFiles();
    if (files != s_files || files.empty()) {
        std::vector<std::string> problems;
        s_tables =
            LoadTables([](const std::string& name) { return Content::PathOf("tables/" + name).string(); }, problems);
        for (const std::string& problem : problems) Log::Error("{}", problem);
        s_files = files;
        ApplyOverrides(s_tables);
    }
    static_cast<TableSet&>(*this) = s_tables;  // the rows are shared
}

void TableDataManager::OverrideGlobalConstants(const Json& values) {
    for (const auto& [id, value] : s_replaced.members()) s_tables.OverrideGlobalConstantInt(id, value.ToInt());
    s_overrides = values;
    ApplyOverrides(s_tables);
}
