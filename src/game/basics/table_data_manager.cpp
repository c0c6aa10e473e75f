#include "game/basics/table_data_manager.h"

#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/core/registration.h"

namespace {

/// What scenes share until the program ends.
struct LoadedTables final : ProcessInstance<LoadedTables> {
    TableSet tables;
    std::string files;  // they were read from
    Json overrides;     // as the back end sent them
    Json replaced;      // the tables' own values of the same constants

    void Override() {
        replaced = {};
        for (const auto& [id, value] : overrides.members()) {
            GlobalConstantIntTableData* row = tables.globalConstantIntTable.Edit(id);
            if (!row || !value.IsInteger()) continue;
            if (!replaced.Has(id)) replaced[id] = row->value;
            row->value = value.ToInt(row->value);
        }
    }
};

/// Changes with every newer version of a table, since downloaded files are kept under the hash of their content.
std::string TableFiles() {
    std::string files;
    for (const ContentEntry* entry : Content::catalog().FindWithDependencies({"TableDataManager"}))
        files += Content::PathOf(*entry).string() + '\n';
    return files;
}

}  // namespace

void TableDataManager::OnCreated() {
    LoadedTables& loaded = LoadedTables::instance();
    const std::string files = TableFiles();
    if (files != loaded.files || files.empty()) {
        std::vector<std::string> problems;
        loaded.tables =
            LoadTables([](const std::string& name) { return Content::PathOf("tables/" + name).string(); }, problems);
        for (const std::string& problem : problems) Log::Error("{}", problem);
        loaded.files = files;
        loaded.Override();
    }
    static_cast<TableSet&>(*this) = loaded.tables;  // the rows are shared
}

void TableDataManager::OverrideGlobalConstants(const Json& values) {
    LoadedTables& loaded = LoadedTables::instance();
    for (const auto& [id, value] : loaded.replaced.members())
        loaded.tables.OverrideGlobalConstantInt(id, value.ToInt());
    loaded.overrides = values;
    loaded.Override();
}
