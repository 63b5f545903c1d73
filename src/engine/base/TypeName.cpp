/*
 * Cuts a type's name down to its last part, so that `engine::Event<a::B>` becomes `Event<a::B>`; a
 * name that can't be demangled is used as it is.
 */
#include "engine/base/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace engine {

std::string TypeName(const std::type_info& type)
{
    int status = 0;
    // The demangled text comes from malloc, hence `free`.
    const std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                       std::free);
    std::string name = status == 0 ? plain.get() : type.name();
    const std::size_t end = name.find('<');  // colons inside template arguments don't count
    const std::size_t colon = name.rfind("::", end);
    return colon == std::string::npos ? name : name.substr(colon + 2);
}

}  // namespace engine
