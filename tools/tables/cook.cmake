# Encrypts the sheets (.csv files) of content/tables for the game: Animal_1002.csv becomes Tables/res_data_1002.
set(tables ${CMAKE_CURRENT_LIST_DIR})
add_tool(tableseal ${tables}/Seal.cpp ${tables}/SealSheet.cpp game/tables/MyTableManager.cpp game/tables/MyTableHelper.cpp game/core/MyEncryption.cpp
    engine/storage/Rijndael.cpp engine/base/Settings.cpp engine/base/ResetOnRestart.cpp engine/base/Content.cpp engine/base/MyDebug.cpp
    engine/base/ErrorFile.cpp)

set(settings ${PROJECT_SOURCE_DIR}/content/settings/game.settings)
file(GLOB sheets CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/content/tables/*.csv)
set(outputs ${sheets})
list(TRANSFORM outputs REPLACE "^.*_([0-9]+)\\.csv$" "Tables/res_data_\\1")
set(unique ${outputs})
list(REMOVE_DUPLICATES unique)
if(NOT "${unique}" STREQUAL "${outputs}")    # Ninja couldn't read its build file any more, not even after the mistake has been corrected
    message(FATAL_ERROR "content/tables: expected a different number at the end of each file's name, found two files with the same one")
endif()
cook(OUTPUT ${outputs} DEPENDS tableseal ${settings} ${sheets} COMMAND tableseal ${settings} ${COOKED}/Tables ${sheets})

# ./tool tables checks the tables against their rules, as each build does, and simulates the game's economy.
file(GLOB rules CONFIGURE_DEPENDS ${tables}/*Rules.cpp)
add_tool(tables ${tables}/main.cpp ${tables}/Sheets.cpp ${tables}/SealSheet.cpp ${tables}/RuleKit.cpp ${tables}/Simulation.cpp ${rules})
target_link_libraries(tables PRIVATE game rules engine)

# Makes the build check the tables again when a file that the rules read has changed. Models are left out, because the rules only look up
# their names in the manifest.
function(check_tables)
    get_property(read GLOBAL PROPERTY COOKED_NAMES)
    list(FILTER read INCLUDE REGEX "^(Tables|layouts|settings|sprites|texts)/")
    list(TRANSFORM read PREPEND ${COOKED}/)
    add_custom_target(read_by_tables DEPENDS ${read})
    add_dependencies(ready_tables read_by_tables)

    set(stamp ${PROJECT_BINARY_DIR}/tables-are-checked)
    add_custom_command(OUTPUT ${stamp} DEPENDS tables ${read} COMMAND tables check COMMAND ${CMAKE_COMMAND} -E touch ${stamp} VERBATIM)
    add_custom_target(checked_tables ALL DEPENDS ${stamp})
endfunction()
cmake_language(DEFER CALL check_tables)
