#pragma once

#include "engine/base/lock.h"
#include "engine/scene/component.h"
#include "ui/framework/closeable.h"

#include <functional>
#include <vector>

namespace ui {

/// The stack of open windows, in the order in which they are drawn: one may open beneath another. The back
/// key closes the top one or, when nothing is open, asks about leaving the game.
class CloseableUIManager : public engine::Component {
public:
    static CloseableUIManager* Current();

    /// The back key does nothing while somebody holds one.
    engine::LockSet backKeyLocks;
    /// Closes what lies over all windows; false when there is nothing. The back key asks it first.
    std::function<bool()> closeWhatCoversAll;
    /// What the back key asks for when nothing is open.
    engine::Event<> OnNothingToClose;

    void Open(Closeable& window);
    void Close(Closeable& window, bool closeEverythingOnTop);
    /// The top window.
    void Close();
    void CloseAll();
    /// It is destroyed.
    void Forget(const Closeable& window);

    bool Holds(const Closeable& window) const;
    bool AnyCloseableOpen() const { return !windows.empty(); }
    std::size_t OpenCloseableCount() const { return windows.size(); }
    Closeable* CurrentOpen() const { return windows.empty() ? nullptr : windows.back().Get(); }

    void OnCreate() override;
    void OnDestroy() override;
    void OnUpdate() override;

private:
    using Window = engine::Ref<Closeable>;

    void DoClose(Closeable& target, bool closeEverythingOnTop);
    void Insert(Closeable& window);

    std::vector<Window> windows;
    std::vector<Window> opening; ///< asked to open while others were being closed
    Window closing;
    bool isClosing = false;
};

} // namespace ui
