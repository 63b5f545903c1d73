#include "game/catalogue/DeckAsset.h"

#include <algorithm>

#include "engine/draw/Sprite.h"
#include "engine/json/Json.h"
#include "foundation/chance/Identifier.h"
#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/DeckData.h"
#include "game/common/Settings.h"

namespace Scrumble {

namespace {

std::string TextKey(const std::string& name, const char* ending)
{
    return "deck." + Tamsel::LowerCase(name) + ending;
}

}  // namespace

std::string DeckAsset::UnlockID() const
{
    std::string id = unlockID;
    for (std::size_t at = 0; (at = id.find("{0}", at)) != std::string::npos; at += Name().size())
        id.replace(at, 3, Name());
    return id;
}

std::string DeckAsset::Title() const
{
    return TextKey(Name(), ".title");
}

std::string DeckAsset::Description() const
{
    return IsUnlocked() ? TextKey(Name(), ".description") : lockedDescriptionKey;
}

Color DeckAsset::PrimaryColor() const
{
    if (primaryColor.a == 0)
        primaryColor = Color::White();
    return primaryColor;
}

Color DeckAsset::TextColor() const
{
    if (textColor.a == 0)
        textColor = Color::Black();
    return textColor;
}

void DeckAsset::CopyFrom(const IDeck& other)
{
    CopyCards(other);
    CopyData(other);
}

void DeckAsset::CopyCards(const IDeck& other)
{
    std::vector<CardDataPtr> copies;
    for (const CardDataPtr& card : other.Cards()) {
        copies.push_back(card->Copy());
        copies.back()->OwnComponentValues();
    }
    cards.Items() = std::move(copies);
}

void DeckAsset::CopyData(const IDeck& other)
{
    cardBack = other.Backing();
    cardIcon = other.Icon();
    primaryColor = other.PrimaryColor();
    description = other.Description();
    title = other.Title();
    if (const auto* deck = dynamic_cast<const DeckAsset*>(&other)) {
        textColor = deck->TextColor();
        startingMoney = deck->startingMoney;
        deckBehaviour = deck->deckBehaviour;
        cardParticle = deck->cardParticle;
    }
}

void DeckAsset::AddData(CardDataPtr card)
{
    cards.Add(std::move(card));
    OnDeckUpdate();
}

void DeckAsset::RemoveData(const CardData* card)
{
    cards.Remove(card);
    OnDeckUpdate();
}

bool DeckAsset::ContainsID(const CardData& card) const
{
    return ContainsID(card.IDName());
}

bool DeckAsset::ContainsID(int id) const
{
    return std::any_of(cards.begin(), cards.end(), [&](const auto& card) { return card->IDName() == id; });
}

bool DeckAsset::ContainsExactly(const CardData& card) const
{
    return std::any_of(cards.begin(), cards.end(), [&](const auto& other) { return other->ExactlyEquals(card); });
}

void DeckAsset::CleanUp()
{
    OnDeckUpdate.Clear();
    const std::vector<CardDataPtr> all = cards.Items();  // a listener of the change may touch the deck
    for (const CardDataPtr& card : all)
        if (std::any_of(all.begin(), all.end(),
                        [&](const auto& other) { return other != card && other->IDMatches(*card); }))
            card->SetIDName(Tamsel::Identifier::RandomInt());
}

bool DeckAsset::LoadFrom(std::string_view text)
{
    DeckData data;
    if (!engine::ReadJson(text, data, "deck"))
        return false;
    data.LoadTo(*this);
    return true;
}

void DeckAsset::OnWin(Difficulty difficulty)
{
    SettingsAsset* settings = Settings::Instance();
    if (!settings)
        return;
    settings->AddUnlock(DifficultyID(difficulty));
    if (!unlockOnWin.empty())
        settings->AddUnlock(unlockOnWin);
}

const ComponentClass* DeckAsset::DeckBehaviourType() const
{
    return Constants::FindClass("DeckBehaviour", deckBehaviour);
}

void DeckAsset::Describe(Fields& f)
{
    f("unlockID", unlockID)("title", title)("description", description)("lockedDescriptionKey", lockedDescriptionKey)(
        "order", order)("difficultiesEnabled", difficultiesEnabled)("unlockOnWin", unlockOnWin)(
        "Cards", cards.Items(), Fields::Replace)("startingMoney", startingMoney)("tags", tags, Fields::Replace)(
        "deckBehaviour", deckBehaviour)("cardBack", cardBack)("cardIcon", cardIcon)("cardParticle", cardParticle)(
        "primaryColor", primaryColor)("textColor", textColor);
}

}  // namespace Scrumble
