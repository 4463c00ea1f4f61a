/**
 * The endings with which an import is tried, in this order: a module's file for the platform comes before the plain
 * one.
 */
export const extensionsFor = (platform: "web" | "node") => [
  `.${platform}.ts`,
  `.${platform}.tsx`,
  `.${platform}.js`,
  ".ts",
  ".tsx",
  ".mjs",
  ".js",
  ".json",
];

/** Packages for the browser in place of those that exist only on phones. */
export const webAliases = {
  "react-native": "react-native-web",
  // react-native-svg asks for it.
  "@react-native/assets-registry/registry": "react-native-web/dist/modules/AssetRegistry",
};
