#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Image;
class Text;
struct EquipTableData;

/// What he has found on his way to a prize, by name: it was large when it fell, and is not forgotten here.
class FoundTools final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Image> picture;
    Ref<Text> nameText;
    Ref<Text> moreText;

    /// The best one first.
    void Show(const std::vector<const EquipTableData*>& tools);
};
