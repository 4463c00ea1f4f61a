export { MultiSelectDrawer } from "./MultiSelectDrawer";
export { SectionalSelectDrawer } from "./SectionalSelectDrawer";
export { SingleSelectDrawer } from "./SingleSelectDrawer";
