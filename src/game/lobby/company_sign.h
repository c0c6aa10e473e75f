#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Text;

/// Beside one hero who doesn't lead: whoever has just joined and may be tried out, or whoever has led until now and
/// takes over again at a touch. So nobody else has to ask who walks.
class CompanySign final : public Component {
public:
    static void Describe(Fields& fields);

    /// Who bears it today; empty for nobody.
    static std::string FindBearer();
    /// Somebody else may lead than before. He who did is remembered for two walks.
    static void Watch(const std::string& leader);
    static void OnLeaving();
    static void Forget();

    Ref<Text> nameText;

    void Show(const std::string& actorId);
    void OnClick();

private:
    static std::string FindNewcomer();

    std::string _actorId;
};
