/*
 * Lets card entities be added and removed without knowing the concrete holder.
 */
#pragma once

namespace Scrumble {

class ICardEntity;

class IEntityHolder {
public:
    virtual ~IEntityHolder() = default;
    virtual void AddEntity(ICardEntity& entity) = 0;
    virtual void RemoveEntity(ICardEntity& entity) = 0;
};

}  // namespace Scrumble
