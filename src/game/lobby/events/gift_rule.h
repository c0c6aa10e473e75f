#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/lobby/events/cumulative_event_data.h"

class Text;

/// Says when the next gift comes and, once a week has been taken, that more follow.
class GiftRule final : public Component {
public:
    static void Describe(Fields& fields);

    CumulativeEventData::eEventType eventType = CumulativeEventData::NewAccount;
    Ref<Text> text;
    std::string rule;  ///< a text's id

    void OnUpdate() override;
};
