#pragma once
#include <functional>
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class HeroChoice;
class Text;

/// Who walks next: one touch on either of two heroes sets out with him as he is. Below each of them stand the levels
/// that the purse reaches, and what they cost; that button buys them first. Whoever is new has nothing else to buy: his
/// first levels come with that one touch, which names their price.
class HeroChoices final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<HeroChoice> stayChoice;
    Ref<HeroChoice> leadChoice;
    Ref<Text> stayGrowText;
    Ref<Text> leadGrowText;

    /// Where somebody would go from here. Nobody buys levels on his way home.
    struct Way {
        std::string words;
        bool isRoad = true;
        bool withLevels = false;
    };
    struct Question {
        std::string stays, leads;    ///< two heroes
        bool isLeadAdvised = false;  ///< he has a golden frame
        std::function<Way(const std::string& actorId)> findWay;
        std::function<void(const std::string& actorId, bool buysLevels)> answer;
    };
    void Ask(Question question);
    /// Else the row below the two is empty.
    bool OffersLevels() const;

    void OnClickStay() { Choose(_question.stays); }
    void OnClickLead() { Choose(_question.leads); }
    void OnClickStayGrow() { _question.answer(_question.stays, true); }
    void OnClickLeadGrow() { _question.answer(_question.leads, true); }

private:
    void Choose(const std::string& actorId) { _question.answer(actorId, _question.findWay(actorId).withLevels); }
    void Show(const std::string& actorId, HeroChoice& choice, Text& growText) const;

    Question _question;
};
