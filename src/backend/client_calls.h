#pragma once
#include <string_view>
#include <unordered_map>

class Call;

/// The calls that read and write plain data, by their path. They have no refusal: a broken rule is an error.
using ClientCalls = std::unordered_map<std::string_view, void (*)(Call& call)>;

const ClientCalls& AllClientCalls();
