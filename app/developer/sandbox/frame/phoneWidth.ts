/** Wider windows have room for the menu beside the component. */
export const PHONE_WIDTH = 600;
