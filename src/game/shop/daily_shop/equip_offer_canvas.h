#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class EquipListStatusInfo;
class Text;

/// A window about a tool that can be had: how good it is, and the one that is worn in its slot beside it.
class EquipOfferCanvas : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> gradeText;
    Ref<Text> gainText;
    Ref<Text> useText;  ///< what that is in a fight, and how it fights along
    Ref<EquipListStatusInfo> materialSmallStatusInfo;

    /// Shows the tool on its stand, then comes back.
    void OnClickDetailButton();

    void OnDisabled() override;

protected:
    void ShowEquip(const std::string& equipId);
    virtual void ReturnFromDetail() = 0;

private:
    std::string _equipId;
};
