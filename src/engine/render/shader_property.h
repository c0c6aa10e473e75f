#pragma once
#include <string>
#include <string_view>

/// The process-wide number of a shader property, so that nobody compares names while drawing. The same name always has
/// the same number.
int ShaderPropertyId(std::string_view name);
const std::string& ShaderPropertyName(int id);
