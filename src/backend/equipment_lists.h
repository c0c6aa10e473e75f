#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "backend/player.h"

class Call;
struct EquipTableData;
struct OptionTableData;

/// The sum behind a list of a request: empty for an empty list, which is how the client leaves it out.
void RequireListSum(const Call& call, const Json& list, const char* sumKey, const std::string& summed);

/// Creates the items of a grant list as the device rolled them, and answers with the created instances in "itmRet".
/// Refuses values that the tables could not have given. Returns the rows of the new items.
std::vector<const EquipTableData*> GrantItems(Call& call, const char* listKey, const char* sumKey, std::size_t most);

/// Legend items are paid for with keys and end the streak of boxes without one.
int CountLegends(const std::vector<const EquipTableData*>& items);

/// The option of that kind that an item can have; null when it cannot.
const OptionTableData* FindOption(const Call& call, const EquipTableData& item, std::string_view kind);

const EquipTableData& RowOf(const Call& call, const Item& item);
Item OwnedItem(const Call& call, const char* key);
bool IsWorn(const Call& call, const Item& item);

/// Takes away the items of the revoke list "Lst". They must be owned and unlocked, and not worn unless that is allowed.
/// `extra` ends the summed text, behind list and price.
std::vector<Item> SpendItems(Call& call, const std::string& extra, bool mayBeWorn = false);
