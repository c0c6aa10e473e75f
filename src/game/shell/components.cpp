#include "game/shell/components.h"

#include "engine/core/component_type.h"
#include "game/shell/table_data_manager.h"

void AddShellComponents(ComponentRegistry& registry) {
    registry.Add<TableDataManager>("TableDataManager");
}
