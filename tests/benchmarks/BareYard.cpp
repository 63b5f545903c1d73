/*
 * Rebuilds the bodies and fixtures of one world in another, reading them through Box2D's getters.
 * Velocities and joints aren't carried over, so the copies begin at rest and unconnected.
 */
#include "BareYard.h"

#include <box2d/box2d.h>

#include <algorithm>

std::vector<b2Body*> CopyBodies(b2World& from, b2World& to)
{
    std::vector<const b2Body*> originals;
    for (const b2Body* body = from.GetBodyList(); body; body = body->GetNext())
        originals.push_back(body);
    // Box2D puts each new body at the head of its list, so 3, 2, 1 becomes 1, 2, 3 and the copies
    // are created in the order of the originals.
    std::reverse(originals.begin(), originals.end());

    std::vector<b2Body*> moving;
    for (const b2Body* original : originals) {
        b2BodyDef def;
        def.type = original->GetType();
        def.position = original->GetPosition();
        def.angle = original->GetAngle();
        def.linearDamping = original->GetLinearDamping();
        def.angularDamping = original->GetAngularDamping();
        def.gravityScale = original->GetGravityScale();
        def.fixedRotation = original->IsFixedRotation();
        def.bullet = original->IsBullet();
        def.enabled = original->IsEnabled();
        b2Body* body = to.CreateBody(&def);
        for (const b2Fixture* fixture = original->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
            b2FixtureDef part;
            part.shape = fixture->GetShape();
            part.friction = fixture->GetFriction();
            part.restitution = fixture->GetRestitution();
            part.density = fixture->GetDensity();
            part.isSensor = fixture->IsSensor();
            part.filter = fixture->GetFilterData();
            body->CreateFixture(&part);
        }
        b2MassData mass;
        original->GetMassData(&mass);
        if (def.type == b2_dynamicBody) {
            // This has to follow the fixtures: CreateFixture recomputes the mass from their
            // densities and would overwrite a mass that was set directly.
            body->SetMassData(&mass);
            moving.push_back(body);
        }
    }
    return moving;
}
