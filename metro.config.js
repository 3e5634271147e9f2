const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// Only the app's own folders are bundled; tests and the local service are not.
config.resolver.blockList = [
  config.resolver.blockList,
  /\.test\.tsx?$/,
  /[/\\](service|test|e2e|bench|dist)[/\\].*\.tsx?$/,
].flat()

module.exports = config
