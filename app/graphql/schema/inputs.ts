/**
 * What the schema has its fields take, as resolvers get it: enumerations come as their stored values. `npm run check`
 * writes these types anew, so that a field with another name is found wherever it is read.
 */
export type * from "./__generated__/inputs.mts";
