/*
 * Ties the enumerators of a hit's description to the texts that stand for them in content. Each
 * overload takes an enum value merely to be chosen by its type, and returns a table that is built
 * on the first call and shared by later ones. Nothing else is kept here, so the calls need no
 * order.
 */
#include "game/battle/hitobject/hit_types.h"

// The parameter has no name because its value is not read: Preset and Area both lead to this same
// table.
const EnumNames<eTargetDetectType>& NamesOf(eTargetDetectType) {
    static const EnumNames<eTargetDetectType> s_names{{"Preset", eTargetDetectType::Preset},
                                                      {"Area", eTargetDetectType::Area},
                                                      {"Collider", eTargetDetectType::Collider},
                                                      {"SphereCast", eTargetDetectType::SphereCast}};
    // A reference to a static, so it stays valid after the return and callers may keep it.
    return s_names;
}

const EnumNames<ePresetType>& NamesOf(ePresetType) {
    // Each text is paired with its enumerator, not with a position, so reordering the enum leaves
    // the names right. Content that holds numbers would change its meaning.
    static const EnumNames<ePresetType> s_names{{"Single", ePresetType::Single},
                                                {"Multi", ePresetType::Multi},
                                                {"DuplicatedMulti", ePresetType::DuplicatedMulti}};
    return s_names;
}

const EnumNames<eCreatePositionType>& NamesOf(eCreatePositionType) {
    // These texts are independent of the C++ identifiers: renaming an enumerator changes nothing
    // for content, while changing a text makes content with the old one miss.
    static const EnumNames<eCreatePositionType> s_names{{"Offset", eCreatePositionType::Offset},
                                                        {"Bone", eCreatePositionType::Bone},
                                                        {"TargetPosition", eCreatePositionType::TargetPosition},
                                                        {"WorldPosition", eCreatePositionType::WorldPosition}};
    return s_names;
}

const EnumNames<eMovementType>& NamesOf(eMovementType) {
    static const EnumNames<eMovementType> s_names{{"Direct", eMovementType::Direct},
                                                  {"FollowTarget", eMovementType::FollowTarget},
                                                  {"Turn", eMovementType::Turn},
                                                  {"Howitzer", eMovementType::Howitzer},
                                                  {"ZigZag", eMovementType::ZigZag}};
    return s_names;
}

const EnumNames<eStartDirectionType>& NamesOf(eStartDirectionType) {
    static const EnumNames<eStartDirectionType> s_names{{"Forward", eStartDirectionType::Forward},
                                                        {"Direction", eStartDirectionType::Direction},
                                                        {"ToFirstTarget", eStartDirectionType::ToFirstTarget},
                                                        {"ToMultiTarget", eStartDirectionType::ToMultiTarget}};
    return s_names;
}

const EnumNames<eHowitzerType>& NamesOf(eHowitzerType) {
    static const EnumNames<eHowitzerType> s_names{{"FixedTime", eHowitzerType::FixedTime},
                                                  {"FixedSpeed", eHowitzerType::FixedSpeed}};
    return s_names;
}

const EnumNames<eLineRendererType>& NamesOf(eLineRendererType) {
    // None has a text too, so content can say outright that there is no line.
    static const EnumNames<eLineRendererType> s_names{{"None", eLineRendererType::None},
                                                      {"LineRenderer", eLineRendererType::LineRenderer},
                                                      {"RayDesigner", eLineRendererType::RayDesigner},
                                                      {"ProceduralLightning", eLineRendererType::ProceduralLightning}};
    return s_names;
}
