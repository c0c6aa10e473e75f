#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"

class Animator;
class Camera;
class WornTools;
struct EquipTableData;

/// The place where the character stands after a run, seen by a camera of its own instead of the road.
class ResultStage final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> characterRoot;
    Ref<SceneObject> bossRoot;
    Ref<Camera> camera;
    Ref<SceneObject> wonObject;   // its lamps burn
    Ref<SceneObject> lostObject;  // they are out
    Ref<SceneObject> cheerObject;
    Ref<SceneObject> companyRoot;  // places of those who come to the end of the last road
    Ref<SceneObject> quayObject;   // behind whoever is at home
    Ref<SceneObject> placeRoot;    // what was seen from the arena, smaller

    /// Takes the place of the fight: its gauges and buttons go. What burns now shines in the sky of that place.
    static void Show(const Ref<SceneObject>& prefab, const std::string& actorId, bool won);
    /// The hero is glad of it, and the sky too.
    static void Cheer();
    /// He tries on what he has won.
    static void TryOn(const EquipTableData& tool);
    /// Once it has been seen there, in pixels, alone and large.
    static void GiveHim(const EquipTableData& tool, bool triesOn, const Vec2& pixel, Action given);
    /// Something heavy has landed on it.
    static void Shake();
    /// Somebody else takes the stage.
    static void Leave();

    void OnCreated() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    void Place(const std::string& actorId, SceneObject& place, const char* state);
    void ShowCharacter(const std::string& actorId, bool won);
    void ShowBoss(bool won);
    void ShowPlace();
    void ShowCompany(const std::string& actorId);
    void Compose();

    struct Picture {
        float right = 0, top = 0;  ///< of the stage's middle, in metres
    };
    Picture FindPicture() const;

    inline static Ref<SceneObject> s_shown;
    std::vector<Ref<Animator>> _heroes;
    Ref<SceneObject> _boss;
    Ref<WornTools> _tools;
    bool _isComposed = false;
    bool _won = true;
    float _fieldOfView = 0;  // on a screen of 9 by 16
};
