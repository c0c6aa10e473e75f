#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/character_request.h"
#include "game/account/lobby_drop_info.h"
#include "game/basics/widgets/cached_item_have.h"

class CharacterData;
class Image;
class PriceButton;
class Slider;
class Text;
struct ShopBoxTableData;

/// Sells boxes with characters, several in a row if the player wants, and tells the odds. Other boxes present with it
/// who has joined.
class CharacterBoxConfirmCanvas final : public SceneInstance<CharacterBoxConfirmCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> characterBoxNameText;
    Ref<Text> characterBoxAddText;
    Ref<SceneObject> faceRoot;
    Ref<SceneObject> facePrefab;
    Ref<SceneObject> infoButton;
    Ref<SceneObject> repeatCountRoot;  ///< seen when there is a choice
    Ref<Slider> repeatCountSlider;
    Ref<Text> repeatCountValueText;
    Ref<PriceButton> priceButton;

    void RefreshInfo(const ShopBoxTableData& box);
    void OnValueChangedRepeatCount(float value);
    void OnClickInfoButton();
    void OnClickButton();

    /// What the player may expect of a box now.
    static std::string TellOfContents(const ShopBoxTableData& box);
    /// What that will be worth to whom it brings nearer to it; empty while somebody new is left.
    static std::string TellNextMastery();
    /// So many bring a Mastery, or just one somebody new: the steps between change nothing.
    static int BoxesUntilGain();
    /// How far he is on the way to his next Mastery, with so many steps more.
    static std::string TellStep(const CharacterData& hero);
    /// Presents everyone who has joined or has come again, one after the other, then runs the action.
    static void OnCompleteRandomBoxScreen(const std::vector<std::string>& listGrantInfo,
                                          const std::vector<CharacterTrpRequest>& listTrpInfo, Action resultAction);
    /// Whoever came had a page of his own, and the player saw all the rest fly to him.
    static void EndWithHero();
    /// What the lobby has drawn.
    static void OnResult();
    /// A page for what has come beside those whom he has just seen, if anything has.
    static void ShowRest(const LobbyDropInfo& reward);

private:
    static void End(const LobbyDropInfo& reward);
    /// The leader's limit break comes next, and the Pearls for it would be gone.
    static std::string TellWhatToKeep(int price);
    void ShowFaces();
    static std::string OddsText();
    static std::string TellOfStep(const CharacterData& hero);
    static void ShowNext(std::vector<std::string> left, const Action& resultAction);

    CachedItemHave<Image> _faces;
    std::string _contents;
    int _priceOnce = 0;
    int _repeatCount = 1;
};
