#pragma once
#include <memory>
#include <string>
#include <vector>

class AffectorBase;
class AffectorProcessor;
struct HitParameter;

/// Effects that stay as long as what gives them: a skill, a level pack, the penalty of a stage.
using HeldAffectors = std::vector<std::shared_ptr<AffectorBase>>;

/// Ends those that are held and holds new ones instead. Effects that do not last cannot be taken back, so they do not
/// belong there: they are reported with `holder`, such as "passive skill! / SkillId = Rage".
void ReplaceHeldAffectors(HeldAffectors& held, AffectorProcessor& affectorProcessor,
                          const std::vector<std::string>& affectorValueIds, const HitParameter& hitParameter,
                          const std::string& holder);
