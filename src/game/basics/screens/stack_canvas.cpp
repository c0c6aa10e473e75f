/*
 * Keeps the open screens in a vector and switches them on and off as others come and go. Those
 * switches run OnEnabled and OnDisabled of the screens, which call Push and Pop again from within.
 * For this reason the vector is changed before a neighbour is switched, and the return values tell
 * the screen whether it was merely covered or uncovered.
 */
#include "game/basics/screens/stack_canvas.h"

namespace {

void Tell(const Action& action) {
    if (action) RunGuarded("covered screen", action);
}

}  // namespace

bool StackCanvas::Push(const Ref<SceneObject>& canvasObject, bool forceShow, Action optionalPushAction,
                       Action optionalPopAction) {
    if (IsProcessHome()) return false;
    std::vector<CanvasStackInfo>& stack = instance()._stackCanvas;
    // A copy, because push_back may move the entries, and hiding the screen runs its own code,
    // which comes back to this stack.
    const CanvasStackInfo covered = stack.empty() ? CanvasStackInfo() : stack.back();
    // Pop has just switched this screen on again and it is on top already: no second entry, and
    // true tells it that it did not open anew.
    if (covered.canvasObject && covered.canvasObject == canvasObject && !covered.forceShow) return true;
    stack.push_back({canvasObject, forceShow, std::move(optionalPushAction), std::move(optionalPopAction)});
    if (!covered.canvasObject) return false;
    // The new entry must be on top by now. The hidden screen calls Pop from OnDisabled, and if it
    // were still the last one, it would be removed as if closed.
    covered.forceShow ? Tell(covered.optionalPopAction) : covered.canvasObject->SetActive(false);
    return false;
}

bool StackCanvas::Pop(const Ref<SceneObject>& canvasObject) {
    if (!IsStacked() || IsProcessHome()) return false;
    std::vector<CanvasStackInfo>& stack = instance()._stackCanvas;
    if (stack.back().canvasObject != canvasObject) return PopCovered(canvasObject);
    // Removed before the one below is switched on, so that its Push finds itself on top and
    // returns true.
    stack.pop_back();
    if (stack.empty()) return false;
    const CanvasStackInfo uncovered = stack.back();
    if (!uncovered.canvasObject) return false;
    uncovered.forceShow ? Tell(uncovered.optionalPushAction) : uncovered.canvasObject->SetActive(true);
    return false;
}

/// One that stays visible may close below others, and must not come back with them. All others are only being covered.
bool StackCanvas::PopCovered(const Ref<SceneObject>& canvasObject) {
    std::vector<CanvasStackInfo>& stack = instance()._stackCanvas;
    const auto covered = std::find_if(stack.begin(), stack.end(),
                                      [&](const CanvasStackInfo& entry) { return entry.canvasObject == canvasObject; });
    // True for a hidden screen that stays in the stack, false for one that is not in it, which
    // then closes in the ordinary way.
    if (covered == stack.end() || !covered->forceShow) return covered != stack.end();
    // Copied, since erase destroys the entry that holds it.
    const Action uncovered = covered->optionalPushAction;
    stack.erase(covered);
    Tell(uncovered);  // it closes as it would if it were seen
    return false;
}

void StackCanvas::Home() {
    if (!IsStacked() || IsProcessHome()) return;
    // From here Push and Pop return false at once, so a screen that goes off runs its closing
    // steps and does not bring back the one below.
    instance()._processHome = true;
    const std::vector<CanvasStackInfo> stack = instance()._stackCanvas;
    for (auto entry = stack.rbegin(); entry != stack.rend(); ++entry) {
        if (!entry->canvasObject) continue;
        // The top one is skipped, as nothing covers it. A visible one below hears that it is
        // uncovered and then closes through its own OnDisabled; a hidden one is off already, so
        // its pop action does the closing.
        if (entry != stack.rbegin()) Tell(entry->forceShow ? entry->optionalPushAction : entry->optionalPopAction);
        // Asked again, because the action may have destroyed the screen.
        if (entry->canvasObject) entry->canvasObject->SetActive(false);
    }
    instance()._stackCanvas.clear();
    instance()._processHome = false;
}

bool StackCanvas::IsInStack(const Ref<SceneObject>& canvasObject, bool exceptFirst) {
    if (!IsStacked()) return false;
    const std::vector<CanvasStackInfo>& stack = instance()._stackCanvas;
    // The last entry is the top one, so leaving it out keeps those that are covered. The stack is
    // not empty here, which makes end() - 1 valid.
    return std::any_of(stack.begin(), stack.end() - (exceptFirst ? 1 : 0),
                       [&](const CanvasStackInfo& entry) { return entry.canvasObject == canvasObject; });
}

bool StackCanvas::IsStacked() {
    return Exists() && !instance()._stackCanvas.empty();
}

bool StackCanvas::IsProcessHome() {
    return Exists() && instance()._processHome;
}
