const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// Only the app's own folders are bundled; tests and the local service are not.
config.resolver.blockList = [
  config.resolver.blockList,
  /\.test\.tsx?$/,
  /[/\\](service|test|e2e|bench|dist)[/\\].*\.tsx?$/,
].flat()

// A module runs when something of it is first used: the first screen does not wait for the others.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: false, inlineRequires: true },
})

module.exports = config
