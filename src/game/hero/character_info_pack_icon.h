#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/basics/row_ref.h"

class Image;
struct LevelPackTableData;

/// A knack that only this character has, and from which level on.
class CharacterInfoPackIcon final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Image> iconImage;

    void Initialize(const LevelPackTableData& row, int level);
    const LevelPackTableData* levelPack() const { return _row; }
    int level() const { return _level; }

private:
    RowRef<LevelPackTableData> _row;
    int _level = 0;
};
