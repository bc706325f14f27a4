/*
 * Plain enumerations for the work stations and the workers' bodies.
 */
#pragma once

namespace core {

enum class Workstation { Platform, Elevator, Deliverer };

enum class WorkerBodyType { Common, Hulk };

} // namespace core
