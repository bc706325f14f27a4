#pragma once

#include "engine/base/lock.h"
#include "engine/scene/component.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_area.h"
#include "tutorial/bubble.h"
#include "ui/effects/puppet.h"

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

    bool CanBeRead() const { return bubble->CanBeRead(); }
    bool IsTeaching() const { return !line.empty(); }
    bool HasLeft() const { return bubble->HasLeft(); }

private:
    friend class Turn;
    friend class Speech;

    void ShowBig(const std::string& title, const std::string& text, const std::string& portrait);
    void TakeSide();
    void ShowGroundFloor();
    void ShowBubble(const std::string& text, const std::string& portrait, bool overChest);
    void Hide();
    void Read();
    bool IsTyping() const;
    void Await(class Turn& turn);
    void Dismiss(const Turn& turn);

    std::vector<Turn*> line; // it is the first one's turn
    bool isInHangar = false; // with the big panel
    bool wasRead = false;
    double shownAt = 0; // real seconds
    double deafUntil = 0;

    engine::Ref<engine::Object> talk;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::ui::Rect> board;
    engine::Ref<engine::ui::Text> words;
    engine::Ref<engine::Object> end; // a mark once the page is complete
    engine::Ref<ui::Puppet> speaker;
    engine::Ref<Bubble> bubble;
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

    /// The next page, while he stays.
    void Say(const Line& line);
    bool WasRead() const { return !companion || companion->wasRead; }

private:
    engine::Ref<Companion> companion;
    engine::Lock backKey;
    engine::Lock news;
};

} // namespace tutorial
