/** The schema text of all areas, for the device and for the local server. */
const areas = import.meta.glob<string>("./*.graphql", { query: "?raw", import: "default", eager: true });

export const schemaText = Object.values(areas).join("\n");
