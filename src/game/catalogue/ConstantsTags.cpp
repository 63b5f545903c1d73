#include "game/catalogue/ConstantsTags.h"

#include <algorithm>

#include "engine/tasks/Task.h"
#include "foundation/chance/Rarity.h"
#include "foundation/helpers/LowerCase.h"
#include "game/common/Locator.h"

namespace Scrumble::Constants::Tags {

namespace {

struct Row {
    const char* title;
    const char* description;
    const char* sprite = nullptr;  ///< where it isn't named after the title
    Tags::Rarity rarity = Rarity::Common;
};

const std::vector<Row>& Rows()
{
    static const std::vector<Row> rows{
        {"Small & Mighty", "Merges of 5 & below are worth double"},
        {"Bigger & Better", "Merges of 5s and bigger pay double bones"},
        {"Close Enough", "If you are 100 points or fewer from a goal, get 100 points"},
        {"Dog Breath", "Barky dogs give Fleas to every dog they bark at"},
        {"Where'd you get that", "Merging a Cool dog gives you a random tag"},
        {"Sniffers", "Merging a 4 makes a random dog Friendly"},
        {"Bouncy Castle", "Everything in the yard is bouncy"},
        {"So Brave", "Timid dogs pay 100 bones when they arrive"},
        {"Puppies", "Aces, 2s and 3s are Miniature"},
        {"Investor", "Opening the pet shop pays $5"},
        {"Responsible Owner", "Playing a trainer card pays 50 bones"},
        {"Popular Friend", "Dogs brought in by Pack are Extra Good"},
        {"Pug Life", "Merging a 3 turns every Ace and 2 in the yard into a 3"},
        {"Ouroboros", "Merging two 5s makes a 4 and promotes a random dog"},
        {"Archeologist", "Each dig also finds a Fostered copy of the biggest dog in your draw pile"},
        {"Locksmith", "Miniature dogs open every crate they touch, for 100 bones each"},
        {"Tax Return", "Each shuffle pays $5"},
        {"Little Buddy", "Pack dogs bring in the 2 smallest dogs in your deck"},
        {"Dynamic Duo", "Pack dogs bring in a dog of their own size"},
        {"Nuggets of Gold", "Each card you draw pays $1 for every Rock in the yard"},
        {"Hidden Gem", "When a Rock leaves the yard, a Cool dog with every good trait joins your deck"},
        {"Squint", "Rocks are 2s, and 2s are Rocks"},
        {"Perscription", "Get a Shampoo. Each Shampoo that washes off a bad trait pays $10"},
        {"Many Hands", "Each shuffle returns all dogs with Fleas to your hand, Fostered"},
        {"Settle Down", "After 5 seconds, Timid dogs swap Timid for a good trait"},
        {"Sit!", "The first dog you play each hand is Sleepy"},
        {"Good Behaviour", "Dogs with a bad trait pay 50 bones when they arrive"},
        {"Littermates", "The first dog you play after a shuffle gives you a Fostered copy"},
        {"Hop on Pop", "Each 6 you play makes the first dog it touches Miniature"},
        {"Jupiter", "Everything in the yard floats"},
        {"Long Liesh", "Get a Leash. Leashed dogs go to your deck instead of your hand"},
        {"Thunder Storm", "Each shuffle scares the Timid dogs into the air"},
        {"Toy Factory", "Every third merged dog is Miniature"},
        {"Born To Lead", "The biggest dogs in your deck become Extra Good Showdogs when you draw them"},
        {"Odd Times", "Merges of odd dogs pay double bones"},
        {"Acrobat", "Timid dogs up to 9 are promoted after 3 seconds in the air"},
        {"Oodles", "2s are Royal and can merge with odd dogs up to 9"},
        {"101", "Sell this to add ten Fostered 8s to your deck"},
        {"Roll Over", "Each shuffle turns the yard upside down"},
        {"Adopter", "The first Fostered card you play each goal joins your deck for good"},
        {"Well Trained", "Each crate that opens gives you a Fostered trainer card"},
        {"Best Friends", "When a Friendly dog arrives, all dogs of its size become Friendly"},
        {"Aces High", "Ace merges pay ten times the bones"},
        {"Contagious", "Merging a dog with Fleas adds 2 Fostered copies of the new dog to your deck",
         "sprite_contageous"},
        {"Pay To Win", "Each shuffle pays as many bones as you have dollars"},
        {"Microscope", "Each shuffle turns Fleas into Miniature on every dog in the yard"},
        {"Strict Owner", "Crates open after 1 hand"},
        {"Shows Over", "Merging two Showdogs shuffles your deck"},
        {"Over K-9000", "Merging a 9 promotes a random dog in your deck"},
        {"Pesticide", "Dogs you draw swap Fleas for Extra Good"},
        {"Daycare", "Each new hand pays 10 bones for every dog in the yard"},
        {"Excavator", "Digging with no cards left to draw shuffles your deck"},
        {"Dumb as a...", "Rocks can merge with each other"},
        {"Jurassic Bark", "Rocks are Barky, and bark every hand"},
        {"Megaphone", "Barks destroy Rocks"},
        {"The Swindler", "Leave the pet shop with $0 to get back all you spent there"},
        {"Role Reversal", "The pet shop sometimes sells disciplines"},
        {"Divine Right", "Drawing a Royal dog makes every dog in your hand Extra Good"},
        {"Outbreak", "Dogs you draw with a bad trait catch Fleas"},
        {"Haggler", "Everything at the pet shop costs $1 less"},
        {"Royal Parade", "Merging a Royal dog pays triple bones"},
        {"High & Low", "Miniature dogs up to 9 can merge with any Royal dog", "sprite_high_and_low"},
        {"Teeny", "The dog wash always offers Miniature"},
        {"Air Bud", "Each shuffle makes every dog in the yard jump"},
        {"Stay!", "Each shuffle promotes Sleepy dogs up to 9 in the yard"},
        {"Redecorator", "The first Leash you play each hand comes back, Fostered"},
        {"Even More", "Merges of even dogs pay 100 more bones"},
        {"Store Credit", "Leaving the pet shop pays back half of your last purchase"},
        {"Cacophony", "Barks pay 30 bones for every dog they reach"},
        {"Too Cool for School", "One in 3 Cool dogs is promoted when you draw it", "sprite_too_cool_for_puppy_school"},
        {"A Sleeve Full", "Each Ace merge also pays the bones of all Ace merges before it"},
        {"Young At Heart", "The first Card played after Shuffle is demoted"},
        {"Organised Play", "Crated dogs that touch each other merge, whatever their size"},
        {"Best For Last", "Meeting a goal promotes the last dog you played"},
        {"Rags To Riches", "Aces with Fleas can merge with Jacks, Queens and Kings"},
        {"Forever Home", "Fostered cards come back to your deck when played"},
        {"Everything's Fine", "One dog may rest above the line"},
        {"Fact!", "Every dog is Extra Good"},
        {"Smooth", "Cool dogs gain a good trait when you draw them"},
        {"Slippers", "Buying a tag makes 2 dogs in your deck Sleepy"},
        {"Uno Reverse", "Your next 10 merges make smaller dogs instead. Then you get a 10"},
        {"The Farm", "Each shuffle, the smallest dog in your deck moves out for good"},
        {"Double or Nothing", "You earn double money, but only half the bones"},
        {"Protest", "Crated dogs are Barky. Each time one barks, you draw a card"},
        {"Supersonic", "Barky dogs bark harder"},
        {"Excitable", "Friendly dogs jump twice as high"},
        {"Behaviourist", "Dogs with a bad trait are free at the pet shop"},
        {"Drop it!", "Merging a 6 clears a Rock from the yard and gives you the Tennis Ball tag"},
        {"Pennies", "Ace merges pay $1 more"},
        {"Big Paw", "You draw 1 more card each hand"},
        {"Quiverers", "Aces are Timid"},
        {"Yappers", "2s are Barky"},
        {"Friendly Folds", "3s are Friendly"},
        {"Prized Wieners", "4s are Showdogs", "sprite_prized_weiners"},
        {"Showing Hole", "5s have Digs"},
        {"Living Rug", "Sleepy dogs can merge with dogs one size smaller"},
        {"All Fluff", "Playing a Timid dog makes up to 5 dogs in the yard Friendly"},
        {"Poochy", "Dogs with a bad trait are Cool"},
        {"Teamwork", "All 9s have Pack", "sprite_golden_pals"},
        {"Whippets", "10s have every good trait"},
        {"Little Treat", "After each shuffle, you draw 2 more cards"},
        {"Pebbles", "Rocks are Miniature"},
        {"Thrifty", "The first card you buy in each pet shop is half price"},
        {"Boulders", "Rocks are Royal"},
        {"Overachiever", "Each goal you meet brings an extra dog wash"},
        {"Underachiever", "Missing a goal pays $20"},
        {"Treat Bag", "Each shuffle adds a Fostered trainer card to your deck"},
        {"Short Leash", "Get a Leash. Leashed dogs lose their bad traits"},
        {"Shelter", "Fostered dogs pay $5 when they arrive"},
        {"Springfinity", "Bouncing dogs pay bones when they land"},
        {"Endless Joy", "Friendly dogs stay Friendly when they merge"},
        {"Timeless Echo", "Barky dogs stay Barky when they merge"},
        {"Through The World", "Digs dogs keep Digs when they merge"},
        {"A Centre For Ants", "Miniature dogs stay Miniature when they merge"},
        {"Prized Lineage", "Showdogs stay Showdogs when they merge", "sprite_the_dog_show"},
        {"Extra... Extra Good", "Extra Good dogs stay Extra Good when they merge"},
        {"No Biggie", "Cool dogs stay Cool when they merge"},
        {"Middle Ground", "Each shuffle gives you a Fostered copy of the middle-sized dog in the yard"},
        {"Not So different", "Dogs one size apart can merge once each hand"},
        {"Paradogs", "During an overflow, Pack dogs bring in 3 Leashes instead"},
        {"Adoption Day", "Each shuffle returns the 5 smallest dogs in the yard to your hand, Fostered"},
        {"Little Litter", "Pack dogs bring in 3 copies of the smallest dog in the yard, with Fleas"},
        {"Top Dogs", "Merging a 7 or bigger removes the smallest dog in the yard"},
        {"Monarch", "When a Royal dog arrives, 5 other dogs become Miniature"},
        {"Best In Show", "When you hit a goal, give all dogs in the Yard Show Dog", "tag_icon_best_in_show",
         Rarity::Rare},
    };
    return rows;
}

/// "Small & Mighty" gives "sprite_small_mighty".
std::string SpriteOf(std::string_view title)
{
    std::string address = "sprite";
    bool blank = true;
    for (const char c : Tamsel::LowerCase(title)) {
        if (c == ' ') {
            blank = true;
        } else if (std::string_view("'!.&-").find(c) == std::string_view::npos) {
            if (blank)
                address += '_';
            blank = false;
            address += c;
        }
    }
    return address;
}

struct Table {
    std::vector<TagTooltip> tags;
    std::vector<std::string> titles;
};

Table& TheTable()
{
    static Table table;
    return table;
}

}  // namespace

TagTooltip::TagTooltip(std::string title, std::string description, std::string sprite, Tags::Flags flags,
                       Tags::Rarity rarity)
    : TooltipItem(std::move(title), std::move(description), std::move(sprite)), Flags(flags), Rarity(rarity)
{
}

Task<void> TagTooltip::LoadAssets()
{
    co_return;
}

void InitialiseBehaviours()
{
    Table table;
    for (const Row& row : Rows()) {
        table.tags.emplace_back(row.title, row.description, row.sprite ? row.sprite : SpriteOf(row.title), NoFlags,
                                row.rarity);
        table.titles.push_back(row.title);
    }
    TheTable() = std::move(table);
}

const TagTooltip* GetTooltip(std::string_view title)
{
    const std::vector<TagTooltip>& tags = TheTable().tags;
    const auto found = std::find_if(tags.begin(), tags.end(), [&](const TagTooltip& tag) { return tag.id == title; });
    return found == tags.end() ? nullptr : &*found;
}

const std::vector<std::string>& All()
{
    return TheTable().titles;
}

std::vector<std::string> WithFlag(Tags::Flags flag)
{
    std::vector<std::string> titles;
    for (const TagTooltip& tag : TheTable().tags)
        if ((flag & ~tag.Flags) == 0)
            titles.push_back(tag.id);
    return titles;
}

std::string RarityShapeAddress(Tamsel::Rarity rarity)
{
    const std::string name = rarity.ToString();
    return "tag_shape_" + CompactID(Tamsel::Rarity::Defined().contains(name) ? name : "Legendary");
}

std::string RarityShapeAddressLocked(Tamsel::Rarity rarity)
{
    return RarityShapeAddress(rarity) + "_locked";
}

std::string GetTitle(const IComponentID& tag)
{
    return Instance().GetLocalisedString("dogtag." + CompactID(tag) + ".title");
}

std::string GetDescription(const IComponentID& tag)
{
    return Instance().GetLocalisedString("dogtag." + CompactID(tag) + ".description");
}

}  // namespace Scrumble::Constants::Tags
