/*
 * Splits a path into folder, name and extension, and changes these parts in place. Nothing but the
 * path is stored: the getters find each part from the last slash and the last dot, and the setters
 * replace the old text of that part throughout the path.
 */
#include "foundation/files/AssetPath.h"

#include "engine/animation/AnimationSet.h"
#include "engine/base/Files.h"
#include "engine/objects/SceneObject.h"

namespace Tamsel {

namespace {

std::size_t NameStart(const std::string& path)
{
    return path.find_last_of('/') + 1;  // 0 when there is no folder
}

std::size_t ExtensionStart(const std::string& path)
{
    // A dot in a folder doesn't count: in a.b/file it is at 1 and the name starts at 4, so the
    // extension is empty and starts at the end.
    const std::size_t dot = path.find_last_of('.');
    return dot == std::string::npos || dot < NameStart(path) ? path.size() : dot;
}

/// Wherever it stands: a generated folder is named after its file.
std::string ReplaceAll(std::string text, const std::string& what, std::string_view with)
{
    // Stepping over the inserted text lets a become aa without matching again. An empty what would
    // match for ever, so it changes nothing.
    for (std::size_t at = 0; !what.empty() && (at = text.find(what, at)) != std::string::npos; at += with.size())
        text.replace(at, what.size(), with);
    return text;
}

}  // namespace

bool AssetPath::IsDirectory() const
{
    return engine::Files::IsFolder(path);
}

std::string AssetPath::Name() const
{
    return path.substr(NameStart(path), ExtensionStart(path) - NameStart(path));
}

std::string AssetPath::Extension() const
{
    return path.substr(ExtensionStart(path));
}

std::string AssetPath::Directory() const
{
    // For a/b.json the name starts at 2, which leaves a. The test keeps 0 - 1 from wrapping round
    // when there is no folder.
    return path.substr(0, NameStart(path) ? NameStart(path) - 1 : 0);
}

std::string AssetPath::SubAssetDirectory() const
{
    return engine::Files::Join(Directory(), Name());
}

void AssetPath::SetName(std::string_view name)
{
    // Naming hero/hero.json orc gives orc/orc.json.
    path = ReplaceAll(path, Name(), name);
}

void AssetPath::SetExtension(std::string_view extension)
{
    // With no old extension to look for, the new one is appended. It needs its own dot.
    path = Extension().empty() ? path + std::string(extension) : ReplaceAll(path, Extension(), extension);
}

void AssetPath::SetDirectory(std::string_view directory)
{
    path = Directory().empty() ? engine::Files::Join(directory, path) : ReplaceAll(path, Directory(), directory);
}

AssetPath& AssetPath::ChangeDirectory(std::string_view directory)
{
    if (!directory.empty())
        SetDirectory(directory);
    return *this;
}

AssetPath AssetPath::Join(std::initializer_list<std::string_view> elements)
{
    std::string joined;
    for (const std::string_view element : elements) {
        // Empty elements add no slash: a, an empty one and b give a/b.
        if (!joined.empty() && !element.empty() && !joined.ends_with('/') && !element.starts_with('/'))
            joined += '/';
        joined += element;
    }
    return joined;
}

std::string_view AssetPath::GetExtension(const engine::Tracked* asset)
{
    // A null asset fails both casts and gets .asset.
    if (dynamic_cast<const engine::SceneObject*>(asset))
        return ".template";
    return dynamic_cast<const engine::AnimationSet*>(asset) ? ".anim" : ".asset";
}

}  // namespace Tamsel
