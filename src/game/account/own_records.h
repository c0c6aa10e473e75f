#pragma once
#include <string>

/// Numbers that only this device keeps, for each account that is played on it.
namespace OwnRecords {

int Get(const std::string& name, int otherwise = 0);
void Set(const std::string& name, int value);

}  // namespace OwnRecords
