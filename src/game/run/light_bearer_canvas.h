#pragma once
#include <functional>
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

class HeroChoices;
class Text;

/// Asks who walks where the sign before Open Water sends somebody else: whoever follows it finds what it has promised,
/// and nobody is changed unasked.
class LightBearerCanvas final : public SceneInstance<LightBearerCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<HeroChoices> choices;
    Ref<Text> promiseText;

    /// Whoever is chosen leads by the time of the answer.
    using Answer = std::function<void(bool changes, bool buysLevels)>;
    static void Ask(const Answer& answer);

    void OnClickBack();

private:
    void Show(const Answer& answer);
    void Send(const std::string& actorId, const Action& then);
};
