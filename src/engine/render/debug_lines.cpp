#include "engine/render/debug_lines.h"

#include "engine/render/render_list.h"
#include "engine/scene/now.h"
#include "engine/scene/world.h"

namespace engine {

void DebugLines::Add(const glm::vec3& from, const glm::vec3& to, const Colour& colour, double seconds,
                     bool depthTest)
{
    const auto& present = RenderList::Of<DebugLines>();
    DebugLines& shown = present.empty()
                            ? Object::Create("Debug lines", &World::Current().Persistent()).Add<DebugLines>()
                            : *present.front();
    shown.lines.push_back({from, to, colour, RealNow() + seconds, depthTest});
}

const std::vector<DebugLines::Line>& DebugLines::Lines()
{
    std::erase_if(lines, [now = RealNow()](const Line& line) { return line.end < now; });
    return lines;
}

void DebugLines::OnEnable()
{
    RenderList::Add(this);
}

void DebugLines::OnDisable()
{
    RenderList::Remove(this);
}

} // namespace engine
