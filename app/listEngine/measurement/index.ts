/** The units of measured items, the sources of their values, and the readings of their sensors. */
export * from "./readings";
export * from "./sources";
export * from "./temperature";
export * from "./units";
