#pragma once
#include <functional>
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class CanvasGroup;
class Text;

/// Changes the order of a list with each press, and names the new one for a moment. See character_order.h for
/// characters.
class SortButton : public Component {
public:
    enum eSortType { PowerLevel, PowerLevelDescending, Transcend, PowerSource, Grade, Amount };

    static void Describe(Fields& fields);

    Ref<Text> sortText;
    Ref<CanvasGroup> textCanvasGroup;
    /// Gets the new order.
    std::function<void(int sortType)> onChangedCallback;

    /// Without telling anybody.
    void SetSortType(int sortType) { _sortType = sortType; }
    int sortType() const { return _sortType; }
    void OnClickButton();

    void OnEnabled() override;
    void OnUpdate() override;

protected:
    /// The string id of each order.
    virtual std::vector<std::string> GetSortNames() const;

private:
    int _sortType = PowerLevel;
    float _nameRemainTime = 0;  // the end of it fades
};
