// Lets Metro import schema files as text, as Vite does with "?raw".
const expo = require("@expo/metro-config/babel-transformer");

exports.transform = (input) =>
  expo.transform(
    input.filename.endsWith(".graphql")
      ? { ...input, src: `export default ${JSON.stringify(input.src)};` }
      : input,
  );
