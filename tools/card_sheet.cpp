// Draws the cards of all skills that can be chosen on a walk, at each level, and then as they are for who has others
// that go with them: the way to judge their texts. With a hero and chapters it draws what walks through them offer him,
// choice by choice, if he takes one after the other from the upper, the middle and the lower card.
//
//     build/release/card_sheet FOLDER [WIDTHxHEIGHT [HERO CHAPTER...]]
//
// LANG is the player's language.
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <set>

#include "album.h"
#include "data/json.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "game/account/client_save_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/perks/level_up_indicator_button.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

constexpr int kColumns = 3, kRows = 5, kGap = 6;

struct Card {
    // Points into the table of `TableDataManager`, which has to stay as it is while cards are
    // kept.
    const LevelPackTableData* row;
    int have;  // steps
};

/// Fills one page after the other with what the screen shows of the choice.
class CardSheet {
public:
    CardSheet(const char* folder, glm::ivec2 size) : _folder(folder), _album(folder, size) {}

    Album& album() { return _album; }

    // Takes at most as many cards as the choice has buttons, since the loop runs over the buttons;
    // `AddAll` cuts longer lists to fit. Buttons without a card are switched off, so that none
    // from the call before stays in the picture.
    void Add(TestScene& scene, const std::vector<Card>& cards) {
        const LevelUpIndicatorCanvas& choice = LevelUpIndicatorCanvas::instance();
        for (std::size_t i = 0; i < choice.buttonList.size(); ++i) {
            choice.buttonList[i]->object().SetActive(i < cards.size());
            if (i < cards.size()) choice.buttonList[i]->SetInfo(*cards[i].row, cards[i].have);
        }
        constexpr int kFramesUntilSeen = 20;
        scene.Frames(kFramesUntilSeen);
        const Rect& area = choice.buttonRootObject->Need<Rect>();
        const Vec2 from(area.transform().TransformPoint(Vec3(area.area().min, 0)));
        const Vec2 to(area.transform().TransformPoint(Vec3(area.area().max, 0)));
        constexpr int kFramesUntilDrawn = 10;  // pictures on them arrive a little later
        for (int i = 0; i < kFramesUntilDrawn; ++i) {
            _album.painter().Paint();
            scene.Frames(2);
        }
        // The picture is taken by the `Paint` that follows, which has to come before this method
        // returns: the lambda holds `from` and `to` by reference.
        _album.painter().TakePicture([&](const Picture& screen) {
            // Points on the screen count upwards, rows of a picture downwards, so the upper edge
            // `to.y` gives the first row: 700 on a screen 960 high is row 260.
            Put(screen, {int(from.x), screen.size.y - int(to.y)}, glm::ivec2(to - from));
        });
        _album.painter().Paint();
    }

    // Does nothing visible for an empty page, so a last call right after a full page writes no
    // further file. The pixels are zeroed but keep their size, and cells left free on the next
    // page stay blank.
    void Save() {
        if (_count > 0) _page.SavePng(std::string(_folder) + "/cards" + std::to_string(++_pages) + ".png");
        _count = 0;
        std::fill(_page.pixels.begin(), _page.pixels.end(), 0);
    }

private:
    // The first picture settles the size of the page, so all later ones have to be as large. One
    // of 500 x 300 makes cells of 506 x 306 and a page of 1518 x 1530.
    void Put(const Picture& screen, glm::ivec2 corner, glm::ivec2 size) {
        const glm::ivec2 cell = size + kGap;
        if (_page.pixels.empty()) {
            _page.size = cell * glm::ivec2(kColumns, kRows);
            _page.pixels.resize(std::size_t(_page.size.x) * std::size_t(_page.size.y) * 4);
        }
        // Cells fill row by row: with four pictures there already, the fifth goes to column 1, row
        // 1, both counted from 0.
        const glm::ivec2 at = cell * glm::ivec2(_count % kColumns, _count / kColumns);
        for (int y = 0; y < size.y; ++y)
            std::memcpy(&_page.pixels[std::size_t((at.y + y) * _page.size.x + at.x) * 4],
                        &screen.pixels[std::size_t((corner.y + y) * screen.size.x + corner.x) * 4],
                        std::size_t(size.x) * 4);
        if (++_count == kColumns * kRows) Save();
    }

    // Only the pointer is kept, so the text has to outlive the sheet, as an argument of the
    // program does.
    const char* _folder;
    Album _album;
    Picture _page;
    int _count = 0, _pages = 0;
};

// With three buttons, seven cards become pictures of three, three and one.
void AddAll(CardSheet& sheet, TestScene& scene, const std::vector<Card>& cards) {
    const std::size_t atOnce = LevelUpIndicatorCanvas::instance().buttonList.size();
    for (std::size_t i = 0; i < cards.size(); i += atOnce)
        sheet.Add(scene, {cards.begin() + std::ptrdiff_t(i),
                          cards.begin() + std::ptrdiff_t(std::min(i + atOnce, cards.size()))});
}

constexpr int kChoices = 10;  // of a walk

// Plays the choices one after the other with the same hero. The offer is read back from the save
// data, where it stands as a list of ids, and drawn before one of it is taken.
void AddWalk(CardSheet& sheet, TestScene& scene, const char* heroId, int chapter) {
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.actorId = heroId;
    const TableDataManager& tables = TableDataManager::instance();
    StageManager::instance().playChapter = chapter;
    std::printf("chapter %d\n", chapter);
    for (int choice = 0; choice < kChoices; ++choice) {
        LevelUpIndicatorCanvas::Show(true, 1, 0, 0);
        scene.Run(2);
        std::vector<Card> offer;
        const Json offered = Json::ParseOrNull(ClientSaveData::instance().randomLevelPackData());
        for (const Json& id : offered.elements()) {
            const LevelPackTableData* row = tables.FindLevelPackTableData(id.ToText());
            // Counted anew for each offer and before the choice, so a card shows the step that
            // would come next.
            offer.push_back({row, hero.skillProcessor->GetLevelPackStackCount(row->levelPackId)});
            std::printf("%-12s%-18s", row->kind.c_str(), row->levelPackId.c_str());
        }
        std::puts("");
        sheet.Add(scene, offer);
        // With three cards on offer the choices 0, 1, 2, 3 take the first, second, third and first
        // again.
        LevelUpIndicatorCanvas::OnSelectLevelPack(offer[std::size_t(choice) % offer.size()].row->levelPackId);
        scene.Run(1);
    }
}

/// Another walk of the same player: what was offered on the last one rests.
bool BeginAnew(TestScene& scene, RoadPlayer& player) {
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/No");
    // False if the first stage isn't reached in time, on which `main` gives up.
    return player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("card_sheet FOLDER [WIDTHxHEIGHT]"), 1;
    glm::ivec2 size(540, 960);
    // What can't be read keeps its default: "720" alone gives 720 x 960.
    if (count > 2) std::sscanf(arguments[2], "%dx%d", &size.x, &size.y);
    CardSheet sheet(arguments[1], size);
    TestScene scene("veteran");
    // Has to equal the size of the album, since `Add` finds the corners on the screen and cuts
    // them out of the album's picture.
    Screen::SetSizeWithoutWindow(size);
    RoadPlayer player(scene);
    EnterRun(scene);
    if (!player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60)) return 1;
    // A hero without a chapter isn't enough for a walk, and all cards are drawn instead.
    if (count > 4) {
        for (int i = 4; i < count; ++i) {
            AddWalk(sheet, scene, arguments[3], std::atoi(arguments[i]));
            if (!BeginAnew(scene, player)) return 1;
        }
        return sheet.Save(), 0;
    }
    LevelUpIndicatorCanvas::Show(true, 1, 0, 0);
    scene.Run(3);

    std::vector<Card> each, together;
    std::set<std::string> helpers;
    for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray) {
        // One card for each level, going on by as many steps as the card before would give. Rows
        // without a drop weight get none.
        for (int have = 0; have < row.max && row.dropWeight > 0; have += LevelUpIndicatorCanvas::StepsOf(row, have))
            each.push_back({&row, have});
        // Here the drop weight doesn't matter, and each row comes once, as for somebody who has
        // nothing of it yet.
        if (!row.goesWith.empty()) together.push_back({&row, 0});
        helpers.insert(row.goesWith.begin(), row.goesWith.end());
    }
    // Has to come before the helpers are learnt: they stay with the hero, and these cards are to
    // show him without them.
    AddAll(sheet, scene, each);
    for (const std::string& helper : helpers)
        BattleInstanceManager::instance().playerActor->skillProcessor->AddLevelPack(helper, false, 0);
    AddAll(sheet, scene, together);
    // Writes the last page, which is seldom full.
    sheet.Save();
}
