cook(OUTPUT settings/game.settings DEPENDS ${PROJECT_SOURCE_DIR}/content/settings/game.settings
    COMMAND cp content/settings/game.settings ${COOKED}/settings/game.settings)
