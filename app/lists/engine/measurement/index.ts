/** Units of measurement items, and temperatures in them. */
export * from "./temperature";
export * from "./units";
