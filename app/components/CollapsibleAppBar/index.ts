export { CollapsibleAppBar } from "./CollapsibleAppBar";
export * from "./constants";
