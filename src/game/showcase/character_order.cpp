/*
 * Sorts characters for display, with owned ones ahead of the rest. A sort type is turned into a
 * list of keys, which are compared in turn until one differs. The overload for owned characters
 * looks up their table rows and uses the same comparison.
 */
#include "game/showcase/character_order.h"

#include "game/basics/table_data_manager.h"
#include "game/showcase/sort_button.h"

namespace {

/// Smaller comes first.
using Key = int (*)(const CharacterInfo& character);

// Negated so that the strongest comes first: level 30 gives -30 and stands before level 20 with
// -20.
int PowerLevelHigh(const CharacterInfo& character) {
    return character.characterData ? -character.characterData->powerLevel : 0;
}
int PowerLevelLow(const CharacterInfo& character) {
    return -PowerLevelHigh(character);
}
int TranscendHigh(const CharacterInfo& character) {
    return character.characterData ? -character.characterData->transcendLevel : 0;
}
int TranscendLow(const CharacterInfo& character) {
    return -TranscendHigh(character);
}
int GradeHigh(const CharacterInfo& character) {
    return -character.actorTableData->grade;
}
int Element(const CharacterInfo& character) {
    return character.actorTableData->powerSource;
}

std::vector<Key> KeysOf(int sortType) {
    switch (sortType) {
        case SortButton::PowerLevel:
            return {&PowerLevelHigh, &GradeHigh, &TranscendHigh};
        case SortButton::PowerLevelDescending:
            return {&PowerLevelLow, &GradeHigh, &TranscendLow};
        case SortButton::Transcend:
            return {&TranscendHigh, &PowerLevelHigh, &GradeHigh};
        case SortButton::PowerSource:
            return {&Element, &PowerLevelHigh, &GradeHigh, &TranscendHigh};
        case SortButton::Grade:
            return {&GradeHigh, &PowerLevelHigh, &TranscendHigh};
        default:
            // An unknown type gives no keys, so within a group the characters keep the order they
            // came in.
            return {};
    }
}

}  // namespace

void SortCharacters(std::vector<CharacterInfo>& characters, int sortType) {
    // The table's order settles what is still equal after the chosen keys.
    std::vector<Key> keys = KeysOf(sortType);
    if (!keys.empty())
        keys.push_back([](const CharacterInfo& character) { return character.actorTableData->orderIndex; });
    std::stable_sort(characters.begin(), characters.end(), [&](const CharacterInfo& x, const CharacterInfo& y) {
        if (!x.characterData != !y.characterData) return bool(x.characterData);
        // Rows missing from the table go last within their group. This has to stand before the
        // lines below, which read from the row.
        if (!x.actorTableData || !y.actorTableData) return x.actorTableData && !y.actorTableData;
        // Of those who are still to come, whoever comes first.
        const auto a = x.actorTableData->JoinsAt(), b = y.actorTableData->JoinsAt();
        if (!x.characterData && a != b) return a < b;
        for (const Key key : keys)
            if (const int a = key(x), b = key(y); a != b) return a < b;
        // Equal in everything: the stable sort keeps their order.
        return false;
    });
}

void SortCharacters(std::vector<CharacterDataPtr>& characters, int sortType) {
    std::vector<CharacterInfo> infos;
    for (const CharacterDataPtr& character : characters)
        infos.push_back({TableDataManager::instance().FindActorTableData(character->actorId), character});
    SortCharacters(infos, sortType);
    for (std::size_t i = 0; i < infos.size(); ++i) characters[i] = infos[i].characterData;
}
