#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

class PlayerActor;
class Text;
struct ActorTableData;

/// A few blows with somebody who has just joined, there where the walk has ended or the next one will: what he does is
/// seen before anybody says who walks next. First come those against whom he is good, then a flock for his ultimate.
class HeroTrialCanvas final : public SceneInstance<HeroTrialCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> nameText;
    Ref<Text> lessonText;

    /// Everybody but the one with whom the player begins.
    static bool IsFor(const ActorTableData& actor);
    /// `then` follows in any case.
    static void Begin(const ActorTableData& actor, Action then);
    /// In the place of his lesson, which has been read by then: a third box would cover the fight.
    static void TellIfShown(const std::string& stringId);

    void OnClickEnough();

private:
    static Routine Prepare(const ActorTableData* actor, Action then);
    static Routine Lead(Ref<HeroTrialCanvas> self, const ActorTableData* actor, std::vector<Ref<SceneObject>> foes,
                        Action then);
    static Routine Fight(Ref<HeroTrialCanvas> self, std::vector<Ref<SceneObject>> prefabs, float attacks);
    void Enter();
    void Leave();

    Ref<PlayerActor> _hero;
    bool _hasEnough = false;
};
