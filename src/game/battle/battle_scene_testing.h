#pragma once
#include <memory>
#include <string>

#include "engine/core/engine_testing.h"
#include "engine/core/scene_object.h"

struct AnimatorController;
class MonsterActor;
class PlayerActor;
struct StageTableData;

/// Reads a controller from text; "@Address" finds templates as in a file.
std::shared_ptr<const AnimatorController> ReadController(const std::string& text);
/// What a fighter's template can play. Nothing when its controller cannot be read, which has left an error line.
const AnimatorController& ControllerOf(const SceneObject& fighter);

/// A fight without a window: the real content, an empty floor with walls, and whoever the test puts on it.
class BattleScene : public TestEngine {
public:
    BattleScene();

    /// With `signals` their attack takes one second and does what these say: state behaviours as in a controller.
    PlayerActor& AddHero(const std::string& address, const Vec3& position = Vec3(0), const std::string& signals = "");
    MonsterActor& AddMonster(const std::string& address, const Vec3& position, const std::string& signals = "");
    /// A room without a boss from now on, whose row the test may change.
    StageTableData& BecomeRoom();
    /// Until the condition holds, at most so many seconds.
    bool RunUntil(const std::function<bool()>& condition, float seconds);

private:
    std::shared_ptr<StageTableData> _room;
};
