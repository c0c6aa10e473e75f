#pragma once
#include <string>

#include "engine/core/instances.h"

class ScrollView;
class Text;

/// The terms of service, on two pages, or the privacy policy.
class TermsCanvas final : public SceneInstance<TermsCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> homeButtonObject;
    Ref<Text> groupNameText;
    Ref<Text> contentText;
    Ref<ScrollView> contentView;
    Ref<SceneObject> pageGroupObject;
    Ref<Text> pageText;

    /// The policy without `terms`. With `showHomeButton` the way back leads to the settings.
    void RefreshInfo(bool terms, bool showHomeButton);
    void OnClickLeftButton();
    void OnClickRightButton();
    void OnClickBackButton();
    void OnClickHomeButton();

private:
    void ShowPage(int page);

    bool _showTerms = false;
    int _page = 1;
    bool _showHomeButton = false;
};
