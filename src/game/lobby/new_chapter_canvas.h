#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class Text;

/// Announces a chapter that the player has reached, and goes by itself.
class NewChapterCanvas final : public SceneInstance<NewChapterCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> chapterRomanNumberText;
    Ref<Text> chapterNameText;
    Ref<Text> storyText;

    void RefreshChapterInfo(int chapter);
    void OnEnabled() override;
    void OnUpdate() override;

private:
    static constexpr float kTitleSeconds = 2.6f;

    float _remainTime = 0;
};
