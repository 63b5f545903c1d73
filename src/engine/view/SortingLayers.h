#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Names for the layers that things are drawn in, back to front. A layer's number is its place in this list.
class SortingLayers {
public:
    static void Set(std::vector<std::string> names);
    /// 0, the rearmost one, for an unknown name.
    static int Find(std::string_view name);
    static const std::string& Name(int layer);
    static int Count();
};

}  // namespace engine
