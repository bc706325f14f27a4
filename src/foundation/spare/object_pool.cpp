/*
 * Recycles objects through named pools: the manager creates a holder object for each pool,
 * GetElement hands out an idle instance or makes one, and Despawn brings it back through
 * RestoreElement. The idle flag of an element tells whether it waits in the pool, and guards
 * against a double return.
 */
#include "foundation/spare/object_pool.h"

#include <stdexcept>
#include <utility>

namespace foundation {

void PoolableObject::Despawn()
{
    if (pool) {
        pool->RestoreElement(*this);
    }
}

ObjectPool::ObjectPool(Template itsTemplate, int preloadSize, engine::Object& itsHolder)
    : make(std::move(itsTemplate)), holder(itsHolder)
{
    for (int i = 0; i < preloadSize; ++i) {
        PoolableObject& made = Make();
        made.idle = true;
        idle.emplace_back(made);
    }
}

PoolableObject& ObjectPool::Make()
{
    if (!holder) {
        throw std::logic_error("the pool's holder is gone");
    }
    PoolableObject& made = make(*holder);
    made.pool = this;
    return made;
}

PoolableObject& ObjectPool::GetElement()
{
    PoolableObject* element = nullptr;
    // Takes the latest returned first and drops entries whose object has been destroyed, until one
    // is usable or none is left.
    while (!element && !idle.empty()) {
        element = idle.back().Get();
        idle.pop_back();
        // Destroyed in this frame, it is gone at its end.
        if (element && element->Owner().IsDestroyed()) {
            element = nullptr;
        }
    }
    PoolableObject& taken = element ? *element : Make();
    // Cleared before OnSpawn, so that an element may despawn itself from there.
    taken.idle = false;
    taken.OnSpawn();
    return taken;
}

void ObjectPool::RestoreElement(PoolableObject& element)
{
    if (!holder || element.idle) {
        return;
    }
    // Set before OnDespawn, so that a Despawn called from there returns at the check above instead
    // of storing the element twice.
    element.idle = true;
    element.OnDespawn();
    idle.emplace_back(element);
    engine::Object& object = element.Owner();
    object.SetParent(holder.Get());
    object.SetPosition(glm::vec3(0));
    object.SetActive(false);
}

void ObjectPoolManager::OnCreate()
{
    SingletonComponent::OnCreate();
    Owner().SetPosition({-999, 0, 0});
}

ObjectPool& ObjectPoolManager::GetOrCreatePool(const std::string& poolName, ObjectPool::Template itsTemplate,
                                               int capacity)
{
    const auto found = pools.find(poolName);
    return found != pools.end() ? *found->second : CreatePool(poolName, std::move(itsTemplate), capacity);
}

ObjectPool& ObjectPoolManager::CreatePool(const std::string& poolName, ObjectPool::Template itsTemplate,
                                          int capacity)
{
    // Checked before the holder is created, so a taken name leaves no stray object behind.
    if (pools.contains(poolName)) {
        throw std::logic_error("there is a pool " + poolName + " already");
    }
    engine::Object& holder = engine::Object::Create(poolName, &Owner());
    auto pool = std::make_unique<ObjectPool>(std::move(itsTemplate), capacity, holder);
    return *pools.emplace(poolName, std::move(pool)).first->second;
}

} // namespace foundation
