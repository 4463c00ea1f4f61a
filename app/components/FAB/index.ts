import { FloatingButton } from "./FloatingButton";
import { FloatingButtonGroup } from "./FloatingButtonGroup";

export { DEFAULT_MARGIN } from "./FloatingButton";

/** The floating button for the main action of a screen. */
export const FAB = Object.assign(FloatingButton, { Group: FloatingButtonGroup });
