#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/picture.h"

#include <string>

namespace ui {

/// A speaker put together from pictures that lie on each other: he breathes, sways his head, blinks, nods
/// when he begins and waves when he comes. Nothing is laid out anew by that.
class Puppet : public engine::Component {
public:
    /// Its pictures' names begin so; the mood and the part follow.
    std::string source;

    static void Describe(auto& self, auto& fields) { fields("source", self.source); }

    void Bind(engine::ui::Parts& parts);
    void OnPresent() override;

    /// Begins to speak in this mood.
    void Show(const std::string& mood);
    void Nod();
    /// Has just come: his arm moves, too.
    void Greet();

private:
    // As they are or were at a time: the ears come late.
    float HeadAngle(double time) const;
    float Nodding(double time) const;

    double noddedAt = -100; // real seconds, as all here
    double cameAt = -100;
    double blinkAt = 0;
    float shut = 0; ///< what is left of his eyes' height in a blink
    engine::Ref<engine::ui::Rect> figure;
    engine::Ref<engine::ui::Picture> body;
    engine::Ref<engine::ui::Picture> head;
    engine::Ref<engine::ui::Picture> eyes;
    // Only the large figure has these.
    engine::Ref<engine::ui::Picture> leftEar;
    engine::Ref<engine::ui::Picture> rightEar;
    engine::Ref<engine::Object> waving;
    engine::Ref<engine::Object> pointing;
};

} // namespace ui
