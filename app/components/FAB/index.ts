import { FloatingButton } from "./FloatingButton";
import { FloatingButtonGroup } from "./FloatingButtonGroup";

export { DEFAULT_MARGIN } from "./FloatingButton";

/** The floating button for what a screen is there for. */
export const FAB = Object.assign(FloatingButton, { Group: FloatingButtonGroup });
