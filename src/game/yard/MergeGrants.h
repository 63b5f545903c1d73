#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/Engine.h"

namespace Scrumble {

class YardEntity;
template <class Pointer>
class Selection;

/// Lets dogs merge with others than their own size, for as long as somebody says so. Tell it in every step who may:
///
///     grants_.Set(Dogs().Sized(7, 9), {.sizes = {7, 8, 9}});
///
/// Everybody else loses it again, and all do at its end. What others gave them stays.
class MergeGrants {
public:
    struct Partners {
        std::vector<int> sizes;
        std::vector<std::string> traits;  ///< keywords
    };

    MergeGrants() = default;
    MergeGrants(const MergeGrants&) = delete;
    ~MergeGrants() { Clear(); }

    /// Answers how many of them are new.
    int Set(const Selection<Ref<YardEntity>>& dogs, const Partners& partners);
    int Set(const Selection<Ref<YardEntity>>& dogs, const std::function<Partners(const YardEntity&)>& partnersOf);
    void Clear();

private:
    struct Grant {
        Ref<YardEntity> dog;
        int size;
        Partners partners;
    };
    static void TakeBack(const Grant& grant);

    std::vector<Grant> grants_;
};

}  // namespace Scrumble
