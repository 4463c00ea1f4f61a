module.exports = (api) => {
  // Vite's Relay plugin also runs Babel, but only to replace the `graphql` tags. It needs none of these presets.
  if (!api.caller((caller) => caller?.name === "metro")) return {};
  return { presets: ["babel-preset-expo"], plugins: [["relay", { eagerEsModules: true }]] };
};
