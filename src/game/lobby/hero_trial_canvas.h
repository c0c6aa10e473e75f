#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/basics/holds_player.h"

class HeroChoice;
class Text;

/// A short round in the arena with somebody who has just joined: what he does is seen, then the player says who walks
/// next. It leads there and back to the lobby.
class HeroTrialCanvas final : public SceneInstance<HeroTrialCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> lessonObject;  ///< while he fights
    Ref<Text> nameText;
    Ref<Text> lessonText;
    Ref<SceneObject> endingObject;  ///< the choice
    Ref<Text> useText;
    Ref<HeroChoice> stayChoice;
    Ref<HeroChoice> leadChoice;
    Ref<Text> staySkillText;
    Ref<Text> leadSkillText;

    static void Begin(const std::string& actorId);

    void OnClickEnough();
    void OnClickStayButton();
    void OnClickLeadButton();

private:
    static Routine Lead(Ref<HeroTrialCanvas> self);
    static Routine Return(Ref<HeroTrialCanvas> self);
    void ShowLesson();
    bool IsOver() const;
    void AskWhoWalks();
    void GoHome();
    void WalkNextWith(const std::string& actorId);

    std::string _actorId;
    HoldsPlayer _shown;
    RoutineHandle _way;  // home
    bool _hasEnough = false;
    double _latest = 0;
};
