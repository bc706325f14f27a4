#pragma once

namespace economy {

enum class Workstation { Platform, Elevator, Deliverer };

enum class WorkerBodyType { Common, Hulk };

} // namespace economy
