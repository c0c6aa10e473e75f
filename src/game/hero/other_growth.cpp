/*
 * Fills the lines for growth beside levels. Show decides by the hero's Mastery which lines are
 * open, then hands each open one to its own method. That method ends either in Tell, followed by a
 * price, or in TellQuietly, which gives a reason and takes the price away. The three vectors are
 * indexed by eKind, so they need an entry for each kind in that order.
 */
#include "game/hero/other_growth.h"

#include <algorithm>
#include <string>

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/wallet/price_button.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_info_training_canvas.h"
#include "game/hero/character_info_wing_canvas.h"
#include "game/hero/growth_step.h"
#include "game/hero/points_gain.h"

void OtherGrowth::Describe(Fields& fields) {
    using O = OtherGrowth;
    fields.Add<&O::lines, &O::gainTexts, &O::alarmRoots, &O::OnClickMastery, &O::OnClickPoints, &O::OnClickTraining,
               &O::OnClickWings>();
}

void OtherGrowth::Show(const CharacterData& hero) {
    const int mastery = hero.transcendLevel;
    // In the order of eKind. Each Mastery up to the third opens one more page: at 1 Points is
    // open, at 2 Training joins it, at 3 Wings.
    const bool isOpen[Amount]{mastery < CharacterData::TranscendLevelMax, mastery >= 1, mastery >= 2, mastery >= 3};
    for (int kind = 0; kind < Amount; ++kind) {
        lines[std::size_t(kind)]->object().SetActive(isOpen[kind]);
        // Hidden for closed and open lines alike, so no alarm of the hero shown before is left.
        // Only Mastery and Points may show theirs again below.
        AlarmObject::Hide(alarmRoots[std::size_t(kind)]);
    }
    if (isOpen[Mastery]) ShowMastery(hero);
    if (isOpen[Points]) ShowPoints(hero);
    if (isOpen[Training]) ShowTraining(hero);
    if (isOpen[Wings]) ShowWings(hero);
}

void OtherGrowth::Tell(eKind kind, const std::string& gain) {
    constexpr Color kGain = Color::Hex(0x8CF0A0);
    gainTexts[kind]->color = kGain;
    SetLocalizedText(gainTexts[kind], gain);
}

void OtherGrowth::TellQuietly(eKind kind, const std::string& why) {
    constexpr Color kQuiet = Color::Hex(0xC3CBF2);
    gainTexts[kind]->color = kQuiet;
    SetLocalizedText(gainTexts[kind], why);
    lines[kind]->HidePrice();
    // Only the looks change: the line can still be clicked and leads to its page.
    lines[kind]->Need<ButtonFace>().flat = true;
}

void OtherGrowth::ShowMastery(const CharacterData& hero) {
    const int level = hero.transcendLevel;
    // Points are counted from where the current Mastery began: with 7 in all and 5 taken by this
    // one, 2 are told.
    if (!hero.IsTranscendAlarmState())
        return TellQuietly(Mastery, GetString("HeroUI_MasteryFound", CharacterData::GetLowNameByActorId(hero.actorId),
                                              hero.transcendPoint - CharacterData::GetTranscendPoint(level),
                                              CharacterData::GetTranscendDenominatorPoint(level + 1)));
    Tell(Mastery, PointsGain::TellMastery(hero));
    lines[Mastery]->Show(CurrencyData::Gold, hero.transcendPrice());
    // The price stands even when he can't pay it; the alarm needs the gold as well.
    if (!hero.CanPayTranscend()) return;
    AlarmObject::Show(alarmRoots[Mastery]);
    // He can pay, but if that gold isn't spare, the alarm is set to waiting.
    AlarmObject::SetWaiting(alarmRoots[Mastery], !GrowthStep::IsSpare(hero.actorId, hero.transcendPrice()));
}

void OtherGrowth::ShowPoints(const CharacterData& hero) {
    if (hero.remainStatPoint() == 0) return TellQuietly(Points, GetString("HeroUI_PointsSpent"));
    Tell(Points, PointsGain::TellRest(hero));
    // Spending points is free, so the alarm doesn't ask for gold.
    lines[Points]->Show(CurrencyData::Gold, 0);
    AlarmObject::Show(alarmRoots[Points]);
}

void OtherGrowth::ShowTraining(const CharacterData& hero) {
    using Page = CharacterInfoTrainingCanvas;
    const Page::eTraining today = Page::GetTraining();
    // Asked before today's training, so that somebody who is fully trained isn't told to come back
    // tomorrow.
    if (hero.trainingValue >= Page::TrainingMax) return TellQuietly(Training, GetString("HeroUI_FullyTrained"));
    if (today == Page::None) return TellQuietly(Training, GetString("HeroUI_TrainTomorrow"));
    Tell(Training, Page::TellGain(hero));
    lines[Training]->Show(Page::GetCurrencyType(today), Page::GetPrice(today));
}

void OtherGrowth::ShowWings(const CharacterData& hero) {
    using Page = CharacterInfoWingCanvas;
    // With wings there is nothing to sell here, and the line counts his powers instead: grades 2,
    // 0 and 1 make two, as 0 is none.
    if (hero.HasWing())
        return TellQuietly(
            Wings, GetString("HeroUI_WingPowers",
                             int(std::ranges::count_if(hero.listWingGradeId, [](int grade) { return grade > 0; }))));
    Tell(Wings, GetString("HeroUI_WingsGive"));
    lines[Wings]->Show(CurrencyData::Diamond, Page::GetPrice(Page::LookAndOptions));
}

void OtherGrowth::OnClickMastery() {
    CharacterInfoCanvas::instance().OnClickMenuButton2();
}

void OtherGrowth::OnClickPoints() {
    CharacterInfoCanvas::instance().OnClickMenuButton3();
}

void OtherGrowth::OnClickTraining() {
    CharacterInfoCanvas::instance().OnClickMenuButton4();
}

void OtherGrowth::OnClickWings() {
    CharacterInfoCanvas::instance().OnClickMenuButton5();
}
