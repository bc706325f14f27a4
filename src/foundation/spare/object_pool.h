#pragma once

#include "foundation/spare/singleton_component.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace foundation {

class ObjectPool;

/// A component whose object goes back to its pool instead of being destroyed.
class PoolableObject : public engine::Component {
public:
    /// Back to the pool. A second call does nothing.
    virtual void Despawn();

protected:
    friend class ObjectPool;

    virtual void OnSpawn() = 0;
    virtual void OnDespawn() = 0;

private:
    engine::Ref<ObjectPool> pool;
    bool idle = false;
};

class BasicPoolableObject : public PoolableObject {
protected:
    void OnSpawn() override {}
    void OnDespawn() override {}
};

/// Instances of one template that are made once and used again. Idle ones wait below the pool's holder.
class ObjectPool final : public engine::Trackable {
public:
    /// Makes one instance below the given object.
    using Template = std::function<PoolableObject&(engine::Object& parent)>;

    /// Instances made ahead keep the template's own activity.
    ObjectPool(Template itsTemplate, int preloadSize, engine::Object& itsHolder);

    /// Placing and activating the instance is up to the caller or to its own OnSpawn.
    PoolableObject& GetElement();
    /// Throws std::bad_cast when the template is of another type.
    template <class T>
    T& GetElement()
    {
        return dynamic_cast<T&>(GetElement());
    }
    void RestoreElement(PoolableObject& element);

    engine::Object* Holder() const { return holder.Get(); }

private:
    PoolableObject& Make();

    Template make;
    std::vector<engine::Ref<PoolableObject>> idle;
    engine::Ref<engine::Object> holder;
};

/// The pools of the game by name. They wait far out of every camera's sight.
class ObjectPoolManager final : public SingletonComponent<ObjectPoolManager> {
public:
    void OnCreate() override;

    /// An existing pool keeps the template and size that it has.
    ObjectPool& GetOrCreatePool(const std::string& poolName, ObjectPool::Template itsTemplate,
                                int capacity = 0);
    /// Throws std::logic_error when the name is taken.
    ObjectPool& CreatePool(const std::string& poolName, ObjectPool::Template itsTemplate, int capacity = 0);
    /// Throws std::out_of_range when there is none.
    ObjectPool& GetPool(const std::string& poolName) const { return *pools.at(poolName); }

private:
    std::map<std::string, std::unique_ptr<ObjectPool>> pools;
};

} // namespace foundation
