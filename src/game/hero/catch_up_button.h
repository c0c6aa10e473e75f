#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/routine.h"

class PriceButton;
class Text;

/// Brings a hero who is behind to the level of the best, as far as the purse allows: all of his levels with one touch.
class CatchUpButton final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<PriceButton> priceButton;
    Ref<Text> levelText;

    /// False, and out of sight, for whoever is not behind. `then` follows when he has risen.
    bool Show(const std::string& actorId, Action then);
    void OnClick();

private:
    std::string _actorId;
    int _level = 0, _price = 0;
    Action _then;
};
