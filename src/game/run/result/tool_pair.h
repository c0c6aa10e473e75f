#pragma once
#include <array>
#include <functional>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/account/equip_data.h"

class Image;
class Text;

/// The tool that he has won beside the one that he knows: both stand there alike, and each says what it does. Neither
/// is marked before he has chosen.
class ToolPair final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> question;  ///< where there is room above them
    // One for each of the two, the new one first.
    std::vector<Ref<Image>> pictures;
    std::vector<Ref<Text>> nameTexts;
    std::vector<Ref<Text>> useTexts;
    std::vector<Ref<SceneObject>> heldObjects;

    /// `taken` hears of each one that he chooses.
    void Offer(const EquipDataPtr& won, const EquipDataPtr& known, std::function<void(const EquipDataPtr&)> taken);
    void OnClickWon() { Take(0); }
    void OnClickKnown() { Take(1); }
    /// He may still choose, or go on with the one that he knows.
    bool isOpen() const { return _isOpen; }

private:
    void Take(int index);

    std::array<EquipDataPtr, 2> _tools;
    std::function<void(const EquipDataPtr&)> _taken;
    bool _isOpen = false;
};
