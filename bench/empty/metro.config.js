const { getDefaultConfig } = require('expo/metro-config')
const { join } = require('node:path')

const config = getDefaultConfig(__dirname)

// The page is built with the app's own packages.
config.watchFolders = [join(__dirname, '../../node_modules')]

module.exports = config
