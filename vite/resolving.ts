/** The order in which each platform finds its twin of a module: its own file first, the plain one last. */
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

/** What packages made for phones find in a browser. */
export const webAliases = {
  "react-native": "react-native-web",
  // react-native-svg asks for it.
  "@react-native/assets-registry/registry": "react-native-web/dist/modules/AssetRegistry",
};
