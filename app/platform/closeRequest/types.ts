/**
 * The system's own way to close what stands on top: the Escape key and the way back. The listener that came last
 * hears it, the others don't. Gives the function that ends it.
 */
export type OnCloseRequest = (listener: () => void) => () => void;
