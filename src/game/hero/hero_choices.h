#pragma once
#include <functional>
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class HeroChoice;
class Text;

/// Who walks next is one question, what he pays for another: a touch chooses one of two heroes, the next one sets out,
/// as he is or with the levels that his purse reaches.
class HeroChoices final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<HeroChoice> stayChoice;
    Ref<HeroChoice> leadChoice;
    Ref<Text> goText;     ///< where there is nothing to buy
    Ref<Text> plainText;  ///< beside the levels
    Ref<Text> growText;

    /// Where somebody would go from here. Nobody buys levels on his way home.
    struct Way {
        std::string words;
        bool isRoad = true;
    };
    struct Question {
        std::string stays, leads;  ///< two heroes
        bool isLeadBest = false;   ///< he is chosen unless the player says otherwise; else whoever walked stays
        std::function<Way(const std::string& actorId)> findWay;
        std::function<void(const std::string& actorId, bool buysLevels)> answer;
    };
    void Ask(Question question);

    void OnClickStay() { Choose(_question.stays); }
    void OnClickLead() { Choose(_question.leads); }
    void OnClickGo() { _question.answer(_chosen, false); }
    void OnClickGrow() { _question.answer(_chosen, true); }

private:
    void Choose(const std::string& actorId);

    Question _question;
    std::string _chosen;
};
