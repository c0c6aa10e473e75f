/*
 * Looks for what calls for a touch on the screen and taps the sign touched least so far. If no
 * sign is new, Follow stops at an open road, else tries whatever covers the middle, and at last
 * presses Escape. Touch counts each tap by name in _touched, which lasts from call to call, so a
 * sign is used up after two taps until Forget is called.
 */
#include "game/run/sign_follower_testing.h"

#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/input/input.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/image.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/battle/screen_joystick.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"

namespace {

const Vec2 kFromMarkToThing(-0.02f, -0.02f);  // it hangs on its upper right corner; in heights of the screen

std::string NameOf(const SceneObject& object) {
    // Builds the path from the root down, such as "Canvas/Panel/Button". It is also the key for
    // counting taps, so objects with equal paths share one count.
    return (object.parent() ? NameOf(*object.parent()) + '/' : "") + object.name;
}

template <class T>
std::vector<T*> FindAll() {
    std::vector<T*> all;
    for (SceneObject* root : Scene::roots()) root->GetAllInChildren(all);
    std::erase_if(all, [](const T* one) { return !one->activeAndEnabled(); });
    return all;
}

bool Has(const Image* image, const char* surface) {
    return image && image->surface == LoadNow<Surface>(surface);
}

bool IsOnSameScreen(const Component& one, const Component& other) {
    return one.object().GetInParents<Canvas>() == other.object().GetInParents<Canvas>();
}

bool IsOnTheField(const Vec2& pixel) {
    const SceneObject* touched = EventSystem::ObjectAt(pixel);
    return touched && touched->GetInParents<ScreenJoystick>();
}

}  // namespace

std::string SignFollower::Follow() {
    std::vector<Sign> signs;  // first what says a word
    const std::vector<Image*> images = FindAll<Image>();
    const auto addButtons = [&](const char* kind, const char* surface) {
        for (const Image* plate : images) {
            // A plate without a button counts too, but one on a button that doesn't react is
            // passed over, or taps would be spent on it in vain.
            const Button* button = plate->object().GetInParents<Button>();
            if (Has(plate, surface) && (!button || button->reacts()) && Hand::CanTouch(plate->object()))
                signs.push_back({kind + NameOf(plate->object()), Hand::PixelOf(plate->object())});
        }
    };
    for (const char* plate : {"GoldSign", "GrowSign"}) addButtons("plate ", plate);
    addButtons("card ", "ChoiceCard");
    const std::string ultimate = "SkillSlotCanvas/Slot/SkillSlotIcon";
    if (const SceneObject* hand = Hand::Find(ultimate + "/Tap/Hand"); hand && hand->activeInHierarchy())
        signs.push_back({"hand " + ultimate, Hand::PixelOf(*Hand::Find(ultimate))});
    const bool isOutside = !StackCanvas::IsStacked();
    if (isOutside) addButtons("gold ", "GoldButton");
    for (const Image* mark : images) {
        const bool isPale = mark->color.a == 0;  // its turn comes later
        if (!Has(mark, "Badge") || isPale || !mark->object().GetInParents<Canvas>()->activeAndEnabled()) continue;
        // Both axes are scaled by the height: on a screen 1000 pixels high the point moves by 20
        // on each, whatever the width.
        const Vec2 pixel = Hand::PixelOf(mark->object()) + kFromMarkToThing * float(Screen::size().y);
        const SceneObject* touched = EventSystem::ObjectAt(pixel);
        const Button* button = touched ? touched->GetInParents<Button>() : nullptr;
        // A button under the point must react and belong to the mark's own canvas, otherwise a
        // window lying above would get the tap. Without a button, only the open field will do.
        if (button ? button->reacts() && IsOnSameScreen(*mark, *button) : IsOnTheField(pixel))
            signs.push_back({"mark " + NameOf(*mark->object().parent()), pixel});
    }
    const bool isMarked = std::any_of(signs.begin(), signs.end(), [&](const Sign& one) { return IsNew(one); });
    if (!isOutside && !isMarked) addButtons("gold ", "GoldButton");  // "Done" only when nothing else calls
    // Among equal counts the first wins, so the order in which signs were added decides: with
    // counts 1, 0, 0 the second is taken. If even the least touched isn't new, none is.
    const auto next = std::min_element(signs.begin(), signs.end(), [&](const Sign& one, const Sign& other) {
        return _touched[one.name] < _touched[other.name];
    });
    if (next != signs.end() && IsNew(*next)) return Touch(*next);

    const Vec2 size(Screen::size()), middle = size * Vec2(0.5f, 0.6f), beforeHero = size * Vec2(0.5f, 0.3f);
    if (!StackCanvas::IsStacked() && IsOnTheField(beforeHero)) return "";
    const SceneObject* cover = EventSystem::ObjectAt(middle);
    if (cover && cover->GetInParents<DailyShopListItem>()) cover = nullptr;  // nobody called to buy that
    // The cover is counted by its name like any sign, so a window that ignores taps gets two of
    // them and then Escape.
    if (const Sign sign{cover ? "cover " + NameOf(*cover) : "", middle}; cover && IsNew(sign)) return Touch(sign);
    Input::FeedKey(eKey::Escape, true);
    // The release follows at once, so the key isn't held down for the next call.
    Input::FeedKey(eKey::Escape, false);
    return "back";
}

std::string SignFollower::Touch(const Sign& sign) {
    ++_touched[sign.name];
    Hand::Tap(sign.pixel);
    return sign.name;
}
