#pragma once

#include "engine/base/lock.h"
#include "engine/scene/component.h"
#include "engine/ui/affine.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_area.h"
#include "ui/effects/puppet.h"

#include <optional>
#include <string>
#include <vector>

namespace tutorial {

class Pointer;

/// Orrin, who speaks every line of the guide: in a big panel that waits for a tap anywhere, or in a bubble
/// beside the game, which goes on meanwhile.
class Companion : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnPresent() override;

    /// False while the bubble waits for its place.
    bool CanBeRead() const { return !hasNoRoom && !IsUpstaged(); }

private:
    friend class Turn;
    friend class Speech;

    void ShowBig(const std::string& title, const std::string& text, const std::string& portrait);
    void ShowBubble(const std::string& text, const std::string& portrait, bool overChest);
    void Hide();
    /// A chest, a prize or somebody else's popup has the stage.
    bool IsUpstaged() const;
    void Read();
    bool IsTyping() const;
    void PlaceBubble();
    std::vector<engine::ui::Bounds> Needed() const;
    void Await(class Turn& turn);
    void Dismiss(const Turn& turn);

    std::vector<Turn*> line; // it is the first one's turn
    bool wasRead = false;
    double shownAt = 0; // real seconds
    double deafUntil = 0;

    // What the bubble has found its place among
    struct Surroundings {
        const void* popup = nullptr; // both only compared
        const void* tab = nullptr;
        bool page = false;
        bool map = false;
        bool operator==(const Surroundings&) const = default;
    };
    std::optional<Surroundings> surroundings;
    double steadySince = 0;
    double nextCheck = 0;
    double lastLook = 0;
    bool isPlaced = false;
    bool isOverChest = false;
    bool hasNoRoom = false;

    engine::Ref<engine::Object> talk;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::ui::Text> words;
    engine::Ref<ui::Puppet> speaker;
    engine::Ref<engine::Object> bubble;
    engine::Ref<engine::ui::Text> remark;
    engine::Ref<ui::Puppet> face;
    engine::Ref<Pointer> pointer;
};

/// A place in the line of those who want to speak or to lead the player: one after the other, with those who
/// can't wait in front.
class Turn {
public:
    /// Whoever has the turn already may take further ones.
    Turn(Companion& companion, const void* owner, bool urgent);
    ~Turn();
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;

    bool HasCome() const { return companion && companion->line.front()->owner == owner; }
    /// Somebody else waits.
    bool IsAwaited() const { return companion && companion->line.back()->owner != owner; }
    /// Somebody who can't wait does: what doesn't matter that much can end early.
    bool IsWanted() const;

private:
    friend class Companion;

    engine::Ref<Companion> companion;
    const void* owner; // only compared
    bool urgent;
};

/// What Orrin says, for as long as it lives.
class Speech {
public:
    struct Line {
        std::string text;
        std::string portrait = "happy";
        std::string title; // none: a bubble
        bool overChest = false;
    };
    Speech(Companion& companion, const Line& line);
    ~Speech();
    Speech(const Speech&) = delete;
    Speech& operator=(const Speech&) = delete;

    bool WasRead() const { return !companion || companion->wasRead; }

private:
    engine::Ref<Companion> companion;
    engine::Lock backKey;
    engine::Lock news;
};

} // namespace tutorial
