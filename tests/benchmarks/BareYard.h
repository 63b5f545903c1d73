#pragma once

#include <vector>

class b2Body;
class b2World;

/// Makes the same bodies in a world of Box2D alone, to compare with. Gives those that can move, oldest first.
std::vector<b2Body*> CopyBodies(b2World& from, b2World& to);
