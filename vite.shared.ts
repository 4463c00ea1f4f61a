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
