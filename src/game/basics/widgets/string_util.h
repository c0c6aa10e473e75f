#pragma once
#include <string_view>
#include <vector>

struct StringUtil {
    /// "1,2,3" into a list. What is no number is left out.
    static std::vector<int> SplitIntList(std::string_view data);
};
