import type { IconName } from "../../../components";

/** The icon of a chip among others of which one is chosen. */
export const getSelectedIcon = (selected: boolean): IconName | undefined => (selected ? "check" : undefined);
