/*
 * Keeps the open windows in a list sorted by drawing order, the top one last, and closes them on
 * the back key or on request. Closing goes through DoClose, which asks the window, takes it out of
 * the list and then tells it. While that runs, isClosing makes Open put new windows on a waiting
 * list, which the outermost pass empties into the stack at its end. References can turn empty when
 * a window goes, so entries are tested or swept out before use.
 */
#include "ui/framework/closeable_ui_manager.h"

#include "engine/base/log.h"
#include "engine/ui/canvas.h"
#include "engine/ui/registry.h"
#include "engine/ui/touch.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace ui {

REGISTER_COMPONENT(CloseableUIManager);

namespace {
CloseableUIManager* currentManager = nullptr;
}

CloseableUIManager* CloseableUIManager::Current()
{
    return currentManager;
}

void CloseableUIManager::OnCreate()
{
    currentManager = this;
}

void CloseableUIManager::OnDestroy()
{
    currentManager = nullptr;
}

void CloseableUIManager::OnUpdate()
{
    if (!backKeyLocks.IsHeld() && engine::input::Touches::Get().BackPressed()) {
        if (closeWhatCoversAll && closeWhatCoversAll()) {
            return;
        }
        // A window may use up the key for a step back of its own. Close runs only when it declines
        // or there is no live top window, and with an empty stack it raises OnNothingToClose.
        if (Closeable* top = CurrentOpen(); !top || !top->GoBack()) {
            Close();
        }
    }
}

bool CloseableUIManager::Holds(const Closeable& window) const
{
    return std::ranges::any_of(windows, [&](const Window& open) { return open.Get() == &window; });
}

void CloseableUIManager::Open(Closeable& window)
{
    if (Holds(window)) {
        return;
    }
    // Inserted during a pass, the window could become the new back() and be closed at once.
    if (isClosing) {
        opening.emplace_back(&window);
    } else {
        Insert(window);
    }
}

void CloseableUIManager::Insert(Closeable& window)
{
    // Goes down from the top past empty entries and windows drawn above the new one. With A, B, C
    // from bottom to top and a new window between A and B, it stops behind A and gives A, new, B,
    // C.
    auto place = windows.end();
    while (place != windows.begin() &&
           (!*std::prev(place) || engine::ui::IsDrawnAbove((*std::prev(place))->Owner(), window.Owner()))) {
        --place;
    }
    windows.emplace(place, &window);
}

void CloseableUIManager::Forget(const Closeable& window)
{
    // The waiting list counts too, or DoClose could insert a window that is gone.
    for (auto* all : {&windows, &opening}) {
        std::erase_if(*all, [&](const Window& open) { return !open || open.Get() == &window; });
    }
}

void CloseableUIManager::Close(Closeable& window, bool closeEverythingOnTop)
{
    // During its own CanClose a window is still in the list, so Holds alone would let it start
    // closing itself a second time.
    if (Holds(window) && closing.Get() != &window) {
        DoClose(window, closeEverythingOnTop);
    }
}

void CloseableUIManager::Close()
{
    // Afterwards back() can be dereferenced, and a stack of nothing but empty references counts as
    // empty.
    std::erase_if(windows, [](const Window& open) { return !open; });
    if (!windows.empty()) {
        DoClose(*windows.back(), true);
    } else {
        OnNothingToClose();
    }
}

void CloseableUIManager::CloseAll()
{
    std::erase_if(windows, [](const Window& open) { return !open; });
    if (!windows.empty()) {
        // The bottom window is the target, so the pass works its way down to it, unless a window
        // refuses.
        DoClose(*windows.front(), true);
    }
}

void CloseableUIManager::DoClose(Closeable& target, bool closeEverythingOnTop)
{
    // A handler may close another window meanwhile: that pass must leave this one as it was.
    const bool outerClosing = std::exchange(isClosing, true);
    const Window outerWindow = closing;
    const Window wanted = &target;
    for (bool goOn = true; goOn && wanted;) {
        // With A, B, C and A wanted, the rounds take C, B and A. Without closeEverythingOnTop the
        // first candidate is the wanted one, and one round is enough.
        const Window candidate = closeEverythingOnTop ? windows.back() : wanted;
        closing = candidate;
        if (candidate && !candidate->CanClose()) {
            break;
        }
        // Comes before OnClosed, so that the handler finds a stack without this window.
        std::erase(windows, candidate);
        if (candidate) {
            try {
                candidate->OnClosed();
            } catch (const std::exception& error) {
                engine::Log::Error("Failed to close {}: {}", candidate ? candidate->Owner().Name() : "",
                                   error.what());
                break;
            }
            if (candidate && candidate->IsOpen()) {
                Insert(*candidate); // it refused
                break;
            }
        }
        // A window that a handler has asked to open ends the pass early, and those further down
        // stay open.
        goOn = candidate != wanted && !windows.empty() && opening.empty();
    }
    isClosing = outerClosing;
    closing = outerWindow;
    if (!isClosing) {
        // The list is emptied before the loop. Open doesn't look for duplicates in it, so Holds
        // drops a window that asked twice.
        for (const Window& window : std::exchange(opening, {})) {
            if (window && !Holds(*window)) {
                Insert(*window);
            }
        }
    }
}

} // namespace ui
