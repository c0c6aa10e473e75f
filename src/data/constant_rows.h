#pragma once
#include <string>
#include <vector>

#include "data/row_key.h"

class Columns;

/// A tuning value. Title data of the back end may override it at login.
struct GlobalConstantIntTableData {
    std::string id;
    int value = 0;

    RowKey Key() const { return {id}; }
    void Describe(Columns& columns);
};

/// A tuning value.
struct GlobalConstantFloatTableData {
    std::string id;
    float value = 0;

    RowKey Key() const { return {id}; }
    void Describe(Columns& columns);
};

/// A text that is tuned like a value.
struct GlobalConstantStringTableData {
    std::string id;
    std::string value;

    RowKey Key() const { return {id}; }
    void Describe(Columns& columns);
};
