/**
 * Calls the listener when somebody presses the Escape key or uses the system's way back, to close what is on top. Only
 * the latest listener is called. Gives the function that ends it.
 */
export type OnCloseRequest = (listener: () => void) => () => void;
