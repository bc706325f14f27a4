#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"

namespace ui {

/// What takes part in the stack of open windows.
class Closeable : public engine::Component {
public:
    /// Raised each time the window has been closed.
    engine::Event<Closeable&> OnClose;

    /// While false the window stays open, whoever asks.
    virtual bool CanClose() const { return canClose; }
    void SetCanClose(bool to) { canClose = to; }
    virtual bool IsOpen() const { return Owner().IsActiveSelf(); }
    virtual void Close() = 0;
    /// The back key: a window that leads further than one page takes a step back. False: it is to close.
    virtual bool GoBack() { return false; }
    /// The stack has taken the window off. One that is still open afterwards is put back.
    virtual void OnClosed() = 0;

private:
    bool canClose = true;
};

/// A window that the player can close. It is open for as long as its object is active.
class CloseableUI : public Closeable {
public:
    engine::Event<> OnOpen;

    /// Closes the windows above it as well; else only itself, wherever it stands.
    bool closeEverythingOnTop = true;

    void Close() override;
    /// The same without the sound.
    void SilentClose();
    void OnClosed() override;

    void OnEnable() override;
    void OnDestroy() override;

protected:
    /// It opens. Not called when an open window comes back with the whole HUD, which had been hidden.
    virtual void Appear() {}
    virtual void Disappear() { Owner().SetActive(false); }
};

/// A popup over a dimmed game. It takes a moment to leave, but is closed at once.
class OverlayedCloseableUI : public CloseableUI {
public:
    /// Whether a tap beside the popup closes it.
    virtual bool EnableOverlayClose() const { return true; }
    /// Off for panels beside which the player watches the hangar.
    virtual bool DimsGame() const { return true; }
    virtual void Open() { Open(EnableOverlayClose()); }

    bool IsOpen() const override { return !isLeaving && CloseableUI::IsOpen(); }
    void OnDisable() override;

protected:
    void Open(bool enableOverlayClose);
    void Appear() override;
    void Disappear() override;
    /// Whether a tap can be meant for it. The second one of somebody impatient is for the button that has
    /// opened it, not for the answer that came up beneath his finger.
    bool WasSeen() const;
    /// How it comes and goes.
    virtual engine::Routine Arrive();
    virtual engine::Routine Leave();
    /// It can't be seen any more.
    virtual void OnLeft() {}

private:
    bool isLeaving = false;
    double opened = 0; // real seconds
};

} // namespace ui
