/*
 * Cuts text at its commas and keeps the pieces that parse as integers, in their order.
 */
#include "game/basics/widgets/string_util.h"

#include "data/number_text.h"

std::vector<int> StringUtil::SplitIntList(std::string_view data) {
    std::vector<int> list;
    while (!data.empty()) {
        const std::size_t comma = std::min(data.find(','), data.size());
        if (int value = 0; ParseNumber(data.substr(0, comma), value)) list.push_back(value);
        // For the last piece comma equals the size, so the min keeps the cut within the text.
        data.remove_prefix(std::min(comma + 1, data.size()));
    }
    return list;
}
