# Pictures, sounds and data. The script sees by itself whether something changed, and all presets share its result.
find_program(NODE node REQUIRED)
add_custom_target(assets ALL
    COMMAND ${NODE} ${CMAKE_SOURCE_DIR}/assets/build.mjs
    COMMENT "Making pictures, sounds and data")

# Whoever builds only one of these wants to see and hear it.
foreach(program IN ITEMS scrumble driver benchmarks)
    if(TARGET ${program})
        add_dependencies(${program} assets)
    endif()
endforeach()
