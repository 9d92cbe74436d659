# The sheets of content/tables, each named after its table and the number of its file, become the game's sealed texts.
set(tables ${CMAKE_CURRENT_LIST_DIR})
add_tool(tableseal ${tables}/Seal.cpp game/tables/MyTableManager.cpp game/tables/MyTableHelper.cpp game/core/MyEncryption.cpp
    engine/storage/Rijndael.cpp engine/base/Settings.cpp engine/base/Content.cpp engine/base/MyDebug.cpp)

set(settings ${PROJECT_SOURCE_DIR}/content/settings/game.settings)
file(GLOB sheets CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/content/tables/*.csv)
set(outputs ${sheets})
list(TRANSFORM outputs REPLACE "^.*_([0-9]+)\\.csv$" "Tables/res_data_\\1")
cook(OUTPUT ${outputs} DEPENDS tableseal ${settings} ${sheets} COMMAND tableseal ${settings} ${COOKED}/Tables ${sheets})
