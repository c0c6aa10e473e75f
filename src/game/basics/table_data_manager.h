#pragma once
#include "data/json.h"
#include "data/tables.h"
#include "engine/core/instances.h"

/// The design tables of the running scene, with every lookup: `TableDataManager::instance().FindActorTableData(id)`.
class TableDataManager final : public SceneInstance<TableDataManager>, public TableSet {
public:
    void OnCreated() override;

    /// {constant id: whole number} that the back end wants in place of the tables' own values, from now on and in all
    /// later scenes. What an earlier call has overridden and this one does not name gets its own value back.
    static void OverrideGlobalConstants(const Json& values);
};
