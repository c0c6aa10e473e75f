#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/routine.h"
#include "game/account/equip_data.h"
#include "game/showcase/detail_show_canvas_base.h"

class ConfirmFrame;
class EquipCanvasListItem;
class GrowingNumber;
class PriceButton;
class StatusGauge;
class Text;
class TweenAnimation;

/// What the windows have in common in which a tool grows. Each asks first, rolls when the player agrees, and then shows
/// what has come of it: an effect on the stand, and the result step by step.
class EquipConfirmCanvasBase : public DetailShowCanvasBase {
public:
    static void Describe(Fields& fields);

    Ref<ConfirmFrame> frame;
    Ref<EquipCanvasListItem> equipListItem;
    Ref<EquipCanvasListItem> resultEquipListItem;
    Ref<GrowingNumber> resultStatus;
    Ref<StatusGauge> resultGauge;  // may be missing
    Ref<PriceButton> priceButton;
    Ref<Text> returnedText;  // about tools that were not needed

    void OnClickBackButton();

    void OnUpdate() override { UpdateLerp(); }

protected:
    /// Something that appears, and how long the player looks at it.
    struct Step {
        Action action;
        float seconds = 0.3f;
    };
    /// What is shown of a reply.
    struct Outcome {
        Ref<SceneObject> effectPrefab;  // on the stand
        float effectSeconds = 2;
        std::vector<Step> steps;
        std::string returnedId;  // says that some tools were not needed; may be empty
    };
    virtual Outcome GetOutcome() = 0;

    /// What it is before anything is gained.
    void ShowResultStatus(float value);
    /// The last steps of all outcomes: what was gained appears and goes over into the value, with its gauge.
    void AddGainSteps(std::vector<Step>& steps, float before, float after, float ratio = 1);
    /// The cell shows a new enhance level.
    void AddLevelStep(std::vector<Step>& steps, const Ref<TweenAnimation>& tweenAnimation);
    /// In the Loft the tool may hang on its hook.
    void RefreshAltar(bool isAnotherTool) const;

    void ShowQuestion(const EquipDataPtr& equipData, int price);
    const EquipDataPtr& equipData() const { return _equipData; }

    /// Sends the request while an effect plays, and goes on when the back end has accepted.
    void PresentWhileSending(const Ref<SceneObject>& standbyEffectPrefab, std::function<void(Action received)> send);
    /// For requests that have their own waiting screen: to be called when the back end has accepted.
    void Present();

private:
    static Routine Process(Ref<EquipConfirmCanvasBase> self, Ref<SceneObject> standbyEffectPrefab,
                           std::function<void(Action received)> send);
    static Routine HideQuestion(Ref<EquipConfirmCanvasBase> self);
    static Routine WaitForReply(Ref<EquipConfirmCanvasBase> self);
    static Routine ShowOutcome(Ref<EquipConfirmCanvasBase> self, Outcome outcome);
    void EndProcess(const std::string& returnedId);

    EquipDataPtr _equipData;
    bool _waitRecv = false;
};
