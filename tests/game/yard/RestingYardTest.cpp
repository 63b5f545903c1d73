#include "game/yard/YardTest.h"

using namespace Scrumble;

using RestingYard = YardTest;

/// Calm dogs are calm still, and nobody has to grow or shrink again among the others.
TEST_F(RestingYard, StaysAsItWasWhenTheRunGoesOn)
{
    Lay(4, -3, {"Timid"});
    Lay(4, 3, {"Timid"});
    Lay(6, 0, {"Royal"});
    Lay(3, -1.8f, {"Miniature"});
    Lay(2, 1.8f);
    match.Advance(12);
    const auto places = [] {
        std::vector<Vector3> all;
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            all.push_back(entity->Object().Position());
        return all;
    };
    const std::vector<Vector3> before = places();
    match.Leave();
    ASSERT_TRUE(match.Continue());
    for (int i = 0; i < 20; ++i) {
        match.Advance(0.2);
        const std::vector<Vector3> now = places();
        ASSERT_EQ(now.size(), before.size());
        for (std::size_t dog = 0; dog < now.size(); ++dog)
            ASSERT_LT((now[dog] - before[dog]).Length(), 0.05f) << "dog " << dog << " after " << i * 0.2 << " s";
    }
}
