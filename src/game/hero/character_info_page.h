#pragma once
#include "engine/core/component.h"
#include "game/account/character_data.h"
#include "game/basics/row_ref.h"

class Fields;
class TranscendMarks;
struct ActorTableData;

/// What the pages about a character have in common that open with its mastery.
class CharacterInfoPage : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> needGroupObject;  ///< says what is missing, as long as the character has not got that far
    Ref<TranscendMarks> needMarks;
    Ref<SceneObject> contentGroupObject;

    virtual void RefreshInfo() = 0;

    void OnEnabled() override { RefreshInfo(); }

protected:
    /// Looks up who was chosen in the list. False when the page stays as it is: there is nobody, or the mastery is too
    /// low for it.
    bool FindCharacter(int neededTranscendLevel);

    RowRef<ActorTableData> _actorTableData;
    CharacterDataPtr _characterData;
};

/// The host, the list and the menu show what the character's growth has changed.
void RefreshAfterGrowth();
