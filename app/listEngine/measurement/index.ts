/** Units of measurement items, from where their values come, and what their sensors say. */
export * from "./readings";
export * from "./sources";
export * from "./temperature";
export * from "./units";
