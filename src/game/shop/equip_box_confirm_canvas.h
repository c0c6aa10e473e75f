#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/basics/row_ref.h"

class DropProcessor;
class PriceButton;
class Text;
struct ShopBoxTableData;

/// Asks whether to open a box with tools, and tells the odds.
class EquipBoxConfirmCanvas final : public SceneInstance<EquipBoxConfirmCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> equipBoxNameText;
    Ref<Text> equipBoxAddText;
    Ref<SceneObject> miniBoxImage;
    Ref<SceneObject> bigBoxImage;
    Ref<SceneObject> infoButton;
    Ref<PriceButton> priceButton;

    void ShowCanvas(const ShopBoxTableData& box, bool miniBox);
    /// What he may expect of it now.
    static std::string TellOfContents(const ShopBoxTableData& box);
    void OnClickInfoButton();
    void OnClickOkButton();

private:
    static std::string OddsText();
    void RevealItems(const Ref<DropProcessor>& reward, const std::string& itmRet);

    RowRef<ShopBoxTableData> _box;
    bool _miniBox = false;
};
