export { CollapsibleAppBar, CollapsibleAppBar as default } from "./CollapsibleAppBar";
export * from "./constants";
