#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/account/quest_data.h"

class ButtonFace;
class Text;

/// The card of an errand.
class QuestInfoItem final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> titleText;
    Ref<Text> contentText;
    Ref<Text> goldText;
    Ref<ButtonFace> chooseFace;  ///< golden on one of two alone

    void RefreshInfo(const QuestData::QuestInfo& questInfo);
    /// Who has to do it.
    static std::string GetConditionText(const QuestData::QuestInfo& questInfo);
    /// Chooses it.
    void OnClickButton();

private:
    int _idx = 0;
};
