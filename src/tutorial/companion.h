#pragma once

#include "engine/base/lock.h"
#include "engine/scene/component.h"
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

    /// A chest, a prize or somebody else's popup has the stage. The bubble waits beneath.
    bool IsUpstaged() const;

private:
    friend class Turn;
    friend class Speech;

    void ShowBig(const std::string& title, const std::string& text, const std::string& portrait);
    void ShowBubble(const std::string& text, const std::string& portrait, bool overChest);
    void Hide();
    void Read();
    void PlaceBubble();

    std::vector<class Turn*> line; // the first one speaks
    bool wasRead = false;
    double shownAt = 0; // real seconds

    // What the bubble has found its place among
    struct Surroundings {
        const void* popup = nullptr; // both only compared
        const void* target = nullptr;
        bool page = false;
        bool map = false;
        bool operator==(const Surroundings&) const = default;
    };
    std::optional<Surroundings> surroundings;
    double steadySince = 0;
    double lastLook = 0;
    bool isPlaced = false;
    bool isOverChest = false;

    engine::Ref<engine::Object> talk;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::ui::Text> words;
    engine::Ref<ui::Puppet> speaker;
    engine::Ref<engine::Object> bubble;
    engine::Ref<engine::ui::Text> remark;
    engine::Ref<ui::Puppet> face;
    engine::Ref<Pointer> pointer;
};

/// A place in the line of those who want to speak: one after the other, with those who can't wait in front.
class Turn {
public:
    Turn(Companion& companion, bool urgent);
    ~Turn();
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;

    bool HasCome() const { return companion && companion->line.front() == this; }
    /// Somebody urgent is next: what doesn't matter that much can end early.
    bool IsWanted() const { return companion && companion->line.size() > 1 && companion->line[1]->urgent; }

private:
    engine::Ref<Companion> companion;
    bool urgent;
};

/// What Orrin says, for as long as it lives.
class Speech {
public:
    struct Line {
        std::string text;
        std::string portrait = "happy";
        std::string title;             // none: a bubble
        const void* speaker = nullptr; ///< as the owner of what the hand shows meanwhile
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
