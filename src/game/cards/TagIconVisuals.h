#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/cards/ICardVisual.h"

namespace engine {
class Animator;
class Image;
}  // namespace engine

namespace Scrumble {

/// The picture of a Dog Tag: a shape that tells its rarity, and its icon. Light runs across it when it jangles.
class TagIconVisuals final : public engine::Component, public ICardVisual, public ICardVisualJangle {
public:
    static constexpr const char* RarityKey = "rarity";

    Ref<engine::Image> icon, shapeBacking;
    Ref<engine::Image> shadow;  ///< in the form of the shape
    Ref<engine::Image> light;   ///< the same, for what shines on it
    Ref<engine::Animator> animator;

    void VisualiseCard(Card& card) override;
    void SetVisualState(EntityVisualState state) override;
    void Jangle(Card& card) override;

    // One level is remembered.
    void PushSorting(const std::string& layer, int order);
    void PopSorting();

protected:
    void OnCreate() override;

private:
    Task<void> Draw(std::string shape, std::string picture);

    int drawing_ = 0;  ///< an older drawing comes too late
    int previousSortingLayer_ = 0, previousSortingOrder_ = 0;
};

/// Makes the object, which hangs from its middle, look like a tag. Its ring is that middle.
TagIconVisuals& BuildTagIcon(SceneObject& ring);

/// A slot with a tag in it. `decorate` adds something to its picture, such as a price; the middle of the tag is at
/// `kTagSize / 2`.
constexpr Vector2 kTagSize{130, 136};
std::shared_ptr<Template> TagSlotTemplate(std::string name, Vector2 size, void (*decorate)(SceneObject& picture));

}  // namespace Scrumble
