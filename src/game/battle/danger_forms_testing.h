#pragma once
#include <map>
#include <set>
#include <string>

class SceneObject;

/// What foes send at a hero, told apart by how he has to move: by the outline of red ground, or by the shape of shots.
/// Another colour makes no other danger of it, nor does another thing that falls there.
class DangerForms {
public:
    struct Form {
        std::string name;  // of one template that looks like that
        int times = 0;
        double cameAt = 0;
    };

    /// To be asked in each frame. What comes again and again is one danger.
    void Look();

    /// By what is seen.
    const std::map<std::string, Form>& forms() const { return _forms; }
    int CountAll() const;

private:
    std::set<const SceneObject*> _there;
    std::map<std::string, Form> _forms;
};
