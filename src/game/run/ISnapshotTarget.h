#pragma once

namespace Scrumble {

/// A component that keeps its state in a record when the run is saved, or when its card becomes a dog.
template <class Record>
class ISnapshotTarget {
public:
    virtual ~ISnapshotTarget() = default;
    virtual void LoadFrom(const Record& snapshot) = 0;
    virtual void SaveTo(Record& snapshot) = 0;
};

}  // namespace Scrumble
