#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

class Text;

/// Announces a chapter that the player has reached, and goes by itself.
class NewChapterCanvas final : public SceneInstance<NewChapterCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> chapterRomanNumberText;
    Ref<Text> chapterNameText;
    Ref<Text> storyText;
    Ref<Text> adviceText;  ///< over what answers it, from the first moment on

    void RefreshChapterInfo(int chapter);
    /// What the road takes stands above what is offered, in the place of any other question.
    static bool IsAdvising();
    void OnEnabled() override;
    void OnUpdate() override;

private:
    void TellWhatItTakes();
    void KeepAboveOffers();

    static constexpr float kTitleSeconds = 2.6f;
    /// After what he has just gained.
    static Routine ComeBack(Ref<NewChapterCanvas> self);

    double _shownAt = 0;
    float _remainTime = 0;
    int _chapter = 0;
    int _levelTold = 0;  // of whoever walks
    int _goldTold = 0;
};
