#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/lobby/events/cumulative_event_data.h"

class Text;

/// Writes the amounts of a day into a picture that shows its gifts.
class CumulativeEventImagePrefabInfo final : public Component {
public:
    static void Describe(Fields& fields);

    CumulativeEventData::eEventType eventType = CumulativeEventData::NewAccount;
    int day = 1;
    Ref<Text> count1Text;
    Ref<Text> count2Text;  ///< of the second gift

    void OnStart() override;
};
