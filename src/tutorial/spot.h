#pragma once

#include "engine/scene/object.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace tutorial {

/// An element that the hand or the frame can show, by the names that lead to it. The steps' files make theirs
/// at the top; a test looks for all of them in the templates.
class Spot {
public:
    using Condition = std::function<bool()>;

    /// "{}" stands for a name that is given only in the game: a place on the map, a leader.
    explicit Spot(const char* path);

    Spot For(std::string_view name) const;
    Spot For(std::size_t number) const { return For(std::to_string(number)); }
    /// Left out while that doesn't hold.
    Spot When(Condition holds) const;

    const std::string& Path() const { return path; }
    bool IsMeant() const { return !condition || condition(); }

    /// The paths of all that have been made with one.
    static const std::vector<std::string>& All();

private:
    std::string path;
    Condition condition;
};

/// It is there, whatever may lie over it.
bool IsSeen(const Spot& spot);
/// The same, with its middle in the picture and nothing over that.
bool IsInPicture(const Spot& spot);
/// Somebody could touch it, or the card that it is a part of, if nothing were lying over it.
bool CanUse(engine::Object& element);
bool CanUseAny(const std::vector<Spot>& spots);

} // namespace tutorial
