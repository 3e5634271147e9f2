const { getConfig } = require('expo/config')
const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// Only the app's own folders are bundled; tests and the local service are not.
const root = __dirname.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
config.resolver.blockList = [
  config.resolver.blockList,
  /\.test\.tsx?$/,
  new RegExp(String.raw`^${root}[/\\](service|test|e2e|bench|dist)[/\\].*\.tsx?$`),
].flat()

// The browser's reader of QR codes is served with the app.
config.resolver.assetExts.push('wasm')

// A module runs when something of it is first used: the first screen does not wait for the others.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: false, inlineRequires: true },
})

// The module that holds the app's settings is cached too: the next build, for another service, would ship the old ones.
config.cacheVersion = JSON.stringify(getConfig(__dirname, { isPublicConfig: true }).exp)

module.exports = config
