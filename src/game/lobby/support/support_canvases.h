#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/account/support_data.h"
#include "game/basics/widgets/cached_item_have.h"
#include "game/basics/widgets/selectable_list_item.h"

class InputField;
class Text;

/// One letter of the list: its first line, on the side of who wrote it.
class SupportCanvasListItem final : public SelectableListItem {
public:
    static void Describe(Fields& fields);

    Ref<Text> titleText;

    MySupportData mySupportData;

    void Initialize(const MySupportData& data);
    void OnClickButton();

    void OnUpdate() override {}  // stays where its writer is
};

/// The letters between the player and those who run the game.
class SupportListCanvas final : public SceneInstance<SupportListCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> emptySupportObject;
    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;

    void RefreshGrid();
    void OnClickListItem(const MySupportData& data);
    void OnClickWriteButton();
    void OnClickBackButton();
    void OnClickHomeButton() { object().SetActive(false); }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    CachedItemHave<SupportCanvasListItem> _container;
};

/// One letter in full.
class SupportReadCanvas final : public SceneInstance<SupportReadCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> bodyText;

    void RefreshText(const MySupportData& data);
    void OnClickBackButton();
    void OnClickHomeButton() { object().SetActive(false); }
};

/// A new letter.
class SupportWriteCanvas final : public SceneInstance<SupportWriteCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<InputField> bodyInputField;
    Ref<Text> roomText;  ///< near the end of the page: how much of it is written

    void OnEnabled() override { ShowRoom(); }
    void ShowRoom();
    void OnClickSendButton();
    void OnClickBackButton();
    void OnClickHomeButton() { object().SetActive(false); }
};
