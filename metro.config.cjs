/**
 * Extends Expo's defaults so that Metro resolves `.graphql` files, transforms them and allows
 * `require.context`.
 */
const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);
config.resolver.sourceExts.push("graphql");
config.transformer.unstable_allowRequireContext = true;
config.transformer.babelTransformerPath = require.resolve("./metro.transformer.cjs");
module.exports = config;
