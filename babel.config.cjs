module.exports = (api) => {
  // Vite's Relay plugin runs Babel too, on code that needs nothing but the tags replaced.
  if (!api.caller((caller) => caller?.name === "metro")) return {};
  return { presets: ["babel-preset-expo"], plugins: [["relay", { eagerEsModules: true }]] };
};
