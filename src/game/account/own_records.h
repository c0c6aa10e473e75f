#pragma once
#include <string>

/// What only this device keeps, for each account that is played on it.
namespace OwnRecords {

int Get(const std::string& name, int otherwise = 0);
void Set(const std::string& name, int value);
std::string GetText(const std::string& name);
void SetText(const std::string& name, const std::string& text);

}  // namespace OwnRecords
