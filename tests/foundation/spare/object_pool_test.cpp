/*
 * Checks that a pool hands its objects out, takes them back on Despawn and never gives one to two
 * owners, and that the manager of the pools stays a single one. Pools are found by name through
 * ObjectPoolManager::Instance, and an engine::World has to exist first, as the objects live in it.
 */
#include "foundation/spare/object_pool.h"

#include <doctest/doctest.h>

using namespace foundation;

namespace {

PoolableObject& MakeBall(engine::Object& parent)
{
    return engine::Object::Create("Ball", &parent).Add<BasicPoolableObject>();
}

} // namespace

TEST_CASE("pooled objects are used again, each by one owner")
{
    engine::World world;
    ObjectPoolManager& pools = *ObjectPoolManager::Instance();
    CHECK(&pools == ObjectPoolManager::Instance());
    ObjectPool& pool = pools.GetOrCreatePool("Balls", MakeBall, 2);
    // The name is known already, so the existing pool is returned and the null maker is not
    // needed.
    CHECK(&pool == &pools.GetOrCreatePool("Balls", nullptr, 7));
    CHECK(pool.Holder()->Children().size() == 2);
    CHECK(pool.Holder()->WorldPosition().x == -999);

    PoolableObject& ball = pool.GetElement();
    ball.Owner().SetParent(&world.ActiveScene());
    ball.Owner().SetPosition({1, 2, 3});
    ball.Despawn();
    // A second Despawn must not store the ball twice, or the two requests below would both get it.
    ball.Despawn();
    CHECK_FALSE(ball.Owner().IsActive());
    CHECK(ball.Owner().Parent() == pool.Holder());
    CHECK(ball.Owner().Position() == glm::vec3(0));
    CHECK(&pool.GetElement() == &ball);
    PoolableObject& other = pool.GetElement();
    CHECK(&other != &ball);

    other.Despawn();
    // It is destroyed while it waits in the pool, so the pool has to pass over it.
    other.Owner().Destroy();
    CHECK(&pool.GetElement() != &other);
    CHECK_THROWS_AS(pools.GetPool("Cubes"), std::out_of_range);
}

TEST_CASE("a second singleton destroys itself")
{
    engine::World world;
    auto& found = engine::Object::Create("Placed").Add<ObjectPoolManager>();
    CHECK(ObjectPoolManager::Instance() == &found);
    // The instance moves itself out of the scene to the persistent root.
    CHECK(found.Owner().Parent() == &world.Persistent());
    engine::Object& second = engine::Object::Create("Second");
    second.Add<ObjectPoolManager>();
    CHECK(second.IsDestroyed());
    CHECK(ObjectPoolManager::Instance() == &found);
}
