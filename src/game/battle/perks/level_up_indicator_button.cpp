/*
 * Fills one card of the choice from a table row and lays it out. SetInfo first works out the level
 * on offer, then sets picture, texts, signs, colours and marks from it, with LevelPackNumbers and
 * the look functions supplying the content. The picture arrives through a callback and is matched
 * by the stored _id, which a click later hands to the canvas. Place is independent of the content
 * and deals only with the rectangles.
 */
#include "game/battle/perks/level_up_indicator_button.h"

#include <algorithm>

#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/perks/level_pack_cause.h"
#include "game/battle/perks/level_pack_data_manager.h"
#include "game/battle/perks/level_pack_look.h"
#include "game/battle/perks/level_pack_numbers.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"

namespace {

/// What is then seen of something that he has, or of this one because of it: "The net burns."; empty for nothing.
std::string TellWhatChanges(const LevelPackTableData& row, const PlayerActor& hero) {
    const std::vector<const LevelPackTableData*> partners = LevelPackDataManager::FindPartners(row, hero);
    if (!partners.empty()) {
        const std::string& partner = partners.front()->levelPackId;
        // The text key begins with the pack whose goesWith names the other, so the order of the
        // two ids depends on which of them does the naming.
        const bool isNamed = std::ranges::count(row.goesWith, partner) > 0;
        return GetString("PerkWith_" + (isNamed ? row.levelPackId + "_" + partner : partner + "_" + row.levelPackId));
    }
    for (const auto& [id, pack] : hero.skillProcessor->dicLevelPack()) {
        const LevelPackTableData& own = *TableDataManager::instance().FindLevelPackTableData(id);
        // The first pack of his that gains from this one decides the sentence; exclusive ones are
        // passed over.
        if (!own.exclusive && Feeds(row, own)) return GetString("PerkMore_" + id);
    }
    return "";
}

}  // namespace

void LevelUpIndicatorButton::Describe(Fields& fields) {
    using L = LevelUpIndicatorButton;
    fields.Add<&L::picture, &L::words, &L::foot, &L::nameText, &L::descriptionText, &L::iconImage, &L::gradient,
               &L::raysObject, &L::signs, &L::signText, &L::partnerText, &L::coloredObjects, &L::newObject,
               &L::betterObject, &L::OnClickButton>();
}

void LevelUpIndicatorButton::SetInfo(const LevelPackTableData& levelPackTableData, int have) {
    // The canvas uses the same StepsOf when the card is chosen, so the level described here is the
    // one he gets.
    const int steps = LevelUpIndicatorCanvas::StepsOf(levelPackTableData, have), level = have + steps;
    // Stored before the load begins, because the callback compares its own copy of the id with
    // this one.
    _id = levelPackTableData.levelPackId;
    iconImage->sprite = nullptr;
    AddressableAssetLoadManager::GetAddressableSprite(
        levelPackTableData.iconAddress, Bind([this, id = _id](const Asset<Sprite>& sprite) {
            if (id == _id) iconImage->sprite = sprite;  // another pack may be shown by now
        }));
    SetLocalizedText(nameText, GetString(levelPackTableData.nameId));
    const PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    SetLocalizedText(descriptionText, DescribeOfferedLevelPack(levelPackTableData, level, steps));
    // Whoever has it has seen that.
    const std::string together = have > 0 ? "" : TellWhatChanges(levelPackTableData, hero);
    foot->object().SetActive(!together.empty());
    SetLocalizedText(partnerText, together);
    ShowSigns(levelPackTableData, have);
    ShowLevelPackColor(gradient, levelPackTableData.kind, levelPackTableData.colored);
    raysObject->SetActive(levelPackTableData.kind == "Strike");
    const bool isNew = have == 0 && LevelPackDataManager::IsNew(levelPackTableData);
    newObject->SetActive(isNew);
    for (const Ref<SceneObject>& mark : coloredObjects) mark->SetActive(levelPackTableData.colored);
    // A first offer counts as better too when it brings more than the usual kSteps at once.
    betterObject->SetActive(have > 0 || steps > LevelUpIndicatorCanvas::kSteps);
}

/// "120% more damage" beside "Much more damage" could not be compared. His next step brings less than the first two.
void LevelUpIndicatorButton::ShowSigns(const LevelPackTableData& row, int have) {
    constexpr Color kThere = Color::Hex(0xFFE08A), kMissing = Color::Hex(0x1A1C3A, 0.6f);
    // One sign fewer once he has some of it, but at least one: 3 becomes 2, and 1 stays 1.
    const int strength = have > 0 ? std::max(row.strength - 1, 1) : row.strength;
    SetLocalizedText(signText, GetString(std::string("PerkSign_") + SignOf(row)));
    const Asset<Sprite> sprite = LoadNow<Sprite>(SignOf(row));
    for (std::size_t i = 0; i < signs.size(); ++i) {
        signs[i]->sprite = sprite;
        // Signs beyond the strength stay visible in a dark tint; with strength 2 the third one is
        // dark.
        signs[i]->color = int(i) < strength ? kThere : kMissing;
    }
}

void LevelUpIndicatorButton::Place(int index, bool isSpread) {
    constexpr float kAside = 5, kEdge = 8, kHigh = 206, kWide = 206, kBetween = 4;
    Rect& card = Need<Rect>();
    // Each card takes a third of its parent's width: index 1 spans from 1/3 to 2/3, less kAside on
    // both sides.
    card.SetAnchors({float(index) / 3, 0}, {float(index + 1) / 3, 1});
    card.SetOffsets({kAside, 0}, {-kAside, 0});
    // Read before the anchors change. Both branches give the foot this same height again, so
    // repeated calls do not make it grow or shrink.
    const float high = foot->area().size().y;
    if (isSpread) {
        picture->SetAnchors({0, 0}, {0, 1});
        picture->SetOffsets({kEdge, kEdge + high + kBetween}, {kEdge + kWide, -kEdge});
        // Starts at 8 + 206 + 4 = 218, just right of the picture. Only the offsets of words are
        // set, so it keeps the anchors it already has.
        words->SetOffsets({kEdge + kWide + kBetween, kEdge}, {-kEdge, -kEdge});
        foot->SetAnchors({0, 0}, {0, 0});
        foot->SetOffsets({kEdge, kEdge}, {kEdge + kWide, kEdge + high});
    } else {
        picture->SetAnchors({0, 1}, {1, 1});
        // Hangs from the top edge, from 8 down to 214 below it; the words end 4 further down, at
        // 218.
        picture->SetOffsets({kEdge, -kEdge - kHigh}, {-kEdge, -kEdge});
        words->SetOffsets({kEdge, kEdge}, {-kEdge, -kEdge - kHigh - kBetween});
        foot->SetAnchors({0, 0}, {1, 0});
        foot->SetOffsets({kEdge, kEdge}, {-kEdge, kEdge + high});
    }
}

// Passes on the id of the last SetInfo. The canvas ignores the call while it is not shown.
void LevelUpIndicatorButton::OnClickButton() {
    LevelUpIndicatorCanvas::OnSelectLevelPack(_id);
}
