/*
 * Turns a drawing in text into timed lines of shots. Start parses the text and makes the number of
 * rows the shot count, and each Fire then sends out the row whose index is fired().
 */
#include "game/attacks/patterns/paint_generator.h"

#include "engine/core/log.h"
#include "engine/core/scene_object.h"
#include "game/battle/hitobject/hit_object.h"

void PaintGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&PaintGenerator::paintDataText, &PaintGenerator::useWorldSpaceDirection, &PaintGenerator::centerAngleY,
               &PaintGenerator::betweenAngle>();
    fields("lineInterval", &PaintGenerator::interval);
}

std::vector<std::string> PaintGenerator::LoadPaintData() const {
    if (paintDataText.empty()) Log::Warning("Cannot load paint data because PaintDataText file is null or empty.");
    std::vector<std::string> rows;
    std::string row;
    // The added line end closes a last row that has none. Blank lines leave no row, but spaces
    // stay as gaps.
    for (const char letter : paintDataText + '\n') {
        if (letter != '\n' && letter != '\r') {
            row += letter;
        } else if (!row.empty()) {
            if (row[0] != '#') rows.push_back(row);
            row.clear();
        }
    }
    std::reverse(rows.begin(), rows.end());
    return rows;
}

void PaintGenerator::Start() {
    // Parsed once per instance; later starts reuse the rows.
    if (!std::exchange(_loaded, true)) _paintData = LoadPaintData();
    _initializedCreateCount = int(_paintData.size());
    TimedGenerator::Start();
}

// Row 0 sets the left edge for all rows: three letters 4 degrees apart begin at -4, and a wider
// row only reaches further to the other side.
int PaintGenerator::Fire() {
    // Centred as its first row is.
    const float start = centerAngleY - betweenAngle * float(_paintData[0].size() - 1) * 0.5f;
    const std::string& row = _paintData[std::size_t(fired())];
    for (std::size_t i = 0; i < row.size(); ++i)
        if (row[i] == '*')
            Generate(transform().position(), Turned(start + betweenAngle * float(i), useWorldSpaceDirection), false);
    // A whole row uses one of the count, however many stars it has.
    return 1;
}
